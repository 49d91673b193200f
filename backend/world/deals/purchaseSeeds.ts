/*
 * Builds the sample purchases from short rows, taking the price from the chosen variant and the
 * buyer's name from their person record. Promises are left to purchases.ts, which adds them and
 * then books, returns or pays out the money by code and refund.
 */
import type { Purchase, Refund } from './purchases'
import { toCents } from '../../../contract/money'
import { cover, film } from '../../pictures/address'
import { daysAgo } from '../clock'
import { seeded } from '../content/contents'
import { addresses } from '../people/addresses'
import { personOf } from '../people/people'

/**
 * Where goods go if the buyer has no address of their own.
 */
const hall = { address: '浙江省杭州市滨江区江南大道3880号', detailed_address: '滨江体育馆前台' }
/**
 * The voucher is one string, with its picture and film joined by a comma.
 */
const damaged = { reason: '收到时已破损', supplement: '鞋底有一道划痕，外盒也压扁了', voucher: [cover('running-shoes'), film('running-shoes')].join(',') }

/**
 * In the rows below, a refund comes with code 11 and with no other.
 */
type Seed = [title: string, user_id: string, days: number, code: Purchase['code'], bought?: { num?: number, variant?: number, color?: string, express?: string }, refund?: Partial<Refund>]

/** 小林 has bought something in every state, and one thing twice. 阿杰 has bought twice of her. */
const rows: Seed[] = [
  ['透气护腕，两只装', '1001', 4, '7', { color: '薄荷绿', express: 'SF1390204417265' }],
  ['训练用尼龙球，一筒六只', '1001', 1, '1', { num: 2, color: '黄色' }],
  ['训练用尼龙球，一筒六只', '1001', 3, '6', { variant: 1, color: '白色', express: 'YT8830517729401' }],
  ['轻量跑鞋，脚感偏软', '1001', 26, '8', { variant: 2, color: '薄荷绿', express: 'SF1390118822034' }],
  ['透气护腕，两只装', '1001', 12, '10', { color: '黑色' }],
  ['轻量跑鞋，脚感偏软', '1001', 5, '11', { variant: 3, color: '夜空蓝', express: 'SF1390204410082' }, { ...damaged, cents: 12000 }],
  ['训练用尼龙球，一筒六只', '1001', 15, '11', { num: 3, color: '白色', express: 'YT8830516600317' }, { reason: '商品与描述不符', state: '1', num: 1, cents: 3600 }],
  ['透气护腕，两只装', '1001', 18, '11', { color: '黑色', express: 'SF1390177340925' }, { reason: '不想要了', state: '2' }],
  ['周三夜场队服，多做了几件', '1002', 1, '1', { color: '白色' }],
  ['周三夜场队服，多做了几件', '1002', 6, '11', { variant: 1, color: '薄荷绿', express: 'SF1390205562218' }, { reason: '拍错了规格或颜色', supplement: '小了一号，吊牌还在' }],
  ['周三夜场队服，多做了几件', '1008', 2, '6', { num: 2, color: '薄荷绿', express: 'SF1390206677123' }],
]

export function seeds(): Omit<Purchase, 'promises'>[] {
  return rows.map(([title, user_id, days, code, { num = 1, variant = 0, color = '', express } = {}, refund], index) => {
    const content = seeded(title)
    // The variant must exist, as a wrong index would throw here.
    const { title: size, money } = content.specifications![variant]!
    const cents = toCents(money) * num
    const { name, phone: tel } = personOf(user_id)!
    // The first address of the buyer wins, default or not. What is left in `to` supplies the name
    // and number.
    const { address, detailed_address, ...to } = addresses.find(({ owner }) => owner === user_id) ?? { ...hall, name, tel }
    // A refund covers the whole purchase unless its row says otherwise, because the row's fields
    // are spread last. The one with 3600 cents, for one piece of three, returns just that, and
    // purchases.ts then pays the seller what is still held.
    return {
      id: `ZV${String(index + 1).padStart(4, '0')}`,
      content,
      user_id,
      at: daysAgo(days, '9:10'),
      cents,
      num,
      specification: { title: size, money, color },
      receipt: { id: '', name: to.name, tel: to.tel, address, detailed_address, province: '', city: '', area: '' },
      code,
      express,
      refund: refund && { num, cents, reason: '', supplement: '', voucher: '', state: '0', from: '6', ...refund },
    }
  })
}
