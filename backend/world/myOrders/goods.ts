/*
 * Turns purchases of goods into orders for buyer and seller and closes those that stand still. The
 * rows are snapshots made by `orderOf`, while the steps change the shared `Purchase` itself, so
 * the next listing shows the result. `waitingPurchases` pairs each stalled purchase with the
 * moment its waiting began and with `forget`, which ends it according to its code. Refunds are
 * left to `refunds.ts`, and the other side is told after the purchase has changed.
 */
import type { Purchase } from '../deals/purchases'
import type { Waiting } from '../money/overdue'
import type { Order } from './order'
import { contentKind } from '../../../contract'
import { toYuan } from '../../../contract/money'
import { refuse } from '../../handler'
import { titleOf } from '../content/contents'
import { payOut, purchases } from '../deals/purchases'
import { review } from '../opinions/reviews'
import { dealsOf } from './deals'
import { itemOf } from './order'
import { agree, askBack, decline, takeBack } from './refunds'
import { tell } from './tell'

/**
 * Title and price are read once here, so the messages of the steps speak of the order as it was
 * when this ran.
 */
function orderOf(purchase: Purchase, reader: string): Order {
  const { id, content, user_id: buyer, at, cents, num, specification, receipt, promises, code, express, refund } = purchase
  const { user_id: seller } = content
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
      specifications: { specifications: specification, num, ...promises, receipt_information: receipt },
    },
    steps: {
      // A number of nothing but spaces is refused before the purchase is touched. Setting `moved`
      // starts the waiting time afresh from the shipping.
      ship({ express_number = '' }) {
        const express = express_number.trim() || refuse(2001, '请输入快递单号！')
        Object.assign(purchase, { code: '6', express, moved: Date.now() })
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

/** Goods that were not sent, or not confirmed, and refunds without an answer. */
export function waitingPurchases(): Waiting[] {
  // A refund waits only in state '0'. After a refusal of goods not yet sent the code is '1' again,
  // so the purchase waits here once more.
  return purchases.filter(({ code, refund }) => ['1', '6'].includes(code) || (code === '11' && refund!.state === '0'))
    .map(purchase => ({ since: purchase.moved ?? purchase.at, end: () => forget(purchase) }))
}

function forget(purchase: Purchase) {
  const { content, user_id: buyer, code, cents, refund } = purchase
  const title = `「${titleOf(content)}」`
  // Taking the buyer's own step keeps automatic and manual receipt the same: it pays out and tells
  // the seller, so only the buyer is left to tell.
  if (code === '6') {
    orderOf(purchase, buyer).steps.receive!({})
    return tell(buyer, `${title}已自动确认收货`)
  }
  if (code === '11') {
    // Only goods that were on their way still owe the seller a rest: of 10000 cents with 3000
    // asked back, 7000 are named in the message. In other cases this is 0 and the sentence about
    // the balance is left out.
    const earned = refund!.from === '6' ? cents - refund!.cents : 0
    agree(purchase, '退款申请已自动通过')
    return tell(content.user_id, `${title}的退款申请一直没有处理，已自动退款${earned ? `，其余￥${toYuan(earned)}已转入余额` : ''}`)
  }
  // What is left is code '1', paid but never sent, so the buyer gets the money back and the pieces
  // return to stock.
  takeBack(purchase)
  tell(buyer, `${title}一直没有发货，￥${toYuan(cents)}已退回`)
  tell(content.user_id, `${title}一直没有发货，订单已取消`)
}
