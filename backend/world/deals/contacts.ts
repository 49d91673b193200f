import type { purpose } from '../../../contract'
import type { Payment } from '../money/sales'
import { contentKind, contentKinds } from '../../../contract'
import { refuse } from '../../handler'
import { shareOut } from '../circles/shares'
import { gatesFor, keepBought } from '../content/gates'
import { priceOf } from '../content/price'
import { offered } from './offered'

type Paid = Payment<typeof purpose.fastContact>

/** What has no price is not for sale, and whoever looks for love gives no number away. */
function meant({ s_id, buyer, beiz: { label_id } }: Paid) {
  const content = offered(s_id, Object.hasOwn(contentKinds, label_id) ? label_id : refuse(2001, '内容不存在或已删除'), buyer.user_id)
  return priceOf(content) && label_id !== contentKind.love ? content : refuse(2001, '对方没有公开联系方式')
}

/** How to reach an author, at once. */
export const fastContact = {
  title: '极速联系',
  price(payment: Paid) {
    const content = meant(payment)
    return gatesFor(content, payment.buyer.user_id).buy_static === '1' ? refuse(2001, '您已支付过联系方式') : priceOf(content)
  },
  gives(payment: Paid) {
    const { room_id, user_id } = meant(payment)
    return shareOut(room_id, user_id, 'contacts', payment.cents)
  },
  then: (payment: Paid) => keepBought(meant(payment), payment.buyer.user_id, payment.cents),
}

/** Enough to see that there is something: `13*******01`. */
export const masked = (text = '') => text && `${text.slice(0, 2)}${'*'.repeat(Math.max(3, text.length - 4))}${text.length > 5 ? text.slice(-2) : ''}`
