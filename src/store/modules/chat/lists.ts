import type { ChatLists, ChatType, EntryType, Envelope } from '@contract'
import type { Contacts } from './contacts'
import type { Conversations } from './conversations'
import type { Current } from './current'
import type { Unread } from './unread'
import { ref } from 'vue'
import { $http } from '@/common/api/api'
import { chatInputNotSent, token } from '@/common/storage'
import { isObject } from '@/common/tool'
import { events } from '@/phone/events'
import { useUserStore } from '@/store/modules/user'
import { conversationId, loadedEntries, unreadIn } from './entries'

/** Keeps the phone's lists and the server's the same. */
export function useLists(conversations: Conversations, contacts: Contacts, { unreadMessageCount, setUnreadMessageCount }: Unread, { chatRoomId, chatRoomType }: Current) {
  const { historyList, findConversation, removeBarBadge } = conversations

  /** True once a list has come. */
  const historyLoading = ref(false)
  /** Whether the list holds all that the server's does. Only then may it replace the server's. */
  let complete = false
  let running: Promise<unknown> | undefined
  let started = 0
  let kept = 0

  /** Replaces all lists by the server's. */
  function refreshChatData(): Promise<Envelope<ChatLists>> {
    const load = loadLists(++started).finally(() => running = running === load ? undefined : running)
    running = load
    return load
  }

  async function loadLists(turn: number) {
    const login = token.get()
    complete = false
    const reply = await $http.post('/live-chat/chat', {})
    // An answer that is older than the lists, or meant for somebody who has signed out, changes nothing.
    if (!isObject(reply.data) || turn < kept || token.get() !== login)
      return reply
    kept = turn
    complete = turn === started
    contacts.setContacts(reply.data)
    historyList.value = loadedEntries(reply.data.history ?? [], useUserStore().userInfo.user_id)
    historyLoading.value = true
    setUnreadMessageCount(unreadIn(historyList.value))
    catchUp()
    return reply
  }

  /** Unread messages of the open conversation came while the line was down: its page has not seen them. */
  function catchUp() {
    const open = chatRoomType.value && historyList.value[findConversation(chatRoomType.value, chatRoomId.value)]
    if (!open || !open.message_count)
      return
    removeBarBadge(open)
    events.emit('handleChatListFun', 'refresh', {})
  }

  /** The server's list becomes this one; what is missing here is deleted there. */
  function replaceHistoryList() {
    if (!complete)
      return
    const historical = historyList.value.map(entry => ({ id: conversationId(entry), type: entry.type }))
    $http.post('/live-chat/history-conversation', { historical }).catch(() => {})
  }

  async function removeHistoryItem({ id, type }: { id: string, type: EntryType }): Promise<void> {
    if (findConversation(type, id) < 0)
      return
    if (!complete)
      await (running ?? refreshChatData()).catch(() => {})
    const at = findConversation(type, id)
    if (at < 0)
      return
    const { message_count } = historyList.value[at]!
    historyList.value = historyList.value.filter((_, index) => index !== at)
    setUnreadMessageCount(unreadMessageCount.value - message_count)
    replaceHistoryList()
  }

  /** A friend or a group is gone, with everything that the app kept of it. */
  function removeTheListItem({ id, type }: { id: string, type: ChatType }): Promise<void> {
    chatInputNotSent.clearOne(type, id)
    contacts.removeContact(type, id)
    return removeHistoryItem({ id, type })
  }

  /** On this phone only: the next load brings the list back. */
  function emptyhistoryList() {
    historyList.value = []
    complete = false
  }

  function forgetLists() {
    emptyhistoryList()
    contacts.setContacts({})
    historyLoading.value = false
  }

  return { historyLoading, refreshChatData, replaceHistoryList, removeHistoryItem, removeTheListItem, emptyhistoryList, forgetLists }
}

export type Lists = ReturnType<typeof useLists>
