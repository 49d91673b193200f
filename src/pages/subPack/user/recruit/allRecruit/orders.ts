import type { OrderOperation, OrderRow, RefundRequest } from '@contract'
import { eventKinds } from '@contract'
import { $http } from '@/common/api/api'
import { isRefusal, sent } from '@/common/feedback'
import { listOf } from '@/common/tool/data'
import { findRow } from '@/common/usePagedList'
import { deleteContent } from '@/components/content/actions'

/** By what an order is known: several people, or one of them twice, can buy the same thing. */
export function orderKey({ label_code, id, application_id, commodity_buy_id, buy_id }: OrderRow) {
  return [label_code, id, application_id ?? commodity_buy_id ?? buy_id].join(' ')
}

export async function ordersPage(page: number, filter = { code: '0', search: '' }) {
  const { data } = await $http.get('/home/lug-activity-recruit', { ...filter, page, num: '10' })
  // Orders of other kinds have no such list; where it is there, nobody may stand on it yet.
  return { ...data, list: listOf(data.list).map(order => order.stage === undefined ? order : { ...order, stage: listOf(order.stage) }) }
}

/** How an order stands now; nothing when it has gone. */
export function findOrder(order: OrderRow): Promise<OrderRow | undefined> {
  const key = orderKey(order)
  return findRow(page => ordersPage(page), row => orderKey(row) === key)
}

/** Asks for a change. Where the answer is lost, or a second try refused, the order itself tells whether it has come about. */
export function change(order: OrderRow, request: Promise<{ msg: string }>, isChanged: (now: OrderRow, reason: unknown) => boolean | Promise<boolean>) {
  return sent(request, async (reason) => {
    const now = await findOrder(order)
    return !!now && await isChanged(now, reason)
  })
}

export function operate(order: OrderRow, operation: OrderOperation) {
  // No order tells why it was cancelled, or how it was judged: what was refused may have been other words.
  return change(order, $http.post('/home/lug-activity-operate', operation), (now, reason) => !('content' in operation && isRefusal(reason)) && wasTaken(operation, now))
}

/** The same step may have been taken with other words, on another phone: that was not this one. */
function wasTaken(operation: OrderOperation, order: OrderRow): boolean | Promise<boolean> {
  const { code, id } = operation
  const now = listOf(order.stage).find(block => block.id === id)?.code ?? order.code
  const isCancelled = ['9', '10'].includes(now)
  if (code === '9_1' || code === '9')
    return isCancelled === (code === '9')
  if (now === code && 'express_number' in operation)
    return order.express_number === operation.express_number
  return now === code && (!('after_sales' in operation) || isAskedBack(id, operation.after_sales))
}

async function isAskedBack(id: string, { num, money, reason, supplement, voucher }: RefundRequest) {
  const { data } = await $http.get('/home/after-sales-details', { id })
  return Number(data.num) === num && Number(data.money) === Number(money) && data.reason === reason
    && data.supplement === supplement && listOf(data.voucher).map(({ url }) => url).join(',') === voucher
}

/** What has not been sent yet goes on after the answer, with less to pay where some of it was paid back. */
export function answerRefund(order: OrderRow, state: '1' | '2') {
  return change(order, $http.post('/home/after-sales-operation', { id: order.commodity_buy_id!, state }), now =>
    now.code === '11' ? now.after_sales === state : (now.money !== order.money) === (state === '1'))
}

export function removeItem(order: OrderRow) {
  const { id, label_code: label_id, room_id = '' } = order
  const request = eventKinds.includes(label_id) ? $http.post('/lug-activity/operate', { id, code: '3' }) : deleteContent({ id, label_id, room_id })
  return sent<{ msg: string }>(request, async () => !await findOrder(order))
}
