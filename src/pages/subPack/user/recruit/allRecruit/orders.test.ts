import type { OrderRow } from '@contract'
import { beforeEach, expect, it, vi } from 'vitest'
import { server } from '@/common/api/testing'
import { answerRefund, operate } from './orders'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))
beforeEach(server.reset)

const order = { id: '3', label_code: '7', code: '1', commodity_buy_id: '9', money: '72.00' } as OrderRow
const deal = { id: '9', label_code: '7' } as const
const ship = () => operate(order, { ...deal, code: '6', express_number: 'SF1' })
const askBack = () => operate(order, { ...deal, code: '11', after_sales: { num: 2, money: '72', reason: '不想要了', voucher: '', supplement: '' } })
const refund = { num: '2', money: '72.00', reason: '不想要了' }

it.each<[string, step: () => Promise<unknown>, now: Partial<OrderRow>, details: object, isDone: boolean]>([
  ['sent', ship, { code: '6', express_number: 'SF1' }, {}, true],
  ['sent under another number', ship, { code: '6', express_number: 'SF2' }, {}, false],
  ['asked back', askBack, { code: '11' }, refund, true],
  ['another amount asked back', askBack, { code: '11' }, { ...refund, money: '10.00' }, false],
  ['all paid back', () => answerRefund(order, '1'), { code: '11', after_sales: '1' }, {}, true],
  ['some paid back, the rest to be sent', () => answerRefund(order, '1'), { code: '1', money: '36.00' }, {}, true],
  ['refused, to be sent', () => answerRefund(order, '1'), { code: '1' }, {}, false],
  ['refused instead of paid back', () => answerRefund(order, '2'), { code: '1' }, {}, true],
])('after a no the order tells whether the step was taken: %s', async (_, step, now, details, isDone) => {
  const no = { code: 2001, msg: '订单状态已变化' }
  for (const path of ['/home/lug-activity-operate', '/home/after-sales-operation'])
    server.answers[path] = { then: (_: unknown, fail: (reason: object) => void) => fail(no) }
  Object.assign(server.answers, { '/home/lug-activity-recruit': { list: [{ ...order, ...now }] }, '/home/after-sales-details': details })
  await (isDone ? expect(step()).resolves.toBeUndefined() : expect(step()).rejects.toEqual(no))
})
