import type { ContactGroup, FriendRow, GroupRow, RoomRow, ServerRow, SystemRow } from './contacts'
import type { ChatType, ConversationId, EntryType } from './types'

/** One row of the conversation list. */
export type HistoryItem = HistoryFields & ({ type: ChatType } | { type: 'message_box' })

/** How a conversation looks to its reader. */
export interface Portrait {
  name: string
  /** The user's own name for the person or group, shown in place of `name`. */
  friend_remark?: string
  picture: string
  /** Circles: pictures of the members. */
  picture_arr?: string[]
  /** '1' marks a love circle. */
  circle_type?: string
  master_id?: string
  group_number?: string
}

interface HistoryFields extends ConversationId, Portrait {
  id?: string
  /** The last message, in chat markup. */
  message: string
  message_count: number
  /** Text to show, not a date. */
  time?: string
  /** Pinned when above 0. */
  top?: number | string
  /** Somebody mentioned the user. */
  ante?: { code?: string }
  summary_id?: string
  /** Feedback groups: '0' unless the conversation was handed on. */
  transit?: string
  /** A quote begun here and not sent yet; the app's own. */
}

/** The message that the next one answers. */
export interface Quote {
  /** The conversation that it belongs to. */
  sessionId?: string
  sessionType?: ChatType
  id?: string
  name?: string
  content?: string
  /** What the composer shows of it. */
  value?: string
}

export interface ChatLists {
  contacts: {
    friend: ContactGroup<FriendRow>[]
    /** First the groups that the user created, then those joined. */
    group: ContactGroup<GroupRow>[]
    system: ContactGroup<SystemRow>[]
    room: ContactGroup<RoomRow>[]
  }
  server: ServerRow[]
  history: HistoryItem[]
}

/** The connection, and the conversation list. Each endpoint has type codes of its own. */
export interface ConversationEndpoints {
  // Which login the connection belongs to, and whether the user looks at the chat pages.
  'POST /live-chat/bin-user': { params: { client_id: string }, data: '' }
  'POST /live-chat/bin-user-push': { params: { phone_model: string, reg_id: string, ali: '1' }, data: '' }
  'GET /live-chat/chatting-app': { params: object, data: '' }
  'GET /live-chat/quit-chat-app': { params: object, data: '' }
  /** The user has seen the news about recruiting. */
  'POST /recruit/recruit-info-del': { params: object, data: '' }

  'POST /live-chat/chat': { params: object, data: ChatLists }
  /** `code` 1 pins, 2 unpins; the result comes as a frame. */
  'POST /live-chat/top-conversation': { params: { id: string, type: EntryType, code: 1 | 2, client_id: string }, data: '' }
  /** The conversations left, in order; the others go. */
  'POST /live-chat/history-conversation': { params: { historical: { id: string, type: EntryType }[] }, data: '' }
  /** `code`: friend 1, group 2, server 3, anything else 4. */
  'POST /live-chat/empty-messages': { params: { code: '1' | '2' | '3' | '4', sid: string, summary_id?: string }, data: '' }
  /** `type`: friend 1, group 2, system 3, room 4. */
  'POST /live-chat/clear-chat-history': { params: { sid: string, type: '1' | '2' | '3' | '4' }, data: '' }
  /** `type`: friend 0, group 1, room 2. An empty `background` resets it. */
  'POST /live-chat/chat-background': { params: { sid: string, type: '0' | '1' | '2', background: string }, data: '' }
}
