import type { ReleaseRequest } from '@contract'
import type { Tried } from './record'
import { contentKind } from '@contract'
import { $http } from '@/common/api/api'
import { refusalOf } from '@/common/feedback'
import { listOf } from '@/common/tool/data'
import { hasArrived } from '@/services/findSent'

/** The author's own items of a kind, the newest of them. */
const itemsOf = async (label_id = '') => listOf((await $http.get('/home/get-release', { label_id, page: 1, num: 10 })).data.list)

/** What is about to go out, so that `isPublished` can tell it from what was there before. */
export async function tryOf(item: ReleaseRequest): Promise<Tried> {
  return item.scheduledRelease ? { ...item, known: (await itemsOf(item.label)).map(({ id }) => String(id)) } : item
}

/** Whether a new item is out although no answer came; `next`: the circle that is to get it now. Rejects when nobody can tell. */
export async function isPublished({ room_id, SignUrl, label, title, scheduledRelease, known = [] }: Tried, next: string): Promise<boolean> {
  // Until its time has come only its author knows of it. The list gives a title of its own to what has none.
  if (scheduledRelease && (await itemsOf(label)).some(item => !known.includes(String(item.id)) && (!title || item.title === title) && item.scheduled_release === scheduledRelease))
    return true
  return hasArrived({ type: 'room', id: room_id }, SignUrl, scheduledRelease).catch((reason) => {
    // A love circle shows nothing before one's card is there, and one that was left does not hold up the next.
    if (refusalOf(reason) !== undefined && (label === contentKind.love || room_id !== next))
      return false
    throw reason
  })
}
