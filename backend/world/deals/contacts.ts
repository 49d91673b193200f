import type { Content } from '../content/content'
import { contentKinds } from '../../../contract'
import { refuse } from '../../handler'
import { shareOut } from '../circles/shares'
import { gatesFor, keepBought } from '../content/gates'
import { priceOf } from '../content/price'
import { offered } from './offered'

interface Order { s_id: string, buyer: { user_id: string }, cents: number, beiz: { label_id?: string } }

function meant({ s_id, buyer, beiz: { label_id = '' } }: Order) {
  return offered(s_id, (Object.hasOwn(contentKinds, label_id) ? label_id : refuse(2001, '内容不存在或已删除')) as Content['label_id'], buyer.user_id)
}

/** How to reach an author, at once. */
export const fastContact = {
  title: '极速联系',
  price(order: Order) {
    const content = meant(order)
    return gatesFor(content, order.buyer.user_id).buy_static === '1' ? refuse(2001, '您已支付过联系方式') : priceOf(content)
  },
  gives(order: Order) {
    const { room_id, user_id } = meant(order)
    return shareOut(room_id, user_id, 'contacts', order.cents)
  },
  then: (order: Order) => keepBought(meant(order), order.buyer.user_id),
}

/** Enough to see that there is something: `13*******01`. */
export const masked = (text = '') => text && `${text.slice(0, 2)}${'*'.repeat(Math.max(3, text.length - 4))}${text.length > 5 ? text.slice(-2) : ''}`
