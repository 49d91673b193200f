import { $http } from '@/common/api/api'
import { $config } from '@/settings'

/** The server signs for a week. */
const VALID = 6 * 24 * 3600_000

let known: { user_id: string, until: number, userSig: Promise<string> } | undefined

/** What lets this person into the rooms of the real-time service. The app signs nothing itself. */
export async function genTestUserSig(user_id: string) {
  if (known?.user_id !== user_id || known.until < Date.now()) {
    const path = $config.callUserSigSource as '/live-chat/user-signature'
    const userSig = $http.get(path, { user_id }).then(({ data }) => data.userSig)
    known = { user_id, until: Date.now() + VALID, userSig }
    // The next call asks again.
    userSig.catch(() => known = undefined)
  }
  return { sdkAppId: $config.callAppId, userSig: await known.userSig }
}
