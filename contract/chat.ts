import type { Person } from './account'

/** The five kinds of conversation. */
export type ChatType = 'friend' | 'group' | 'system' | 'server' | 'room'

/** What the conversation list holds: conversations, and the box of friend and group requests. */
export type EntryType = ChatType | 'message_box'

/** An entry carries its conversation's id in the field named after its type. */
export type ConversationId = { [T in EntryType as `${T}_id`]?: string }

/** One row of the conversation list. */
export type HistoryItem = HistoryFields & ({ type: ChatType } | { type: 'message_box' })

/** How a conversation looks to its reader. */
interface Portrait {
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
}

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
  circle_type?: string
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
  chat_money_gift_id: string
  chat_money_gift_title: string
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

export interface SendParams {
  receiver_id: string
  message: string
  client_id?: string
  code: 1 | '1'
  quote: string
  quote_message_id: string
  /** Comes back unchanged in the message's frame; its `raiseID` pairs the two. */
  SignUrl: string
  /** Kind of message: '0' text, '5' call record, '6' place, '8' gift, '9' video, '15' pictures, '19' voice … */
  status: string
  summary_id?: string
  /** The kind's own record as JSON, or ''. */
  bz: string
  recommend?: '1'
  active?: '1'
  active_source_room_id?: string
  active_source_title?: string
}

export interface ManySendParams extends SendParams {
  /** People mentioned. */
  unite_id?: string[]
  unite_type?: '@'
}

export interface ChatEndpoints {
  // The connection: which login it belongs to, and whether the user looks at the chat pages.
  'POST /live-chat/bin-user': { params: { client_id: string }, data: '' }
  'POST /live-chat/bin-user-push': { params: { phone_model: string, reg_id: string, ali: '1' }, data: '' }
  'GET /live-chat/chatting-app': { params: object, data: '' }
  'GET /live-chat/quit-chat-app': { params: object, data: '' }

  // The conversation list. Each endpoint has type codes of its own.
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

  // The open conversation.
  'POST /chat/contactarr': { params: { u_id: string }, data: Pick<Person, 'name' | 'picture'>[] }
  'GET /live-chat/group-members': { params: { group_id: string }, data: GroupData }
  'GET /live-chat/room-members': { params: { room_id: string }, data: GroupData }
  'GET /live-chat/feedback-group-members': { params: { server_id: string }, data: ServerData }
  'GET /live-chat/get-chat-money': { params: { user_id: string }, data: ChatMoney }
  /** `code` '1' enters, '2' leaves. */
  'GET /circle/circle-entry-exit': { params: { code: '1' | '2', circle_id: string, client_id: string }, data: '' }
  /** 'yes': the room opens its matching page in place of the conversation. */
  'GET /circle-love/love-info': { params: { room_id: string }, data: string }

  // Sending.
  'POST /live-chat/casual-chat': { params: SendParams, data: unknown }
  'POST /live-chat/system-chat': { params: SendParams, data: unknown }
  'POST /live-chat/group-chat': { params: ManySendParams, data: unknown }
  'POST /live-chat/server-chat': { params: ManySendParams & { objects: '全部' }, data: unknown }
  'POST /live-chat/room-chat': { params: ManySendParams, data: unknown }
  /** Takes a message back. */
  'POST /live-chat/withdraw': { params: { id: string, sid: string, code: ChatType, client_id: string }, data: '' }

  // Finding people and groups, and their requests.
  'GET /live-chat/search-user': { params: { keyword: string, code: 'friend' | 'group' }, data: FoundContact[] }
  'POST /live-chat/add': { params: JoinRequest, data: '' }
  'GET /live-chat/message': { params: { id: '1', page: number, num: number }, data: { sql: BoxItem[], message_box_count: number } }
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

  /** The user has seen the news about recruiting. */
  'POST /recruit/recruit-info-del': { params: object, data: '' }
}

/** A message in a conversation, which it describes as well: the row in the list may be new. */
export interface MessageFrame extends ConversationId, Portrait {
  type: ChatType
  /** The conversation as the receiver sees it: the friend, the group, the room … */
  send_id: string
  /** Who wrote it, in groups, feedback groups and rooms. */
  send_id_people?: string
  name_?: string
  picture_?: string
  message: string
  message_id: string
  status: string
  /** JSON of the kind's own record, or ''. */
  bz: string
  /** Seconds. */
  send_time: string | number
  /** Time as the conversation list shows it. */
  send_time_group: string
  SignUrl: string
  quote?: string
  quote_message_id?: string
  unite_type?: string
  unite_id?: string[]
  /** From a mentioned person's id to the mentions that the message list offers to jump to. */
  ante?: Record<string, unknown>
  message_count?: number
  summary_id?: string
}

/** A new request; at the same time the message box's row in the conversation list. */
export interface MessageBoxFrame {
  type: 'message_box'
  message_box_id: string
  name: string
  picture: string
  message: string
  time?: string
  send_id?: string
  message_count?: number
}

export interface JoinedGroup {
  group_id: string
  group_number: string
  name: string
  picture: string
  master_id: string
}

type RequestFrame
  = | { type: 'SendBtnCallback', message_id: string, bz: string, receive_id: string, name: string, picture: string, message: string, send_time_group: string }
    | { type: 'SendBtnCallbackSystem', message_id: string }
    | MessageBoxFrame
    | { type: 'Messages_box_count', data: number | string }
    | { type: 'Add' }

type FriendFrame
  = | { type: 'Msg_agree_friend_min', code: 'msg_friend_agree' | 'msg_friend_refuse', user_id: string, name: string, picture: string }
    | { type: 'Msg_agree_friend_other', user_id: string, name: string, picture: string }
    | { type: 'DelFriends', friend_id: string }
    | { type: 'remarks_modify', friend_id: string, friend_remark: string }
    | { type: 'FriendsGroupAdd' | 'FriendsGroupUpdate', id: string, name: string }
    | { type: 'FriendsGroupDel', id: string }

/**
 * CreateGroup: `code` 'update' for a changed group, anything else for a new one.
 * remarkUp: `param.type` '2' for a circle room, anything else for a group.
 * CreateRoom: `code` '2' for a changed name.
 */
type GroupFrame
  = | { type: 'CreateGroup', param: { code: string, group_id: string, group_number: string, name: string, picture: string } }
    | { type: 'DelGroup' | 'QuitGroupChat' | 'KickedOut', group_id: string }
    | JoinedGroup & { type: 'add_in_group', data: string }
    | JoinedGroup & { type: 'Msg_agree_group_other', verification: string }
    | { type: 'remarkUp', friend_remark: string, param: { type: string, sid: string, friend_remark: string } }
    | { type: 'CreateRoom', param: { data: { code: string, name: string, room_id?: string } } }
    | { type: 'DelRoom' | 'join_server' | 'leave_server' }

/**
 * revoke: `id` is the message's, `code` and `user_id` name the conversation.
 * TopConversation: `code` '2' unpins, to the place `index`.
 */
type ConversationFrame
  = | { type: 'revoke', id: string, code: ChatType, user_id: string, room_id?: string, message?: string }
    | { type: 'TopConversation', id: string, type_conversation: EntryType, code: '1' | '2', index?: number }

interface OrderFrame { type: 'coachOrderCreate' | 'venueOrderCreate' | 'recruitOrderCreate', order_id: string, money: string | number, code: string }

/** Changes of messages that the open conversation shows. */
type MessageChangeFrame
  = | { type: 'giftReceiveSuccess', id: string }
    | { type: 'giftReceiveEmpty' | 'giftReceiveExpired' | 'giftReceiveRepeat' | 'giftReceiveError', id?: string }
    | { type: 'giftReceiveSurplusNum', id: string, surplus_num: number | string }
    | { type: 'ReceiveIntegral', message_id: string, integral?: number | string }
    | { type: 'KnowledgeRes' | 'AboutOrderRes' | 'BuyWeChatRes', message_id: string }
    | { type: 'messageTop', res_record: { receiver_id: string, bz: string, content: string, id: string, status: string, type: string } }
    | { type: 'unMessageTop', res_record: { receiver_id: string } }
    | { type: 'groupNoticeUp', notice: string, notice_count?: number | string, group_id?: string }
    | { type: 'roomNoticeUp', notice: string, notice_count?: number | string, room_id?: string }

/** Changes of circle cards. EmptyMessages: read on another device; `code` '4' is a room. */
type CircleFrame
  = | { type: 'roomPrompt', room_id: string, message: string, user_id: string, unread_prompt?: string }
    | { type: 'roomAnte' | 'gift_ante', room_id: string }
    | { type: 'RoomExhibitionChart', room_id: string, exhibition_chart: unknown[], content_last: string }
    | { type: 'EmptyMessages', code: string, sid?: string }

/** An invitation to speed dating. */
export interface SpeedDating extends Person {
  message: string
  audio?: string
  video?: string
  audio_money?: string
  video_money?: string
  zv_money?: string
}

type NoticeFrame
  = | { type: 'recruit_info', state: string }
    | { type: 'SpeedDatingIm' } & SpeedDating
    | { type: 'GoldCoinsRedEnvelope', sid: string, zv_money: string }
    | { type: 'Horn', list: string[] }
    | { type: 'VersionUpdate' }

export interface CallMember extends Person {
  isAnswer: '0' | '1'
  isSpeak: '0' | '1'
}

/** What the phones of a call know about it. */
export interface CallRecord {
  chatMethods: 'voice' | 'video'
  roomType: 'friend' | 'group'
  roomId: string
  roomName: string
  picture: string
  initiator: Person
  participant: CallMember[]
  groupUserIds?: string[]
  identification?: string
}

/** What one phone of a call tells another. `operator` is who sent it; `noResponse`: nobody answered in time. */
export type CallSignal = { operator: string, roomId?: string } & (
  | { chatType: 'call' | 'joinInfo' } & CallRecord
  | { chatType: 'answer' | 'joinUserAnswer' | 'exitJoin' | 'convertVideo' | 'receivedReminder' }
  | { chatType: 'userRejoin', joinUserInfo: CallMember }
  | { chatType: 'hangUp' | 'busy', noResponse?: boolean | 'true' | 'false' }
  | { chatType: 'sendEndMsg', message: string, bz: string }
)

type CallFrame
  = | { type: 'AudioVideo' } & CallSignal
    | { type: 'DroppedCall', message: string }

export type ChatFrame
  = | MessageFrame
    | RequestFrame
    | FriendFrame
    | GroupFrame
    | ConversationFrame
    | OrderFrame
    | MessageChangeFrame
    | CircleFrame
    | NoticeFrame
    | CallFrame
