import type { ConversationId } from './types'

/** A folder of contacts. */
export interface ContactGroup<Row> {
  id: string
  name: string
  list: Row[]
}

export interface FriendRow {
  friend_id: string
  friend_remark: string
  name: string
  picture: string
  status: string
}

export interface GroupRow {
  id: string
  name: string
  friend_remark?: string
  avatar: string
  picture?: string
  group_number: string
  master_id: string
  /** '1' when the owner decides who joins. */
  verification: string | number
}

export interface SystemRow {
  system_id: string
  name: string
  picture: string
}

export interface RoomRow {
  id: string
  room_id: string
  name: string
  friend_remark?: string
  picture_arr?: string[]
  circle_type?: string
}

export interface ServerRow {
  server_id: string
  name: string
}

/** A person or a group that a search found. */
export interface FoundContact {
  id: string
  name: string
  picture: string
  /** Groups: '1' when the owner decides who joins. */
  verification?: string
  master_id?: string
}

export type JoinRequest
  = | { type: '0', content: { type: '0', from_group: string | number, from: string, remark: string, content: string }, receiver_id: string }
    | { type: '2', group_id: string, content: { type: '2', content: string, from: string, remark: string } }

/** One request in the message box. */
export interface BoxItem {
  id: string
  /** '4' a circle to take over, '9' a note that takes no answer, others friends and groups. */
  type: string
  name: string
  picture: string
  /** '0' open, '1' accepted, '2' refused, '3' expired. */
  reply: string | number
  read: string
  time?: string
  /** What was asked, and what a tap opens. */
  content?: ConversationId & {
    type?: 'friend' | 'group' | 'room'
    content?: string
    remark?: string
    id?: string
    name?: string
    picture?: string
    params?: Record<string, string>
  }
}

export interface ContactEndpoints {
  // Finding people and groups, and their requests.
  'GET /live-chat/search-user': { params: { keyword: string, code: 'friend' | 'group' }, data: FoundContact[] }
  'POST /live-chat/add': { params: JoinRequest, data: '' }
  'GET /live-chat/message': { params: { id: '1', page: number, num: number }, data: { sql: BoxItem[], message_box_count: number | string } }
  'POST /live-chat/message-operation': { params: { id: string, type: 'agree' | 'refuse', type_: string }, data: '' }

  // Folders and groups; the lists change with the frames that follow.
  /** With `id` a new name, without it a new folder. */
  'POST /live-chat/friends-group': { params: { id?: string, code: 'friend', group_name: string }, data: '' }
  'POST /live-chat/friends-group-del': { params: { id: string }, data: '' }
  'POST /live-chat/remarks': { params: { friend_id: string, friend_remark: string }, data: '' }
  'POST /live-chat/del-friends': { params: { friend_id: string }, data: '' }
  /** `code` '1' opens a group, '2' changes the one with this `id`. */
  'POST /live-chat/create-group': { params: { id?: string, group_name: string, verification: string | number, code: '1' | '2', picture?: string }, data: '' }
  'POST /live-chat/disbanded-group': { params: { group_id: string }, data: '' }
  'POST /live-chat/quit-group-chat': { params: { group_id: string }, data: '' }
}
