/*
 * Plays out random behaviour in the in-memory world and checks the books after each step. A seeded
 * generator picks a person and one of four acts: a step on an order, a step on an appointment, a
 * purchase, or a jump of the clock. After each act, refused or not, the duties of the moment run.
 * Then no purse may be below zero, and the balances plus the app's own fees must equal the sum
 * taken at the start.
 */
import type { Purpose } from '../contract'
import type { Member } from './world/people/people'
import { afterEach, expect, it, vi } from 'vitest'
import { blockStepsOf, contentKind, orderStageOf, purpose, stageOf } from '../contract'
import { Refusal } from './handler'
import { contents } from './world/content/contents'
import { priceOf } from './world/content/price'
import { keepTime } from './world/duties'
import { balanceOf } from './world/money/ledger'
import { beginPayment, settle } from './world/money/payments'
import { ordersOf } from './world/myOrders'
import { appointments } from './world/partners/appointments'
import { operate, standing } from './world/partners/operations'
import { people } from './world/people/people'
import { reset } from './world/table'

afterEach(() => {
  vi.restoreAllMocks()
  vi.useRealTimers()
  reset()
})

/** The same numbers each time. */
function dice(seed: number) {
  return (sides: number) => {
    // The largest product is about 1.04e14, well below 2^53, so the arithmetic stays exact. The
    // seed must not be 0, which would give 0 for ever; seed 1 goes to 48271, and two sides then
    // give 1.
    seed = seed * 48271 % 2147483647
    return seed % sides
  }
}

const everybody = people.map(({ user_id }) => user_id)
const purses = ['money', 'circle', 'tasks', 'coins', 'points', 'held'] as const
/**
 * Accounts kept in cents, which can be added up. Coins and points are left out here and are
 * checked just for not going below zero; `outside` is counted here but may go below zero, as money
 * paid from another app leaves it.
 */
const cents = ['money', 'circle', 'tasks', 'held', 'outside'] as const
const total = () => everybody.flatMap(person => cents.map(account => balanceOf(person, account))).reduce((sum, amount) => sum + amount, 0)
/** What the app has earned: its part of each appointment that is done. */
const fees = () => appointments.filter(({ state }) => ['7', '8'].includes(state)).reduce((sum, { price }) => sum + price.service, 0)

it.each([1, 2])('whatever everybody does, nobody owes anything and no money appears or is lost (%i)', (seed) => {
  const roll = dice(seed)
  // An empty list rolls with one side and gives undefined, so callers must expect that.
  const any = <T>(list: T[]): T | undefined => list[roll(list.length || 1)]
  vi.useFakeTimers({ toFake: ['Date'] })
  const errors = vi.spyOn(console, 'error')
  const sum = total() + fees()
  let done = 0

  const sent = () => ({ content: '好', score: '5', responsible_party: String(roll(2)), express_number: 'SF1', after_sales: { num: '1', money: String(roll(40) + 1), reason: '不想要了', voucher: '', supplement: '' } })
  const acts: ((person: Member) => void)[] = [
    // One's own orders, and what others sell.
    ({ user_id }) => {
      const order = any(ordersOf(user_id))
      const step = order && any([...orderStageOf(order.row, user_id).steps, ...(order.row.stage ?? []).flatMap(blockStepsOf)])
      step && order.steps[step]?.({ ...sent(), id: order.row.stage?.[0]?.id })
    },
    ({ user_id }) => {
      const appointment = any(appointments.filter(({ user_id: booker, offer }) => [booker, offer.user_id].includes(user_id)))
      if (appointment && stageOf(standing(appointment), user_id).steps.length)
        operate(appointment.id, user_id, { code: any(['3', '4', '6', '7', '8', '9', '9_1', '10'])!, reason_id: '1', responsible_party: '0', agree_refuse: String(roll(2)), score: '5', content: '好' } as never)
    },
    (buyer) => {
      const content = any(contents.filter(({ label_id }) => label_id === contentKind.goods || label_id === contentKind.activity))!
      const isGoods = content.label_id === contentKind.goods
      const { title = '', money = '', color = '' } = content.specifications?.[0] ?? {}
      const beiz = isGoods ? { index: '0', num: '1', specifications: { title, money, color: color.split(',')[0] }, receipt_information: { address: '文三路', tel: '1' } } : { application_id: '' }
      // Rounding matters: 19.99 * 100 is 1998.9999999999998 in floating point and has to become
      // 1999 cents.
      const payment = beginPayment({ buyer, purpose: (isGoods ? purpose.goods : purpose.activity) as Purpose, s_id: content.id, cents: isGoods ? Math.round(Number(money) * 100) : priceOf(content), pay_code: '0', beiz: beiz as never })
      settle(payment)
    },
    () => vi.setSystemTime(Date.now() + roll(48) * 3_600_000),
  ]

  for (let step = 0; step < 300; step++) {
    try {
      any(acts)!(any(people)!)
      done++
    }
    catch (error) {
      // A refusal is an ordinary answer to a random act and isn't counted as done. Any other error
      // fails the test.
      if (!(error instanceof Refusal))
        throw error
    }
    keepTime()
    // Keeps person, account and balance together, so a failure shows who owes what.
    expect(everybody.flatMap(person => purses.map(account => [person, account, balanceOf(person, account)] as const)).filter(([,, balance]) => balance < 0)).toEqual([])
    expect(total() + fees()).toBe(sum)
  }
  expect(errors).not.toHaveBeenCalled()
  // If nearly all acts were refused, the sums would hold without proving anything.
  expect(done).toBeGreaterThan(100)
})
