import type { ChatEndpoints } from '../../contract'
import type { Handlers } from '../handler'
import { refuse } from '../handler'
import { bind } from '../sockets'

export const chat: Handlers<keyof ChatEndpoints> = {
  'POST /live-chat/bin-user': ({ user, params }) => bind(params.client_id, user.user_id) ? '' : refuse(2001, '连接已断开'),
  'POST /live-chat/bin-user-push': () => '',
  'GET /live-chat/chatting-app': () => '',
  'GET /live-chat/quit-chat-app': () => '',
}
