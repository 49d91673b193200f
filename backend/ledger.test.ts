/*
 * Checks that bookings go through whole or not at all, and can be undone once. `book` returns the
 * booking that `refund` takes; money paid under an order waits there until `handOn` or `giveBack`
 * lets it out. Amounts are whole numbers, and each test begins with a reset world.
 */
import { beforeEach, expect, it } from 'vitest'
import { balanceOf, book, giveBack, handOn, held, heldFor, refund, statementOf, sum } from './world/money/ledger'
import { reset } from './world/table'

beforeEach(reset)

const coins = () => [balanceOf('1001', 'coins'), balanceOf('1002', 'coins'), balanceOf('1014', 'coins')] as const
const gift = [
  { user_id: '1001', account: 'coins', amount: -100, title: '送出礼物' },
  { user_id: '1014', account: 'coins', amount: 70, title: '收到礼物' },
] as const

it('books all movements of a sale or none', () => {
  const [lin, jie, nian] = coins()
  book(...gift)
  expect(coins()).toEqual([lin - 100, jie, nian + 70])
  // What comes in with the same booking counts, what is missing afterwards does not.
  expect(() => book({ ...gift[1], amount: 5 }, { ...gift[1], amount: -76 })).toThrow('金币不足')
  // The first movement alone would go through; it must not stay when the second fails.
  expect(() => book(gift[1], { ...gift[0], amount: -9999 })).toThrow('金币不足')
  expect(() => book({ ...gift[0], amount: 0.5 })).toThrow('whole')
  expect(coins()).toEqual([lin - 100, jie, nian + 70])
  expect(statementOf('1014', 'coins')).toMatchObject([{ title: '收到礼物', amount: 70 }])
  expect(sum(statementOf('1001', 'coins'))).toBe(lin - 100)
})

it('gives back once what a booking took, also what has been spent', () => {
  const before = coins()
  const booking = book(...gift)
  book({ ...gift[1], amount: -70, title: '语音通话' })
  refund(booking)
  // 70 came in, 70 were spent, 70 are taken back: a refund may leave less than nothing.
  expect(coins()).toEqual([before[0], before[1], -70])
  expect(() => refund(booking)).toThrow('不能退款')
  expect(() => refund('')).toThrow('不能退款')
})

it('hands held money on or back in parts, each the way it came, and never more than was paid', () => {
  const order = 'job 1'
  const pay = (account: 'money' | 'outside', amount: number) => book({ user_id: '1001', account, amount: -amount, title: '预约' }, held(order, '1001', amount))
  const balances = () => [balanceOf('1001', 'money'), balanceOf('1001', 'outside'), balanceOf('1002', 'money')]
  const [money, , jie] = balances()
  const income = (amount: number) => ({ user_id: '1002', account: 'money' as const, amount, title: '预约收入' })
  pay('money', 5000)
  pay('outside', 3000)
  expect([heldFor(order), ...balances()]).toEqual([8000, money! - 5000, -3000, jie])

  // A tenth stays with the app.
  handOn(order, [income(1800)], 2000)
  giveBack(order, '退款', 4000)
  // Of the 8000, 2000 went on and came out of the 5000 from `money`. The 4000 given back are thus
  // its last 3000 and 1000 from outside; 2000 are still held.
  expect([heldFor(order), ...balances()]).toEqual([2000, money! - 2000, -2000, jie! + 1800])
  expect(() => giveBack(order, '退款', 2001)).toThrow('已结清')
  expect(() => handOn(order, [], 2001)).toThrow('已结清')
  // 2000 are held, so shares of 2001 cannot be met.
  expect(() => handOn(order, [income(2001)])).toThrow('shares')

  giveBack(order)
  // Told twice, nothing is left to give.
  giveBack(order)
  expect([heldFor(order), ...balances()]).toEqual([0, money! - 2000, 0, jie! + 1800])
})
