import type { Member } from '../people/people'
import type { Bookable } from './hours'
import type { BookedHour, Reservation } from './reservations'
import { refuse } from '../../handler'
import { dateTime } from '../clock'
import { tellNumber } from '../money/orderNumbers'
import { nextId } from '../table'
import { hoursOn } from './hours'
import { isTaking, reservations } from './reservations'

export type Wanted = Pick<BookedHour, 'start' | 'units'>

/** The hours that somebody wants, as long as they can have all of them; or the first one that they can't, and why. */
export function available(thing: Bookable, wanted: Wanted[], { user_id }: Pick<Member, 'user_id'>): BookedHour[] {
  if (thing.provider === user_id)
    refuse(2001, '不能预约自己')
  if (!wanted.length)
    refuse(2001, '请先选择预约时间')
  const sums = new Map<number, number>()
  for (const { start, units } of wanted)
    sums.set(start, (sums.get(start) ?? 0) + units)
  return [...sums].sort(([a], [b]) => a - b).map(([start, units]) => {
    const hour = hoursOn(thing, new Date(start), user_id).find(hour => hour.start === start) ?? refuse(2001, `${dateTime(start)}已不可预约，请重新选择`, 'no_inventory')
    if (!Number.isInteger(units) || units < 1)
      refuse(2001, '请选择预约数量')
    if (units > hour.units)
      refuse(2001, `${dateTime(start)}${whyNot(thing, hour, user_id)}`, 'no_inventory')
    return { start, end: hour.end, units }
  })
}

function whyNot({ kind, provider }: Bookable, { start, units }: BookedHour, user_id: string) {
  // Who tries again because an answer was lost has not lost the hour to somebody else.
  const isOwn = kind === 'coach' && reservations.some(other => other.provider === provider && other.kind === kind && other.user_id === user_id && isTaking(other) && other.hours.some(hour => hour.start === start))
  return isOwn ? '您已预约过，可在客服消息里查看订单' : units ? `仅剩${units}台，请重新选择` : '已被他人预约，请重新选择'
}

export const priceOf = ({ price }: Pick<Bookable, 'price'>, hours: BookedHour[]) => hours.reduce((sum, { units }) => sum + units * price, 0)

type Details = Pick<Reservation, 'tel' | 'message' | 'place' | 'lesson'>

const same = (a: BookedHour[], b: BookedHour[]) => JSON.stringify(a) === JSON.stringify(b)

/**
 * Keeps the hours until they are paid, in place of what the person has submitted before and not paid. The same hours keep
 * their number: whoever tries again because an answer was lost may still hear that of the first try. Other hours get a new
 * one, or a payment that is still on its way for the first ones, or from another phone, would buy them.
 */
export function submit(user: Member, thing: Bookable, wanted: Wanted[], details: Details) {
  const hours = available(thing, wanted, user)
  const { kind, provider, equipment, title, cover, price } = thing
  const earlier = reservations.find(({ user_id, state }) => user_id === user.user_id && state === 'unpaid')
  if (earlier)
    reservations.splice(reservations.indexOf(earlier), 1)
  const again = earlier?.provider === provider && earlier.equipment === equipment && same(earlier.hours, hours)
  const reservation: Reservation = { ...details, id: again ? earlier.id : nextId(reservations), kind, provider, equipment, title, cover, price, user_id: user.user_id, at: Date.now(), state: 'unpaid', hours, cents: priceOf(thing, hours) }
  reservations.unshift(reservation)
  tellNumber(user.user_id, kind === 'coach' ? 'coachOrderCreate' : 'venueOrderCreate', reservation)
}
