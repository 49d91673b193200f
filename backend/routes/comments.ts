import type { CommentEndpoints } from '../../contract'
import type { Handlers } from '../handler'
import { reply } from '../handler'
import { commentsOn } from '../world/opinions/comments'
import { answer, commentRecord, remove, repliesTo, replyRecord, write } from '../world/opinions/discussion'
import { pageOf } from '../world/pages'

const thing = ({ id, sid, label = '' }: { id?: string, sid?: string, label?: string }) => `${label} ${sid ?? id}`

export const talk: Handlers<keyof CommentEndpoints> = {
  'GET /circle/idea-comment-list': ({ params }) => {
    const all = commentsOn(thing(params))
    return { list: pageOf(all, params).map(commentRecord), count_sum: all.length }
  },
  'POST /circle/idea-comments': ({ user, params }) => reply(200, commentRecord(write(user, thing(params), params.content)), '评论成功'),
  'POST /circle/idea-comments-reply': ({ user, params }) => reply(200, replyRecord(answer(user, params)), '回复成功'),
  'GET /circle/idea-reply-list': ({ params }) => repliesTo(params),
  'POST /circle/delete-idea-comment': ({ user, params }) => {
    remove(user, params, true)
    return reply(200, '', '删除成功')
  },
}
