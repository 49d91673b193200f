import type { HomeCard } from '@contract'
import { useThingsStore } from '@/store/modules/things'

/** Makes cards of the server's records: likes and news of a circle show wherever it stands. */
export function useCards() {
  const things = useThingsStore()
  return (records: unknown): HomeCard[] => (Array.isArray(records) ? records as HomeCard[] : [])
    .map(record => record.room === '1' ? things.circle(record) : things.content(record))
}
