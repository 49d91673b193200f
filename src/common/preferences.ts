/** Where the user is. */
export interface LocalState {
  latitude: string | number
  longitude: string | number
  country?: string
  province?: string
  city?: string
  area?: string
  district?: string
  township?: string
  address?: string
  name?: string
}

/** An account to switch back to. Its password lies in protected storage, under `username`. */
export interface SavedAccount {
  username: string
  user_id: string
  name: string
  picture: string
}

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
  /** '2' once the guide was shown. */
  say_hello?: '2'
  guide_activity?: '2'
  /** '2': the quick filter "suggest_2" is called 热门. */
  suggest_switch?: '1' | '2'
  giftGuideUser?: Record<string, true>
  isUseSpeak?: boolean
  active_chat_send?: Record<string, string>
  chat_friend_official_reminder?: Record<string, string>
  isClosedIdeaState?: Record<string, boolean>
  personalInfoSkip?: number
  realInfoSkip?: number
}

export type PermissionID = 'location' | 'camera' | 'album' | 'microphone'

/** 0 not yet asked, 1 granted, 2 denied; `promptGetLocation` 1 keeps the home tab from asking for the place. */
export type Permissions = Record<PermissionID | 'promptGetLocation', number>
