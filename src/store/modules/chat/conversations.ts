import type { EntryType, GroupRow, HistoryItem, MessageBoxFrame, MessageFrame } from '@contract'
import type { Contacts } from './contacts'
import type { Current } from './current'
import type { Named } from './entries'
import type { Unread } from './unread'
import { computed, shallowRef, watch } from 'vue'
import { $http } from '@/common/api/api'
import { token } from '@/common/storage'
import { sameId } from '@/common/tool'
import { useUserStore } from '@/store/modules/user'
import { conversationId, count, findEntry, keyOf, moveEntry, pinnedCount, replaceEntry, storedPath, unreadIn } from './entries'

type EntryFields = Partial<Omit<HistoryItem, 'type'>>
interface Place { id: string, type: EntryType }

const PAUSE = 500
const readCodes: Partial<Record<EntryType, '1' | '2' | '3'>> = { friend: '1', group: '2', server: '3' }

/** The conversation list and what news does to it. */
export function useConversations({ unreadMessageCount, setUnreadMessageCount, setUnreadAuthCount }: Unread, { friendRow, groupRow }: Contacts, { isRead, chatRoomId }: Current) {
  const historyList = shallowRef<HistoryItem[]>([])

  const isMe = (user_id: unknown): boolean => sameId(user_id, useUserStore().userInfo.user_id)

  /** Each conversation's entry as last seen: saves most searches through the whole list. */
  const seen = new Map<string, HistoryItem>()

  function find(type: EntryType, id: unknown): number {
    const key = `${type}_${id}`
    const entry = seen.get(key)
    const known = entry ? historyList.value.indexOf(entry) : -1
    if (known >= 0)
      return known
    const at = findEntry(historyList.value, type, id)
    if (at >= 0)
      seen.set(key, historyList.value[at]!)
    return at
  }

  function changed(index: number, fields: EntryFields): HistoryItem {
    const entry = { ...historyList.value[index]!, ...fields }
    seen.set(keyOf(entry), entry)
    return entry
  }

  function change(index: number, fields: EntryFields) {
    historyList.value = replaceEntry(historyList.value, index, changed(index, fields))
  }

  /** Changes an entry and moves it to where its news puts it. */
  function bringForward(index: number, fields: EntryFields) {
    historyList.value = moveEntry(historyList.value, index, undefined, changed(index, fields))
  }

  function historyListItemToTheFirst({ i, putIndex }: { i?: number, putIndex?: number }) {
    if (i !== undefined && i !== putIndex)
      historyList.value = moveEntry(historyList.value, i, putIndex)
  }

  /** A known conversation takes the message and moves; a new one goes to the very top, ahead of the pinned ones. */
  function addUpdateHistoryList(entry: HistoryItem) {
    const at = find(entry.type, conversationId(entry))
    if (at < 0)
      historyList.value = [{ ...entry, message_count: count(entry.message_count) }, ...historyList.value]
    else
      bringForward(at, entry.message ? { message: entry.message } : {})
  }

  /** The user wrote something. */
  function sendMessageUpDateHistory({ id, type, message }: Place & { message: string }) {
    const at = find(type, id)
    if (at >= 0)
      bringForward(at, { message })
  }

  /** Something arrived: from others, or the echo of what the user wrote. `shown`: what else the row takes of it. */
  function receiveMessageUpDateHistory(frame: MessageFrame | MessageBoxFrame, shown: EntryFields = {}) {
    const { type, message, send_id_people, send_id, unite_id } = frame as MessageFrame
    const id = conversationId(frame)
    const own = isMe(send_id_people || send_id)
    const ante = Array.isArray(unite_id) && unite_id.some(isMe) ? { code: '1' } : undefined
    const at = find(type, id)
    const open = isRead(type, id)
    if (at < 0) {
      const message_count = own || open || count(frame.message_count) ? 0 : 1
      const entry = { time: '刚刚', ...frame, picture: storedPath(frame.picture), ante, ...shown, message_count } as HistoryItem
      addUpdateHistoryList(entry)
      if (open)
        removeBarBadge(entry)
      return
    }
    if (open)
      removeBarBadge(historyList.value[at]!)
    const before = historyList.value[at]!
    const message_count = before.message_count + (open || own ? 0 : 1)
    bringForward(at, { message, time: '刚刚', ante: ante ?? before.ante, ...shown, message_count })
  }

  /** `id` and `type` name the conversation, the other fields change it. */
  function updateHistoryInfo(fields: Place & EntryFields) {
    const at = fields.id && fields.type ? find(fields.type, fields.id) : -1
    if (at >= 0)
      change(at, fields)
  }

  function updateFriendRemark({ id, value }: { id: string, value: string }) {
    Object.assign(friendRow(id) ?? {}, { friend_remark: value })
    updateHistoryInfo({ id, type: 'friend', friend_remark: value })
  }

  function updateGroupInfo({ id, ...fields }: Partial<GroupRow> & { id: string }) {
    Object.assign(groupRow(id) ?? {}, fields)
    updateHistoryInfo({ ...fields, id, type: 'group' })
  }

  /** Conversations of whose reading the server has just heard, each with what it has to hear next. */
  const told = new Map<string, (() => void) | undefined>()

  /** At once, but in a lively room, where everything is read as it comes, only twice a second. */
  function tellRead(type: EntryType, sid: string, summary_id?: string) {
    const key = `${type}_${sid}`
    if (told.has(key))
      return void told.set(key, () => tellRead(type, sid, summary_id))
    told.set(key, undefined)
    setTimeout(tellRest, PAUSE, key)
    // After a failure the next load brings the server's count back.
    $http.post('/live-chat/empty-messages', { code: readCodes[type] ?? '4', sid, summary_id }).catch(() => {})
  }

  function tellRest(key: string) {
    const next = told.get(key)
    told.delete(key)
    next?.()
  }

  // What comes after the page has closed is news, so the server hears of the rest before.
  watch(chatRoomId, () => {
    if (token.get())
      [...told.keys()].forEach(tellRest)
    else
      told.clear()
  }, { flush: 'sync' })

  /** Marks a conversation read, here and on the server. */
  function removeBarBadge(record: Named & { summary_id?: string }) {
    const { type, summary_id } = record
    const sid = conversationId(record)
    const at = find(type, sid)
    if (at >= 0) {
      setUnreadMessageCount(unreadMessageCount.value - historyList.value[at]!.message_count)
      change(at, { message_count: 0 })
    }
    // Who opens the box has seen the requests.
    if (type === 'message_box')
      setUnreadAuthCount(0)
    tellRead(type, sid, summary_id)
  }

  return {
    historyList,
    topHistoryLastIndex: computed(() => pinnedCount(historyList.value) - 1),
    historyUnreadCount: computed(() => unreadIn(historyList.value)),
    isMe,
    findConversation: find,
    historyListItemToTheFirst,
    addUpdateHistoryList,
    sendMessageUpDateHistory,
    receiveMessageUpDateHistory,
    updateHistoryInfo,
    updateFriendRemark,
    updateGroupInfo,
    removeBarBadge,
  }
}

export type Conversations = ReturnType<typeof useConversations>
