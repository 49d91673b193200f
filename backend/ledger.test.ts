// @vitest-environment node
import { beforeEach, expect, it } from 'vitest'
import { balanceOf, book, refund, statementOf, sum } from './world/ledger'
import { reset } from './world/table'

beforeEach(reset)

const coins = () => ['1001', '1002', '1014'].map(user_id => balanceOf(user_id, 'coins'))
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
  expect(coins()).toEqual([before[0], before[1], -70])
  expect(() => refund(booking)).toThrow('不能退款')
  expect(() => refund('')).toThrow('不能退款')
})
