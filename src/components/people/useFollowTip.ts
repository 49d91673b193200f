/*
 * Two watchers share one timer: the first resets it when the person changes, the second decides
 * whether to start it. The ids already used are kept in the root store.
 */
import type { PersonDetails } from '@contract'
import { onScopeDispose, ref, watch } from 'vue'
import { sameId } from '@/common/tool/data'
import { isOwn } from '@/services/people'
import { useRootStore } from '@/store/store'

const MOST = 3

/** After `wait` milliseconds with somebody new, the page suggests to follow them: three people a week, each once. */
export function useFollowTip(person: () => PersonDetails & { follow: string } | undefined, wait: number) {
  const root = useRootStore()
  const shown = ref(false)
  let timer: ReturnType<typeof setTimeout> | undefined
  onScopeDispose(() => clearTimeout(timer))

  const isFollowed = () => sameId(person()?.follow, 1)
  // A guest may turn out to be the person.
  const isMe = () => isOwn(person() ?? {})

  // Created first, so that on a new id it clears the old timer before the watcher below starts the
  // next.
  watch(() => person()?.user_id, () => {
    clearTimeout(timer)
    shown.value = false
  })
  watch([() => person()?.user_id, isFollowed, () => root.frontOption.homePageFollow, isMe], ([user_id, followed, known = {}, me]) => {
    if (followed || me)
      shown.value = false
    // Once the id is stored below, a rerun stops here and leaves the running timer alone.
    if (!user_id || followed || me || known[user_id] || Object.keys(known).length >= MOST)
      return
    if (!root.frontOption.homePageFollowExpiration)
      root.SET_FRONT_OPTION({ type: 'update_front_key', keyCode: 'homePageFollowExpiration', value: Date.now() })
    root.SET_FRONT_OPTION({ type: 'update_front_key', keyCode: 'homePageFollow', value: { ...known, [user_id]: true } })
    // Both are asked again, as either may have changed during the wait.
    timer = setTimeout(() => shown.value = !isFollowed() && !isMe(), wait)
  }, { immediate: true })

  return shown
}
