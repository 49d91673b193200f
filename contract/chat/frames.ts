import type { Person } from '../account'
import type { CallFrame } from './calls'
import type { MessageFrame, Notice } from './messages'
import type { ChatType, EntryType } from './types'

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
    | { type: 'KnowledgeRes' | 'AboutOrderRes', message_id: string }
    | { type: 'BuyWeChatRes', message_id: string, wechat?: string }
    | { type: 'messageTop', res_record: { receiver_id: string, bz: string, content: string, id: string, status: string, type: string } }
    | { type: 'unMessageTop', res_record: { receiver_id: string } }
    | { type: 'groupNoticeUp', notice: Notice | '', notice_count?: number | string, group_id?: string }
    | { type: 'roomNoticeUp', notice: Notice | '', notice_count?: number | string, room_id?: string }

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
