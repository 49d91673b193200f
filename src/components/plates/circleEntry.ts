import type { CircleEntry, FeedCircle } from '@contract'
import { listOf } from '@/common/tool/data'
import { useThingsStore } from '@/store/modules/things'

/** A circle of the feed as all lists show circles: what is new in it arrives here, too. */
export function circleEntry({ type, member, ...circle }: FeedCircle): CircleEntry {
  return useThingsStore().circle({ picture: '', ...circle, member, type_str: listOf(type).map(({ type }) => type) })
}
