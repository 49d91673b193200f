import type { Order } from './order'
import { toYuan } from '../../../contract/money'
import { judge } from '../deals/judgements'
import { purchases } from '../deals/purchases'
import { itemOf } from './order'

/** What somebody has bought. */
export function goodsOrders(reader: string): Order[] {
  return purchases.filter(({ user_id }) => user_id === reader).map(purchase => ({
    at: purchase.at,
    row: {
      ...itemOf(purchase.content, purchase.at),
      code: purchase.code,
      commodity_buy_id: purchase.id,
      money: toYuan(purchase.cents),
    },
    steps: {
      evaluate(sent) {
        judge(purchase.content, reader, sent)
        purchase.code = '8'
      },
    },
  }))
}
