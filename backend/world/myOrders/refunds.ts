/*
 * Carries a refund from the request to its answer. `askBack` stores the request on the purchase
 * and sets its code to '11'; `agree` or `decline` then settles it, guided by `refund.from`, the
 * code the purchase had before. That code tells whether goods are still to be sent, are on their
 * way or have been received, and so where money and pieces go. `takeBack` cancels an unsent
 * purchase without any request.
 */
import type { Form, RefundDetails, RefundRequest } from '../../../contract'
import type { Purchase } from '../deals/purchases'
import { toCents, toYuan } from '../../../contract/money'
import { refuse } from '../../handler'
import { stillOf } from '../../pictures/address'
import { titleOf } from '../content/contents'
import { filesFrom } from '../content/form'
import { moneyOf, payOut, purchases, specificationsOf, stock } from '../deals/purchases'
import { giveBack, payBack } from '../money/ledger'
import { tell } from './tell'

export const refundReasons = ['不想要了', '拍错了规格或颜色', '迟迟没有发货', '商品与描述不符', '收到时已破损', '其他原因'].map(txt => ({ txt }))

/**
 * All checks come before the first change, so a refused request leaves the purchase as it was.
 */
export function askBack(purchase: Purchase, { num = '', money, reason, voucher = '', supplement = '' }: Partial<Form<RefundRequest>> = {}) {
  const cents = toCents(money)
  if (!reason)
    refuse(2001, '请选择退款原因')
  // Written this way round, the test also stops NaN, which `cents <= 0` would let through.
  if (!(cents > 0))
    refuse(2001, '请输入退款金额')
  if (cents > purchase.cents)
    refuse(2001, '退款金额不能大于商品金额')
  // Only whole numbers from 1 without leading zeros pass, up to the pieces bought; a missing
  // number is refused too.
  if (!/^[1-9]\d*$/.test(num) || Number(num) > purchase.num)
    refuse(2001, `最多退款${purchase.num}件`)
  // This has to come before the code is overwritten, or `from` would hold '11' and the state to
  // return to would be lost. An earlier request is replaced.
  purchase.refund = { num: Number(num), cents, reason, voucher, supplement, state: '0', from: purchase.code }
  purchase.code = '11'
  purchase.moved = Date.now()
  tell(purchase.content.user_id, `「${titleOf(purchase.content)}」对方申请退款￥${toYuan(cents)}：${reason}`)
}

/** Gives back as much as was asked for. What was not sent is sent still, as far as it is paid, or for sale again. */
export function agree(purchase: Purchase, words = '对方同意退款') {
  const { content, user_id, num, cents } = purchase
  const refund = purchase.refund!
  const order = moneyOf(purchase)
  // Once received, the order has been paid out to the seller, so the refund names them as the one
  // it comes from.
  if (['7', '8'].includes(refund.from))
    payBack(order, content.user_id, refund.cents, '商品退款')
  else
    giveBack(order, '商品退款', refund.cents)
  refund.state = '1'
  // Three unsent pieces for 9000 cents, one asked back for 3000: two stay to be sent for 6000 and
  // one returns to stock. Asking 2000 for all three leaves three pieces for 7000 and returns none.
  // With the full 9000 asked back nothing goes on, and all three return.
  const goesOn = refund.from === '1' && refund.cents < cents
  // Less than the price for all of them only makes them cheaper.
  const left = goesOn ? num - refund.num || num : 0
  if (refund.from === '1')
    putBack(purchase, num - left)
  if (goesOn)
    Object.assign(purchase, { code: '1', num: left, cents: cents - refund.cents, moved: Date.now() })
  else
    payOut(purchase)
  tell(user_id, `「${titleOf(content)}」${words}，￥${toYuan(refund.cents)}已原路退回`)
}

/**
 * The specification is found again by its title among those the content has now, and is undefined
 * if none bears that title.
 */
const putBack = ({ content, specification }: Purchase, pieces: number) => stock(content, specificationsOf(content).find(({ title }) => title === specification.title), pieces)

/** Goods that nobody has sent are for sale again. */
export function takeBack(purchase: Purchase) {
  purchase.code = '10'
  giveBack(moneyOf(purchase), '商品退款')
  putBack(purchase, purchase.num)
}

/** What was sent is paid for; what was not still has to be sent. */
export function decline(purchase: Purchase) {
  const refund = purchase.refund!
  refund.state = '2'
  // Unsent goods go back to code '1', so that the seller can ship them again.
  if (refund.from === '1')
    purchase.code = '1'
  else
    payOut(purchase)
  tell(purchase.user_id, `「${titleOf(purchase.content)}」对方拒绝了退款${refund.from === '1' ? '，会继续发货' : ''}`)
}

/** To both sides. */
export function refundDetails(id: string, reader: string): RefundDetails {
  // A reader who is neither buyer nor seller gets the same answer as for an unknown id. The
  // request stays readable after it was answered.
  const { content, refund } = purchases.find(purchase => purchase.id === id && [purchase.user_id, purchase.content.user_id].includes(reader)) ?? refuse(2001, '订单不存在')
  const { num, cents, reason, voucher, supplement } = refund ?? refuse(2001, '售后申请不存在')
  return { cover: stillOf(content.files[0]?.url), title: titleOf(content), num: String(num), money: toYuan(cents), reason, supplement, voucher: filesFrom(voucher) }
}
