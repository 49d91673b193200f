/*
 * Remembers which message is pinned in a conversation and presents it to a reader. Only the id is
 * kept, so text, status and payload are taken from the message at the time of asking.
 */
import type { ChatType, PinnedMessage } from '../../../contract'
import { messageKind } from '../../../contract/chat/messages'
import { table } from '../table'
import { messages } from './chats'
import { payloadFor } from './payloads'

/** The message that stands above a conversation, one at most. */
const pins = table<{ type: ChatType, to: string, id: string }>(() => [])

const at = (type: ChatType, to: string) => pins.findIndex(pin => pin.type === type && pin.to === to)

export function unpin(type: ChatType, to: string) {
  const index = at(type, to)
  if (index >= 0)
    pins.splice(index, 1)
}

/**
 * Removing the old pin first is what keeps a conversation to a single one.
 */
export function pin(type: ChatType, to: string, id: string) {
  unpin(type, to)
  pins.push({ type, to, id })
}

/**
 * Without a pin the index is -1, the id undefined, and no message matches. A revoked message also
 * yields '', though its pin stays in the table.
 */
export function pinnedIn(type: ChatType, to: string, reader: string): PinnedMessage | '' {
  const message = messages.find(({ id, status }) => id === pins[at(type, to)]?.id && status !== messageKind.revoked)
  return message ? { mess_id: message.id, type: type === 'group' ? '1' : '2', status: message.status, content: message.message, bz: payloadFor(message, reader) } : ''
}
