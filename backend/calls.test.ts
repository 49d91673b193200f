/*
 * Checks who may enter a call, how a played friend behaves and what a call costs. The first test
 * goes through the routes and a socket; the others call the world's functions directly. There a
 * noted invitation comes first, since entry rights and the running call are derived from it;
 * entering and leaving the room then decide which minutes `charge` takes from the caller's coins.
 * Fake timers supply the minutes, and both billing tests count from a balance of 488.
 */
import type { WebSocket } from 'ws'
import type { Signal } from './world/calls/calls'
import { afterEach, expect, it, vi } from 'vitest'
import { useBackend } from './testClient'
import { callOf, charge, mayEnter, noteSignal } from './world/calls/calls'
import { play } from './world/calls/played'
import { enter, isInRoom, leave } from './world/calls/rooms'
import { balanceOf, book } from './world/money/ledger'

const { call, signIn, connect } = useBackend()
afterEach(() => vi.useRealTimers())

const person = (user_id: string) => ({ user_id, name: '', picture: '', isAnswer: '0' as const })
/**
 * The socket is a stub that swallows everything, which is enough to be counted as present in a
 * room.
 */
const enterAs = (user_id: string, room: string) => enter(room, { user_id, audio: true, video: false }, { send() {}, close() {} } as unknown as WebSocket)
/**
 * The caller is 1001 and the called one 1008, whose number is also that of the room. The tests
 * spread this and change what differs; `callOf` finds the call by its `identification`.
 */
const invitation: Signal = { chatType: 'call', operator: '1001', identification: 'x', roomId: '1008', roomType: 'friend', roomName: '', picture: '', chatMethods: 'voice', initiator: person('1001'), participant: [person('1008')], groupUserIds: undefined }

it('passes signals on as signals, and none in the name of somebody else', async () => {
  const [lin, jie] = [await signIn(1), await signIn(2)]
  const { frames } = await connect(jie)
  const signal = { 'param[type]': 'GoldCoinsRedEnvelope', 'param[chatType]': 'hangUp', 'param[operator]': '1001', 'param[noResponse]': 'false', 'user_id': '1002,1003' }
  expect(await call('/live-chat/to-user', signal, lin)).toMatchObject({ code: '200' })
  // The operator has to be whoever is signed in: 1001 may send this, but not as 1003.
  expect(await call('/live-chat/to-user', { ...signal, 'param[operator]': '1003' }, lin)).toMatchObject({ code: '2001' })
  // The frame is of type AudioVideo although `param[type]` said something else. Matching an array
  // checks its length too, so a frame from the refused signal beside it would fail.
  await vi.waitFor(() => expect(frames).toMatchObject([{ type: 'AudioVideo', chatType: 'hangUp', operator: '1001', noResponse: 'false' }]))
})

it('a third one who calls meanwhile neither gets into the room nor closes it', () => {
  noteSignal(invitation)
  noteSignal({ ...invitation, operator: '1003', identification: 'y', initiator: person('1003') })
  // The busy answer goes to 1003 alone, so it ends that attempt and leaves the first call its
  // room.
  noteSignal({ chatType: 'busy', operator: '1008', noResponse: 'false' }, ['1003'])
  expect(['1001', '1008', '1003'].map(id => mayEnter('1008', id))).toEqual([true, true, false])
  // Whoever was offline at the end does not talk on alone.
  noteSignal({ chatType: 'hangUp', operator: '1008', roomId: '1008', noResponse: 'false' }, ['1001'])
  expect(mayEnter('1008', '1001')).toBe(false)
})

it('a played friend whose caller has given up is free for the next call', () => {
  vi.useFakeTimers()
  const toHer: Signal = { ...invitation, roomId: '1006', participant: [person('1006')] }
  play('1006', toHer)
  // The caller hangs up before she has entered. Three seconds later she must still be outside, so
  // the entry that was due has to be dropped, and the same invitation must work again afterwards.
  play('1006', { chatType: 'hangUp', operator: '1001', roomId: '1006', noResponse: 'false' })
  vi.advanceTimersByTime(3000)
  expect(isInRoom('1006')).toBe(false)
  play('1006', toHer)
  vi.advanceTimersByTime(3000)
  expect(isInRoom('1006')).toBe(true)
  // The phone never comes.
  vi.advanceTimersByTime(40_000)
  expect(isInRoom('1006')).toBe(false)
})

it('bills the minutes that have begun, once, to who called', () => {
  vi.useFakeTimers()
  noteSignal(invitation)
  expect([mayEnter('1008', '1008'), mayEnter('1008', '1009')]).toEqual([true, false])
  const running = callOf('x')!
  enterAs('1001', '1008')
  vi.advanceTimersByTime(20_000)
  // Nobody has answered yet, whatever the phone says.
  expect([charge(running, ['1008']), balanceOf('1001', 'coins')]).toEqual([{ code: '1' }, 488])
  enterAs('1008', '1008')
  // Leaves 488 - 470 = 18 coins, enough for three minutes at 6 each. Time counts from the moment
  // 1008 entered, just above.
  book({ user_id: '1001', account: 'coins', amount: -470, title: '' })

  // The minutes are counted from the start, not from the step before. At 0.15 (9 seconds) nothing
  // is taken yet, at 0.16 the first 6 coins are gone, and 0.9 adds nothing. Minutes 1 and 2 take 6
  // each. With the last minute paid, code 2 gives the seconds left: 30 at 2.5. At 3 the money is
  // used up and code 3 comes.
  const steps: [minutes: number, answer: object, coins: number][] = [
    [0.15, { code: '1' }, 18],
    [0.16, { code: '1' }, 12],
    [0.9, { code: '1' }, 12],
    [1, { code: '1' }, 6],
    [2, { code: '2', count_down: 60 }, 0],
    [2.5, { code: '2', count_down: 30 }, 0],
    [3, { code: '3' }, 0],
  ]
  let before = 0
  for (const [minutes, answer, coins] of steps) {
    // Advances by the difference only, 600 ms from 0.15 to 0.16. Rounding removes the fraction
    // that floating point leaves behind.
    vi.advanceTimersByTime(Math.round((minutes - before) * 60_000))
    before = minutes
    expect([minutes, charge(running, ['1008']), balanceOf('1001', 'coins')]).toEqual([minutes, answer, coins])
  }
  expect(balanceOf('1008', 'coins')).toBe(312)
})

it('a group call costs the time that its caller and the called ones were both there', () => {
  vi.useFakeTimers()
  // 1012 belongs to the group but is no participant, so being in the room later does not make that
  // person a called one.
  noteSignal({ ...invitation, roomType: 'group', roomId: 'g', participant: [person('1003'), person('1010')], groupUserIds: ['1003', '1010', '1012'] })
  const running = callOf('x')!
  const spent = () => 488 - balanceOf('1001', 'coins')
  // `charge` always gets all three names, so the changes in cost come from who is in the room and
  // not from this list.
  const wait = (minutes: number) => {
    vi.advanceTimersByTime(minutes * 60_000)
    charge(running, ['1003', '1010', '1012'])
  }
  // Nobody has called 1012.
  for (const id of ['1001', '1003', '1012'])
    enterAs(id, 'g')
  wait(0.5)
  expect(spent()).toBe(20)
  // Whoever leaves or loses the line costs nothing more, and goes on where they were.
  leave('g', '1003', true)
  wait(5)
  expect(spent()).toBe(20)
  enterAs('1003', 'g')
  // Time together is now 0.5 + 0.4 = 0.9 minutes, still inside the first paid one. The next 0.2
  // make it 1.1, which begins the second and brings the cost to 40.
  wait(0.4)
  expect(spent()).toBe(20)
  wait(0.2)
  expect(spent()).toBe(40)
  // The others talk on without the caller.
  leave('g', '1001')
  // 1010 was called and would count, but the caller has left, so nine more minutes cost nothing.
  enterAs('1010', 'g')
  wait(9)
  expect(spent()).toBe(40)
})
