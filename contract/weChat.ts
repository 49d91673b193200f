import type { WeChatNumber } from './chat/messages'

export interface WeChatEndpoints {
  /** Somebody whom a love card (`id`) has brought a talk offers their own number for `money`. What it answers is to be sent as a message. */
  'POST /circle-love/send-we-chat': { params: { id: string, receiver_id: string, money: string }, data: WeChatNumber }
}
