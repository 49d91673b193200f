import type { CircleCard, HomeCard, PostCard } from '@contract'
import type { Shown } from '@/store/modules/things'
import { listOf } from '@/common/tool/data'
import { keyOf, useThingsStore } from '@/store/modules/things'

export type Card = CircleCard | Shown<PostCard>

/** By what a list knows its cards: none stands there twice. */
export const cardKey = (card: Card) => card.room === '1' ? keyOf.circle(card) : keyOf.content(card)

/** Makes cards of the server's records: likes and news of a circle show wherever it stands. */
export function useCards() {
  const things = useThingsStore()
  return (records: unknown): Card[] => listOf<HomeCard>(records)
    .map(record => record.room === '1' ? things.circle(record) : things.content(record))
}
