import type { EntryType } from '../../../contract'
import type { Message } from './chats'
import { requests } from '../people/friends'
import { table } from '../table'
import { chatOf, membersOf, messagesOf } from './chats'
import { talks } from './talks'

/** One row of somebody's conversation list, and what they keep about the conversation. */
export interface Entry {
  owner: string
  type: EntryType
  id: string
  /** A row that its owner deletes is only hidden: the next message brings it back. */
  listed: boolean
  top: boolean
  message_count: number
  /** Messages that mention the owner. */
  mentions: string[]
  at: number
  /** Number of the last message that the owner has cleared away. */
  cleared: number
  background: string
}

/** The rows of all people, the newest first. */
export const entries = table<Entry>(() => [...talkRows(), ...requestRows()].sort((a, b) => b.at - a.at))

function talkRows() {
  return talks().flatMap(({ type, id, with: other = '', unread = 0 }) => membersOf(type, id, other).map((owner) => {
    const row = blank(owner, type, owner === id ? other : id)
    const said = messagesOf(type, row.id, owner)
    const answered = said.findLastIndex(message => message.from === owner) + 1
    const news = said.slice(Math.max(said.length - unread, answered))
    const mentions = news.filter(message => message.unite_id.includes(owner)).map(message => message.id)
    return { ...row, listed: true, at: said.at(-1)!.at, message_count: news.length, mentions }
  }))
}

function requestRows() {
  return [...new Set(requests.map(request => request.to))].map((owner) => {
    const mine = requests.filter(request => request.to === owner)
    return { ...blank(owner, 'message_box', '1'), listed: true, at: mine.at(-1)!.at, message_count: mine.filter(request => !request.read).length }
  })
}

function blank(owner: string, type: EntryType, id: string): Entry {
  return { owner, type, id, listed: false, top: false, message_count: 0, mentions: [], at: 0, cleared: 0, background: '' }
}

/** The row of a conversation, a hidden one if there was none. */
export function entryOf(owner: string, type: EntryType, id: string) {
  let entry = entries.find(entry => entry.owner === owner && entry.type === type && entry.id === id)
  if (!entry) {
    entry = blank(owner, type, id)
    entries.push(entry)
  }
  return entry
}

/** What is left to read of a conversation. */
export function historyOf({ owner, type, id, cleared }: Entry) {
  return messagesOf(type, id, owner).filter(message => Number(message.id) > cleared)
}

/** Somebody's list: the pinned rows first. */
export function listOf(owner: string) {
  return entries.filter(entry => entry.owner === owner && entry.listed).sort((a, b) => Number(b.top) - Number(a.top))
}

/** Brings a conversation up in somebody's list, or into it. */
export function raise(owner: string, type: EntryType, id: string) {
  const entry = entryOf(owner, type, id)
  place(entry, () => true)
  return Object.assign(entry, { listed: true, at: Date.now() })
}

/** A pinned row goes to the head, any other back among those of its time. */
export function pin(entry: Entry, top: boolean) {
  entry.top = top
  place(entry, other => top || (other.owner === entry.owner && !other.top && other.at <= entry.at))
}

function place(entry: Entry, before: (other: Entry) => boolean) {
  entries.splice(entries.indexOf(entry), 1)
  const index = entries.findIndex(before)
  entries.splice(index < 0 ? entries.length : index, 0, entry)
}

/** These rows, in this order, are left of somebody's list. */
export function keep(owner: string, left: Entry[]) {
  listOf(owner).filter(entry => !left.includes(entry)).forEach(hide)
  left.forEach(entry => entry.listed = true)
  const others = entries.filter(entry => !left.includes(entry))
  entries.splice(0, entries.length, ...left, ...others)
}

export function hide(entry: Entry) {
  Object.assign(entry, { listed: false, top: false, message_count: 0, mentions: [] })
}

/** Puts a message into the lists of everybody who reads it. */
export function enter(message: Message) {
  for (const reader of membersOf(message.type, message.to, message.from)) {
    const entry = raise(reader, message.type, chatOf(message, reader))
    if (reader !== message.from)
      entry.message_count++
    if (message.unite_id.includes(reader))
      entry.mentions.push(message.id)
  }
}
