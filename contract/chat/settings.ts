import type { ChatMoney } from './members'

/** What people set, see and report around a conversation. */
export interface ChatSettingsEndpoints {
  /** `v`: the set. The pictures of its emoji, in the order of their names. */
  'GET /live-chat/get-expression': { params: { v: string }, data: { expression: { icon: string }[] } }
  'GET /live-chat/get-chat-money': { params: { user_id: string }, data: ChatMoney }
  /** In yuan; 0 ends the charge. */
  'POST /live-chat/set-chat-money': { params: { chat_money: string | 0 }, data: '' }
  /** Blocks a person, or lifts the block. */
  'POST /home/block': { params: { uid: string }, data: '' }
  /** To what a group announces: '0' read, '1' takes the lead, '2' does not. */
  'POST /live-chat/group-notification-confirmation': { params: { sid: string, code: '0' | '1' | '2' }, data: '' }
}
