import type { Equipment } from './equipment'
import type { Reservation } from './reservations'
import { coaches } from '../providers/applications'
import { tip } from '../tip'
import { equipment } from './equipment'
import { timesOf } from './provided'
import { reservations } from './reservations'

const codes = { coach: '0', venue: '1' } as const
export const codeOf = ({ kind }: Pick<Reservation, 'kind'>) => codes[kind]

/** 1月8日 18:30-19:30 and how many times there are besides. */
export function hoursText(reservation: Reservation) {
  const [first, ...more] = timesOf(reservation)
  return `${first!.time_slot}${more.length ? `等${more.length + 1}个时段` : ''}`
}

const detailsOf = (reservation: Reservation, name = '查看订单') => [name, 'subPack/order/details', `&type=${codeOf(reservation)}&id=${reservation.id}`] as const

/** To who has booked. */
export function bookedTip(reservation: Reservation) {
  const { id, provider } = reservation
  return tip([detailsOf(reservation), ['结束后去评价', 'subPack/comment/evaluate', `&id=${provider}&type=${codeOf(reservation)}&order_id=${id}`]])
}

/** To whom it was booked of. */
export function guestsTip({ kind }: Reservation) {
  return tip([kind === 'coach' ? ['我的学员', 'subPack/user/student/index', ''] : ['我的顾客', 'subPack/user/venue/customer', '']])
}

const calendarOf = ({ id, name, owner }: Equipment) => [`订${name}`, 'subPack/venue/reservation', `&type=venue&id=${owner}&equipment=${id}`] as const

/** The ways to all that can be booked of a venue. */
export const venueTip = (venue: string) => tip(equipment.filter(({ owner }) => owner === venue).map(calendarOf))

/** The ways to what can be booked, and to what somebody has booked last; no page leads there. */
export function bookingTip(user_id: string) {
  const last = (['coach', 'venue'] as const).flatMap(kind => reservations.find(other => other.kind === kind && other.user_id === user_id && other.payment) ?? [])
  return tip([
    ...coaches.flatMap(({ user_id: id, passed }) => passed && id !== user_id ? [[`约${passed.name}上课`, 'subPack/order/appointmentCoach', `&id=${id}`] as const] : []),
    ...equipment.filter(({ owner }) => owner === '1007' && owner !== user_id).slice(0, 2).map(calendarOf),
    ...last.map(reservation => detailsOf(reservation, reservation.kind === 'coach' ? '教练订单' : '场馆订单')),
  ])
}
