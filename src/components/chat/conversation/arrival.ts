import type { ChatRecordReply } from '@contract'
import type { ConversationContext } from '../conversation'
import type { History } from './history'
import type { Place } from './place'
import { messageKind } from '@contract'
import { $http } from '@/common/api/api'
import { sameId } from '@/common/tool/data'
import { onUnload } from '@/phone/page'
import { loading } from '@/phone/ui'
import { useChatStore } from '@/store/modules/chat'
import { useUserStore } from '@/store/modules/user'

const A_DAY = 24 * 3600
const man = 1
const woman = 2

/** What happens once somebody has arrived in a conversation. */
export function useArrival({ type, id, record }: Place, history: History, ask: ConversationContext['ask']) {
  const chat = useChatStore()

  /** A card that led here goes into the conversation, a moment after it has opened. */
  const card = record.value.sendActiveCard?.item
  const timer = card && setTimeout(async () => {
    const { id: message_id, user_id: receiver_id, love } = card
    loading.show('', { mask: true })
    // It may have arrived also without an answer.
    await $http.post('/live-chat/send-card-information', { message_id, receiver_id, love }).catch(() => {})
    loading.hide()
    void history.reload()
  }, 500)
  onUnload(() => clearTimeout(timer))

  return (info: Partial<ChatRecordReply>) => {
    if (type.value === 'room') {
      chat.bindCircle({ circle_id: id.value, code: '1' })
      // The server knows by now that its messages are read.
      chat.updateCircle({ type: 'EmptyMessages', room_id: id.value })
    }
    const last = history.messages.value.find(message => message.id)
    const silent = last && last.kind !== messageKind.gift && Date.now() / 1000 - last.send_time >= A_DAY + 3600
    if (type.value === 'friend' && silent && sameId(info.sex, woman) && sameId(useUserStore().loginStatusLog.sex, man))
      ask('openGiftGuide', { isCanOpen: true })
  }
}
