import type { ChatType, EntryType } from '@contract'
import type { Conversations } from './conversations'
import type { Current } from './current'
import { $http } from '@/common/api/api'
import { customModal } from '@/common/customModal'
import { failToast, isUnanswered, persist, unheard } from '@/common/feedback'
import { events } from '@/phone/events'
import { loading, toast } from '@/phone/ui'
import { useRootStore } from '@/store/store'

const historyCodes: Partial<Record<ChatType, '1' | '2' | '3' | '4'>> = { friend: '1', group: '2', system: '3', room: '4' }
const backgroundCodes: Partial<Record<ChatType, '0' | '1' | '2'>> = { friend: '0', group: '1', room: '2' }

/** What the user asks the server to do with a conversation. */
export function useUpkeep({ updateHistoryInfo }: Conversations, { updateCircle }: Current) {
  /** `code` 1 pins, 2 unpins. The entry moves when the server's frame comes. */
  async function historyItemToTopping({ id, type, code }: { id: string, type: EntryType, code: 1 | 2 }): Promise<void> {
    try {
      await persist(() => $http.post('/live-chat/top-conversation', { id, type, code, client_id: useRootStore().webSocket?.client_id ?? '' }))
    }
    catch (reason) {
      failToast(reason, '操作失败')
    }
  }

  /** Runs a request behind a mask and says how it ended. */
  async function masked(request: () => Promise<{ msg: string }>, done: () => void): Promise<void> {
    loading.show('', { mask: true })
    try {
      const { msg } = await request()
      loading.hide()
      toast(msg || '操作成功')
      done()
    }
    catch (reason) {
      loading.hide()
      failToast(reason, isUnanswered(reason) ? unheard : '操作失败，请稍后再试')
    }
    // The open conversation shows how things stand, also when no answer came.
    events.emit('handleChatListFun', 'refresh', {})
  }

  async function clearChatHistory({ chatId, chatType }: { chatId: string, chatType: ChatType }): Promise<void> {
    const type = historyCodes[chatType]
    if (!type || !await customModal.showModal({ title: '温馨提示', content: '是否清空聊天记录' }).then(() => true, () => false))
      return
    await masked(() => $http.post('/live-chat/clear-chat-history', { sid: chatId, type }), () => {
      updateHistoryInfo({ id: chatId, type: chatType, message: '' })
      if (chatType === 'room')
        updateCircle({ type: 'clearChatHistory', room_id: chatId })
    })
  }

  /** An empty `src` brings the plain background back. */
  async function setChatBackgroundImage({ chatId, chatType, src }: { chatId: string, chatType: ChatType, src: string }): Promise<void> {
    const type = backgroundCodes[chatType]
    if (type)
      await masked(() => $http.post('/live-chat/chat-background', { sid: chatId, type, background: src }), () => {})
  }

  return { historyItemToTopping, clearChatHistory, setChatBackgroundImage }
}
