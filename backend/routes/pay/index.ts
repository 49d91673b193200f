/*
 * Begins and settles payments, and manages the payment password. Each payment starts with
 * beginPayment, and pay_code decides the rest: '0' settles at once, '5' returns an order number to
 * be settled later with a receipt, and other codes return encoded order data with a notify
 * address. Order numbers tie the later calls to the payment.
 */
import type { PayEndpoints } from '../../../contract'
import type { Handlers } from '../../handler'
import { toCents, toYuan } from '../../../contract/money'
import { refuse, reply } from '../../handler'
import { beginPayment, findPayment, settle } from '../../world/money/payments'
import { checkPayPassword, setPayPassword } from '../../world/money/payPasswords'
import { saleOf } from '../../world/money/sales'
import { checkCode } from '../../world/people/accounts'
import { table } from '../../world/table'

/** Apple's receipts that have paid for something. */
const spent = table<string>(() => [])

export const pay: Handlers<keyof PayEndpoints> = {
  'POST /pay/payment': ({ user, params: { WIDtotal_amount, s_id, purpose, pay_code, pwd, beiz, productid }, origin }) => {
    const cents = toCents(WIDtotal_amount)
    // Written as a negation so that NaN is refused too; cents < 0 would let it through.
    if (!(cents >= 0))
      refuse(2001, '支付金额不正确')
    // What costs nothing needs no password.
    if (pay_code === '0' && cents)
      checkPayPassword(user, pwd)
    // Begun only after the amount and password checks, so a refusal there leaves no payment
    // behind.
    const order = beginPayment({ buyer: user, purpose, s_id, cents, pay_code, productid, beiz: (beiz || {}) as typeof beiz })
    if (pay_code === '5')
      return { order_num: order.order_num }
    if (pay_code === '0') {
      settle(order)
      return reply(200, '', '支付成功')
    }
    return String(new URLSearchParams({
      order_num: order.order_num,
      subject: saleOf(order).title,
      total_amount: toYuan(order.cents),
      notify_url: `${origin}/dev/paid`,
    }))
  },
  'POST /pay/ios-verify': ({ user, params: { receipt, order_number } }) => {
    const order = findPayment(order_number)
    const { id, productid, username } = readReceipt(receipt)
    // Buyer, user name and product must all match. The buyer is compared as an object, so payments
    // have to hold the same member object that the request carries, not a copy.
    if (order.buyer !== user || username !== user.user_id || productid !== order.productid)
      refuse(2001, '支付凭证无效')
    // A receipt sent again is answered with success but settles nothing, so a client may repeat
    // the call after a lost answer.
    if (!spent.includes(id)) {
      spent.push(id)
      settle(order)
    }
    return reply(200, '', '支付成功')
  },
  'POST /home/pay-pwd-verify': ({ user, params }) => {
    checkPayPassword(user, params.pay_pwd)
    return ''
  },
  'POST /home/set-pay-pwd': ({ user, params }) => {
    // The code sent to the member's phone is checked before the password is replaced.
    checkCode(user.phone, params.code)
    setPayPassword(user, params.pwd)
    return reply(200, '', '支付密码设置成功')
  },
}

function readReceipt(receipt: string): { id: string, productid: string, username: string } {
  try {
    // The text 'null' parses to null, which could not be destructured; the empty object leads to
    // the ordinary refusal, because its username is undefined.
    return JSON.parse(receipt) ?? {}
  }
  catch {
    refuse(2001, '支付凭证无效')
  }
}
