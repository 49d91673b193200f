/*
 * Keeps announcements and finds those somebody has not read.
 */
import type { EntryType } from '../../contract'
import { table } from './table'

/** What the owners of groups and circles announce. */
export const notices = table<{ type: EntryType, to: string, content: string, readBy: string[] }>(() => [
  { type: 'room', to: '201', content: '本周三改到 3 号场，停车走西门', readBy: [] },
  { type: 'group', to: '301', content: '周日七点集合，头盔和前后灯都要带', readBy: [] },
])

/**
 * Type and id must both match. Looking does not mark anything as read: that takes the reader's id
 * in `readBy`.
 */
export function unreadNotices(type: EntryType, to: string, reader: string) {
  return notices.filter(notice => notice.type === type && notice.to === to && !notice.readBy.includes(reader))
}
