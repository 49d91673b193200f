import { daysAgo, stamp } from '../clock'
import { personOf } from '../people/people'

/** What somebody gets of the orders of those whom they have invited, in percent. */
const RATIO = 5

const orders = ([
  ['1001', '1002', 12000, 2, '19:20'],
  ['1001', '1008', 3600, 3, '12:08'],
  ['1001', '1002', 3800, 9, '21:02'],
  ['1001', '1011', 39900, 13, '10:44'],
  ['1001', '1002', 16800, 26, '20:15'],
  ['1001', '1008', 1990, 31, '9:37'],
  ['1003', '1005', 8000, 6, '18:30'],
] as const).map(([inviter, buyer, cents, days, time], index) => ({
  inviter,
  buyer,
  cents,
  order_num: `ZV2026${String(70310 + index * 137).padStart(8, '0')}`,
  at: daysAgo(days, time),
}))

/** Whether a time, as text, lies between two days; an empty one sets no limit. */
export const isBetween = (time: string, from = '', to = '') => (!from || time >= from) && (!to || time.slice(0, 10) <= to)

/** Orders that have brought somebody a commission, between two days if they are given. */
export function commissionsOf(user_id: string, from = '', to = '') {
  return orders.filter(({ inviter, at }) => inviter === user_id && isBetween(stamp(at), from, to)).map(({ buyer, cents, order_num, at }) => ({
    buyer,
    name: personOf(buyer)?.name ?? '',
    order_num,
    payment: cents / 100,
    ratio: RATIO,
    cents: Math.floor(cents * RATIO / 100),
    time: stamp(at),
  }))
}
