/*
 * Carries out taps on a card's buttons: deleting what it shows, opening a chat with the person
 * behind it, or paying for a number. Requests are started without being waited for, so callers
 * learn nothing of their outcome. Deleting asks first and then turns the message object itself
 * into a revoked one.
 */
import type { CardMessage } from '../content'
import type { ConversationContext } from '../conversation'
import type { ChatMessage } from '@/common/chat/message'
import { messageKind, purpose } from '@contract'
import { sent } from '@/common/feedback'
import { useAction } from '@/common/useAction'
import { contactAuthor, deleteContent, mayContact } from '@/components/content/actions'
import { dialog } from '@/phone/ui'
import { pay } from '@/services/pay'
import { useChatStore } from '@/store/modules/chat'
import { contentOf } from '../content'
import { isRevoked } from './entries'

/** What the buttons of cards do. */

const remove = useAction(async (message: CardMessage, conversation: ConversationContext) => {
  await sent(deleteContent(contentOf(message, conversation.id)), () => isRevoked(message, conversation))
  // Written into the message itself, so whoever holds the object sees the change. `revokeEdit` is
  // false because a card leaves no text to write again.
  Object.assign(message, { kind: messageKind.revoked, revokeEdit: false })
})

export async function removeCard(message: CardMessage, conversation: ConversationContext): Promise<void> {
  if (await dialog({ title: '提示', content: '确定将该内容删除？' }))
    void remove.run(message, conversation)
}

const contact = useAction(async (message: ChatMessage<'22'>, { id: room_id }: ConversationContext) => {
  // Message and `bz` are both copied to add `isType`; setting it directly would alter the message
  // that the list still holds.
  if (await mayContact())
    void contactAuthor(contentOf({ ...message, bz: { ...message.bz, isType: 'loveSystem' } }, room_id), 'chatActiveDetails')
})
/** Members may talk to whoever the card names. */
export const contactThroughCard = (message: ChatMessage<'22'>, conversation: ConversationContext) => void contact.run(message, conversation)

/** From a card that was handed over: to the person whom it shows. */
export function contactIssuer({ bz }: ChatMessage<'22'>) {
  const { user_id: id = '', name = '', picture = '' } = bz
  // A chat with a friend goes by the friend's own id, hence the same value twice.
  void useChatStore().openChatPage({ id, friend_id: id, type: 'friend', name, picture, message_count: 0, from: 'chatActiveDetails', ajax: 'active', bzObj: bz })
}

/** The message is marked as paid by the frame that follows. */
export function payForNumber({ id, bz, send_time }: ChatMessage<'23'>, conversation: ConversationContext) {
  void pay({ id, money: bz.money ?? 0, type: purpose.weChatNumber, chat: { id: conversation.id, code: conversation.type }, send_time })
}
