/*
 * Opens the set-up page with the conversation's id and chatbg, or for a visitor calls enter and
 * opens no page itself.
 */
import type { ConversationContext } from '../conversation'
import { pageUrl } from '@/phone/address'
import { pages } from '@/phone/pages'
import { chatbgOf, isVisitor } from '../conversation'

/** Visitors are asked to join first. */
export function openCircleHome(conversation: ConversationContext) {
  if (isVisitor(conversation))
    void conversation.enter()
  else
    void pages.open(pageUrl('/pages/subPack/chat/room/set-up', { id: conversation.id, type: 'room', chatbg: chatbgOf(conversation) }))
}
