import { createHash } from 'node:crypto'
import { local } from '../contract/local'

/** What the app and the back end share. */
export interface SigningKeys { signSaltHead: string, signSaltTail: string, signAppKey: string }

/** The keys that the app was built with. */
export function keysOf(env: Record<string, string | undefined>): SigningKeys {
  return {
    signSaltHead: env.VITE_SIGN_SALT_HEAD ?? local.signSaltHead,
    signSaltTail: env.VITE_SIGN_SALT_TAIL ?? local.signSaltTail,
    signAppKey: env.VITE_SIGN_APP_KEY ?? local.signAppKey,
  }
}

const patience = 5 * 60

/** `digest+time+key+version+system`: made by this app, a moment ago. */
export function isSigned(sign: string, keys: SigningKeys, now = Date.now()) {
  const time = sign.split('+')[1] ?? ''
  const digest = createHash('md5').update(keys.signSaltHead + time + keys.signSaltTail).digest('hex')
  return sign.startsWith(`${digest}+${time}+${keys.signAppKey}+`)
    && Math.abs(now / 1000 - Number(time)) <= patience
}
