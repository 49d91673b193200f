import { storage } from './storage'

const KEY = 'phone.privacyAgreed'
const waiting: (() => void)[] = []

/** Whether the person has agreed that the app may read anything of the phone. */
export const privacy = {
  agreed: () => storage.get(KEY) === true,

  agree() {
    storage.set(KEY, true)
    waiting.splice(0).forEach(go => go())
  },

  /** Resolves at once, or when the person agrees. */
  whenAgreed: () => new Promise<void>((resolve) => {
    if (privacy.agreed())
      resolve()
    else
      waiting.push(resolve)
  }),
}
