import type { ReleaseRequest } from '@contract'
import { contentKind } from '@contract'
import { $http } from '@/common/api/api'
import { refusalOf } from '@/common/feedback'
import { listOf } from '@/common/tool/data'
import { hasArrived } from '@/services/findSent'

/** Whether a new item is out although no answer came. Rejects, or answers with nothing, when nobody can tell. */
export async function isPublished({ room_id, SignUrl, label, title, scheduledRelease }: ReleaseRequest): Promise<boolean | undefined> {
  const isOut = await hasArrived({ type: 'room', id: room_id }, SignUrl, scheduledRelease).catch((reason) => {
    // A love circle shows nothing before one's card is there.
    if (label === contentKind.love && refusalOf(reason) !== undefined)
      return false
    throw reason
  })
  if (isOut || !scheduledRelease)
    return isOut
  // Until its time has come only its author knows of it, as of others for the same time. What has no title gets one there.
  const { list } = (await $http.get('/home/get-release', { label_id: label ?? '', page: 1, num: 10 })).data
  return listOf(list).some(item => (!title || item.title === title) && item.scheduled_release === scheduledRelease) ? undefined : false
}
