import type { ChatType } from '@contract'
import type { ChatMessage, MessageSource, MessageState } from './message'
import { sameId } from '@/common/tool/data'
import { giftOf, kindOf, messageId, readPayload } from './message'
import { raiseID } from './signUrl'

/**
 * A message's life after it was written. The reply may fail although the server has the message: whatever shows its id
 * (an acknowledgement, an echo, a row of the history) has the last word.
 */
const moves: Record<MessageState, Partial<Record<'taken' | 'failed' | 'named', MessageState>>> = {
  sending: { taken: 'sent', failed: 'failed', named: 'sent' },
  failed: { named: 'sent' },
  sent: {},
}

interface Letter {
  message: ChatMessage
  /** The conversation, as this phone names it. */
  to: string
  /** False while its files are still on their way. */
  left: boolean
  /** The connection that will hear of it; undefined once nothing more is to come. */
  line?: string
  /** No answer came: the server may have it. False once it has refused. */
  lost?: boolean
}

interface Acknowledgement { message_id: string, bz?: string, receive_id?: string, message?: string }

/** What this phone has sent, until the server's id is known. `changed` hears where something has come or gone. */
export function createOutbox(changed: (type: ChatType, to: string) => void = () => {}) {
  let letters: Letter[] = []
  /** Frames may come twice. */
  const named = new Set<string>()

  const move = (message: ChatMessage, by: 'taken' | 'failed' | 'named') => {
    message.state = moves[message.state][by] ?? message.state
  }

  const letterOf = (message: ChatMessage) => letters.find(letter => letter.message === message)
  const tell = (letter?: Letter) => letter && changed(letter.message.type, letter.to)

  function name(letter: Letter, id: string, bz?: unknown) {
    const { message } = letter
    letters = letters.filter(other => other !== letter)
    named.add(id)
    message.id = id
    if (bz)
      message.bz = readPayload(bz)
    move(message, 'named')
    tell(letter)
    return message
  }

  const keep = (letter: Letter) => {
    letters = [...letters.filter(({ message }) => message !== letter.message), letter]
    tell(letter)
  }

  return {
    /** Written, but not sent before its files have arrived. */
    prepared: (message: ChatMessage, to: string) => keep({ message, to, left: false }),

    sent(message: ChatMessage, to: string, line: string) {
      message.state = 'sending'
      keep({ message, to, line, left: true })
    },

    taken(message: ChatMessage) {
      move(message, 'taken')
      tell(letterOf(message))
    },

    /** `lost`: no answer came. */
    failed(message: ChatMessage, lost = false) {
      move(message, 'failed')
      Object.assign(letterOf(message) ?? {}, { line: undefined, lost })
    },

    /** The server may have it although it counts as failed. */
    isLost: (message: ChatMessage): boolean => !!letterOf(message)?.lost,

    /** From an earlier start of the app: nobody knows what became of it. */
    restore: (message: ChatMessage, to: string) => keep({ message, to, left: true, lost: true }),

    /** Says the id of the oldest message that waits for it: it names the person and the text, for customer service nothing. */
    acknowledged({ message_id, bz, receive_id, message: text }: Acknowledgement, line: string): ChatMessage | undefined {
      const id = String(message_id)
      const letter = named.has(id)
        ? undefined
        : letters.find(({ message, to, line: own }) => own === line && (receive_id === undefined
            ? message.type === 'system'
            : message.type === 'friend' && sameId(to, receive_id) && message.content === text))
      return letter && name(letter, id, bz)
    },

    /** The user's own message as it comes back, in an echo or a history row. */
    recognised(source: MessageSource, to: string): ChatMessage | undefined {
      const id = messageId(source)
      const mark = raiseID(source)
      const text = source.message || source.content || ''
      const letter = letters.findLast(({ message, to: place, left, lost }) => left && sameId(place, to) && (mark
        ? raiseID(message) === mark
        // Rows that lost their mark: the last message that reads the same. Those before it may never have arrived.
        : lost !== false && (message.content === text || !message.content) && message.kind === kindOf(source.status)
          && giftOf(message.bz) === giftOf(readPayload(source.bz)) && Number(id) > Number(message.after ?? 0)))
      // A mark is certain, also when the number was given to another one with the same words.
      return !id || (!mark && named.has(id)) ? undefined : letter && name(letter, id, source.bz)
    },

    /** Messages that no history holds: they are shown again when the conversation is. */
    unsent: (type: ChatType, to: string): ChatMessage[] =>
      letters.filter(({ message, to: place }) => message.type === type && sameId(place, to) && message.state !== 'sent').map(({ message }) => message),

    forget(message: ChatMessage) {
      const letter = letterOf(message)
      letters = letters.filter(other => other !== letter)
      tell(letter)
    },

    clear() {
      letters = []
      named.clear()
    },
  }
}

export type Outbox = ReturnType<typeof createOutbox>
