import type { Message } from './chats'
import { messageKind } from '../../../contract/chat/messages'
import { refuse } from '../../handler'
import { cardIn, namedBy, showsContent } from '../content/naming'
import { envelopeFor } from './envelopes'
import { numberFor } from './weChat'

/** Kinds whose payload depends on who reads it, and when. */
const payloads: Record<string, (message: Message, reader: string) => string> = {
  [messageKind.content]: (message, reader) => cardIn(message, reader),
  [messageKind.loveCard]: (message, reader) => cardIn(message, reader),
  [messageKind.giftEnvelope]: (message, reader) => envelopeFor(message, reader),
  [messageKind.weChat]: (message, reader) => numberFor(message, reader),
}

/** What one of its readers gets of a message besides its words. */
export const payloadFor = (message: Message, reader: string) => payloads[message.status]?.(message, reader) ?? message.bz

const { text, call, place, invitation, video, audio, circleCard, pictures, idea, voice, content, loveCard, weChat, post } = messageKind
/** What people say themselves. Gifts and notices only the app writes. */
const sayable: string[] = [text, call, place, invitation, video, audio, circleCard, pictures, idea, voice, content, loveCard, weChat, post]

/** What others can pass on. A number is sold by its owner alone. */
export const isPassable = (status: string) => status !== weChat && sayable.includes(status)

/** What is kept of the payload that somebody sends: whoever reads the message relies on it. */
export function payloadFrom(status: string, bz: string): string {
  if (!sayable.includes(status) || !isRecord(bz))
    refuse(2001, '消息格式不正确')
  return showsContent({ status }) ? namedBy(bz) : bz
}

function isRecord(bz: string) {
  try {
    const record: unknown = JSON.parse(bz || '{}')
    return record instanceof Object
  }
  catch {
    return false
  }
}
