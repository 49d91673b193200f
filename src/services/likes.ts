import { $http } from '@/common/api/api'
import { failToast } from '@/common/feedback'
import { sameId } from '@/common/tool/data'
import { signedIn } from './signedIn'

/** Something that a circle shares; a record that went through the store of things shows its like everywhere. */
export interface Likeable {
  id: string | number
  room_id?: string | number
  label_id?: string | number
  is_like?: string | number
  like_num?: string | number
}

const telling = new Set<string>()
const isLiked = (thing: Likeable) => sameId(thing.is_like, 1)

function flip(thing: Likeable) {
  const count = Number(thing.like_num) || 0
  Object.assign(thing, isLiked(thing) ? { is_like: '0', like_num: Math.max(0, count - 1) } : { is_like: '1', like_num: count + 1 })
}

/** Shows at once. The server, which only knows "the other way round", hears of quick taps one by one; what it refuses is taken back. */
export async function toggleLike(thing: Likeable): Promise<void> {
  if (!signedIn())
    return
  let known = isLiked(thing)
  flip(thing)
  const { id, room_id = '', label_id = '' } = thing
  const key = `${label_id} ${id}`
  if (telling.has(key))
    return
  telling.add(key)
  try {
    while (isLiked(thing) !== known) {
      await $http.post('/circle-love/collection', { id: String(id), room_id: String(room_id), label_id: String(label_id) })
      known = !known
    }
  }
  catch (reason) {
    if (isLiked(thing) !== known)
      flip(thing)
    failToast(reason, '操作失败，请稍后再试！')
  }
  telling.delete(key)
}
