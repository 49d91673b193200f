import type { ChatType, GroupData } from '@contract'
import type { Conversation } from '@/store/modules/chat/current'
import { computed, ref, shallowRef, toRaw, watch } from 'vue'
import { onShow, onUnload } from '@/phone/page'
import { useChatStore } from '@/store/modules/chat'
import { conversationId } from '@/store/modules/chat/entries'
import { useRootStore } from '@/store/store'

/**
 * Which conversation a page shows. The store knows one open conversation: the one of the page on top, which puts its own
 * record back whenever it shows again.
 */
export function usePlace(given: { type: ChatType, id: string } | undefined, comeBack: () => void) {
  const chat = useChatStore()
  const record = shallowRef((given ? { ...given } : chat.currentData) as Conversation)
  const type = computed(() => record.value.type as ChatType)
  const id = computed(() => conversationId(record.value))
  const group = ref<Partial<GroupData>>({})
  const server = ref(chat.currentServerData)

  const isOpen = () => chat.isOpen(type.value, id.value)
  /** Nobody else has opened a conversation since. */
  const isMine = () => toRaw(chat.currentData) === toRaw(record.value)

  watch(() => [chat.currentData, chat.currentGroupData, chat.currentServerData] as const, ([data, groupData, serverData]) => {
    if (!isOpen())
      return
    if (!given && data.type === type.value && conversationId(data as Conversation) === id.value)
      record.value = data as Conversation
    group.value = groupData
    server.value = serverData
  }, { immediate: true, flush: 'sync' })

  if (!given) {
    onShow(() => {
      // After a reload nobody has opened a conversation; whoever has signed out comes back once they are in again.
      if (!id.value || !useRootStore().isLogin || (isMine() && isOpen()))
        return
      open(record.value, group.value)
      comeBack()
    })
    onUnload(() => {
      if (!isMine())
        return
      chat.setChatRoomId('')
      chat.setChatRoomType('')
    })
  }

  function open(next: Conversation, members: Partial<GroupData> = {}) {
    chat.enterConversation(next, members)
    record.value = chat.currentData as Conversation
    group.value = chat.currentGroupData
    server.value = chat.currentServerData
  }

  return { record, type, id, group, server, isOpen, isMine, open }
}

export type Place = ReturnType<typeof usePlace>
