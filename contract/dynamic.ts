import type { Person } from './account'
import type { CommentRecord, ReplyRecord } from './comments'

/** A post of the feed. */
export interface DynamicPost extends Person {
  id: string
  /** '1' a man. */
  sex?: string
  /** '1': a venue, which has a home of its own. */
  is_venue?: string
  creation_time: string
  /** '1': the reader follows the author. */
  follow?: string
  /** Plain text with emoji. */
  content: string
  /** '1' pictures, '2' a video. */
  code: string
  img: string[]
  imgI?: string[]
  /** Where it came from: '1' an activity, '2' a circle. */
  source?: string
  source_id?: string
  source_name?: string
  room_id?: string
  give: number | string
  /** '1': the reader likes it. */
  thumbs_up_me: string
  comment_total_count: number | string
  gift_num: number | string
}

export interface DynamicDetail extends DynamicPost {
  establish_time: string
  comment: { list: CommentRecord[], count: number | string }
  lke_list: { list: Omit<Person, 'user_id'>[], number: number | string }
}

export interface NoteTag { id: string, name: string }

/** Somebody or something that a post is shared with. */
export interface ShareTarget { id: string, type: 'friend' | 'group' | 'room' | 'server' }

export interface NewPost {
  /** '0' for everybody, '2' for its author alone. */
  jurisdiction: string
  code: string
  content: string
  img: string[]
  /** '1': the file lies in the object store. */
  oss?: '1'
  sync_note?: '1'
  type?: string
  /** The activity or circle that it shows. */
  source?: string
  source_id?: string
}

interface Paging { id: string, page: number, num: number | string }

export interface DynamicEndpoints {
  /** `code`: '' all, '1' recommended, '3' followed people. */
  'GET /dynamic/dynamic-list': { params: { page: number, code: string, num: string }, data: { list: DynamicPost[], index_bg: string } }
  'GET /dynamic/dynamic-detail': { params: { id: string }, data: DynamicDetail }
  /** Likes, or takes the like back. */
  'POST /dynamic/dynamic-thumbs': { params: { id: string }, data: '' }
  'GET /dynamic/lke-list': { params: Paging, data: { list: Person[] } }
  'POST /dynamic/delete-dynamic': { params: { id: string }, data: '' }
  'POST /dynamic/dynamic-to-share': { params: { dynamic_id: string, value: ShareTarget[] }, data: '' }

  'POST /dynamic/write-dynamic-comments': { params: { id: string, content: string }, data: '' }
  /** `id`: the comment, `user_id`: who is answered. */
  'POST /dynamic/dynamic-comment-reply': { params: { id: string, user_id: string, content: string }, data: '' }
  'GET /dynamic/dynamic-comment-list': { params: Paging, data: { list: CommentRecord[], count: number | string } }
  'GET /dynamic/dynamic-reply-list': { params: Paging, data: ReplyRecord[] }
  /** `code`: '1' a comment, '2' a reply. */
  'POST /dynamic/delete-dynamic-comment': { params: { sid: string, code: '1' | '2' }, data: '' }

  /** Answers with the post's id. */
  'POST /dynamic/release-dynamic': { params: NewPost, data: string }
  'POST /dynamic/note-type': { params: object, data: NoteTag[] }
  /** `coo`: '0' adds (and answers with the id), '1' renames, '2' deletes. */
  'POST /dynamic/note-type-mod': { params: { coo: '0' | '1' | '2', data: [{ name: string }] | Partial<NoteTag> }, data: string }
}
