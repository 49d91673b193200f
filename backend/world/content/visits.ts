/*
 * Remembers who has looked at which item, one entry for each pair, and lists an item's visitors by
 * relying on table order alone, without sorting.
 */
import { minutesAgo } from '../clock'
import { table } from '../table'

/**
 * Index 0 becomes a visit 20 minutes ago, index 2 one 90 minutes ago.
 */
const earlier: Record<string, string[]> = {
  '4 5006': ['1002', '1004', '1008', '1003', '1011'],
  '7 5104': ['1008', '1013', '1004', '1002', '1006', '1012', '1003'],
  '1 5037': ['1013', '1008', '1003', '1004'],
  '12 5063': ['1003', '1002', '1013', '1009', '1012'],
}

/** Who has looked at what, the last visit first. `item`: its kind and id, as everywhere. */
const visits = table(() => Object.entries(earlier).flatMap(([item, people]) => people.map((user_id, index) => ({ item, user_id, at: minutesAgo(20 + index * 35) }))))

export function visit(item: string, user_id: string) {
  const before = visits.findIndex(visit => visit.item === item && visit.user_id === user_id)
  // Without this, somebody who returns would be listed twice.
  if (before >= 0)
    visits.splice(before, 1)
  visits.unshift({ item, user_id, at: Date.now() })
}

export const visitorsTo = (item: string) => visits.filter(visit => visit.item === item).map(({ user_id }) => user_id)
