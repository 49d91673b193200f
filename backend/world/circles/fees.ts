import type { CircleFees, FeeSettings, JoinPackage } from '../../../contract'
import type { Terms } from './terms'
import { feesFault, hasPayingMembers } from '../../../contract/fees'
import { refuse } from '../../handler'
import { circleOf } from './circles'
import { readTerms, terms, termsOf } from './terms'

/** Circles that want to charge by the month and have not been looked at. */
export const applications = () => terms.filter(({ application }) => application)

const byPeriod = ['zv_currency', 'zv_currency_half_year', 'zv_currency_year', 'zv_currency_coiled'] as const

/** New fees hold at once, except those by the month: they are looked at first, also when they change. Until then the old ones hold. */
export function setFees(circle: string, { reason, ...fees }: CircleFees & { reason: string }) {
  const fault = feesFault(fees) || (byPeriod.some(key => !/^\d{0,10}$/.test(fees[key])) ? '价格只能是整数' : '')
  if (fault)
    refuse(2001, fault)
  const row = termsOf(circle)
  const isMonthly = hasPayingMembers(fees) && fees.zv_currency_type === '1'
  const isKnown = (state: string, known: FeeSettings) => known.zv_currency_type === '1' && known.zv_currency_type_state === state && byPeriod.every(key => known[key] === fees[key])
  if (!isMonthly || isKnown('1', row)) {
    Object.assign(row, fees, { reason, zv_currency_type_state: isMonthly ? '1' : '0', wanted: undefined, application: '' })
    return
  }
  if (!isKnown('3', settingsOf(circle)))
    row.application = String(++applied)
  const wanted = { ...fees, reason, zv_currency_type_state: '3' }
  // A new circle has no old ones: it waits.
  if (circleOf(circle) && ['0', '1'].includes(row.zv_currency_type_state))
    row.wanted = wanted
  else
    Object.assign(row, wanted)
}
let applied = 100

/** The fees as their owner has set them last. */
export function settingsOf(circle: string): Terms {
  const row = readTerms(circle)
  return { ...row, ...row.wanted }
}

export function decideFees(row: Terms, isAgreed: boolean) {
  row.application = ''
  if (isAgreed)
    Object.assign(row, row.wanted, { zv_currency_type_state: '1', wanted: undefined })
  else
    (row.wanted ?? row).zv_currency_type_state = '2'
}

export function packagesOf({ zv_currency, zv_currency_coiled, zv_currency_half_year, zv_currency_year }: Terms): JoinPackage[] {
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

/** What it costs to see what a free circle keeps for paying members; nothing where it keeps nothing. What has no price yet is kept already. */
export function membershipOf(circle: string): FeeSettings | undefined {
  const row = readTerms(circle)
  return [row, row.wanted].find(fees => fees?.circle_charges === '2' && fees.charging_method.includes('2'))
}

export const isApproved = ({ zv_currency_type, zv_currency_type_state }: FeeSettings) => zv_currency_type === '0' || zv_currency_type_state === '1'
