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
import { useRootStore } from '@/store/store'
import { conversationId, loadedEntries, unreadIn } from './entries'

/** Keeps the phone's lists and the server's the same. */
export function useLists(conversations: Conversations, contacts: Contacts, { unreadMessageCount, setUnreadMessageCount }: Unread, { chatRoomId, chatRoomType }: Current) {
  const { historyList, findConversation, removeBarBadge } = conversations

  /** True once a list has come. */
  const historyLoading = ref(false)
  /** True while the last load has failed. */
  const historyFailed = ref(false)
  /** The numbers of the load that was asked for last, and of the one that the lists show. */
  let asked = 0
  let shown = -1
  let running: Promise<unknown> | undefined
  /** The list as it came: another one has changed since. */
  let loaded = historyList.value
  /** The connection over which changes have come since then. */
  let line: unknown

  const currentLine = () => useRootStore().webSocket?.socket
  /** Whether the list holds all that the server's does. */
  const isWhole = () => shown === asked && !!line && line === currentLine()

  /** Replaces all lists by the server's. */
  function refreshChatData(): Promise<Envelope<ChatLists>> {
    const load = loadLists()
    running = load
    const ended = (failed: boolean) => () => {
      if (running === load) {
        running = undefined
        historyFailed.value = failed
      }
    }
    load.then(ended(false), ended(true))
    return load
  }

  async function loadLists(again = false): Promise<Envelope<ChatLists>> {
    const turn = ++asked
    const login = token.get()
    const before = historyList.value
    line = currentLine()
    const reply = await $http.post('/live-chat/chat', {})
    // An answer that is older than the lists, or meant for somebody who has signed out, changes nothing.
    if (!isObject(reply.data) || turn < shown || token.get() !== login)
      return reply
    // News that came meanwhile may be missing in it; the next one will have them.
    if (!again && ![before, loaded].includes(historyList.value))
      return turn === asked ? loadLists(true) : reply
    shown = turn
    contacts.setContacts(reply.data)
    historyList.value = loaded = loadedEntries(reply.data.history ?? [], useUserStore().userInfo.user_id)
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

  /**
   * The server's list becomes this one. What is missing here is deleted there, so a list that may lack something
   * is loaded first, and `change` made anew.
   */
  async function replaceHistoryList(change: () => unknown = () => {}): Promise<void> {
    if (!isWhole()) {
      await (running ?? refreshChatData()).catch(() => {})
      if (shown !== asked)
        return
      change()
    }
    const historical = historyList.value.map(entry => ({ id: conversationId(entry), type: entry.type }))
    $http.post('/live-chat/history-conversation', { historical }).catch(() => {})
  }

  async function removeHistoryItem({ id, type }: { id: string, type: EntryType }): Promise<void> {
    const take = () => {
      const entry = historyList.value[findConversation(type, id)]
      if (entry) {
        historyList.value = historyList.value.filter(other => other !== entry)
        setUnreadMessageCount(unreadMessageCount.value - entry.message_count)
      }
      return !!entry
    }
    if (take())
      await replaceHistoryList(take)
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
    asked++
  }

  function forgetLists() {
    emptyhistoryList()
    contacts.setContacts({})
    historyLoading.value = false
    historyFailed.value = false
  }

  return { historyLoading, historyFailed, refreshChatData, replaceHistoryList, removeHistoryItem, removeTheListItem, emptyhistoryList, forgetLists }
}

export type Lists = ReturnType<typeof useLists>
