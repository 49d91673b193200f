import { createHash } from 'node:crypto'
import { loadEnv } from 'vite'
import { keysOf } from '../backend/signature'
import { password } from '../backend/world/people'

/** Signs a demo person in and gives what the app would store, without clicking through the login page. */
export async function signIn(origin: string, phone: string) {
  const { signSaltHead, signSaltTail, signAppKey } = keysOf(loadEnv('production', process.cwd()))
  const time = Math.floor(Date.now() / 1000)
  const digest = createHash('md5').update(`${signSaltHead}${time}${signSaltTail}`).digest('hex')
  const answer = await fetch(`${origin}/api/logreg/sign`, {
    method: 'POST',
    headers: { sign: [digest, time, signAppKey, '', ''].join('+') },
    body: new URLSearchParams({ username: phone, pwd: password, app: '1' }),
  })
  const { code, msg, data } = await answer.json()
  if (Number(code) !== 200)
    throw new Error(`${phone} cannot sign in: ${msg}`)
  return { token: data.token as string, userInfo: data as object }
}

/** A browser's storage that holds what the app has stored. */
export function storageState(origin: string, values: object) {
  const localStorage = Object.entries(values).map(([name, value]) => ({ name, value: JSON.stringify(value) }))
  return { cookies: [], origins: [{ origin, localStorage }] }
}
