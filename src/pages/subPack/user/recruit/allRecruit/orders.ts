import type { OrderOperation, OrderRow } from '@contract'
import { eventKinds } from '@contract'
import { $http } from '@/common/api/api'
import { sent } from '@/common/feedback'
import { findRow } from '@/common/usePagedList'
import { deleteContent } from '@/components/content/actions'

/** By what an order is known: several people, or one of them twice, can buy the same thing. */
export function orderKey({ label_code, id, application_id, commodity_buy_id, buy_id }: OrderRow) {
  return [label_code, id, application_id ?? commodity_buy_id ?? buy_id].join(' ')
}

export async function ordersPage(page: number, filter = { code: '0', search: '' }) {
  return (await $http.get('/home/lug-activity-recruit', { ...filter, page, num: '10' })).data
}

/** How an order stands now; nothing when it has gone. */
export function findOrder(order: OrderRow): Promise<OrderRow | undefined> {
  const key = orderKey(order)
  return findRow(page => ordersPage(page), row => orderKey(row) === key)
}

/** Asks for a change. Where the answer is lost, or a second try refused, the order itself tells whether it has come about. */
export function change(order: OrderRow, request: Promise<{ msg: string }>, isChanged: (now: OrderRow) => boolean) {
  return sent(request, async () => {
    const now = await findOrder(order)
    return !!now && isChanged(now)
  })
}

export function operate(order: OrderRow, operation: OrderOperation) {
  return change(order, $http.post('/home/lug-activity-operate', operation), now => wasTaken(operation, now))
}

function wasTaken({ code, id }: OrderOperation, order: OrderRow) {
  const now = order.stage?.find(block => block.id === id)?.code ?? order.code
  const isCancelled = ['9', '10'].includes(now)
  return code === '9_1' ? !isCancelled : code === '9' ? isCancelled : now === code
}

export function answerRefund(order: OrderRow, state: '1' | '2') {
  return change(order, $http.post('/home/after-sales-operation', { id: order.commodity_buy_id!, state }), now => now.code !== '11' || now.after_sales === state)
}

export function removeItem(order: OrderRow) {
  const { id, label_code: label_id, room_id = '' } = order
  const request = eventKinds.includes(label_id) ? $http.post('/lug-activity/operate', { id, code: '3' }) : deleteContent({ id, label_id, room_id })
  return sent<{ msg: string }>(request, async () => !await findOrder(order))
}
