import type { FeeSettings } from '../../../contract'
import { noFees } from '../../../contract/fees'
import { refuse } from '../../handler'
import { table } from '../table'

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
  /** Fees by the month that its owner wants in place of these: they are looked at, or were refused. */
  wanted?: FeeSettings
  /** The application to charge by the month that waits for its approval. */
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
export const terms = table<Terms>(() => [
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

/** For whoever reads them; people can name a circle that there is not. */
export const readTerms = (circle: string) => terms.find(row => row.circle === circle) ?? open(circle)

/** For their owner to change. */
export function termsOf(circle: string): Terms {
  const row = readTerms(circle)
  if (!terms.includes(row))
    terms.push(row)
  return row
}

export function dropTerms(circle: string) {
  terms.splice(0, terms.length, ...terms.filter(row => row.circle !== circle))
}

/** Circles whose time is over. */
export const ended = () => terms.filter(({ closing }) => closing && closing <= Date.now()).map(({ circle }) => circle)

/** Ends the call where nobody gets in any more. */
export function stillOpen(circle: string) {
  if (terms.some(row => row.circle === circle && row.closing))
    refuse(2001, '圈子即将解散，暂时不能加入')
}
