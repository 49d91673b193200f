import { defineStore } from 'pinia'
import { useCore } from './core'
import { useNotificationPrompt } from './notificationPrompt'
import { useOutsideLogin } from './outsideLogin'
import { useSession } from './session'
import { useShareLink } from './shareLink'

/** The state that the whole app shares, and its life from start to sign-out. */
export const useRootStore = defineStore('root', () => {
  const core = useCore()
  return { ...core, ...useSession(core), ...useNotificationPrompt(), ...useShareLink(), ...useOutsideLogin() }
})
