import type { Endpoints, Form, OpenEndpoint } from '../contract'
import type { Member } from './world/people/people'

export type Endpoint = keyof Endpoints

export interface Call<E extends Endpoint> {
  params: Form<Endpoints[E]['params']>
  /** Who is asking: always known, except where the app may call without a login. */
  user: E extends OpenEndpoint ? Member | undefined : Member
  /** The login that the call came with. */
  token: string
  /** Where the caller found this back end. */
  origin: string
}

export type Handler<E extends Endpoint> = (call: Call<E>) => Answer<Endpoints[E]['data']>
type Answer<T> = T | Reply<T> | Promise<T | Reply<T>>

/** One handler for every endpoint of a family. */
export type Handlers<E extends Endpoint> = { [K in E]: Handler<K> }

export class Reply<T> {
  code: number
  msg: string
  data: T

  constructor(code: number, data: T, msg: string) {
    this.code = code
    this.data = data
    this.msg = msg
  }
}

export class Refusal extends Error {
  reply: Reply<unknown>

  constructor(code: number, msg: string, data: unknown) {
    super(msg)
    this.reply = new Reply(code, data, msg)
  }
}

/** Success with a code or a message of its own. */
export function reply<T>(code: number, data: T, msg = '操作成功！') {
  return new Reply(code, data, msg)
}

/** Ends the call; usable in an expression: `find(id) ?? refuse(2001, '圈子不存在')`. */
export function refuse(code: number, msg: string, data: unknown = ''): never {
  throw new Refusal(code, msg, data)
}
