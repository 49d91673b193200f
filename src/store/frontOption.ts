/*
 * Keeps the front options in a ref. `setFront` takes over a whole object without writing it to
 * storage, while a change of one key and the reset of the follow tips write the complete object
 * back.
 */
import type { FrontOption } from '@/common/preferences'
import { ref } from 'vue'
import { frontOption as stored } from '@/common/storage'
import { isObject } from '@/common/tool'

type Change
  = | { type: 'setFront', value: unknown }
    | { [K in keyof FrontOption]-?: { type: 'update_front_key', keyCode: K, value: FrontOption[K] } }[keyof FrontOption]

const followHours = 168

export function useFrontOption() {
  const frontOption = ref<FrontOption>({})

  function SET_FRONT_OPTION(change: Change) {
    if (change.type === 'setFront') {
      if (isObject(change.value))
        frontOption.value = change.value as FrontOption
      return
    }
    Object.assign(frontOption.value, { [change.keyCode]: change.value })
    stored.set(frontOption.value)
  }

  /** The follow tips start afresh a week after the first one was shown. */
  function FRONT_SYSTEM_SET() {
    const since = frontOption.value.homePageFollowExpiration
    // Whole hours are compared: after 168 hours and 59 minutes nothing happens yet, at 169 hours
    // the tips are reset. Without a start time there is nothing to reset.
    if (!since || Math.floor((Date.now() - since) / 3_600_000) <= followHours)
      return
    Object.assign(frontOption.value, { homePageFollow: {}, homePageFollowExpiration: Date.now() })
    stored.set(frontOption.value)
  }

  return { frontOption, SET_FRONT_OPTION, FRONT_SYSTEM_SET }
}
