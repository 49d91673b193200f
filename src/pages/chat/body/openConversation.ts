/*
 * Leads from a conversation to its chat page or, for a love circle whose love-info answers 'yes',
 * to indexFind. Such a circle is entered on the server first, and a masked loading sign covers
 * both requests.
 */
import type { Conversation } from '@/store/modules/chat/current'
import { $http } from '@/common/api/api'
import { failToast } from '@/common/feedback'
import { pageUrl } from '@/phone/address'
import { pages } from '@/phone/pages'
import { loading } from '@/phone/ui'
import { useChatStore } from '@/store/modules/chat'
import { useRootStore } from '@/store/store'

const LOVE_CIRCLE = '1'

/** Opens a conversation; love circles first ask whether their matching page comes before it. */
export async function openConversation(conversation: Conversation): Promise<void> {
  const chat = useChatStore()
  if (String(conversation.circle_type) !== LOVE_CIRCLE)
    return chat.openChatPage(conversation)

  const room_id = conversation.room_id ?? ''
  let matching: boolean
  let entered = false
  loading.show('', { mask: true })
  try {
    matching = (await $http.get('/circle-love/love-info', { room_id })).data === 'yes'
    const client_id = useRootStore().webSocket?.client_id ?? ''
    // A failed entry becomes false here instead of reaching the catch: matching stays true, so
    // neither page opens.
    entered = matching && await $http.get('/circle/circle-entry-exit', { code: '1', circle_id: room_id, client_id }).then(() => true, () => false)
  }
  catch (reason) {
    return failToast(reason, '数据获取失败')
  }
  finally {
    loading.hide()
  }
  // Reached only when love-info has answered; a failed request has already returned with a toast.
  if (!matching)
    return chat.openChatPage(conversation)
  if (entered)
    await pages.open(pageUrl('/pages/subPack/index/indexFind', { room_id }))
}
