import type { ChatLists, ChatType, EntryType, Envelope, HistoryItem, MessageBoxFrame, MessageFrame } from '@contract'
import type { Contacts } from './contacts'
import type { Conversations } from './conversations'
import type { Current } from './current'
import type { News } from './entries'
import type { Unread } from './unread'
import { ref, watch } from 'vue'
import { $http } from '@/common/api/api'
import { persist } from '@/common/feedback'
import { chatInputNotSent, chatTextNotSent, token } from '@/common/storage'
import { isObject } from '@/common/tool'
import { events } from '@/phone/events'
import { useUserStore } from '@/store/modules/user'
import { useRootStore } from '@/store/store'
import { conversationId, isInDoubt, loadedEntries, unheard, unreadIn } from './entries'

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
  /** Messages that came while lists were being loaded: an answer may be older than they are. */
  let news: News[] = []
  let loads = 0
  /** Grows with every other change of the list. */
  let changes = 0
  let told = false
  watch(historyList, () => {
    if (!told)
      changes++
  }, { flush: 'sync' })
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
    const before = changes
    const earlier = historyList.value
    const from = news.length
    line = currentLine()
    loads++
    const reply = await $http.post('/live-chat/chat', {}).finally(() => loads--)
    const since = news.slice(from)
    if (!loads)
      news = []
    // An answer that is older than the lists, or meant for somebody who has signed out, changes nothing.
    if (!isObject(reply.data) || turn < shown || token.get() !== login)
      return reply
    // Changes made meanwhile may be missing in it; the next one will have them.
    if (!again && before !== changes)
      return turn === asked ? loadLists(true) : reply
    const entries = loadedEntries(reply.data.history ?? [], useUserStore().userInfo.user_id)
    if (!again && turn === asked && isInDoubt(since, entries, earlier))
      return loadLists(true)
    shown = turn
    contacts.setContacts(reply.data)
    quietly(() => {
      historyList.value = entries
      unheard(since, historyList.value).forEach(({ tell }) => tell())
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
    if (entry?.message_count)
      removeBarBadge(entry)
    events.emit('handleChatListFun', 'refresh', {})
  }

  /**
   * The server's list becomes this one. What is missing here is deleted there, so a list that may lack something
   * is loaded first, and `change` made anew.
   */
  async function replaceHistoryList(change: () => unknown = () => {}): Promise<unknown> {
    if (!isWhole()) {
      await (running ?? refreshChatData())
      if (shown !== asked)
        return
      change()
    }
    const historical = historyList.value.map(entry => ({ id: conversationId(entry), type: entry.type }))
    await persist(() => $http.post('/live-chat/history-conversation', { historical }))
  }

  /** Resolves when the server has done it as well, and rejects when it refused: then the conversation is back. */
  async function removeHistoryItem({ id, type }: { id: string, type: EntryType }): Promise<void> {
    let taken: { entry: HistoryItem, at: number } | undefined
    const take = () => {
      const at = findConversation(type, id)
      const entry = historyList.value[at]
      if (!entry)
        return
      taken = { entry, at }
      historyList.value = historyList.value.filter(other => other !== entry)
      setUnreadMessageCount(unreadMessageCount.value - entry.message_count)
    }
    take()
    if (!taken)
      return
    try {
      await replaceHistoryList(take)
    }
    catch (reason) {
      if (findConversation(type, id) < 0) {
        historyList.value = historyList.value.toSpliced(taken.at, 0, taken.entry)
        setUnreadMessageCount(unreadMessageCount.value + taken.entry.message_count)
      }
      throw reason
    }
  }

  /** A friend or a group is gone, with everything that the app kept of it. */
  function removeTheListItem({ id, type }: { id: string, type: ChatType }): Promise<void> {
    chatInputNotSent.clearOne(type, id)
    chatTextNotSent.clearOne(type, id)
    contacts.removeContact(type, id)
    return removeHistoryItem({ id, type }).catch(() => {})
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

  return { historyLoading, historyFailed, refreshChatData, tellNews, replaceHistoryList, removeHistoryItem, removeTheListItem, emptyhistoryList, forgetLists }
}

export type Lists = ReturnType<typeof useLists>
