import type { ContestWork, DynamicPost, Envelope } from '@contract'
import type { Liked } from '@/store/modules/things'
import { $http } from '@/common/api/api'
import { failToast, isUnanswered } from '@/common/feedback'
import { listOf, sameId } from '@/common/tool/data'
import { findRow } from '@/common/usePagedList'
import { events } from '@/phone/events'
import { keyOf, useThingsStore } from '@/store/modules/things'
import { signedIn } from './signedIn'

/** Something that a circle shares, as the store of things gives it: its like shows everywhere. */
export interface Likeable extends Pick<Liked, 'is_like' | 'like_num'> {
  id: string | number
  room_id?: string | number
  label_id?: string | number
}

interface Like {
  key: string
  isOn: () => boolean
  flip: () => void
  tell: () => Promise<Envelope>
  /** How the server has it: an answer may have been lost. */
  look: () => Promise<boolean>
  /** What the server refuses still shows. */
  stays?: boolean
  /** A failure only takes the like back. */
  quiet?: boolean
}

const telling = new Set<string>()
/** What the server knows of a thing on which a refused like still shows. */
const refused = new Map<string, boolean>()
/** Things of which nobody knows whether the server has done the last toggle. */
const doubtful = new Set<string>()
events.on('signedOut', () => {
  refused.clear()
  doubtful.clear()
})

const changed = (count: unknown, more: boolean) => Math.max(0, Number(count) + (more ? 1 : -1))

/**
 * Shows at once. The server, which only knows "the other way round", hears of quick taps one by one; what it refuses is
 * taken back. Resolves with the server's last answer, or with nothing when it did not agree.
 */
async function toggle({ key, isOn, flip, tell, look, stays = false, quiet = false }: Like): Promise<Envelope | undefined> {
  if (!signedIn())
    return
  const before = isOn()
  flip()
  if (telling.has(key))
    return
  telling.add(key)
  const heard = useThingsStore().hold(key)
  let known = refused.get(key) ?? before
  refused.delete(key)
  let answer: Envelope | undefined
  try {
    if (doubtful.has(key)) {
      known = await look()
      doubtful.delete(key)
    }
    while (isOn() !== known) {
      const wanted = !known
      answer = await tell().catch(async (reason) => {
        if (isUnanswered(reason))
          doubtful.add(key)
        const isThere = doubtful.has(key) ? await look() : !wanted
        doubtful.delete(key)
        if (isThere !== wanted)
          throw reason
      }) || undefined
      known = wanted
    }
  }
  catch (reason) {
    answer = undefined
    if (!stays && isOn() !== known)
      flip()
    // What nobody knows is looked up with the next tap.
    if (stays && !doubtful.has(key))
      refused.set(key, known)
    if (!quiet && (!stays || (reason as { msg?: string } | undefined)?.msg))
      failToast(reason, '操作失败，请稍后再试！')
  }
  heard()
  telling.delete(key)
  return answer
}

export function toggleLike(thing: Likeable, { stays = false } = {}): Promise<Envelope | undefined> {
  const { id, room_id = '', label_id = '' } = thing
  const isOn = () => thing.is_like === '1'
  return toggle({
    key: keyOf.content(thing),
    isOn,
    // Not every record counts the likes.
    flip: () => Object.assign(thing, { is_like: isOn() ? '0' : '1' }, thing.like_num !== undefined && { like_num: changed(thing.like_num, !isOn()) }),
    tell: () => $http.post('/circle-love/collection', { id: String(id), room_id: String(room_id), label_id: String(label_id) }),
    look: async () => !!await findRow(async page => (await $http.get('/circle-love/collection-list', { label_id: String(label_id), page, num: '10' })).data.list, row => sameId(row.id, id)),
    stays,
  })
}

/** The same for a work that somebody has sent to a contest, which is an activity. */
export function toggleWork(work: ContestWork, contest: string): Promise<Envelope | undefined> {
  const isOn = () => !sameId(work.is_like, 0)
  return toggle({
    key: `work ${work.id}`,
    isOn,
    flip: () => Object.assign(work, { is_like: isOn() ? '0' : '1', like_num: changed(Number(work.like_num) || 0, !isOn()) }),
    tell: () => $http.post('/lug-activity/compete-works-like', { id: work.id }),
    look: async () => listOf((await $http.get('/lug-activity/details', { id: contest })).data.works_list).some(({ id, is_like }) => id === work.id && !sameId(is_like, 0)),
    stays: true,
  })
}

/** The same for a post of the feed. */
export function toggleThumb(post: DynamicPost): Promise<Envelope | undefined> {
  const isOn = () => sameId(post.thumbs_up_me, 1)
  return toggle({
    key: keyOf.post(post),
    isOn,
    flip: () => Object.assign(post, { thumbs_up_me: isOn() ? '0' : '1', give: changed(post.give, !isOn()) }),
    tell: () => $http.post('/dynamic/dynamic-thumbs', { id: post.id }),
    look: async () => sameId((await $http.get('/dynamic/dynamic-detail', { id: post.id })).data.thumbs_up_me, 1),
  })
}

/** The same for what somebody says of a coach or a venue. */
export function toggleReview(review: { id: string, like?: number | string, is_like?: string }): Promise<Envelope | undefined> {
  const isOn = () => review.is_like === '1'
  return toggle({
    key: keyOf.review(review),
    isOn,
    flip: () => Object.assign(review, { is_like: isOn() ? '0' : '1', like: changed(review.like, !isOn()) }),
    tell: () => $http.post('/coach/appraise-like', { id: review.id }),
    look: async () => (await $http.get('/coach/appraise-details', { id: review.id, page: 1 })).data.is_like === '1',
    quiet: true,
  })
}
