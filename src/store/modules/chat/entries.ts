import type { ChatLists, ConversationId, EntryType, HistoryItem } from '@contract'
import { sameId } from '@/common/tool'
import { $config } from '@/settings'

// The rules of the conversation list. Lists and entries are never changed in place:
// a new list costs a thousand pointers, and a row draws again only when its own entry is another one.

/** A conversation as its callers name it: the id stands in the field named after the type, or in `id`. */
export interface Named extends ConversationId { type: EntryType, id?: string }

export function conversationId(record: Named): string {
  return record[`${record.type}_id`] || record.id || ''
}

/** Ids are unique among conversations of one type. */
export const keyOf = (record: Named): string => `${record.type}_${conversationId(record)}`

/** Index of a conversation, -1 when the list does not hold it. */
export function findEntry(list: readonly HistoryItem[], type: EntryType, id: unknown): number {
  const wanted = String(id)
  const key = `${type}_id` as const
  return list.findIndex(entry => entry.type === type && sameId(entry[key] || entry.id, wanted))
}

export function replaceEntry(list: readonly HistoryItem[], index: number, entry: HistoryItem): HistoryItem[] {
  const next = [...list]
  next[index] = entry
  return next
}

const isPinned = ({ top }: HistoryItem) => Number(top) > 0

export const pinnedCount = (list: readonly HistoryItem[]): number => list.filter(isPinned).length

/**
 * Moves an entry, which may have changed. Without a place, a pinned entry goes to the head and any other directly behind
 * the pinned ones. A place beyond the list is its last one.
 */
export function moveEntry(list: readonly HistoryItem[], from: number, place?: number, entry = list[from]!): HistoryItem[] {
  const next = [...list]
  next.splice(from, 1)
  // Not the number of pinned entries: a new conversation may stand above them.
  const behindPinned = () => isPinned(entry) ? 0 : next.findLastIndex(isPinned) + 1
  next.splice(place === undefined ? behindPinned() : Math.max(0, Math.min(place, next.length - 1)), 0, entry)
  return next
}

/** The unread messages of the whole list. */
export const unreadIn = (list: readonly HistoryItem[]): number => list.reduce((sum, entry) => sum + count(entry.message_count), 0)

/** Counts may come as text, or not at all. */
export const count = (value: unknown): number => Math.max(0, Number(value) || 0)

/** What the server sends, each conversation once, and none with oneself. */
export function loadedEntries(history: ChatLists['history'], user_id: string | undefined): HistoryItem[] {
  const known = new Set<string>()
  return history.filter((entry) => {
    const key = keyOf(entry)
    const kept = !known.has(key) && !sameId(entry.friend_id, user_id)
    known.add(key)
    return kept
  }).map(entry => ({ ...entry, picture: storedPath(entry.picture), message_count: count(entry.message_count) }))
}

/** Pictures that name their own host come from the media store like all others. */
export function storedPath(picture: string | undefined | null): string {
  const host = `//${$config.mediaHostName}/`
  const at = picture?.indexOf(host) ?? -1
  return at < 0 ? picture ?? '' : picture!.slice(0, at).replace(/https?:$/, '') + picture!.slice(at + host.length)
}

/** A message that changed the list; `tell` does it once more. */
export interface News { type: EntryType, id: string, message: string, tell: () => void }

/**
 * Whether nobody can say which news a list of the server holds: it shows words that were said more than once since, or
 * again. `before`: the list of this phone when that one was asked for.
 */
export function isInDoubt(news: News[], list: readonly HistoryItem[], before: readonly HistoryItem[]): boolean {
  const saidIn = (entries: readonly HistoryItem[], { type, id, message }: News) => entries[findEntry(entries, type, id)]?.message === message
  return news.some(one => saidIn(list, one) && (saidIn(before, one)
    || news.some(other => other !== one && other.type === one.type && other.id === one.id && other.message === one.message)))
}

/**
 * The news that a list of the server does not hold yet: each conversation shows its last words, and what came after them
 * is missing. Where somebody says the same twice, too much is better than too little.
 */
export function unheard(news: News[], list: readonly HistoryItem[]): News[] {
  const known = new Map<string, number>()
  news.forEach((one, index) => {
    if (!known.has(keyOf(one)) && list[findEntry(list, one.type, one.id)]?.message === one.message)
      known.set(keyOf(one), index)
  })
  return news.filter((one, index) => index > (known.get(keyOf(one)) ?? -1))
}
