import type { ChatMessage } from '@/common/chat/message'
import { giftOf } from '@/common/chat/message'
import { once, onPhone } from '@/common/once'
import { cardsSince } from '@/services/findSent'

/** `after`: the newest message there before it. */
interface Given { to: string, after?: string, message: ChatMessage }

export const giveOnce = once(async ({ to, after, message: { type, kind, bz, send_time } }: Given) => {
  const isThere = kind !== '' && (await cardsSince({ type, id: to }, send_time, kind, after)).some(gift => giftOf(gift) === giftOf(bz))
  // In a call nobody knows what had been given before, nor while the last gift has no number yet.
  return isThere && !after ? undefined : isThere
}, onPhone<Given>('gift'))
