import type { ContentGates, Endpoints } from '@contract'
import { sameId } from '@/common/tool/data'
import { differencesOf } from './differences'

type Gated = ContentGates & { label_id: string }
type Order = Omit<Endpoints['POST /circle/buy-vip']['params'], 'id'>

/** Knowledge can be unlocked by itself; what others pay for piece by piece is a contact. */
export const isForSale = ({ label_id, buy_static }: Gated) => differencesOf(label_id).unlocks && sameId(buy_static, 0)
/** Only paying members of its circle see it. */
export const isForMembers = ({ buy_vip, vip_money }: Gated) => sameId(buy_vip, 0) && Number(vip_money) > 0

/** What stands between its reader and all of it. Whoever has to do both follows first. */
export function gateOf(content: Gated): 'follow' | 'pay' | undefined {
  if (content.visible_after_following === 'yes')
    return 'follow'
  return isForSale(content) || isForMembers(content) ? 'pay' : undefined
}

export interface Plan { name: string, price?: string, per: string, offer: string, question: string, order: Order }

/** How somebody can become a paying member. */
export function plansOf({ buy_vip, vip_zv_currency_type: type, vip_money, vip_money_coiled, vip_currency_half_year, vip_currency_year }: Gated): Plan[] {
  const plan = (name: string, price: string | undefined, per: string, offer: string, question: string, extra: Omit<Order, 'money'> = {}): Plan =>
    ({ name, price, per, offer, question: `是否支付${price}金币，${question}`, order: { money: price ?? '', ...extra } })
  const plans = sameId(type, 1)
    ? [
        plan('方案一', vip_money, '金币/月', '开通会员', '购买一个月该圈子会员?'),
        plan('方案二', vip_money_coiled, '金币/月', '连续包月会员', '连续包月该圈子会员?确定后将会在到期前一天按该价格为您自动续费。您可以在我的-系统设置中取消自动续费。', { coiled: '1' }),
        plan('方案三', vip_currency_half_year, '金币/半年', '开通会员', '购买半年该圈子会员?', { num: 6 }),
        plan('方案四', vip_currency_year, '金币/年', '开通会员', '购买一年该圈子会员?', { num: 12 }),
      ]
    : [plan('', vip_money, '金币', '开通永久会员', '开通该圈子永久会员?', { coiled: '2' })]
  return sameId(buy_vip, 0) ? plans.filter(({ price }) => Number(price) > 0) : []
}
