/*
 * Loads the person on show, either by the id in the address or as the next candidate of a match.
 * `source` decides which request a load makes, and `uid` ties the posts to the person. In a match
 * the id is known only once a candidate has arrived, so the posts wait for it.
 */
import type { MatchAnswer, PersonAnswer, PersonCircle, PersonDetails, PersonShop } from '@contract'
import { computed, onScopeDispose, ref, watch } from 'vue'
import { $http } from '@/common/api/api'
import { failToast } from '@/common/feedback'
import { listOf, sameId } from '@/common/tool/data'
import { useLoaded } from '@/common/useLoaded'
import { usePersonPosts } from '@/components/people/usePersonPosts'
import { useEvent } from '@/phone/events'
import { toast } from '@/phone/ui'
import { offerRemedy } from '@/services/remedy'
import { $config } from '@/settings'
import { useLocationStore } from '@/store/modules/location'
import { useSystemPermissionsStore } from '@/store/modules/systemPermissions'
import { useThingsStore } from '@/store/modules/things'

export interface PersonQuery { user_id?: string, admin?: string, match?: string }

export interface ShownPerson {
  /** Nobody has this id. */
  details?: PersonDetails & { follow: string }
  circles: PersonCircle[]
  shop?: PersonShop
  /** Coins that the next candidate costs. */
  price?: number | string
}

/** The person on show with their posts: the one of the address or, in a match, one candidate after the other. */
export function usePerson({ user_id = '', admin, match }: PersonQuery) {
  const isMatch = match === $config.matchCode
  const uid = ref(isMatch ? '' : user_id)
  let candidate = 1
  let open = true
  // An answer may arrive after the page has gone; it must then neither load posts nor show a
  // toast.
  onScopeDispose(() => open = false)

  const posts = usePersonPosts(() => uid.value)

  // Read anew at each load, so `next` and the refresh can switch the request before they reload.
  let source = isMatch ? nextCandidate : profile
  const loaded = useLoaded<ShownPerson>(() => source())
  if (!isMatch)
    void posts.reload()

  async function profile() {
    const { data } = await $http.get('/lug/details', { user_id: uid.value, ...admin === '1' && { admin } })
    // An unknown person is no failure: the load succeeds without `details`.
    return { data: data === 'error' || !data.details ? { circles: [] } : shown(data) }
  }

  async function nextCandidate() {
    const { permissions } = useSystemPermissionsStore()
    const { latitude: lat, longitude: lng } = useLocationStore().localState
    const { details, reminder, lug_money: price } = (await $http.get('/zv/lug-matching', { page: candidate, ...permissions.location === 1 && { lat, lng } })).data as MatchAnswer
    // Counted up only after an answer, so a failed request asks for the same page again.
    candidate++
    // Without a candidate the id is emptied, which keeps the posts and the refresh from asking for
    // the former one.
    uid.value = details?.user_id ?? ''
    if (open && uid.value)
      void posts.restart()
    if (open && reminder)
      toast(reminder, { duration: 5000 })
    return { data: details ? { ...shown({ details }), price } : { circles: [] } }
  }

  // `follow` is derived from `collect`: 1 gives '1', anything else '0'.
  function shown({ details: { circle_list, is_clubs_info, ...details } }: PersonAnswer): ShownPerson {
    return {
      details: useThingsStore().person({ ...details, follow: sameId(details.collect, 1) ? '1' : '0' }),
      circles: listOf((circle_list || {}).list).map(useThingsStore().circle),
      shop: is_clubs_info || undefined,
    }
  }

  watch(() => loaded.reason, (reason) => {
    // The reason can also change without a failure, for instance when it is cleared.
    if (loaded.state !== 'failed')
      return
    // In a match a remedy is offered first, and the toast appears only if there is none.
    if (!isMatch || !offerRemedy(reason))
      failToast(reason, '')
  })

  useEvent('refreshData', () => {
    if (!uid.value)
      return
    // Loads the present person again by id; `nextCandidate` would bring somebody else.
    source = profile
    void loaded.reload()
  })

  return {
    isMatch,
    uid,
    posts,
    loaded,
    person: computed(() => loaded.data?.details),
    /** Shows another candidate; the present one stays until they come. */
    next() {
      // A refresh may have left `source` at `profile`, which would show the same person once more.
      source = nextCandidate
      return loaded.reload()
    },
  }
}
