/*
 * Sells knowledge and circle memberships. Knowledge goes either through the cashier, by way of
 * `unlocking`, or for coins through unlock; both share the price check of lockedFor, the split of
 * incomeFrom and the final keep. Memberships are paid in coins alone. Both coin purchases compare
 * the price the buyer saw with the current one before they book anything.
 */
import type { CircleFees, purpose } from '../../../contract'
import type { Payment } from '../money/sales'
import type { Member } from '../people/people'
import type { Content } from './content'
import { contentKind } from '../../../contract'
import { refuse } from '../../handler'
import { circleOf } from '../circles/circles'
import { isOpen } from '../circles/entry'
import { isApproved, membershipOf } from '../circles/fees'
import { isPayingMember, notePayer } from '../circles/payers'
import { renew } from '../circles/renewals'
import { COIN, entryFee, shareOut } from '../circles/shares'
import { book } from '../money/ledger'
import { contentOf } from './contents'
import { gatesFor, keepBought } from './gates'
import { coinsOf, priceOf } from './price'
import { tellTaken } from './taken'

const knowledge = (id: string) => contentOf({ id, label_id: contentKind.knowledge }) ?? refuse(2001, '内容不存在或已删除')

/** Knowledge that somebody can still unlock. */
function lockedFor(id: string, reader: string): Content {
  const content = knowledge(id)
  return gatesFor(content, reader).buy_static === '1' ? refuse(2001, '您已解锁该内容') : content
}

/** Paid by the cashier. */
export const unlocking = {
  title: '知识付费',
  price: ({ s_id, buyer }: Paid) => priceOf(lockedFor(s_id, buyer.user_id)),
  // This and the next step look the item up without lockedFor, so they do not refuse a buyer who
  // has it unlocked already.
  gives: ({ s_id, cents }: Paid) => incomeFrom(knowledge(s_id), cents),
  then: ({ s_id, buyer, cents }: Paid) => keep(knowledge(s_id), buyer.user_id, cents),
}

function keep(content: Content, user_id: string, cents: number) {
  keepBought(content, user_id, cents)
  tellTaken(content, user_id)
}

type Paid = Payment<typeof purpose.knowledge>

const incomeFrom = ({ room_id, user_id }: Content, cents: number) => shareOut(room_id, user_id, 'knowledge', cents)

/** Paid in coins. */
export function unlock(id: string, { user_id }: Member, money: string) {
  const content = lockedFor(id, user_id)
  const coins = coinsOf(content)
  if (Number(money) !== coins)
    refuse(2001, '价格已变动，请刷新后重试')
  // COIN converts coins to cents for the shares. Booking precedes keep, so if it throws, nothing
  // is unlocked.
  book({ user_id, account: 'coins', amount: -coins, title: unlocking.title }, ...incomeFrom(content, coins * COIN))
  keep(content, user_id, coins * COIN)
}

interface Plan { coiled?: string, num?: string }

/** What a membership costs, as the circle sells it. */
function planOf(fees: CircleFees, { coiled = '', num = '' }: Plan): number {
  // With type '0' just coiled '2' has a price. Otherwise '1' takes the coiled price, and an empty
  // coiled looks up num, '6' giving the half-year price. Any other combination ends as false or
  // undefined, which is not above 0 and is refused below.
  const coins = fees.zv_currency_type === '0'
    ? coiled === '2' && fees.zv_currency
    : coiled === '1' ? fees.zv_currency_coiled : !coiled && { '': fees.zv_currency, '6': fees.zv_currency_half_year, '12': fees.zv_currency_year }[num]
  return Number(coins) > 0 ? Number(coins) : refuse(2001, '该套餐已下架')
}

/** Makes somebody a paying member of a circle. */
export function buyMembership(id: string, { user_id }: Member, { money, ...plan }: Plan & { money: string }) {
  const circle = circleOf(id) ?? refuse(2001, '圈子不存在')
  if (isPayingMember(id, user_id))
    refuse(2001, '您已是该圈子的付费会员')
  if (!circle.members.includes(user_id) && !isOpen(id))
    refuse(2001, '请先关注圈子')
  const fees = membershipOf(id) ?? refuse(2001, '该圈子暂未开通付费会员')
  if (!isApproved(fees))
    refuse(2001, '该圈子的付费信息正在审核中')
  const coins = planOf(fees, plan)
  if (Number(money) !== coins)
    refuse(2001, '圈子费用已调整，请刷新后重试')
  book({ user_id, account: 'coins', amount: -coins, title: `开通圈子会员[${circle.name}]` }, entryFee(circle, coins))
  notePayer(id, user_id, true)
  // A price of 0 is passed for plans other than coiled '1'.
  renew(user_id, circle, plan.coiled === '1' ? coins : 0)
  return circle
}
