import type { Form, PaymentExtra, purpose } from '../../../contract'
import type { Content } from '../content/content'
import { contentKind } from '../../../contract'
import { toCents } from '../../../contract/money'
import { refuse } from '../../handler'
import { daysAgo } from '../clock'
import { seeded } from '../content/contents'
import { table } from '../table'
import { asList, offered } from './offered'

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
  /** 1 paid, 6 sent, 7 received, 8 judged, 10 cancelled, 11 to be refunded. */
  code: '1' | '6' | '7' | '8' | '10' | '11'
}

/** 小林 has got hers, and has not said yet how it is. */
export const purchases = table<Purchase>(() => [{
  id: 'ZV0001',
  content: seeded('透气护腕，两只装'),
  user_id: '1001',
  at: daysAgo(4, '12:10'),
  cents: 1990,
  num: 1,
  specification: { title: '均码', money: '19.9', color: '薄荷绿' },
  receipt: { id: '1', name: '林晓', tel: '13800000001', address: '浙江省杭州市西湖区文三路', detailed_address: '学府花园3幢2单元501', province: '浙江省', city: '杭州市', area: '西湖区' },
  code: '7',
}])

export const moneyOf = ({ id }: Pick<Purchase, 'id'>) => `goods ${id}`
export const specificationsOf = (content: Content) => asList(content.specifications)

interface Order { order_num: string, s_id: string, buyer: { user_id: string }, cents: number, beiz: Asked }

/** The goods and the variant that an order means, as long as there is enough of it. */
function chosen({ s_id, buyer, beiz: { index, num, specifications } }: Order) {
  const content = offered(s_id, contentKind.goods, buyer.user_id)
  const specification = specificationsOf(content)[Number(index)]
  // The seller may have changed them meanwhile.
  if (!specification || specification.title !== specifications?.title)
    refuse(2001, '该规格已下架，请重新选择')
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
  pieces: ({ beiz }: Order) => Number(beiz.num),
  price(order: Order) {
    const { specification } = chosen(order)
    const { address, tel } = order.beiz.receipt_information ?? {}
    if (!address || !tel)
      refuse(2001, '请先选择收货地址')
    return toCents(specification.money) * Number(order.beiz.num)
  },
  holds: ({ order_num: id, cents }: Order) => ({ [moneyOf({ id })]: cents }),
  then(order: Order) {
    const { content, specification } = chosen(order)
    const { order_num: id, buyer: { user_id }, cents, beiz } = order
    specification.num = String(Number(specification.num) - Number(beiz.num))
    // Cards tell the stock of the first one.
    content.num = specificationsOf(content)[0]!.num
    purchases.unshift({ id, content, user_id, at: Date.now(), cents, num: Number(beiz.num), specification: beiz.specifications, receipt: beiz.receipt_information, code: '1' })
  },
}
