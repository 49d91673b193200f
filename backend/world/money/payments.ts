import type { Payment } from './sales'
import { toYuan } from '../../../contract/money'
import { serviceSays } from '../../delivery'
import { refuse } from '../../handler'
import { nextId, table } from '../table'
import { book, held, refund } from './ledger'
import { saleOf } from './sales'

const payments = table<Payment & { id: string }>(() => [])

export function beginPayment(payment: Omit<Payment, 'order_num'>) {
  const sale = saleOf(payment)
  const id = nextId(payments)
  const begun = { ...payment, id, order_num: `ZV${Date.now()}${id.padStart(4, '0')}` }
  begun.cents *= sale.pieces?.(begun) ?? 1
  if (sale.price(begun) !== begun.cents)
    refuse(2001, '价格已变动，请重新下单')
  sale.begins?.(begun)
  payments.push(begun)
  return begun
}

export const findPayment = (order_num: string) => payments.find(payment => payment.order_num === order_num) ?? refuse(2001, '订单不存在')

/** The payment has come: everybody gets theirs, however often this is told. What can't be sold any more is paid back. */
export function settle(payment: Payment, isRefused = !isForSale(payment)) {
  if (payment.paid)
    return
  const { title, gives, holds, then } = saleOf(payment)
  const price = { user_id: payment.buyer.user_id, account: payment.pay_code === '0' ? 'money' : 'outside', amount: -payment.cents, title } as const
  if (isRefused) {
    payment.paid = book(price)
    refund(payment.paid)
    serviceSays(payment.buyer.user_id, { message: `${title}未成功，￥${toYuan(payment.cents)}已原路退回` })
    return
  }
  const waiting = Object.entries(holds?.(payment) ?? {}).map(([name, amount]) => held(name, payment.buyer.user_id, amount))
  payment.paid = book(price, ...gives?.(payment) ?? [], ...waiting)
  then?.(payment)
}

/** Another app can take its time: meanwhile the thing may be gone, or paid for in another way. */
function isForSale(payment: Payment) {
  try {
    return saleOf(payment).price(payment) === payment.cents
  }
  catch {
    return false
  }
}
