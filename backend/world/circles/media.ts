/*
 * Chooses the pictures and files that stand for a circle on its cards, and holds a fixed list of
 * voice recordings.
 */
import type { MediaEntry } from '../../../contract'
import type { CircleOfPeople } from './circles'
import { contents } from '../content/contents'
import { seenBy } from '../content/seen'

/** What the cards of a circle show of it. */
export function chartOf({ id, chart_type, chart, showcase, cover }: CircleOfPeople, reader: string): MediaEntry[] {
  if (chart_type === '3')
    return chart.map(url => ({ code: '1', url }))
  // The showcase goes before the posts. filter has made a new array, so reverse leaves the order
  // of contents alone.
  const files = showcase.length ? showcase : contents.filter(({ room_id }) => room_id === id).reverse().flatMap(content => seenBy(content, reader).files)
  // One file for type '1', up to four otherwise; the cover stands in when there is none.
  return files.length ? files.slice(0, chart_type === '1' ? 1 : 4) : [{ code: '1', url: cover }]
}

/** Recordings of a circle's room, each with its seconds. */
export const voices = [
  { id: '1', from: '1003', seconds: 12, time: '昨天 20:41' },
  { id: '2', from: '1008', seconds: 5, time: '昨天 20:43' },
  { id: '3', from: '1001', seconds: 8, time: '周三 21:55' },
  { id: '4', from: '1011', seconds: 21, time: '周三 22:10' },
]
