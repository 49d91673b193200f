/*
 * Checks the booking of coaches and venues by calling the world's functions directly, with a faked
 * clock that the tests move by hand. `book` submits a reservation, `pay` begins a payment and
 * returns the function that settles it, so a test can let time or other people come between. The
 * newest reservation is at index 0, and `pay` takes that one by default. Balances are in cents.
 */
import type { Member } from './world/people/people'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { toYuan } from '../contract/money'
import { daysAgo, stamp } from './world/clock'
import { balanceOf, heldFor } from './world/money/ledger'
import { beginPayment, settle } from './world/money/payments'
import { personOf } from './world/people/people'
import { applicationOf, venues } from './world/providers/applications'
import { submit } from './world/reservations/booking'
import { detailsFor } from './world/reservations/details'
import { equipment, periodsOf } from './world/reservations/equipment'
import { coach, hoursOn, item } from './world/reservations/hours'
import { moneyOf, reservations } from './world/reservations/reservations'
import { complete, endHours, start } from './world/reservations/steps'
import { reset } from './world/table'

// A Friday: the coach teaches on the next day.
beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2027-01-08T12:00'), toFake: ['Date'] })
  reset()
})
afterEach(() => void vi.useRealTimers())

const [jie, an] = ['1002', '1004'].map(id => personOf(id)!) as [Member, Member]
const chen = () => coach('1003')
/**
 * `daysAgo` takes negative numbers for the future, so `at(1, '18:00')` is tomorrow evening. For a
 * coach a unit is half an hour; for a venue it is the number of tables in that hour.
 */
const at = (days: number, time: string, units = 1) => ({ start: daysAgo(-days, time), units })
function book(who: Member, thing: ReturnType<typeof coach>, ...wanted: ReturnType<typeof at>[]) {
  return submit(who, thing, wanted, { tel: who.phone, message: '', place: { address: '江南大道', lat: '', lng: '' } })
}

/**
 * Beginning and settling are apart: `pay(jie)()` pays at once, while keeping the returned function
 * stands for money still on its way. The default is looked up at each call, so it follows the
 * newest reservation.
 */
function pay(buyer: Member, { id: s_id, cents, kind } = reservations[0]!, pay_code = '0') {
  const order = beginPayment({ buyer, purpose: kind === 'coach' ? '0' : '1', s_id, cents, pay_code, beiz: {} as never })
  return () => settle(order)
}
const money = (...people: string[]) => people.map(user_id => balanceOf(user_id, 'money'))
const inMinutes = (minutes: number) => vi.setSystemTime(Date.now() + minutes * 60_000)

it('two people want the last free hour: one has it for a quarter of an hour, the other pays nothing', () => {
  const outside = balanceOf(jie.user_id, 'outside')
  book(jie, chen(), at(1, '18:00'))
  const first = reservations[0]!
  expect(() => book(an, chen(), at(1, '18:30'), at(1, '18:00'))).toThrow('1月9日 18:00已被他人预约，请重新选择')
  // The taken half hour stays in the list with no units left, rather than disappearing.
  expect(hoursOn(chen(), new Date(daysAgo(-1, '0:00')), an.user_id)[0]).toMatchObject({ start: daysAgo(-1, '18:00'), units: 0 })

  // A second try is the same order. Other hours take its place: money that is still on its way doesn't buy them.
  const before = pay(jie, first, '1')
  book(jie, chen(), at(1, '18:00'))
  expect(reservations[0]!.id).toBe(first.id)
  book(jie, chen(), at(1, '18:30'))
  // The order that this money was for has been replaced. The new one stays unpaid and the money
  // goes back outside.
  before()
  expect([reservations[0]!.state, balanceOf(jie.user_id, 'outside')]).toEqual(['unpaid', outside])
  expect(() => pay(jie, first)).toThrow('订单已失效，请重新预约')
  book(jie, chen(), at(1, '18:00'), at(1, '18:30'))

  inMinutes(16)
  // The quarter of an hour is over, but nobody has taken the hours, so paying may still begin.
  // That holds them anew: 14 minutes later they are still taken, and after 16 they are free.
  const late = pay(jie, reservations[0], '1')
  // In another app people take their time.
  inMinutes(14)
  expect(() => book(an, chen(), at(1, '18:00'))).toThrow('已被他人预约')
  inMinutes(2)
  // Must be kept before the next booking, which takes over index 0.
  const second = reservations[0]!
  book(an, chen(), at(1, '18:00'))
  pay(an)()
  // Arrives after the other person has booked and paid. It must not win the hours back, and
  // nothing may stay held.
  late()
  expect([second.state, reservations[0]!.state, heldFor(moneyOf(second)), balanceOf(jie.user_id, 'outside')]).toEqual(['unpaid', 'paid', 0, outside])
  expect(() => book(an, chen(), at(1, '18:00'))).toThrow('您已预约过')
  expect(() => pay(an)).toThrow('该订单已支付')
})

it('lessons on two days are paid out once they have ended, and the broker gets a share', () => {
  const before = money('1002', '1003', '1013')
  book(jie, chen(), at(4, '19:00'), at(1, '20:00'), at(1, '20:30'))
  pay(jie)()
  const [lesson] = reservations
  // Three half hours at 60.00 are 18000 cents. The buyer has paid, but neither coach nor broker
  // has anything yet.
  expect(money('1002', '1003', '1013')).toEqual([before[0]! - 18000, before[1], before[2]])
  start(lesson!)
  complete(lesson!)
  // The 18000 are split into 16200 for the coach and 1800, a tenth, for the broker.
  expect(money('1002', '1003', '1013')).toEqual([before[0]! - 18000, before[1]! + 16200, before[2]! + 1800])
})

it('a venue has what its equipment and hours allow, and earns it when the hours are over', () => {
  const table = () => item('2')
  // Somebody has two of the three.
  expect(() => book(jie, table(), at(1, '19:00', 2))).toThrow('1月9日 19:00仅剩1台，请重新选择')
  expect(() => book(jie, table(), at(1, '8:00'))).toThrow('已不可预约')
  expect(() => book(personOf('1007')!, table(), at(1, '10:00'))).toThrow('不能预约自己')
  // Two periods are set but one comes back, because an hour must also lie within the venue's
  // opening times.
  equipment[1]!.working_period = ['10', '23']
  expect(hoursOn(table(), new Date(daysAgo(-1, '0:00')), jie.user_id).map(({ start }) => stamp(start))).toEqual(['2027-01-09 10:00'])

  // One has begun before.
  inMinutes(60)
  // Ends what was due already, so that its payout doesn't mix with the balances read in the loop.
  endHours()
  // Three tables at 30.00 make 9000. The first round ends on 9 January at 11:00, right after the
  // hour, and the owner is paid. The second books 10 January and jumps to 11:00 on the 11th, a
  // full day after the end, so it counts as missed and the buyer gets the money back.
  for (const [hasStarted, state, earned] of [[true, 'completed', 9000], [false, 'missed', 0]] as const) {
    const [buyer, owner] = money('1002', '1007')
    book(jie, table(), at(1, '10:00', 3))
    const reservation = reservations[0]!
    pay(jie)()
    hasStarted && start(reservation)
    // Whoever has forgotten to say that somebody came can do so for a day.
    vi.setSystemTime(daysAgo(hasStarted ? -1 : -2, '11:00'))
    endHours()
    expect([reservation.state, ...money('1002', '1007')]).toEqual([state, buyer! - earned, owner! + earned])
    expect(detailsFor(reservation, '1002').payment).toBe(toYuan(earned))
  }
})

it('a venue that is open past midnight can be booked on both of its days', () => {
  applicationOf(venues, '1007')!.passed!.business_hours = '周五+09:00-02:00'
  equipment[1]!.working_period = periodsOf('1007').map(({ id }) => id)
  const starts = (days: number) => hoursOn(item('2'), new Date(daysAgo(-days, '0:00')), jie.user_id).map(({ start }) => stamp(start).slice(5))
  // Friday's opening runs until 02:00, so Saturday offers 00:00 and 01:00 and nothing else, and
  // Sunday is empty.
  expect([starts(0).at(-1), starts(1), starts(2)]).toEqual(['01-08 23:00', ['01-09 00:00', '01-09 01:00'], []])
  book(jie, item('2'), at(1, '1:00'))
  expect(reservations[0]!.hours).toHaveLength(1)
})
