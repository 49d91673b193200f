import type { ChatMessage } from '@/common/chat/message'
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

/** The thing as everybody shows it: messages are copied about, and their likes with them. */
export const contentOf = ({ bz: { id = '', label_id = '' } }: CardMessage, room_id: string) => useThingsStore().content({ id, label_id, room_id })
