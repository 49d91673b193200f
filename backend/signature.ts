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

/** `digest+time+key+version+system`: made by this app. */
export function isSigned(sign: string, keys: SigningKeys) {
  const time = timeOf(sign)
  const digest = createHash('md5').update(keys.signSaltHead + time + keys.signSaltTail).digest('hex')
  return sign.startsWith(`${digest}+${time}+${keys.signAppKey}+`)
}

/** Made a moment ago, by the phone's clock. */
export const isFresh = (sign: string) => Math.abs(Date.now() / 1000 - Number(timeOf(sign))) <= patience

const timeOf = (sign: string) => sign.split('+')[1] ?? ''
