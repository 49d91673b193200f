import type { Message } from './chats'
import { messageKind } from '../../contract/chat/messages'
import { cardIn } from './content/naming'
import { envelopeFor } from './gifts'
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
