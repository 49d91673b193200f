import type { ConversationContext } from '../conversation'
import type { Place } from './place'
import { dialog } from '@/phone/ui'
import { signedIn } from '@/services/signedIn'
import { useChatStore } from '@/store/modules/chat'

/** Some people want a gift before they talk. The store knows the price of the one conversation that is open. */
export function usePrice({ type, id }: Place, ask: ConversationContext['ask']) {
  const chat = useChatStore()

  /** Whatever was true of the last conversation, or before a gift, does not hold: without an answer nobody is asked to pay. */
  async function askPrice(): Promise<void> {
    chat.SET_USER_CHAT_CHARGE({})
    if (type.value === 'friend')
      await chat.getChatMoney(id.value)
  }

  function mustPay(): boolean {
    // The login can end while somebody writes: their words wait here for them, and for nobody else.
    if (!signedIn())
      return true
    if (!chat.isUserChatCharge)
      return false
    const { chat_money_gift_id: giftId, chat_money_gift_title: title } = chat.chatMoneyOption
    void dialog({ title: '提示', content: `该用户设置了付费聊天，您需送TA一个${title}`, confirmText: '立即赠送' })
      .then(yes => yes && ask('openGift', { type: 'chatPayment', giftId }))
    return true
  }

  return { askPrice, mustPay }
}
