/*
 * Keeps the announcements of groups and circles together with who has read them, and tells members
 * what they have still to read. `announce` only stores a notice; members hear of it through
 * `tellNotices`, which works out the news for each member separately.
 */
import type { EntryType, Gathering } from '../../../contract'
import { push } from '../../sockets'
import { daysAgo } from '../clock'
import { nextId, table } from '../table'
import { crowdOf } from './roles'

/** What the leaders of groups and circles announce. */
export interface Announcement { id: string, type: EntryType, to: string, content: string, at: number, readBy: string[] }

export const notices = table<Announcement>(() => [
  { id: '1', type: 'room', to: '201', content: '本周三改到 3 号场，停车走西门', at: daysAgo(1, '18:20'), readBy: [] },
  { id: '2', type: 'group', to: '301', content: '周日七点集合，头盔和前后灯都要带', at: daysAgo(2, '21:05'), readBy: [] },
])

/** The newest first. */
export const noticesIn = (type: EntryType, to: string) => notices.filter(notice => notice.type === type && notice.to === to).sort((a, b) => b.at - a.at)
/**
 * Keeps the order of `noticesIn`, so the first entry is the newest unread one.
 */
export const unreadNotices = (type: EntryType, to: string, reader: string) => noticesIn(type, to).filter(notice => !notice.readBy.includes(reader))

/** Whoever writes a notice has read it. */
export function announce(type: Gathering, to: string, writer: string, content: string) {
  notices.push({ id: nextId(notices), type, to, content, at: Date.now(), readBy: [writer] })
}

/** Shows everybody what they have not read yet. */
export function tellNotices(kind: Gathering, id: string) {
  // The group or circle must exist: this is not checked, and an unknown id throws.
  for (const member of crowdOf(kind, id)!.members) {
    const unread = unreadNotices(kind, id, member)
    // Only the newest text is sent, with the count of all unread. Somebody who has read everything
    // gets '' and 0.
    const news = { notice: unread[0] ? { content: unread[0].content } : '' as const, notice_count: unread.length }
    push(member, kind === 'room' ? { type: 'roomNoticeUp', ...news, room_id: id } : { type: 'groupNoticeUp', ...news, group_id: id })
  }
}
