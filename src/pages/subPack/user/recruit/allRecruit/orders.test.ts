/*
 * Checks how order steps behave when their request fails: the order is then read again, and that
 * decides whether the step resolves or rejects. The fake server in `server.answers` plays both
 * sides, failing the request and telling how the order stands afterwards. The last test sends
 * parts through `useParts` and counts what reaches the server.
 */
import type { OrderBlock, OrderPart, OrderRow } from '@contract'
import type { Orders } from './useOrders'
import { beforeEach, expect, it, vi } from 'vitest'
import { server } from '@/common/api/testing'
import { ui } from '@/phone/ui'
import { answerRefund, findOrder, operate } from './orders'
import { useParts } from './useParts'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))
beforeEach(server.reset)

/**
 * The amount matters: `answerRefund` tells a partial refund by comparing a later amount with this
 * 72.00.
 */
const order = { id: '3', label_code: '7', code: '1', commodity_buy_id: '9', money: '72.00' } as OrderRow
const deal = { id: '9', label_code: '7' } as const
const ship = () => operate(order, { ...deal, code: '6', express_number: 'SF1' })
/**
 * The number 2 and the amount '72' have to match '2' and '72.00' in `refund`, since both sides are
 * compared as numbers. The voucher is one joined string here and a list of files there.
 */
const askBack = () => operate(order, { ...deal, code: '11', after_sales: { num: 2, money: '72', reason: '不想要了', voucher: 'a.jpg,b.mp4', supplement: '没拆封' } })
const refund = { num: '2', money: '72.00', reason: '不想要了', supplement: '没拆封', voucher: [{ code: '1', url: 'a.jpg' }, { code: '2', url: 'b.mp4' }] }
/**
 * A bare thenable, not a rejected promise: it fails only when somebody waits for it, so an answer
 * that is never fetched leaves no unhandled rejection behind.
 */
const failing = (reason: object) => ({ then: (_: unknown, fail: (reason: object) => void) => fail(reason) })
const no = { code: 2001, msg: '订单状态已变化' }

// Each row gives the step, what has changed in the order since, the refund details and whether the
// step counts as taken. With 36.00 left of 72.00 the amount differs, so agreeing to the refund
// counts; with 72.00 unchanged only refusing it does.
it.each<[string, step: () => Promise<unknown>, now: Partial<OrderRow>, details: object, isDone: boolean]>([
  ['sent', ship, { code: '6', express_number: 'SF1' }, {}, true],
  ['sent under another number', ship, { code: '6', express_number: 'SF2' }, {}, false],
  ['asked back', askBack, { code: '11' }, refund, true],
  ['another amount asked back', askBack, { code: '11' }, { ...refund, money: '10.00' }, false],
  ['asked back with other words', askBack, { code: '11' }, { ...refund, supplement: '' }, false],
  ['asked back without the film', askBack, { code: '11' }, { ...refund, voucher: refund.voucher.slice(0, 1) }, false],
  ['all paid back', () => answerRefund(order, '1'), { code: '11', after_sales: '1' }, {}, true],
  ['some paid back, the rest to be sent', () => answerRefund(order, '1'), { code: '1', money: '36.00' }, {}, true],
  ['refused, to be sent', () => answerRefund(order, '1'), { code: '1' }, {}, false],
  ['refused instead of paid back', () => answerRefund(order, '2'), { code: '1' }, {}, true],
])('after a no the order tells whether the step was taken: %s', async (_, step, now, details, isDone) => {
  // Both addresses fail because the steps in the table use one or the other.
  for (const path of ['/home/lug-activity-operate', '/home/after-sales-operation'])
    server.answers[path] = failing(no)
  // The fields that make up `orderKey` are kept from `order`, otherwise `findOrder` would take it
  // as gone and every step would reject.
  Object.assign(server.answers, { '/home/lug-activity-recruit': { list: [{ ...order, ...now }] }, '/home/after-sales-details': details })
  await (isDone ? expect(step()).resolves.toBeUndefined() : expect(step()).rejects.toEqual(no))
})

it('an evaluation counts although its answer was lost, and one that is refused was another', async () => {
  const signUp = { id: '3', label_code: '1', application_id: '5' } as OrderRow
  const judge = (reason: object) => {
    // The order says code 8 both times, so only the reason of the failure can make the outcome
    // differ.
    Object.assign(server.answers, { '/home/lug-activity-operate': failing(reason), '/home/lug-activity-recruit': { list: [{ ...signUp, code: '8' }] } })
    return operate(signUp, { active_id: '3', id: '5', code: '8', score: 1, content: '好' })
  }
  await expect(judge({ errMsg: 'request:fail' })).resolves.toBeUndefined()
  await expect(judge(no)).rejects.toBe(no)
})

// The server already has the part at code 1. Moving it to 1 therefore sends nothing, and moving it
// to 2 sends the only request.
it('moves a part once: the other side hears of it each time', async () => {
  const part = { id: '8', code: '0' } as OrderPart
  const block = { id: '6', user_info: { user_id: '2' }, stage_list: [part] } as OrderBlock
  const row = { id: '3', label_code: '5', stage: [block] } as OrderRow
  // Its answer was lost.
  server.answers['/home/lug-activity-recruit'] = { list: [{ ...row, stage: [{ ...block, stage_list: [{ ...part, code: '1' }] }] }] }
  // Only what `useParts` needs of the list: `hear` just waits for the change, and renewing does
  // nothing.
  const parts = useParts({ look: findOrder, hear: async (_, change) => void await change, rowOf: () => row, list: { renew: async () => {} } as Orders['list'] })
  for (const code of ['1', '2'] as const) {
    const moved = parts.move(row, block, part, code)
    // The move waits for this answer, so it has to be given before the move is awaited.
    ui.dialogs[0]!.answer(true)
    await moved
    // `move` doesn't wait for the action it starts. The next one begins only after the loading
    // sign has gone.
    await vi.waitFor(() => expect(ui.loading).toBeUndefined())
  }
  // The list has to match in length, too: a request for code 1 would fail this.
  expect(server.sentTo('/about-order/production-status')).toMatchObject([{ sid: '8', code: '2' }])
})
