import type { Content } from './content'
import { contentKind } from '../../../contract'
import { push } from '../../sockets'
import { membersOf, messages } from '../chat/chats'
import { messageOf } from './messages'
import { names } from './naming'

/** Somebody has bought an item, or signed up for it: the cards in their chats show it at once. */
export function tellTaken(content: Content, user_id: string) {
  const type = content.label_id === contentKind.knowledge ? 'KnowledgeRes' : 'AboutOrderRes'
  const shown = messages.filter(message => names(message, content) && membersOf(message.type, message.to, message.from).includes(user_id))
  for (const { id: message_id } of new Set([messageOf(content), ...shown]))
    push(user_id, { type, message_id })
}
