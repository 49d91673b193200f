import type { Purchase } from '../deals/purchases'
import type { Order } from './order'
import { contentKind } from '../../../contract'
import { toYuan } from '../../../contract/money'
import { refuse } from '../../handler'
import { titleOf } from '../content/contents'
import { payOut, purchases } from '../deals/purchases'
import { review } from '../opinions/reviews'
import { dealsOf } from './deals'
import { itemOf } from './order'
import { agree, askBack, decline } from './refunds'
import { tell } from './tell'

function orderOf(purchase: Purchase, reader: string): Order {
  const { id, content, user_id: buyer, at, cents, num, specification, receipt, code, express, refund } = purchase
  const { user_id: seller, free_shipping = '', expected_shipment = '', return_without_reason = '' } = content
  const title = `「${titleOf(content)}」`
  return {
    at,
    row: {
      ...itemOf(content, at),
      code,
      commodity_buy_id: id,
      money: toYuan(cents),
      after_sales: code === '11' ? refund!.state : undefined,
      express_number: express,
      specifications: { specifications: specification, num, free_shipping, expected_shipment, return_without_reason, receipt_information: receipt },
    },
    steps: {
      ship({ express_number = '' }) {
        const express = express_number.trim() || refuse(2001, '请输入快递单号！')
        Object.assign(purchase, { code: '6', express })
        tell(buyer, `${title}已发货，快递单号：${express}`)
      },
      receive() {
        purchase.code = '7'
        payOut(purchase)
        tell(seller, `${title}对方已收货，￥${toYuan(cents)}已转入余额`)
      },
      evaluate(sent) {
        review(content, reader, sent)
        purchase.code = '8'
      },
      refund: ({ after_sales }) => askBack(purchase, after_sales),
      agreeToRefund: () => agree(purchase),
      refuseRefund: () => decline(purchase),
    },
  }
}

export const goodsOrders = (reader: string) => dealsOf(reader, contentKind.goods, purchases, orderOf)
