import type { Form, PaymentExtra, purpose, RefundRequest, Specification } from '../../../contract'
import type { Content } from '../content/content'
import type { Payment } from '../money/sales'
import { contentKind } from '../../../contract'
import { toCents } from '../../../contract/money'
import { only } from '../../form'
import { refuse } from '../../handler'
import { titleOf } from '../content/contents'
import { book, giveBack, handOn, held, heldFor } from '../money/ledger'
import { tell } from '../myOrders/tell'
import { table } from '../table'
import { asList, offered } from './offered'
import { seeds } from './purchaseSeeds'

type Asked = Form<PaymentExtra<typeof purpose.goods>>

/** Goods that somebody has paid for. Until they have them the money waits in the ledger as `goods` and this id. */
export interface Purchase {
  /** Its payment's number. */
  id: string
  content: Content
  user_id: string
  at: number
  cents: number
  num: number
  specification: Asked['specifications']
  receipt: Asked['receipt_information']
  /** What the goods promised when they were bought. */
  promises: Promises
  /** 1 paid, 6 sent, 7 received, 8 reviewed, 10 cancelled, 11 the buyer wants money back. */
  code: '1' | '6' | '7' | '8' | '10' | '11'
  /** The number under which it is on its way. */
  express?: string
  refund?: Refund
  /** When it was sent, or the buyer wanted money back. */
  moved?: number
}

/** What a buyer wants back. */
export interface Refund extends Pick<Form<RefundRequest>, 'reason' | 'supplement' | 'voucher'> {
  num: number
  cents: number
  /** 0 asked for, 1 paid back, 2 refused. */
  state: '0' | '1' | '2'
  /** How the order stood before. */
  from: Purchase['code']
}

type Promises = Pick<Asked, 'free_shipping' | 'expected_shipment' | 'return_without_reason'>
export const promisesOf = ({ free_shipping = '', expected_shipment = '', return_without_reason = '' }: Content): Promises => ({ free_shipping, expected_shipment, return_without_reason })

export const moneyOf = ({ id }: Pick<Purchase, 'id'>) => `goods ${id}`
export const specificationsOf = (content: Content) => asList(content.specifications)

/** 小林 has bought something in every state. It was paid through another app, and what has ended is paid out or back. */
export const purchases = table<Purchase>(() => seeds().map((bought) => {
  const purchase = { ...bought, promises: promisesOf(bought.content) }
  const { user_id, cents, code, refund } = purchase
  const order = moneyOf(purchase)
  book({ user_id, account: 'outside', amount: -cents, title: '购买商品' }, held(order, user_id, cents))
  if (code === '10')
    giveBack(order)
  if (refund?.state === '1')
    giveBack(order, '商品退款', refund.cents)
  if (['7', '8'].includes(code) || (refund && refund.state !== '0'))
    payOut(purchase)
  return purchase
}))

type Paid = Payment<typeof purpose.goods>

/** The goods and the variant that somebody pays for, as long as there is enough of it. */
function chosen({ s_id, buyer, beiz: { index, num, specifications, ...read } }: Paid) {
  const content = offered(s_id, contentKind.goods, buyer.user_id)
  const specification = specificationsOf(content)[Number(index)]
  // The seller may have changed them meanwhile.
  if (!specification || specification.title !== specifications?.title)
    refuse(2001, '该规格已下架，请重新选择')
  // Buyers send what they have read.
  if (Object.entries(promisesOf(content)).some(([name, value]) => (read[name as keyof Promises] ?? value) !== value))
    refuse(2001, '商品信息已变动，请刷新后重新下单')
  const colors = (specification.color ?? '').split(',').filter(Boolean)
  if (colors.length && !colors.includes(specifications.color))
    refuse(2001, '请选择颜色')
  if (!/^[1-9]\d*$/.test(num))
    refuse(2001, '请选择购买数量')
  if (Number(num) > Number(specification.num))
    refuse(2001, '库存不足')
  return { content, specification }
}

export const selling = {
  title: '购买商品',
  pieces: ({ beiz }: Paid) => Number(beiz.num),
  price(payment: Paid) {
    const { specification } = chosen(payment)
    const { address, tel } = payment.beiz.receipt_information ?? {}
    if (!address || !tel)
      refuse(2001, '请先选择收货地址')
    return toCents(specification.money) * Number(payment.beiz.num)
  },
  holds: ({ order_num: id, cents }: Paid) => ({ [moneyOf({ id })]: cents }),
  then(payment: Paid) {
    const { content, specification } = chosen(payment)
    const { order_num: id, buyer: { user_id }, cents, beiz } = payment
    const receipt = only(beiz.receipt_information, 'id', 'name', 'tel', 'address', 'detailed_address', 'province', 'city', 'area')
    purchases.unshift({ id, content, user_id, at: Date.now(), cents, num: Number(beiz.num), specification: only(beiz.specifications, 'title', 'money', 'color'), receipt, promises: promisesOf(content), code: '1' })
    stock(content, specification, -Number(beiz.num))
    const { name, tel, address, detailed_address = '' } = receipt
    tell(content.user_id, `「${titleOf(content)}」卖出${beiz.num}件，请尽快发货。收件人：${name ?? ''} ${tel}，${address}${detailed_address}`)
  },
}

/** Puts pieces on the shelf, or takes them off it. The seller may have dropped the variant. */
export function stock(content: Content, specification: Specification | undefined, pieces: number) {
  if (!specification)
    return
  specification.num = String(Number(specification.num) + pieces)
  // Cards tell the stock of the first one.
  content.num = specificationsOf(content)[0]!.num
}

/** What its money still holds is earned. */
export function payOut(purchase: Purchase) {
  const order = moneyOf(purchase)
  handOn(order, [{ user_id: purchase.content.user_id, account: 'money', amount: heldFor(order), title: '商品收入' }])
}
