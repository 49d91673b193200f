/*
 * Handles the discussion under posts, ideas and works: listing, writing, replying and deleting.
 * What a comment belongs to is held in one text key, built by thing from the request and taken
 * apart again by demandSubject. Writing and replying pass through demandSubject first, which
 * checks that the subject exists and that this reader may see it.
 */
import type { CommentEndpoints } from '../../contract'
import type { Handlers } from '../handler'
import { refuse, reply } from '../handler'
import { works } from '../world/activities/works'
import { circleOf } from '../world/circles/circles'
import { ideas } from '../world/circles/ideas'
import { hears } from '../world/circles/seen'
import { contentOf } from '../world/content/contents'
import { gatesFor, isClosed } from '../world/content/gates'
import { commentsOn } from '../world/opinions/comments'
import { answer, commentRecord, commentWith, remove, repliesTo, replyRecord, write } from '../world/opinions/discussion'
import { pageOf } from '../world/pages'

/**
 * Label '3' and id '12' give '3 12'. Without a label the key begins with the space, which still
 * splits into two parts. If both sid and id are sent, sid counts.
 */
const thing = ({ id, sid, label = '' }: { id?: string, sid?: string, label?: string }) => `${label} ${sid ?? id}`

/** People talk about what is there, and what they may read. */
function demandSubject(on: string, reader: string) {
  const [label_id = '', id = ''] = on.split(' ')
  const content = contentOf({ id, label_id })
  // Ideas are looked for only when the key has no label, so a post and an idea with the same id
  // are not mixed up.
  const idea = !label_id && ideas.find(idea => idea.id === id)
  // One of three must be found: a post, an idea, or a work, which is marked by the label '-1'.
  if (!content && !idea && !(label_id === '-1' && works.some(work => work.id === id)))
    refuse(2001, '内容不存在或已删除')
  // A post still closed to the reader takes no comments from them.
  if (content && isClosed(gatesFor(content, reader), content))
    refuse(2001, '请先解锁该内容')
  const circle = idea && circleOf(idea.room_id)
  if (circle && !hears(circle, reader))
    refuse(2001, '关注圈子后才能评论')
}

export const talk: Handlers<keyof CommentEndpoints> = {
  'GET /circle/idea-comment-list': ({ params }) => {
    // Counted before paging, so count_sum covers the whole discussion.
    const all = commentsOn(thing(params))
    return { list: pageOf(all, params).map(commentRecord), count_sum: all.length }
  },
  'POST /circle/idea-comments': ({ user, params }) => {
    demandSubject(thing(params), user.user_id)
    return reply(200, commentRecord(write(user, thing(params), params.content)), '评论成功')
  },
  'POST /circle/idea-comments-reply': ({ user, params }) => {
    // A reply names only the comment it answers, so the subject is found through that comment's
    // key and checked just as for a new comment.
    demandSubject(commentWith(params.id).on, user.user_id)
    return reply(200, replyRecord(answer(user, params)), '回复成功')
  },
  'GET /circle/idea-reply-list': ({ params }) => repliesTo(params),
  'POST /circle/delete-idea-comment': ({ user, params }) => {
    remove(user, params, true)
    return reply(200, '', '删除成功')
  },
}
