import type { Person } from '../account'

export interface ChatMember extends Person {
  /** 'master' for the owner. */
  code?: string
}

/** Members and settings of a group or a circle room. */
export interface GroupData {
  sql: ChatMember[]
  administrators: Pick<Person, 'user_id'>[]
  master_id: string
  count_member: number | string
  group_name: string
  picture: string
  group_number?: string
  room_number?: string
  brief_introduction?: string
  /** What the owner expects of new members. */
  join_requirement?: string
  /** '1': the members are shown to nobody. */
  blurred_avatar?: string
  /** '1' a love circle, '3' a circle without gifts and contents. */
  circle_type?: string
  /** '1' the circle that everybody reads. */
  world_channel?: string
  /** '1' the circle charges for entry, '2' its contents may cost something. */
  circle_charges?: string
  ranking?: { picture: string }[]
  /** Shown when the conversation opens: '1' a notice, '2' an offer of leads. */
  bullet_frame_notice?: string
  bullet_frame_notice_txt?: string
  /** The circle's cover. */
  exhibition_chart_type?: string
  exhibition_chart?: unknown[]
}

/** Members of a feedback group: those who ask and those who answer. */
export interface ServerData {
  camp: string
  jurisdiction: string
  master_id: string
  server_number: string
  sql: { y: ChatMember[], s: ChatMember[] }
}

/** What a person asks of the user before talking. '0' as gift id: nothing. */
export interface ChatMoney {
  /** In yuan. */
  chat_money: string | number
  chat_money_gift_id: string
  chat_money_gift_title: string
}

/** Who is in the open conversation, and on what terms. */
export interface ChatMemberEndpoints {
  'POST /chat/contactarr': { params: { u_id: string }, data: Pick<Person, 'name' | 'picture'>[] }
  'GET /live-chat/comm-info': { params: { type: 'friend', sid: string }, data: Pick<Person, 'name'> }
  'GET /live-chat/group-members': { params: { group_id: string }, data: GroupData }
  'GET /live-chat/room-members': { params: { room_id: string }, data: GroupData }
  'GET /live-chat/feedback-group-members': { params: { server_id: string }, data: ServerData }
  /** `code` '1' enters, '2' leaves. */
  'GET /circle/circle-entry-exit': { params: { code: '1' | '2', circle_id: string, client_id: string }, data: '' }
  /** 'yes': the room opens its matching page in place of the conversation. */
  'GET /circle-love/love-info': { params: { room_id: string }, data: string }
}
