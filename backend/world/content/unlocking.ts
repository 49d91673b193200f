import type { CircleFees, purpose } from '../../../contract'
import type { Payment } from '../money/sales'
import type { Member } from '../people/people'
import type { Content } from './content'
import { contentKind } from '../../../contract'
import { refuse } from '../../handler'
import { circleOf } from '../circles/circles'
import { isOpen, membershipOf, notePayer } from '../circles/entry'
import { renew } from '../circles/renewals'
import { COIN, entryFee, shareOut } from '../circles/shares'
import { book } from '../money/ledger'
import { memberUntil, prolong } from '../money/membership'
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
  gives: ({ s_id, cents }: Paid) => incomeFrom(knowledge(s_id), cents),
  then: ({ s_id, buyer }: Paid) => keep(knowledge(s_id), buyer.user_id),
}

function keep(content: Content, user_id: string) {
  keepBought(content, user_id)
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
  book({ user_id, account: 'coins', amount: -coins, title: unlocking.title }, ...incomeFrom(content, coins * COIN))
  keep(content, user_id)
}

const FOR_GOOD = 1200

interface Plan { coiled?: string, num?: string }

/** Months and price of a membership, as the circle sells it. */
function planOf(fees: CircleFees, { coiled = '', num = '' }: Plan): [months: number, coins: number] {
  const [months, coins] = fees.zv_currency_type === '0'
    ? coiled === '2' ? [FOR_GOOD, fees.zv_currency] : []
    : coiled === '1' ? [1, fees.zv_currency_coiled] : coiled ? [] : { '': [1, fees.zv_currency], '6': [6, fees.zv_currency_half_year], '12': [12, fees.zv_currency_year] }[num] as [number, string] ?? []
  return months && Number(coins) > 0 ? [months, Number(coins)] : refuse(2001, '该套餐已下架')
}

/** Makes somebody a paying member of a circle. */
export function buyMembership(id: string, { user_id }: Member, { money, ...plan }: Plan & { money: string }) {
  const circle = circleOf(id) ?? refuse(2001, '圈子不存在')
  if (memberUntil(user_id, id))
    refuse(2001, '您已是该圈子的付费会员')
  if (!circle.members.includes(user_id) && !isOpen(id))
    refuse(2001, '请先关注圈子')
  const [months, coins] = planOf(membershipOf(id) ?? refuse(2001, '该圈子暂未开通付费会员'), plan)
  if (Number(money) !== coins)
    refuse(2001, '圈子费用已调整，请刷新后重试')
  book({ user_id, account: 'coins', amount: -coins, title: `开通圈子会员[${circle.name}]` }, entryFee(circle, coins))
  prolong(user_id, months, id)
  notePayer(id, user_id)
  renew(user_id, circle, plan.coiled === '1' ? coins : 0)
  return circle
}
