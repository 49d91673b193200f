import type { ChatLists, ChatType, EntryType, Envelope, MessageBoxFrame, MessageFrame } from '@contract'
import type { Contacts } from './contacts'
import type { Conversations } from './conversations'
import type { Current } from './current'
import type { Named, News } from './entries'
import type { Unread } from './unread'
import { ref, watch } from 'vue'
import { $http } from '@/common/api/api'
import { persist } from '@/common/feedback'
import { chatInputNotSent, chatTextNotSent, token } from '@/common/storage'
import { isObject, listOf } from '@/common/tool'
import { events } from '@/phone/events'
import { useUserStore } from '@/store/modules/user'
import { conversationId, isInDoubt, keyOf, loadedEntries, unheard, unreadIn } from './entries'

/** After it a list that is in doubt is asked for again. */
const A_MOMENT = 2000

/** Keeps the phone's lists and the server's the same. */
export function useLists(conversations: Conversations, contacts: Contacts, { unreadMessageCount, setUnreadMessageCount }: Unread, { chatRoomId, chatRoomType, isRead }: Current) {
  const { historyList, findConversation, removeBarBadge } = conversations

  /** True once a list has come. */
  const historyLoading = ref(false)
  /** True while the last load has failed. */
  const historyFailed = ref(false)
  /** The numbers of the load that was asked for last, and of the one that the lists show. */
  let asked = 0
  let shown = -1
  let running: Promise<unknown> | undefined
  /** Messages that came while lists were being loaded: an answer may be older than they are. */
  let news: News[] = []
  let loads = 0
  /** Conversations that were deleted here, each with the last load that may not know of it. */
  const deleted = new Map<string, number>()
  /** The server's list still held one of them. */
  let isLeft = false
  /** Grows with every other change of the list. */
  let changes = 0
  let told = false
  watch(historyList, () => {
    if (!told)
      changes++
  }, { flush: 'sync' })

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
    const before = changes
    const earlier = historyList.value
    const from = news.length
    loads++
    const reply = await $http.post('/live-chat/chat', {}).finally(() => loads--)
    // Deleted, and not begun anew since.
    const isGone = (place: Named) => (deleted.get(keyOf(place)) ?? 0) >= turn && findConversation(place.type, conversationId(place)) < 0
    const since = news.slice(from).filter(one => !isGone(one))
    if (!loads)
      news = []
    // An answer that is older than the lists, or meant for somebody who has signed out, changes nothing.
    if (!isObject(reply.data) || turn < shown || token.get() !== login)
      return reply
    const entries = loadedEntries(listOf(reply.data.history), useUserStore().userInfo.user_id)
    // Other changes made meanwhile may be missing in it; the next one will have them.
    const inDoubt = before !== changes || isInDoubt(since, entries, earlier)
    if (inDoubt && !again)
      return loadLists(true)
    if (inDoubt)
      setTimeout(() => token.get() === login && refreshChatData().catch(() => {}), A_MOMENT)
    shown = turn
    contacts.setContacts(reply.data)
    quietly(() => {
      const left = entries.filter(entry => !isGone(entry))
      isLeft = left.length < entries.length
      historyList.value = left
      unheard(since, left).forEach(({ tell }) => tell())
    })
    historyLoading.value = true
    setUnreadMessageCount(unreadIn(historyList.value))
    catchUp()
    return reply
  }

  function quietly(change: () => void) {
    told = true
    change()
    told = false
  }

  /** What a message changes in the list, `tell` does; an answer that does not know of it yet is told again. */
  function tellNews(frame: MessageFrame | MessageBoxFrame, tell: () => void) {
    if (loads)
      news.push({ type: frame.type, id: conversationId(frame), message: frame.message, tell })
    quietly(tell)
  }

  /** Whatever came for the open conversation while the line was down, its page has not seen. */
  function catchUp() {
    if (!chatRoomType.value)
      return
    const entry = historyList.value[findConversation(chatRoomType.value, chatRoomId.value)]
    if (entry?.message_count && isRead(chatRoomType.value, chatRoomId.value))
      removeBarBadge(entry)
    events.emit('handleChatListFun', 'refresh', {})
  }

  /** The server's list loses what was deleted here. It is asked for first: other phones of the person may have begun something. */
  async function replaceHistoryList(): Promise<void> {
    const login = token.get()
    await refreshChatData()
    // Whoever has signed in meanwhile has a list of their own.
    while (isLeft && token.get() === login) {
      const known = new Set(historyList.value.map(keyOf))
      const historical = historyList.value.map(entry => ({ id: conversationId(entry), type: entry.type }))
      await persist(() => token.get() === login ? $http.post('/live-chat/history-conversation', { historical }) : Promise.reject())
      // What has begun meanwhile went with it, and comes back.
      isLeft = historyList.value.some(entry => !known.has(keyOf(entry)))
    }
  }

  /** Resolves when the server has done it as well, and rejects when it refused: then the conversation is back. */
  async function removeHistoryItem(place: { id: string, type: EntryType }): Promise<void> {
    const at = findConversation(place.type, place.id)
    const entry = historyList.value[at]
    if (!entry)
      return
    const key = keyOf(place)
    const login = token.get()
    deleted.set(key, Number.POSITIVE_INFINITY)
    quietly(() => historyList.value = historyList.value.toSpliced(at, 1))
    setUnreadMessageCount(unreadMessageCount.value - entry.message_count)
    try {
      await replaceHistoryList()
      deleted.set(key, asked)
    }
    catch (reason) {
      deleted.delete(key)
      if (token.get() === login && findConversation(place.type, place.id) < 0) {
        historyList.value = historyList.value.toSpliced(at, 0, entry)
        setUnreadMessageCount(unreadMessageCount.value + entry.message_count)
      }
      throw reason
    }
  }

  /** A friend or a group is gone, with everything that the app kept of it. */
  function removeTheListItem({ id, type }: { id: string, type: ChatType }): Promise<void> {
    chatInputNotSent.clearOne(type, id)
    chatTextNotSent.clearOne(type, id)
    contacts.removeContact(type, id)
    changes++
    return removeHistoryItem({ id, type }).catch(() => {})
  }

  /** On this phone only: the next load brings the list back. */
  function emptyhistoryList() {
    historyList.value = []
  }

  function forgetLists() {
    emptyhistoryList()
    deleted.clear()
    contacts.setContacts({})
    historyLoading.value = false
    historyFailed.value = false
  }

  return { historyLoading, historyFailed, refreshChatData, tellNews, replaceHistoryList, removeHistoryItem, removeTheListItem, emptyhistoryList, forgetLists }
}

export type Lists = ReturnType<typeof useLists>
