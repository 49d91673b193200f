import type { CircleFees, FeeSettings, JoinPackage, JoinTerms } from '../../../contract'
import { contentKind } from '../../../contract'
import { feesFault, hasPayingMembers, noFees } from '../../../contract/fees'
import { refuse } from '../../handler'
import { contentsBy } from '../content/publishing'
import { requests } from '../people/friends'
import { table } from '../table'
import { circleOf, circles } from './circles'

/** How people get into a circle and what they pay there, as its owner has set it. */
export interface Terms extends FeeSettings {
  circle: string
  /** '0' everybody gets in, '1' the owner decides, '2' for a gift to the owner, '3' for a fee. */
  verification: string
  gift: string
  /** What the owner expects of new members. */
  requirement: string
  /** What people see before they join: '0' nothing, '1' posts from outside, '2' the last 5, '3' the last 10, '4' the chosen ones. */
  visitors: string
  /** What the owner has chosen for visitors, by `keyOf`. */
  chosen: string[]
  /** When it ends, once its owner has given it up: nobody gets in any more. 0 for all others. */
  closing: number
  /** The application to charge by the month that waits for its review. */
  application: string
}

function open(circle: string): Terms {
  return {
    circle,
    verification: '0',
    gift: '',
    requirement: '',
    visitors: '0',
    chosen: [],
    closing: 0,
    application: '',
    ...noFees(),
    circle_charges: '2',
    zv_currency_type_state: '0',
    reason: '',
  }
}

function monthly(zv_currency: number, zv_currency_coiled: number) {
  return { zv_currency_type: '1', zv_currency: String(zv_currency), zv_currency_coiled: String(zv_currency_coiled), zv_currency_type_state: '1' }
}
const inReview = { zv_currency_type_state: '3' }
const members = { charging_method: ['2'] }

/** Circles without a row take everybody at once. */
const terms = table<Terms>(() => [
  { ...open('202'), charging_method: ['1', '2'], ...monthly(30, 25), zv_currency_half_year: '150', zv_currency_year: '268' },
  { ...open('217'), charging_method: ['2'], zv_currency_type: '0', zv_currency: '88' },
  { ...open('204'), visitors: '1' },
  { ...open('205'), circle_charges: '1', ...monthly(60, 48), zv_currency_half_year: '240' },
  { ...open('206'), verification: '1', requirement: '会打半场就行，申请时写上常打的位置' },
  { ...open('207'), circle_charges: '1', zv_currency_type: '0', zv_currency: '66', visitors: '2' },
  { ...open('208'), circle_charges: '1', ...monthly(30, 25), ...inReview, application: '1', reason: '场地和桌游都要续费，想按月收一点，够付房租就行。' },
  { ...open('209'), ...members, ...monthly(40, 30), zv_currency_half_year: '180', ...inReview, application: '2', reason: '每周两节下水课的录像只给会员看，教练按月结课时费。' },
  { ...open('216'), ...members, ...monthly(12, 10), ...inReview, application: '3', reason: '给流浪狗买粮' },
  { ...open('215'), verification: '2', gift: '3', requirement: '送杯热咖啡，场边好说话' },
])

/** Who has paid for a circle, whatever it costs today. */
const payers = table(() => terms.filter(hasPayingMembers).flatMap(({ circle }) => circleOf(circle)!.members.slice(1).map(user_id => ({ circle, user_id }))))

export const hasPaid = (circle: string, user_id: string) => payers.some(payer => payer.circle === circle && payer.user_id === user_id)
export const notePayer = (circle: string, user_id: string) => void payers.push({ circle, user_id })

export function termsOf(circle: string): Terms {
  let row = terms.find(row => row.circle === circle)
  if (!row) {
    row = open(circle)
    terms.push(row)
  }
  return row
}

export function dropTerms(circle: string) {
  terms.splice(0, terms.length, ...terms.filter(row => row.circle !== circle))
}

/** Circles that want to charge by the month and have not been looked at. */
export const applications = () => terms.filter(({ application }) => application)

const byPeriod = ['zv_currency', 'zv_currency_half_year', 'zv_currency_year', 'zv_currency_coiled'] as const

/** New fees hold at once, except those by the month: they are looked at first, also when they change. */
export function setFees(circle: string, { reason, ...fees }: CircleFees & { reason: string }) {
  const fault = feesFault(fees) || (byPeriod.some(key => !/^\d{0,10}$/.test(fees[key])) ? '价格只能是整数' : '')
  if (fault)
    refuse(2001, fault)
  const row = termsOf(circle)
  const isMonthly = hasPayingMembers(fees) && fees.zv_currency_type === '1'
  const isKnown = row.zv_currency_type === '1' && ['1', '3'].includes(row.zv_currency_type_state) && byPeriod.every(key => row[key] === fees[key])
  Object.assign(row, fees, { reason })
  if (!isMonthly)
    Object.assign(row, { application: '', zv_currency_type_state: '0' })
  else if (!isKnown)
    Object.assign(row, { application: String(++applied), zv_currency_type_state: '3' })
}
let applied = 100

function packagesOf({ zv_currency, zv_currency_coiled, zv_currency_half_year, zv_currency_year }: Terms): JoinPackage[] {
  const offer = (money_title: string, title: string, money: string, months: number, coiled = '') => Number(money) > 0
    ? [{ money_title, title, money: Number(money), money_str: `每月${Math.round(Number(money) / months)}金币`, button: `支付${money}金币`, coiled, money_time: String(months) }]
    : []
  return [
    ...offer('', '1个月', zv_currency, 1),
    ...offer('推荐', '连续包月', zv_currency_coiled, 1, '1'),
    ...offer('', '6个月', zv_currency_half_year, 6),
    ...offer('省得最多', '12个月', zv_currency_year, 12),
  ]
}

/** What it costs to see what a free circle keeps for paying members; nothing where it keeps nothing, or its fees are not approved. */
export function membershipOf(circle: string): CircleFees | undefined {
  const row = terms.find(row => row.circle === circle)
  const isSold = row?.circle_charges === '2' && row.charging_method.includes('2') && (row.zv_currency_type === '0' || row.zv_currency_type_state === '1')
  return isSold ? row : undefined
}

/** What newcomers have to do, and to pay. */
export function conditionsOf(circle: string) {
  const row = terms.find(row => row.circle === circle) ?? open(circle)
  const pays = row.circle_charges === '1' || row.verification === '3'
  const isMonthly = row.zv_currency_type === '1'
  return {
    asks: row.verification === '1',
    gift: row.verification === '2' ? row.gift : '',
    requirement: row.requirement,
    price: pays && !isMonthly ? Number(row.zv_currency) : 0,
    packages: pays && isMonthly ? packagesOf(row) : undefined,
    inReview: pays && isMonthly && row.zv_currency_type_state !== '1',
  }
}

/** Circles whose time is over. */
export const ended = () => terms.filter(({ closing }) => closing && closing <= Date.now()).map(({ circle }) => circle)

/** Ends the call where nobody gets in any more. */
export function stillOpen(circle: string) {
  if (terms.some(row => row.circle === circle && row.closing))
    refuse(2001, '圈子即将解散，暂时不能加入')
}

/** Whoever wants to is in. */
export function isOpen(circle: string) {
  const { asks, gift, price, packages } = conditionsOf(circle)
  return !asks && !gift && !price && !packages
}

/** Above '0': people who are no members may look around. */
export const visitorsOf = (circle: string) => terms.find(row => row.circle === circle)?.visitors ?? '0'

/** Whoever pays to get in pays for what is inside. */
export function hidesContent(circle: string) {
  const { price, packages } = conditionsOf(circle)
  return (!!price || !!packages) && visitorsOf(circle) === '0'
}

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
    zv_currency: String(price || packages?.[0]?.money || 0),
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
  // One that is to appear later is there for its author.
  return love ? contentsBy(user_id).find(({ room_id, label_id }) => room_id === circle && label_id === contentKind.love)?.id : undefined
}
