import { createHash } from 'node:crypto'
import { loadEnv } from 'vite'
import { keysOf } from '../backend/signature'
import { password } from '../backend/world/people/people'

/** Sends a form as the app would, and gives the reply's data. */
export function post(origin: string, path: string, fields: Record<string, string>, auth = '') {
  return call(`${origin}/api${path}`, auth, { method: 'POST', body: new URLSearchParams(fields) })
}

export function get(origin: string, path: string, fields: Record<string, string>, auth = '') {
  return call(`${origin}/api${path}?${new URLSearchParams(fields)}`, auth)
}

async function call(url: string, auth: string, init: RequestInit = {}): Promise<any> {
  const { signSaltHead, signSaltTail, signAppKey } = keysOf(loadEnv('production', process.cwd()))
  const time = Math.floor(Date.now() / 1000)
  const digest = createHash('md5').update(`${signSaltHead}${time}${signSaltTail}`).digest('hex')
  const answer = await fetch(url, { ...init, headers: { auth, sign: [digest, time, signAppKey, '', ''].join('+') } })
  const { code, msg, data } = await answer.json()
  if (Number(code) !== 200)
    throw new Error(`${url} refuses: ${msg}`)
  return data
}

/** Signs a demo person in and gives what the app would store, without clicking through the login page. */
export async function signIn(origin: string, phone: string) {
  const userInfo = await post(origin, '/logreg/sign', { username: phone, pwd: password, app: '1' })
  return { token: userInfo.token as string, userInfo: userInfo as object }
}

/** A browser's storage that holds what the app has stored. */
export function storageState(origin: string, values: object) {
  const localStorage = Object.entries(values).map(([name, value]) => ({ name, value: JSON.stringify(value) }))
  return { cookies: [], origins: [{ origin, localStorage }] }
}
