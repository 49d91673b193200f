import type { ReleaseRequest } from '@contract'
import { $http } from '@/common/api/api'
import { hasArrived } from '@/services/findSent'

/** Whether a new item is out although no answer came. Rejects when nobody can tell. */
export async function isPublished({ room_id, SignUrl, label = '', title, scheduledRelease }: ReleaseRequest): Promise<boolean> {
  if (!scheduledRelease)
    return hasArrived({ type: 'room', id: room_id }, SignUrl)
  // Its circle does not know of it yet, but its author does.
  const { list } = (await $http.get('/home/get-release', { label_id: label, page: 1, num: 10 })).data
  // The list gives a title of its own to what has none.
  return list.some(item => (!title || item.title === title) && item.scheduled_release === scheduledRelease)
}
