import type { JoinPackage, JoinTerms } from '../../contract'
import { refuse } from '../handler'
import { circles } from './circles'
import { requests } from './friends'
import { posts } from './posts'
import { table } from './table'

/** What a circle asks of newcomers. Circles that are not listed here take everybody at once. */
interface Conditions {
  circle: string
  /** The owner decides. */
  asks?: boolean
  /** What the owner expects of new members. */
  requirement?: string
  /** In coins, once. */
  price?: number
  /** By the month; new fees are looked at first. */
  packages?: JoinPackage[]
  inReview?: boolean
  /** What people may see before they join: '0' nothing, '1' posts from outside, '2' the last ones … */
  visitors?: string
}

function month(money_title: string, title: string, money: number, money_time: string, coiled = ''): JoinPackage {
  return { money_title, title, money, money_str: `每月${Math.round(money / Number(money_time))}金币`, button: `支付${money}金币`, coiled, money_time }
}
const yoga = [month('', '1个月', 60, '1'), month('推荐', '连续包月', 48, '1', '1'), month('省得最多', '6个月', 240, '6')]

const conditions = table<Conditions>(() => [
  { circle: '204', visitors: '1' },
  { circle: '205', packages: yoga },
  { circle: '206', asks: true, requirement: '会打半场就行，申请时写上常打的位置' },
  { circle: '207', price: 66, visitors: '2' },
  { circle: '208', packages: [month('', '1个月', 30, '1')], inReview: true },
])

export const conditionsOf = (circle: string): Omit<Conditions, 'circle'> => conditions.find(entry => entry.circle === circle) ?? {}

/** Whoever wants to is in. */
export function isOpen(circle: string) {
  const { asks, price, packages } = conditionsOf(circle)
  return !asks && !price && !packages
}

/** Above '0': people who are no members may look around. */
export const visitorsOf = (circle: string) => conditionsOf(circle).visitors ?? '0'

/** Whoever has asked already waits for the owner. */
export function applicationOf(circle: string, from: string) {
  return requests.find(request => request.circle === circle && request.from === from && request.reply === '0')
}

/** What the app tells somebody who wants to read a circle without being in it. */
export function joinTerms(room_id: string, user_id: string): JoinTerms {
  const { name, picture } = circles.find(({ id }) => id === room_id) ?? refuse(2001, '圈子不存在')
  const { price, packages, inReview } = conditionsOf(room_id)
  return {
    is_member: 'no',
    application: applicationOf(room_id, user_id) ? '1' : '0',
    name,
    picture,
    circle_charges: price || packages ? '1' : '2',
    zv_currency: String(price ?? packages?.[0].money ?? 0),
    zv_currency_type: packages ? '1' : '0',
    zv_currency_type_state: inReview ? '3' : '1',
    zv_currency_time: packages?.map(({ title, money_time: value }) => ({ title, value })) ?? [],
    car_money: packages ?? [],
  }
}

/** As whom people look around in love circles. Matchmakers are looked at first, which takes a minute. */
const identities = table<{ user_id: string, matchmaker: boolean, at: number }>(() => [])
const REVIEW = 60_000

export function declareIdentity(user_id: string, matchmaker: boolean) {
  identities.splice(0, identities.length, ...identities.filter(identity => identity.user_id !== user_id), { user_id, matchmaker, at: Date.now() })
}

export function checkIdentity(circle: string, user_id: string) {
  if (circles.find(({ id }) => id === circle)?.circle_type !== '1')
    return
  const identity = identities.find(identity => identity.user_id === user_id) ?? refuse(2001, '请先选择身份', { Love_identity: 'no' })
  if (identity.matchmaker && Date.now() - identity.at < REVIEW)
    refuse(2001, '申请的身份审核中', { code: 'Love_identity_review' })
  if (!identity.matchmaker && !loveCardIn(circle, user_id))
    refuse(2001, '请先完善自己的卡片资料', { code: 'Love_improve_card', id: '' })
}

/** Somebody's own card in a love circle; elsewhere such cards are content like any other. */
export function loveCardIn(circle: string, user_id: string) {
  const love = circles.find(({ id }) => id === circle)?.circle_type === '1'
  return love ? posts.find(post => post.room_id === circle && post.user_id === user_id && post.label_id === '8')?.id : undefined
}
