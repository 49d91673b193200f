import type { ChatType, Gift, MessageFrame, MessageKind, MessageRow, Payload, Person, TipButton } from '@contract'
import { messageKind } from '@contract'
import { reactive } from 'vue'
import { neat } from '@/common/api/neat'
import { isObject, listOf, parseRecord, sameId } from '@/common/tool/data'
import { generateUUID } from '@/common/tool/device'

export type MessageState = 'sending' | 'sent' | 'failed'

interface MessageFields {
  /** Of its row: stays the same while the message gets its id. */
  key: string
  /** The server's; '' until it is known. */
  id: string
  /** Of messages that began on this phone. */
  uuid: string
  type: ChatType
  sender: Person
  own: boolean
  state: MessageState
  /** In chat markup. */
  content: string
  /** Seconds. */
  send_time: number
  /** Time to show above the message, where the server wants one. */
  send_time_group: string
  quote: string
  quote_message_id: string
  quote_message_name: string
  /** People mentioned. */
  unite_id: string[]
  /** Feedback groups: what the message is about. */
  objects: string
  /** A room's reward; a badge shows it when it is above 0. */
  integral: string | number
  /** '1': credited. */
  integral_code: string
  btnArr: TipButton[]
  SignUrl: string
  /** Of those that began here: the newest one that stood there before it. */
  after?: string
  /** Taken back, and offered for another try. */
  revokeEdit?: boolean
}

/** '' is a kind that this version of the app does not know. */
export type Kind = MessageKind | ''

type OfKind<K extends Kind> = K extends MessageKind ? MessageFields & { kind: K, bz: Payload<K> } : MessageFields & { kind: '', bz: object }

/** One message, wherever it came from. `ChatMessage<'6'>` is a place. */
export type ChatMessage<K extends Kind = Kind> = OfKind<K>

/** What a history row, a frame, an echo or this phone says about a message. */
export type MessageSource = Partial<Omit<MessageRow, 'bz'> & Omit<MessageFrame, 'bz' | 'type'>> & { bz?: unknown, uuid?: string, state?: MessageState }

const kinds = new Set<string>(Object.values(messageKind))

export function kindOf(status: unknown): Kind {
  const code = String(status ?? '') || messageKind.text
  return kinds.has(code) ? code as MessageKind : ''
}

/** `bz` is JSON on its way and a record here, written as loosely as any answer; what cannot be read is a record without fields. */
export function readPayload(bz: unknown): object {
  // Most messages have none.
  return !bz ? {} : typeof bz === 'string' ? neat(parseRecord(bz) ?? {}) as object : isObject(bz) ? bz : {}
}

/** Gifts get their words from the server: they are known by what is given, and to whom. */
export function giftOf(bz: object): string {
  const { title, name2 } = bz as Partial<Gift>
  return `${title} ${name2?.user_id}`
}

export const messageId = ({ id, message_id }: { id?: unknown, message_id?: unknown }): string => String(id || message_id || '')

export function toMessage(source: MessageSource, { type, me }: { type: ChatType, me?: string }): ChatMessage {
  const { uuid = '', user_id, send_id, send_id_people, name_, name = '', picture_, picture = '', content, message, send_time } = source
  const many = type !== 'friend' && type !== 'system'
  const id = messageId(source)
  const sender = { user_id: String(user_id || (many && send_id_people) || send_id || ''), name: name_ || name, picture: picture_ || picture }
  return {
    key: uuid || id,
    id,
    uuid,
    type,
    sender,
    own: sameId(sender.user_id, me),
    state: source.state ?? 'sent',
    kind: kindOf(source.status),
    bz: readPayload(source.bz),
    content: message || content || '',
    send_time: Number(send_time) || Math.floor(Date.now() / 1000),
    send_time_group: source.send_time_group || '',
    quote: source.quote || '',
    quote_message_id: String(source.quote_message_id ?? ''),
    quote_message_name: source.quote_message_name || '',
    unite_id: listOf(source.unite_id),
    objects: source.objects ?? '',
    integral: source.integral ?? 0,
    integral_code: source.integral_code ?? '',
    btnArr: listOf(source.btnArr),
    SignUrl: source.SignUrl || '',
  } as ChatMessage
}

/** A message of the user's own that begins on this phone. */
export function newMessage(source: MessageSource, { type, me }: { type: ChatType, me: Partial<Person> }): ChatMessage {
  const { user_id, name, picture } = me
  return reactive(toMessage({ uuid: generateUUID(), user_id, name, picture, ...source }, { type, me: user_id })) as ChatMessage
}
