/*
 * Sends chat messages of five kinds through one shared path. send checks membership, stores the
 * message, confirms it to the writer where only two take part, and pushes a frame to the members.
 * frameFor shapes that frame for each reader, since the same message belongs to a differently
 * named chat depending on who reads it.
 */
import type { ChatType, ConversationId, Form, ManySendParams } from '../../contract'
import type { Handlers } from '../handler'
import type { Message } from '../world/chats'
import type { Member } from '../world/people'
import { randomUUID } from 'node:crypto'
import { refuse } from '../handler'
import { push } from '../sockets'
import { chatOf, enter, membersOf, messages, portrait } from '../world/chats'
import { listTime } from '../world/clock'

/**
 * Only receiver and message are required; send fills in the other fields, so the five calls can
 * share it despite their different forms.
 */
type Sent = Partial<Form<ManySendParams>> & { receiver_id: string, message: string }

export const sending: Handlers<`POST /live-chat/${'casual' | 'system' | 'group' | 'server' | 'room'}-chat`> = {
  'POST /live-chat/casual-chat': ({ user, params }) => send('friend', user, params),
  'POST /live-chat/system-chat': ({ user, params }) => send('system', user, params),
  'POST /live-chat/group-chat': ({ user, params }) => send('group', user, params),
  'POST /live-chat/server-chat': ({ user, params }) => send('server', user, params),
  'POST /live-chat/room-chat': ({ user, params }) => send('room', user, params),
}

function send(type: ChatType, user: Member, params: Sent): '' {
  const { receiver_id, message: text, status = '0', bz = '', quote = '', SignUrl = '', unite_id = [] } = params
  const members = membersOf(type, receiver_id, user.user_id)
  // Checked before anything is stored or pushed, so a refused message leaves no trace.
  if (!members.includes(user.user_id))
    refuse(2001, '您不在该会话中，无法发送消息')
  // The time is taken once; the confirmation and every frame derive theirs from it and therefore
  // agree.
  const message: Message = { id: randomUUID(), type, from: user.user_id, to: receiver_id, message: text, status, bz, quote, SignUrl, unite_id, at: Date.now() }
  // Stored before the pushes, so the message is kept even if a push fails.
  messages.push(message)
  enter(message)

  // The writer hears of a message between two only that it arrived; in a group it comes back to everybody.
  if (type === 'friend')
    push(user.user_id, { type: 'SendBtnCallback', message_id: message.id, bz, receive_id: receiver_id, ...portrait(type, receiver_id, user.user_id), message: text, send_time_group: listTime(message.at) })
  if (type === 'system')
    push(user.user_id, { type: 'SendBtnCallbackSystem', message_id: message.id })
  // With members a and b and writer a, a friend message sends one frame, to b; a room message
  // sends frames to both.
  const between = type === 'friend' || type === 'system'
  for (const member of members) {
    if (!between || member !== user.user_id)
      push(member, frameFor(member, message, user))
  }
  return ''
}

function frameFor(reader: string, message: Message, writer: Member) {
  const { id: message_id, type, status, bz, quote, SignUrl, unite_id, at } = message
  // The chat id depends on the reader, so one frame cannot be reused for all members.
  const chat = chatOf(message, reader)
  // The first key is computed from the type, so a room message carries room_id. Spreading false or
  // 0 adds nothing, which leaves the writer's fields out between friends and the mention fields
  // out when nobody is mentioned. With unite_id ['7'], ante maps '7' to a single reference to this
  // message.
  return {
    ...{ [`${type}_id`]: chat } as ConversationId,
    ...portrait(type, chat, reader),
    ...type !== 'friend' && { send_id_people: writer.user_id, name_: writer.name, picture_: writer.picture },
    ...unite_id.length && { unite_type: '@', unite_id, ante: Object.fromEntries(unite_id.map(id => [id, [{ id: message_id, record_id: message_id, code: '1' }]])) },
    type,
    send_id: chat,
    message: message.message,
    message_id,
    status,
    bz,
    quote,
    SignUrl,
    send_time: at,
    send_time_group: listTime(at),
  }
}
