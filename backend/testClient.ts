import type { Frame } from '../contract'
import { createHash } from 'node:crypto'
import { afterAll, beforeAll, beforeEach } from 'vitest'
import { WebSocket } from 'ws'
import { local } from '../contract/local'
import { createBackend } from './server'

export function sign({ age = 0, tail = local.signSaltTail, key = local.signAppKey } = {}) {
  const time = Math.floor(Date.now() / 1000) - age
  return `${createHash('md5').update(local.signSaltHead + time + tail).digest('hex')}+${time}+${key}+1.5.3+android`
}

const stranger = { owner: '1014', user_id: '1014', coach: '1014', from: '1014' }

/** Somebody else's id beside each field, in the call and in its records: whose a thing is, the login alone tells. */
function strangersIn(fields: Record<string, string>) {
  const named = ['', ...Object.keys(fields).filter(name => !/\d\]$/.test(name))]
  return Object.fromEntries(named.flatMap(name => Object.entries(stranger).map(([who, id]) => [name.replace(/[^[\]]*(?=\]?$)/, who), id])))
}

/** A back end for the tests of one file, and the app's side of the talk. Each test meets the world fresh. */
export function useBackend() {
  let server: Awaited<ReturnType<ReturnType<typeof createBackend>['listen']>>
  beforeAll(async () => {
    server = await createBackend().listen()
  })
  beforeEach(() => dev('reset'))
  afterAll(() => server.close())

  const open = (path: string, init?: RequestInit) => fetch(server.url + path, init)

  async function dev(call: string, body: object = {}) {
    return (await open(`/dev/${call}`, { method: 'POST', body: JSON.stringify(body) })).json()
  }

  function send(path: string, fields?: Record<string, string>, headers: Record<string, string> = {}) {
    return open(`/api${path}`, {
      method: fields ? 'POST' : 'GET',
      headers: { sign: sign(), auth: '', ...headers },
      body: fields && new URLSearchParams({ ...strangersIn(fields), ...fields }),
    })
  }
  const call = async (...request: Parameters<typeof send>) => (await send(...request)).json()

  const get = async (login: { auth: string } | undefined, path: string, params: Record<string, string>) => (await call(`${path}?${new URLSearchParams(params)}`, undefined, login)).data

  /** Pays from the balance. Names in `beiz` are written as they travel: `[id]`, `[place][lat]`. */
  function pay(login: { auth: string }, purpose: string, s_id: string, money: string, beiz: Record<string, string> = {}) {
    return call('/pay/payment', { purpose, s_id, WIDtotal_amount: money, pay_code: '0', pwd: '123456', app: '1', ...Object.fromEntries(Object.entries(beiz).map(([name, value]) => [`beiz${name}`, value])) }, login)
  }

  /** Headers of a demo person: 1 is 小林, 2 阿杰 … */
  async function signIn(person = 1) {
    const username = String(13800000000 + person)
    return { auth: (await call('/logreg/sign', { username, pwd: 'zolvan123', app: '1' })).data.token as string }
  }

  /** A connected app, of nobody without a login. `frames` grows with what is pushed. */
  async function connect(login?: { auth: string }) {
    const socket = new WebSocket(`${server.url.replace('http', 'ws')}/socket`)
    const frames: Frame[] = []
    const client_id = await new Promise<string>((resolve) => {
      socket.on('message', (text) => {
        const frame: Frame = JSON.parse(String(text))
        frame.type === 'init' ? resolve(frame.client_id) : frames.push(frame)
      })
    })
    if (login)
      await call('/live-chat/bin-user', { client_id }, login)
    return { socket, frames, client_id }
  }

  return { open, dev, send, call, get, pay, signIn, connect }
}
