import type { DynamicPost } from '@contract'
import { $http } from '@/common/api/api'
import { failToast } from '@/common/feedback'
import { sameId } from '@/common/tool/data'
import { events } from '@/phone/events'
import { signedIn } from './signedIn'

/** Something that a circle shares; a record that went through the store of things shows its like everywhere. */
export interface Likeable {
  id: string | number
  room_id?: string | number
  label_id?: string | number
  is_like?: string | number
  like_num?: string | number
}

interface Like {
  key: string
  isOn: () => boolean
  flip: () => void
  tell: () => Promise<unknown>
  /** What the server refuses still shows. */
  stays?: boolean
}

const telling = new Set<string>()
/** What the server knows of a thing on which a refused like still shows. */
const refused = new Map<string, boolean>()
events.on('signedOut', () => refused.clear())

const changed = (count: unknown, more: boolean) => Math.max(0, (Number(count) || 0) + (more ? 1 : -1))

/** Shows at once. The server, which only knows "the other way round", hears of quick taps one by one; what it refuses is taken back. */
async function toggle({ key, isOn, flip, tell, stays = false }: Like) {
  if (!signedIn())
    return
  const before = isOn()
  flip()
  if (telling.has(key))
    return
  telling.add(key)
  let known = refused.get(key) ?? before
  refused.delete(key)
  try {
    while (isOn() !== known) {
      await tell()
      known = !known
    }
  }
  catch (reason) {
    if (stays)
      refused.set(key, known)
    else if (isOn() !== known)
      flip()
    if (!stays || (reason as { msg?: string } | undefined)?.msg)
      failToast(reason, '操作失败，请稍后再试！')
  }
  telling.delete(key)
}

export function toggleLike(thing: Likeable, { stays = false } = {}): Promise<void> {
  const { id, room_id = '', label_id = '' } = thing
  const isOn = () => sameId(thing.is_like, 1)
  return toggle({
    key: `${label_id} ${id}`,
    isOn,
    flip: () => Object.assign(thing, { is_like: isOn() ? '0' : '1', like_num: changed(thing.like_num, !isOn()) }),
    tell: () => $http.post('/circle-love/collection', { id: String(id), room_id: String(room_id), label_id: String(label_id) }),
    stays,
  })
}

/** The same for a post of the feed. */
export function toggleThumb(post: DynamicPost): Promise<void> {
  const isOn = () => sameId(post.thumbs_up_me, 1)
  return toggle({
    key: `post ${post.id}`,
    isOn,
    flip: () => Object.assign(post, { thumbs_up_me: isOn() ? '0' : '1', give: changed(post.give, !isOn()) }),
    tell: () => $http.post('/dynamic/dynamic-thumbs', { id: post.id }),
  })
}
