import type { Person } from '../account'

/** How these endpoints name what they are about: '1' a group, '2' a circle's room. */
export type ChatTypeCode = '1' | '2'
interface Place { sid: string, type: ChatTypeCode }

export interface NoticeRow {
  id: string
  content: string
  /** As it is shown. */
  update_time: string
}

export interface Mutes {
  /** '1': nobody speaks but the leaders. */
  mute_switch: string
  list: { user_id: string, /** As it is shown. */ release_time: string }[]
}

/** An offer to take over a circle. */
export interface CircleTransferRecord {
  id: string
  initiator: Pick<Person, 'name' | 'picture'>
  recipient: Pick<Person, 'name' | 'picture'>
  time: string
  /** 0 open, 1 accepted, 2 refused, 3 too late. */
  reply: string | number
}

/** What people do with their groups and circles; who may do what: `may`. */
export interface LeadingEndpoints {
  /** One's own name for it. */
  'POST /live-chat/group-notes': { params: Place & { friend_remark: string }, data: '' }
  'POST /live-chat/add-in-group': { params: { group_id: string, user_id: string[] }, data: '' }
  'POST /live-chat/add-in-room': { params: { room_id: string, user_id: string[] }, data: '' }
  /** 'success', or nothing has changed. */
  'POST /live-chat/kick-out-group-chat': { params: { group_id: string, user_id: string }, data: string }
  'POST /live-chat/move-out-room': { params: { room_id: string, client_id: string, user_id: string }, data: string }
  'POST /live-chat/quit-room-chat': { params: { room_id: string }, data: '' }

  /** All of them; without any, `admin` does not arrive. */
  'POST /live-chat/admin': { params: Place & { admin: string[] }, data: '' }
  'POST /live-chat/blurred-avatar': { params: { sid: string, blurred_avatar: string }, data: '' }

  /** One notice when `id` is given, else a page of the `list`. */
  'GET /live-chat/notice': { params: Place & { code: '0', id?: string, page?: number, num?: number }, data: { list?: NoticeRow[], content?: string } }
  /** `code` '1' creates, '2' changes, '3' deletes. */
  'POST /live-chat/notice': { params: Place & { code: '1' | '2' | '3', id?: string, content?: string }, data: '' }

  'GET /live-chat/forbidden-speech': { params: Place, data: Mutes }
  /** `code` '1' silences everybody (`mute_switch` '1') or nobody, '2' one member for minutes; 0 lifts it. */
  'POST /live-chat/forbidden-speech': { params: Place & { code: '1' | '2', mute_switch?: string, user_id?: string, forbidden_speech?: string }, data: '' }

  /** `sid`: the circle, and for `cancel` the offer. The answer is given in the message box. */
  'GET /live-chat/circle-transfer-list': { params: { sid: string }, data: CircleTransferRecord[] }
  'POST /live-chat/circle-transfer': { params: { sid: string, receiver_id: string }, data: '' }
  'POST /live-chat/circle-transfer-cancel': { params: { sid: string }, data: '' }
}
