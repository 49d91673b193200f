import type { JoinTerms } from '../../../contract'
import { contentKind } from '../../../contract'
import { refuse } from '../../handler'
import { contentsBy } from '../content/publishing'
import { requests } from '../people/friends'
import { table } from '../table'
import { circles } from './circles'
import { packagesOf } from './fees'
import { hasPaid } from './payers'
import { readTerms } from './terms'

/** What newcomers have to do, and to pay unless they have paid before. */
export function conditionsOf(circle: string, newcomer = '') {
  const row = readTerms(circle)
  const pays = (row.circle_charges === '1' || row.verification === '3') && !hasPaid(circle, newcomer)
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

/** Whoever wants to is in. */
export function isOpen(circle: string) {
  const { asks, gift, price, packages } = conditionsOf(circle)
  return !asks && !gift && !price && !packages
}

/** Above '0': people who are no members may look around. */
export const visitorsOf = (circle: string) => readTerms(circle).visitors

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
  const { price, packages, inReview } = conditionsOf(room_id, user_id)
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
