import type { Message } from '../chat/chats'
import type { Content } from './content'
import { messages, plain } from '../chat/chats'
import { contents, keyOf, titleOf } from './contents'
import { names, naming } from './naming'

/** The message that shows an item in its circle. What the world begins with has been shown there before anybody listened. */
export function messageOf(content: Content): Message {
  return messages.find(message => message.type === 'room' && message.to === content.room_id && names(message, content))
    ?? { ...plain, ...naming(content), id: `content ${keyOf(content)}`, type: 'room', from: content.user_id, to: content.room_id, message: titleOf(content), at: content.at }
}

/** A message by its id, one of those before anybody listened, too. */
export function messageNamed(id: string) {
  const content = id.startsWith('content ') && contents.find(content => id === `content ${keyOf(content)}`)
  return content ? messageOf(content) : messages.find(message => message.id === id)
}
