/*
 * Puts the handlers of the whole chat into one table and adds the call that ties a connection to a
 * user. Some routes just answer with an empty text. If a route appears twice, the one spread later
 * wins, so the order of the list matters then.
 */
import type { ChatEndpoints } from '../../../contract'
import type { Handlers } from '../../handler'
import { greet } from '../../companion'
import { refuse } from '../../handler'
import { bind } from '../../sockets'
import { calls } from './calls'
import { conversations } from './conversations'
import { filing } from './friends'
import { groupLife } from './groups'
import { entering } from './joining'
import { leading } from './leading'
import { members } from './members'
import { messages } from './messages'
import { noticing } from './notices'
import { operations } from './operations'
import { record } from './record'
import { joining } from './requests'
import { settings } from './settings'
import { silencing } from './silencing'
import { speech } from './speech'
import { tools } from './tools'
import { handingOver } from './transfers'

export const chat: Handlers<keyof ChatEndpoints> = {
  'POST /live-chat/bin-user': ({ user, params, token }) => {
    // A false result means that the client_id could not be bound, and the request ends there.
    if (!bind(params.client_id, user.user_id, token))
      refuse(2001, '连接已断开')
    // Greeting comes after binding, when the connection already belongs to the user.
    greet(user.user_id)
    return ''
  },
  'POST /live-chat/bin-user-push': () => '',
  'GET /live-chat/chatting-app': () => '',
  'GET /live-chat/quit-chat-app': () => '',
  'POST /recruit/recruit-info-del': () => '',
  ...calls,
  ...conversations,
  ...members,
  ...messages,
  ...operations,
  ...record,
  ...speech,
  ...tools,
  ...entering,
  ...joining,
  ...filing,
  ...groupLife,
  ...leading,
  ...noticing,
  ...silencing,
  ...handingOver,
  ...settings,
}
