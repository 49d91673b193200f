import type { Movement } from './ledger'
import type { Member } from './people'
import { toCents } from '../../contract/money'
import { refuse } from '../handler'
import { plans, prolong } from './membership'

/** What somebody wants to pay for. */
export interface Order {
  order_num: string
  buyer: Member
  purpose: string
  s_id: string
  /** What the buyer is ready to pay. */
  cents: number
  pay_code: string
  /** What the purpose needs besides. */
  beiz: Record<string, unknown>
  /** The product at Apple. */
  productid?: string
  /** Its booking, once it is paid. */
  paid?: string
}

interface Sale {
  /** Its name in the statement. */
  title: string
  /** In cents; refuses what is not for sale. */
  price: (order: Order) => number
  /** What people get for it, booked together with the payment. */
  gives?: (order: Order) => Movement[]
  /** What else changes once it is paid. */
  then?: (order: Order) => void
}

/** Everything that is sold, by its purpose. A new seller adds a line. */
export const sales: Record<string, Sale> = {
  5: { title: '充值金币', price: priceOfCoins, gives: order => [{ user_id: order.buyer.user_id, account: 'coins', amount: coinsFor(order), title: '充值金币' }] },
  10: { title: '开通会员', price: order => toCents(planOf(order).money), then: order => prolong(order.buyer.user_id, planOf(order).money_time) },
}

/** People choose the amount themselves; Apple keeps three tenths of it. */
function priceOfCoins({ cents, productid }: Order) {
  if (productid ? productid !== `zv_coin_${cents / 100}` : cents < 10 || cents > 500_000 || cents % 10)
    refuse(2001, '充值金额为0.1至5000元')
  return cents
}

const coinsFor = ({ cents, productid }: Order) => productid ? cents / 100 * 7 : cents / 10

function planOf({ productid, beiz }: Order) {
  return plans.find(plan => productid ? plan.id === productid : String(plan.money_time) === beiz.num) ?? refuse(2001, '该套餐已下架')
}
