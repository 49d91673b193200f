import type { LocalState } from '@/store/modules/location'
import type { SavedAccount } from '@/store/modules/user'
import { ref } from 'vue'
import { frontOption as stored } from '@/common/storage'
import { isObject } from '@/common/tool'

interface CardLike { index?: number, id?: string, label_id?: string, like?: string }

/** Client preferences and small hand-offs between pages. A missing key was never set. */
export interface FrontOption {
  location?: LocalState
  /** People whose follow tip has been shown, and since when they are counted. */
  homePageFollow?: Record<string, true>
  homePageFollowExpiration?: number
  bindAccount?: SavedAccount[]
  cancel_update_software_time?: number
  usr_location?: number
  systemTips?: number
  say_hello?: '2'
  giftGuideUser?: Record<string, true>
  isUseSpeak?: boolean
  active_chat_send?: Record<string, string>
  chat_friend_official_reminder?: Record<string, string>
  isClosedIdeaState?: Record<string, boolean>
  personalInfoSkip?: number
  realInfoSkip?: number
  /** What an opened page tells the list below it; emptied once the list has read it. */
  indexLike?: CardLike
  dynamicLike?: CardLike
  dynamicComment?: { id?: string, index?: number, comment?: string | number }
}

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
    if (!since || Math.floor((Date.now() - since) / 3_600_000) <= followHours)
      return
    Object.assign(frontOption.value, { homePageFollow: {}, homePageFollowExpiration: Date.now() })
    stored.set(frontOption.value)
  }

  return { frontOption, SET_FRONT_OPTION, FRONT_SYSTEM_SET }
}
