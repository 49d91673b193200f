import type { Person } from './account'

/** What somebody answers to a comment. `name_` is who it is for. */
export interface ReplyRecord extends Person {
  id: string
  name_: string
  /** Plain text with emoji. */
  review: string
  creation_time: string
}

export interface CommentRecord extends Omit<ReplyRecord, 'name_'> {
  /** The first of its replies. */
  reply?: ReplyRecord[]
  reply_total_count: number | string
}

/** What somebody says where its author stands apart. */
export interface SaidRecord {
  id: string
  user_id: string
  user: { name: string, picture: string }
  /** Plain text with emoji. */
  content: string
  creation_time: string
}

/** Comments on what circles share. `label` is the thing's kind; ideas have none. */
export interface CommentEndpoints {
  'GET /circle/idea-comment-list': { params: { id: string, page: number, num: string, label?: string }, data: { list: CommentRecord[], count_sum: number | string } }
  'POST /circle/idea-comments': { params: { id: string, content: string, label?: string }, data: CommentRecord }
  /** `id` and `user_id`: the comment or reply that is answered, and its author. `sid`: the thing. */
  'POST /circle/idea-comments-reply': { params: { id: string, user_id: string, content: string, sid?: string, label?: string }, data: ReplyRecord }
  /** `id`: the comment. */
  'GET /circle/idea-reply-list': { params: { id: string, page: 1, num: number }, data: ReplyRecord[] }
  /** `code`: '1' a comment, '2' a reply. */
  'POST /circle/delete-idea-comment': { params: { code: '1' | '2', sid: string }, data: '' }
}
