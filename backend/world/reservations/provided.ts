import type { BookedHour, Reservation } from './reservations'
import { refuse } from '../../handler'
import { clockTime, dateTime } from '../clock'
import { reservations } from './reservations'

/** What people have paid somebody for, the newest first. */
export function bookedWith(provider: string, kind: Reservation['kind']) {
  return reservations.filter(other => other.provider === provider && other.kind === kind && other.state !== 'unpaid').sort((a, b) => b.at - a.at)
}

/** An order that its provider moves on, out of one of these states. */
export function ownReservation(provider: string, kind: Reservation['kind'], id: string, ...from: Reservation['state'][]) {
  const reservation = bookedWith(provider, kind).find(other => other.id === id) ?? refuse(2001, '订单不存在')
  return from.includes(reservation.state) ? reservation : refuse(2001, '订单状态已变化，请刷新后查看')
}

/** 1月8日 19:00-20:30, and how many units: hours that follow each other are one time. */
export function timesOf({ hours }: Reservation) {
  const times: BookedHour[] = []
  for (const hour of hours) {
    const last = times.at(-1)
    if (last?.end === hour.start && last.units === hour.units)
      last.end = hour.end
    else
      times.push({ ...hour })
  }
  return times.map(({ start, end, units }) => ({ time_slot: `${dateTime(start)}-${clockTime(end)}`, quantity: units }))
}
