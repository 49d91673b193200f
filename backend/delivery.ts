import type { ChatType, ConversationId, MessageFrame } from '../contract'
import type { Message } from './world/chat/chats'
import type { Member } from './world/people/people'
import { messageKind } from '../contract/chat/messages'
import { answerTo, push } from './sockets'
import { chatOf, membersOf, messages, plain, portrait, revoked } from './world/chat/chats'
import { services } from './world/chat/groups'
import { enter, entryOf, raise } from './world/chat/lists'
import { payloadFor } from './world/chat/payloads'
import { clockTime } from './world/clock'

/** A person, or an account of the app itself. */
type Writer = Pick<Member, 'user_id' | 'name' | 'picture'>
type Words = Pick<Message, 'message'> & Partial<Message>

/** Keeps what somebody says, and tells everybody who takes part. `client_id`: the phone that it came from; the writer hears nothing of a `false` one. */
export function deliver(type: ChatType, writer: Writer, to: string, words: Words, client_id?: string | false) {
  const message: Message = { ...plain, ...words, id: String(messages.length + 1), type, from: writer.user_id, to, at: Date.now() }
  messages.push(message)
  enter(message)

  const { id: message_id, message: text } = message
  // Between two, the writer's phones only hear that the message has arrived; from a group it comes back.
  if (type === 'friend' && client_id !== false)
    push(writer.user_id, { type: 'SendBtnCallback', message_id, bz: payloadFor(message, writer.user_id), receive_id: to, ...portrait(type, to, writer.user_id), message: text, send_time_group: clockTime(message.at) })
  else if (type === 'system' && client_id)
    answerTo(client_id, { type: 'SendBtnCallbackSystem', message_id })
  for (const reader of membersOf(type, to, writer.user_id)) {
    if (reader !== writer.user_id || (client_id !== false && !['friend', 'system'].includes(type)))
      push(reader, frameFor(reader, message, writer))
    // Keeps the cards of circles current, wherever they show.
    if (type === 'room') {
      push(reader, { type: 'roomPrompt', room_id: to, message: text, user_id: writer.user_id, unread_prompt: '1' })
      if (reader !== writer.user_id && message.unite_id.includes(reader))
        push(reader, { type: 'roomAnte', room_id: to })
    }
  }
  return message
}

/** Customer service writes to somebody. It may write HTML: what people call things is none. */
export function serviceSays(user_id: string, words: Words) {
  const [service] = services
  deliver('system', { ...service, user_id: service.id }, user_id, { ...words, message: words.message.replaceAll('<', '＜') }, false)
}

/** Takes a message back, for everybody who could read it. */
export function takeBack(message: Message) {
  const { id, type, from, to } = message
  message.status = messageKind.revoked
  for (const reader of membersOf(type, to, from)) {
    const chat = chatOf(message, reader)
    const entry = entryOf(reader, type, chat)
    // Nothing new is said in a talk that somebody has deleted.
    if (entry.listed)
      raise(reader, type, chat)
    entry.mentions = entry.mentions.filter(mention => mention !== id)
    push(reader, { type: 'revoke', id, code: type, user_id: chat, message: revoked, ...type === 'room' && { room_id: chat } })
  }
}

function frameFor(reader: string, message: Message, writer: Writer): MessageFrame {
  const { id: message_id, type, from, to, unite_id, at, ...words } = message
  const send_id = chatOf(message, reader)
  const mentionsOf = (id: string) => entryOf(id, type, to).mentions.map(record_id => ({ id: record_id, record_id, code: '1' }))
  return {
    ...{ [`${type}_id`]: send_id } as ConversationId,
    ...portrait(type, send_id, reader),
    ...words,
    bz: payloadFor(message, reader),
    ...type !== 'friend' && { send_id_people: from, name_: writer.name, picture_: writer.picture },
    ...unite_id.length && { unite_type: '@', unite_id, ante: Object.fromEntries(unite_id.map(id => [id, mentionsOf(id)])) },
    type,
    send_id,
    message_id,
    send_time: Math.floor(at / 1000),
    send_time_group: clockTime(at),
  }
}
