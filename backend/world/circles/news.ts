/*
 * Reads a reader's unread marks and the last message of a circle's room, without changing either.
 */
import { messageKind } from '../../../contract/chat/messages'
import { messages, revoked } from '../chat/chats'
import { envelopesFor } from '../chat/envelopes'
import { entries } from '../chat/lists'

/** What a member has not read yet in a circle's room. */
export function newsOf(user_id: string | undefined, room_id: string) {
  const entry = entries.find(entry => entry.owner === user_id && entry.type === 'room' && entry.id === room_id)
  // Without an entry the count is 0 and the marks are empty; envelopes are looked up independently
  // of the entry.
  return { message_num: entry?.message_count ?? 0, ante: entry?.mentions.length ? { code: '1' } : '', gift_ante: user_id && envelopesFor(user_id, 'room', room_id).length ? { code: '1' } : '', unread_prompt: entry?.message_count ? '1' : '' }
}

export function lastWords(room_id: string) {
  const last = messages.findLast(message => message.type === 'room' && message.to === room_id)
  // A revoked message still counts as the last one, but its text is replaced.
  return last?.status === messageKind.revoked ? revoked : last?.message ?? ''
}
