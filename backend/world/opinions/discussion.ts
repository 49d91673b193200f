/*
 * Writes, answers, deletes and lists comments, and shapes them into the records that pages show.
 * Replies lie flat inside their comment, even those that answer another reply, and `to` alone says
 * who is meant. New entries go to the front of the shared table or of the `replies`, so both stay
 * newest first. Authors are looked up when a record is made, so a changed name shows on old
 * comments too.
 */
import type { CommentRecord, ReplyRecord, SaidRecord } from '../../../contract'
import type { Member } from '../people/people'
import type { Comment, Reply } from './comments'
import { refuse } from '../../handler'
import { ago } from '../clock'
import { pageOf } from '../pages'
import { personOf } from '../people/people'
import { comments, nextCommentId } from './comments'

export function write({ user_id: from }: Member, on: string, content?: string) {
  // `textOf` refuses bad text while the comment is being built, before anything enters the table.
  const comment: Comment = { id: nextCommentId(), on, from, text: textOf(content), at: Date.now(), replies: [] }
  comments.unshift(comment)
  return comment
}

/** `id`: a comment, or one of the replies to it. `kind`: what it has to be about. */
export function commentWith(id?: string, kind = '') {
  // The id of a reply leads to the comment that holds it. With the empty `kind` every subject
  // matches.
  return comments.find(comment => comment.on.startsWith(kind) && (comment.id === id || comment.replies.some(reply => reply.id === id))) ?? refuse(2001, '评论不存在或已删除')
}

export function answer({ user_id: from }: Member, { id, user_id, content }: { id?: string, user_id?: string, content?: string }, kind?: string) {
  const comment = commentWith(id, kind)
  // If `user_id` is missing or belongs to nobody, the reply goes to the author of the comment.
  const reply: Reply = { id: nextCommentId(), from, to: personOf(user_id ?? '')?.user_id ?? comment.from, text: textOf(content), at: Date.now() }
  comment.replies.unshift(reply)
  return reply
}

/** `host`: who wrote a comment may also delete what was answered to it. */
export function remove({ user_id }: Member, { code, sid }: { code?: string, sid?: string }, host = false) {
  // Code '1' means a whole comment, and its replies go with it; any other code looks for a reply.
  const comment = comments.find(({ id, replies }) => code === '1' ? id === sid : replies.some(({ id }) => id === sid)) ?? refuse(2001, '评论不存在或已删除')
  const reply = comment.replies.find(({ id }) => id === sid)
  // Without `host` the second entry is false, which equals no id, so only the writer of the entry
  // may delete it.
  if (![(reply ?? comment).from, host && comment.from].includes(user_id))
    refuse(2001, '只能删除自己的评论')
  if (reply)
    comment.replies.splice(comment.replies.indexOf(reply), 1)
  else
    comments.splice(comments.indexOf(comment), 1)
}

export function repliesTo({ id, ...paging }: { id?: string, page?: string, num?: string }) {
  const { replies } = comments.find(comment => comment.id === id) ?? refuse(2001, '评论不存在或已删除')
  // Zero replies can be asked for, but the comment must exist even then.
  return paging.num === '0' ? [] : pageOf(replies, paging).map(replyRecord)
}

export function commentRecord({ id, from, text, at, replies }: Comment): CommentRecord {
  // Only the first reply comes along as a preview; the count tells how many there are to load.
  return { id, ...face(from), review: text, creation_time: ago(at), reply: replies.slice(0, 1).map(replyRecord), reply_total_count: replies.length }
}

export function replyRecord({ id, from, to, text, at }: Reply): ReplyRecord {
  return { id, ...face(from), name_: face(to).name, review: text, creation_time: ago(at) }
}

/** For pages on which its author stands apart. */
export function saidRecord({ id, from, text: content, at }: Omit<Reply, 'to'>): SaidRecord {
  // The id is lifted out of `user`, so it stands beside name and picture instead of among them.
  const { user_id, ...user } = face(from)
  return { id, user_id, user, content, creation_time: ago(at) }
}

function face(id: string) {
  // Somebody who is gone keeps their id and gets a placeholder name, so old comments can still be
  // shown.
  const { user_id = id, name = '已注销', picture = '' } = personOf(id) ?? {}
  return { user_id, name, picture }
}

/**
 * Blank text is refused, as is more than 5000 characters. Outer spaces count towards that limit
 * and are kept.
 */
const textOf = (content = '') => content.trim() && content.length <= 5000 ? content : refuse(2001, '请输入评论内容')
