/*
 * Takes in new messages for five kinds of conversation and takes sent ones back. The sending
 * routes share one function that checks membership and the right to speak before it delivers.
 * Friend, system and group chats call the companion only afterwards, so a refused message gets no
 * follow-up.
 */
import type { ChatEndpoints, ChatType, Form, ManySendParams } from '../../../contract'
import type { Handlers } from '../../handler'
import type { Member } from '../../world/people/people'
import { advise, answer, layOut } from '../../companion'
import { deliver, takeBack } from '../../delivery'
import { refuse } from '../../handler'
import { membersOf, messages as said } from '../../world/chat/chats'
import { demandVoice } from '../../world/chat/mutes'
import { payloadFrom } from '../../world/chat/payloads'
import { leads } from '../../world/chat/roles'

export const messages = {
  'POST /live-chat/casual-chat': ({ user, params }) => {
    send('friend', user, params)
    answer(user.user_id, params)
    return ''
  },
  'POST /live-chat/system-chat': ({ user, params }) => {
    send('system', user, params)
    advise(user, params)
    return ''
  },
  'POST /live-chat/group-chat': ({ user, params }) => {
    send('group', user, params)
    layOut(params)
    return ''
  },
  'POST /live-chat/server-chat': ({ user, params }) => send('server', user, params),
  'POST /live-chat/room-chat': ({ user, params }) => send('room', user, params),

  'POST /live-chat/withdraw': ({ user, params }) => {
    const message = said.find(message => message.id === params.id) ?? refuse(2001, '消息不存在')
    const { type, from, to } = message
    // Senders may take back their own messages; anyone else has to lead the conversation the
    // message was sent to.
    if (from !== user.user_id && !leads(type, to, user.user_id))
      refuse(2001, '只能撤回自己的消息')
    takeBack(message)
    return ''
  },
} satisfies Partial<Handlers<keyof ChatEndpoints>>

/**
 * Only the receiver and the words must be given. The function below fills in the rest, except
 * client_id, which is passed on as it came.
 */
type Sent = Partial<Form<ManySendParams>> & { receiver_id: string, message: string }

function send(type: ChatType, user: Member, params: Sent): '' {
  const { receiver_id, message, client_id, status = '0', bz = '', SignUrl = '', quote = '', quote_message_id = '', unite_id = [] } = params
  const members = membersOf(type, receiver_id, user.user_id)
  if (!members.includes(user.user_id))
    refuse(2001, '您不在该会话中，无法发送消息')
  demandVoice(type, receiver_id, user)
  // Mentions are cut down to people in the conversation: with members a and b, a unite_id of [a,
  // c] is delivered as [a]. The list fetched for the membership check serves here again.
  deliver(type, user, receiver_id, { message, status, bz: payloadFrom(status, bz), SignUrl, quote, quote_message_id, unite_id: unite_id.filter(id => members.includes(id)) }, client_id)
  return ''
}
