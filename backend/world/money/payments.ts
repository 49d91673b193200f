import type { Order } from './sales'
import { refuse } from '../../handler'
import { nextId, table } from '../table'
import { book, held, refund } from './ledger'
import { saleOf } from './sales'

const orders = table<Order & { id: string }>(() => [])

export function placeOrder(order: Omit<Order, 'order_num'>) {
  const sale = saleOf(order)
  const id = nextId(orders)
  const placed = { ...order, id, order_num: `ZV${Date.now()}${id.padStart(4, '0')}` }
  placed.cents *= sale.pieces?.(placed) ?? 1
  if (sale.price(placed) !== placed.cents)
    refuse(2001, '价格已变动，请重新下单')
  sale.begins?.(placed)
  orders.push(placed)
  return placed
}

export const findOrder = (order_num: string) => orders.find(order => order.order_num === order_num) ?? refuse(2001, '订单不存在')

/** The payment has come: everybody gets theirs, however often this is told. */
export function settle(order: Order) {
  if (order.paid)
    return
  const { title, gives, holds, then } = saleOf(order)
  const payment = { user_id: order.buyer.user_id, account: order.pay_code === '0' ? 'money' : 'outside', amount: -order.cents, title } as const
  if (!isForSale(order)) {
    order.paid = book(payment)
    refund(order.paid)
    return
  }
  const waiting = Object.entries(holds?.(order) ?? {}).map(([name, amount]) => held(name, order.buyer.user_id, amount))
  order.paid = book(payment, ...gives?.(order) ?? [], ...waiting)
  then?.(order)
}

/** Another app can take its time: meanwhile the thing may be gone, or paid for in another way. */
function isForSale(order: Order) {
  try {
    return saleOf(order).price(order) === order.cents
  }
  catch {
    return false
  }
}
