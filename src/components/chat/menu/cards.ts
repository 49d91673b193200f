import type { Payload } from '@contract'
import type { CardMessage } from '../content'
import type { ConversationContext } from '../conversation'
import type { ChatMessage } from '@/common/chat/message'
import { messageKind, purpose } from '@contract'
import { $http } from '@/common/api/api'
import { useAction } from '@/common/useAction'
import { pages } from '@/phone/pages'
import { dialog } from '@/phone/ui'
import { pay } from '@/services/pay'
import { useChatStore } from '@/store/modules/chat'

/** What the buttons of cards do. */

const remove = useAction(async (message: CardMessage, { id: room_id }: ConversationContext) => {
  const { id = '', label_id: label = '' } = message.bz
  if (message.kind === messageKind.loveCard)
    await $http.post('/circle-love/release', { code: '3', id, room_id })
  else
    await $http.post('/circle/release', { code: '3', id, label })
  Object.assign(message, { kind: messageKind.revoked, revokeEdit: false })
})

export async function removeCard(message: CardMessage, conversation: ConversationContext): Promise<void> {
  if (await dialog({ title: '提示', content: '确定将该内容删除？' }))
    void remove.run(message, conversation)
}

/** Talks to somebody because of a card. */
function talk(person: { user_id?: string, name?: string, picture?: string }, more: object) {
  const { user_id: id = '', name = '', picture = '' } = person
  return useChatStore().openChatPage({ id, friend_id: id, type: 'friend', name, picture, message_count: 0, from: 'chatActiveDetails', ajax: 'active', ...more })
}

const contact = useAction(async (message: ChatMessage<'22'>, { id: active_source_room_id }: ConversationContext) => {
  const { data: { state, title } } = await $http.get('/member/get-info', {})
  if (String(state) === '0') {
    void dialog({ title: '提示', content: title, confirmText: '立即开通' }).then(yes => yes && pages.open('/pages/subPack/user/member/memberPage'))
    return
  }
  const { chat_user_id: user_id = '', chat_user_name: name = '', picture } = message.bz
  const bz: Payload<'22'> = { ...message.bz, isType: 'loveSystem', button: 'close' }
  // The card goes along, so that both know what they talk about.
  const item = { id: message.id, user_id, content: message.content, status: message.kind, bz }
  void talk({ user_id, name, picture }, { sendActiveCard: { item }, active_source_room_id, active_source_title: 'title' in bz ? bz.title : '' })
})
/** Members may talk to whoever the card names. */
export const contactThroughCard = (message: ChatMessage<'22'>, conversation: ConversationContext) => void contact.run(message, conversation)

/** From a card that was handed over: to the person whom it shows. */
export const contactIssuer = ({ bz }: ChatMessage<'22'>) => void talk(bz, { bzObj: bz })

/** The message is marked as paid by the frame that follows. */
export const payForNumber = ({ id, bz }: ChatMessage<'23'>) => void pay({ id, money: bz.money ?? 0, type: purpose.weChatNumber })
