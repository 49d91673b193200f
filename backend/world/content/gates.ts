import type { ContentGates } from '../../../contract'
import type { Content } from './content'
import { contentKind } from '../../../contract'
import { circleOf } from '../circles/circles'
import { membershipOf } from '../circles/fees'
import { isPayingMember } from '../circles/payers'
import { staysInside } from '../circles/visitors'
import { daysAgo } from '../clock'
import { table } from '../table'
import { keyOf, seeded } from './contents'
import { coinsOf, priceOf } from './price'

/** What people have paid for, piece by piece: knowledge, or a way to reach somebody. */
export const bought = table(() => [seeded('下班后练什么最不累')].map(content => ({ user_id: '1001', content, cents: priceOf(content), at: daysAgo(6, '22:05') })))

/** It stays theirs, wherever it was published and whatever has become of it. */
export const boughtBy = (reader: string) => bought.filter(({ user_id }) => user_id === reader).map(({ content }) => content)
const hasBought = (content: Content, reader: string) => boughtBy(reader).some(other => keyOf(other) === keyOf(content))
export const keepBought = (content: Content, user_id: string, cents: number) => void (hasBought(content, user_id) || bought.push({ user_id, content, cents, at: Date.now() }))

const isKnowledge = ({ label_id }: Content) => label_id === contentKind.knowledge

/** Some things are for paying members alone; knowledge that is sold can be theirs as well. */
const plansFor = (content: Content) => content.vip === '1' || (isKnowledge(content) && priceOf(content)) ? membershipOf(content.room_id) : undefined

/** What stands between a reader and an item. It makes no exceptions: whoever may read it counts as having paid. */
export function gatesFor(content: Content, reader = ''): Required<ContentGates> {
  const { user_id, room_id, followers } = content
  const isMember = reader === user_id || isPayingMember(room_id, reader)
  const isOpen = isMember || (isKnowledge(content) && hasBought(content, reader))
  const isPaid = isKnowledge(content) ? isOpen || !priceOf(content) : hasBought(content, reader)
  const isHidden = !!room_id && reader !== user_id && !hasBought(content, reader) && (followers || staysInside(content)) && !circleOf(room_id)?.members.includes(reader)
  const plans = plansFor(content)
  return {
    visible_after_following: isHidden ? 'yes' : 'no',
    money: (priceOf(content) / 100).toFixed(2),
    gold_coins: coinsOf(content),
    buy_static: isPaid ? '1' : '0',
    buy_vip: isOpen ? '1' : '0',
    vip_zv_currency_type: plans?.zv_currency_type ?? '',
    vip_money: plans?.zv_currency || '0',
    vip_money_coiled: plans?.zv_currency_coiled || '0',
    vip_currency_half_year: plans?.zv_currency_half_year || '0',
    vip_currency_year: plans?.zv_currency_year || '0',
  }
}

/** Whether somebody sees no more than its beginning. */
export function isClosed(gates: ContentGates, { label_id }: Pick<Content, 'label_id'>) {
  const isUnpaid = label_id === contentKind.knowledge && gates.buy_static === '0'
  return gates.visible_after_following === 'yes' || isUnpaid || (gates.buy_vip === '0' && Number(gates.vip_money) > 0)
}
