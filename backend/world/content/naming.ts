import type { ContentCard, Forwarded, LoveCard } from '../../../contract'
import type { Message } from '../chat/chats'
import type { Content } from './content'
import { contentKind, messageKind } from '../../../contract'
import { refuse } from '../../handler'
import { cardFor } from './cards'
import { contentOf, keyOf, seeded } from './contents'

// A message names an item; whoever reads it gets the card of today.

/** Kind and payload of a message that shows an item. */
export function naming({ id, label_id }: Content): Pick<Message, 'status' | 'bz'> {
  return { status: label_id === contentKind.love ? messageKind.loveCard : messageKind.content, bz: JSON.stringify({ id, label_id }) }
}

/** The same for something that the world begins with. */
export const namingOf = (title: string) => naming(seeded(title))

export const showsContent = ({ status }: Pick<Message, 'status'>) => status === messageKind.content || status === messageKind.loveCard

/** What a message says of an item beside its name: who passed it on, and whether the card has buttons. */
type Named = Partial<Forwarded & Pick<ContentCard & LoveCard, 'id' | 'label_id' | 'button' | 'isType'>>
const nameIn = ({ bz }: Pick<Message, 'bz'>) => JSON.parse(bz || '{}') as Named

/** What is kept of a card that somebody sends: the app sends it whole, and it may be old or made up. */
export function namedBy(bz: string): string {
  const { id, label_id, button, isType, shareType, postscript, chatId, roomName, sourceTitle, master_id } = nameIn({ bz })
  return contentOf({ id, label_id }) ? JSON.stringify({ id, label_id, button, isType, shareType, postscript, chatId, roomName, sourceTitle, master_id }) : refuse(2001, '内容不存在或已删除')
}

/** The item that a message shows. */
export const shownBy = (message: Pick<Message, 'status' | 'bz'>) => showsContent(message) ? contentOf(nameIn(message)) : undefined

export const names = (message: Pick<Message, 'status' | 'bz'>, content: Pick<Content, 'id' | 'label_id'>) => showsContent(message) && keyOf(nameIn(message)) === keyOf(content)

/** The card that a message shows. What the message says itself, such as who passed it on, stays. */
export function cardIn(message: Pick<Message, 'bz'>, reader: string): string {
  const content = contentOf(nameIn(message))
  return content ? JSON.stringify({ ...cardFor(content, reader), ...nameIn(message) }) : message.bz
}
