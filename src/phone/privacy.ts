import { storage } from './storage'

const KEY = 'phone.privacyAgreed'

/** Whether the person has agreed that the app may read anything of the phone. */
export const privacy = {
  agreed: () => storage.get(KEY) === true,
  agree: () => storage.set(KEY, true),
}
