import type { ChatType } from '@contract'
import { defineStore } from 'pinia'
import { ref } from 'vue'

export const useChatStore = defineStore('chat', () => {
  const unreadMessageCount = ref(0)
  const chatRoomId = ref('')
  const chatRoomType = ref<ChatType | ''>('')

  return {
    unreadMessageCount,
    chatRoomId,
    chatRoomType,
    cleanUnreadAuthCount: () => {},
    CLEAR_CHAT_OPTION: () => {},
    removeBarBadge: (_: object) => {},
    imPushColse: async () => {},
    imPushOpen: async () => {},
    openChatCircle: async (_: { room_id: string, name?: string, params?: object }) => {},
    refreshChatData: async () => {},
    receiveMessage: (_: string) => {},
  }
})
