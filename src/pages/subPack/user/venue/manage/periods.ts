import type { Period } from '@contract'

/** The first of the chosen periods and, beyond it, how many there are. Periods that no longer exist don't count. */
export function periodsText(periods: Period[], chosen: string[]) {
  const titles = chosen.map(id => periods.find(period => String(period.id) === id)?.title).filter(Boolean)
  return titles.length > 1 ? `${titles[0]} (+${titles.length})` : titles[0] ?? ''
}
