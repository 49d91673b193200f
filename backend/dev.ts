import type { IncomingMessage } from 'node:http'
import type { Frame } from '../contract'
import type { Fields } from './form'
import type { Line } from './sockets'
import { json } from 'node:stream/consumers'
import { readBody } from './form'
import { push, setLine } from './sockets'
import { decide } from './world/approvals'
import { findPayment, settle } from './world/money/payments'
import { reset } from './world/table'

/** What the next calls of a path get instead of their answer. */
interface Rule {
  path: string
  times: number
  status?: number
  /** The whole body: a record as JSON, a text as it is. */
  reply?: unknown
  /** Milliseconds. With nothing else, the real answer comes late. */
  delay?: number
  /** The connection breaks without an answer. */
  drop?: boolean
  /** The call takes effect first: only its answer is late or lost. */
  done?: boolean
}

interface Arrival {
  method: string
  path: string
  headers: IncomingMessage['headers']
  fields: Fields
  time: number
}

const rules: Rule[] = []
const arrivals: Arrival[] = []

export function noteArrival(arrival: Arrival) {
  // Of a file only its description: a thousand calls may hold a lot of video.
  const fields = Object.entries(arrival.fields).map(([name, field]) =>
    [name, field instanceof File ? { name: field.name, size: String(field.size), type: field.type } : field])
  arrivals.push({ ...arrival, fields: Object.fromEntries(fields) })
  arrivals.splice(0, arrivals.length - 1000)
}

export function nextRule(path: string) {
  const rule = rules.find(rule => rule.path === path)
  if (rule && --rule.times <= 0)
    rules.splice(rules.indexOf(rule), 1)
  return rule
}

/** The calls for tests and curious people; `undefined` for an unknown one. */
export async function devCall(request: IncomingMessage, url: URL): Promise<object | undefined> {
  switch (`${request.method} ${url.pathname}`) {
    case 'GET /dev/requests': {
      const path = url.searchParams.get('path')
      return arrivals.filter(arrival => !path || arrival.path === path)
    }
    case 'POST /dev/push': {
      const { user_id, frame } = await json(request) as { user_id: string | number, frame: Frame }
      return { sent: push(String(user_id), frame) }
    }
    case 'POST /dev/line': {
      const { user_id, ...line } = await json(request) as { user_id: string | number } & Line
      setLine(String(user_id), line)
      return {}
    }
    case 'POST /dev/next':
      rules.push({ times: 1, ...await json(request) as Omit<Rule, 'times'> })
      return {}
    // Decides on what waits to be looked at; with a `reason` it is refused.
    case 'POST /dev/decide':
      return decide(await json(request) as Parameters<typeof decide>[0])
    // Where a payment app tells that it was paid; with `refused` there is nothing left to sell.
    case 'POST /dev/paid': {
      const { order_num, refused } = await readBody(request)
      settle(findPayment(String(order_num)), refused ? true : undefined)
      return {}
    }
    case 'POST /dev/reset':
      rules.length = 0
      arrivals.length = 0
      reset()
      return {}
  }
}
