import type { ContentDetails } from '@contract'
import type { ChatMessage } from '@/common/chat/message'
import type { Shown } from '@/store/modules/things'
import { messageKind } from '@contract'
import { dated } from '@/common/asOf'
import { useThingsStore } from '@/store/modules/things'

/** A message that shows something published in a circle. */
export type CardMessage = ChatMessage<'21'> | ChatMessage<'22'>

const isCard = (message: ChatMessage): message is CardMessage => message.kind === messageKind.content || message.kind === messageKind.loveCard

/** What a card says of its likes is news for all who show the same thing, as old as the answer that brought it. */
export function noteLikes(message: ChatMessage, time: number) {
  if (isCard(message) && message.bz.id)
    useThingsStore().content(dated({ ...message.bz, id: message.bz.id }, time))
}

/** What the card shows, as its own page has it. Messages are copied about, their likes are not: those are everybody's. */
export function contentOf(message: CardMessage, room_id: string): Shown<ContentDetails> {
  const { id: message_id, content, kind: status, bz } = message
  const { id = '', label_id = '', type_str = '', file_arr } = bz
  // A love card names the person to write to.
  const { user_id, name, picture } = message.kind === messageKind.loveCard
    ? { user_id: message.bz.chat_user_id ?? '', name: message.bz.chat_user_name ?? '', picture: message.bz.picture ?? '' }
    : message.sender
  return useThingsStore().content({
    id,
    label_id: String(label_id),
    user_id,
    room_id,
    message_id,
    title: 'title' in bz ? bz.title ?? '' : '',
    type_str,
    file_arr: Array.isArray(file_arr) ? file_arr : [],
    author_info: { name, picture },
    card_info: { id: message_id, user_id, content, status, bz },
  })
}
