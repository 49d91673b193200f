import type { CallSignal, Form } from '../../../contract'
import { balanceOf, book } from '../money/ledger'
import { table } from '../table'
import { priceOf } from './prices'

export type Signal = Form<CallSignal>

/** A call as the server learns of it from the signals that it passes on. */
interface Call {
  identification: string
  roomId: string
  caller: string
  /** Everybody who may be in its room. */
  people: string[]
  kind: 'audio_money' | 'video_money'
  /** Nobody else costs anything. */
  called: string[]
  /** Who is in the room, and since when. */
  inRoom: Map<string, number>
  /** Milliseconds that somebody and the caller were both there, up to when one of the two last left. */
  talked: Map<string, number>
  /** Minutes that are paid, by the person who gets the coins. */
  paid: Map<string, number>
  /** Between two: somebody has hung up, or talks to somebody else, maybe in the room of the same name. */
  over?: boolean
}

const calls = table<Call>(() => [])

export function noteSignal(signal: Signal, receivers: string[] = []) {
  if (signal.chatType === 'call' && !callOf(signal.identification)) {
    const { identification = '', roomId, operator: caller, participant = [], groupUserIds = [], chatMethods } = signal
    calls.push({
      identification,
      roomId,
      caller,
      people: [...new Set([caller, ...participant.map(({ user_id }) => user_id), ...groupUserIds])],
      called: participant.map(({ user_id }) => user_id).filter(id => id !== caller),
      kind: chatMethods === 'video' ? 'video_money' : 'audio_money',
      inRoom: new Map(),
      talked: new Map(),
      paid: new Map(),
    })
  }
  const ended = signal.chatType === 'hangUp' || signal.chatType === 'busy'
    ? calls.findLast(({ people }) => people.length === 2 && [signal.operator, ...receivers].every(id => people.includes(id)))
    : undefined
  if (ended)
    ended.over = true
}

export const callOf = (identification?: string) => calls.find(call => call.identification === identification)
const lastIn = (roomId?: string) => calls.findLast(call => call.roomId === roomId && !call.over)

/** The real-time service admits nobody else. */
export const mayEnter = (roomId: string, user_id: string) => !!lastIn(roomId)?.people.includes(user_id)

/** In a group the last one may wait for somebody who still rings. */
export const isPair = (roomId: string) => lastIn(roomId)?.people.length === 2

export function noteEntry(roomId: string, user_id: string) {
  const call = lastIn(roomId)
  if (call && !call.inRoom.has(user_id))
    call.inRoom.set(user_id, Date.now())
}

export function noteExit(roomId: string, user_id: string) {
  const call = calls.findLast(call => call.roomId === roomId && call.inRoom.has(user_id))
  if (!call)
    return
  for (const id of user_id === call.caller ? call.called : [user_id])
    call.talked.set(id, timeWith(call, id))
  call.inRoom.delete(user_id)
}

/** So long a person and the caller have been in the room together. */
function timeWith({ caller, inRoom, talked }: Call, user_id: string) {
  const [first, second] = [inRoom.get(caller), inRoom.get(user_id)]
  return (talked.get(user_id) ?? 0) + (first && second ? Date.now() - Math.max(first, second) : 0)
}

/** The app hears the first charge as 0.16 minutes. */
const FREE = 0.16
const SHARE = 0.7

/** Charges the minutes that have begun since the last time. */
export function charge(call: Call, answering: string[]) {
  const { caller, called, kind, paid } = call
  const rows = called.filter(id => answering.includes(id)).map((user_id) => {
    const talked = timeWith(call, user_id) / 60_000
    const begun = talked >= FREE ? Math.floor(talked) + 1 : 0
    const price = priceOf(user_id)[kind]
    return { user_id, begun, price, coins: price * Math.max(0, begun - (paid.get(user_id) ?? 0)), left: begun - talked }
  })
  const due = rows.reduce((sum, { coins }) => sum + coins, 0)
  if (due > balanceOf(caller, 'coins'))
    return { code: '3' }
  const title = kind === 'video_money' ? '视频通话' : '语音通话'
  book(
    { user_id: caller, account: 'coins', amount: -due, title },
    ...rows.map(({ user_id, coins }) => ({ user_id, account: 'coins' as const, amount: Math.floor(coins * SHARE), title: `${title}收入` })),
  )
  rows.forEach(({ user_id, begun }) => paid.set(user_id, Math.max(begun, paid.get(user_id) ?? 0)))
  const perMinute = rows.reduce((sum, { price }) => sum + price, 0)
  return perMinute > balanceOf(caller, 'coins')
    ? { code: '2', count_down: Math.max(1, Math.round(Math.min(...rows.map(({ left }) => left)) * 60)) }
    : { code: '1' }
}
