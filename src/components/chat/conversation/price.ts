import type { ChatMoney } from '@contract'
import type { ConversationContext } from '../conversation'
import type { Place } from './place'
import { ref } from 'vue'
import { $http } from '@/common/api/api'
import { ofThisLogin } from '@/common/api/ofThisLogin'
import { sameId } from '@/common/tool/data'
import { dialog } from '@/phone/ui'
import { signedIn } from '@/services/signedIn'

/** Some people want a gift before they talk. */
export function usePrice({ type, id }: Place, ask: ConversationContext['ask']) {
  const price = ref<ChatMoney>()

  async function askPrice(): Promise<void> {
    const person = id.value
    // Whatever was true of the last one does not hold for this one.
    if (price.value && type.value !== 'friend')
      price.value = undefined
    if (type.value !== 'friend')
      return
    const answer = await ofThisLogin($http.get('/live-chat/get-chat-money', { user_id: person }))
    if (answer && person === id.value && type.value === 'friend')
      price.value = answer
  }

  function mustPay(): boolean {
    // The login can end while somebody writes: their words wait here for them, and for nobody else.
    if (!signedIn())
      return true
    const { chat_money_gift_id: giftId, chat_money_gift_title: title } = price.value ?? {}
    if (!giftId || sameId(giftId, 0))
      return false
    void dialog({ title: '提示', content: `该用户设置了付费聊天，您需送TA一个${title}`, confirmText: '立即赠送' })
      .then(yes => yes && ask('openGift', { type: 'chatPayment', giftId }))
    return true
  }

  return { askPrice, mustPay, forget: () => { price.value = undefined } }
}
