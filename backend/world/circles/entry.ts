import type { JoinTerms } from '../../../contract'
import { refuse } from '../../handler'
import { requests } from '../people/friends'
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
export function chargesForEntry(circle: string) {
  const { price, packages } = conditionsOf(circle)
  return !!price || !!packages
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
