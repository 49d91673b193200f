/*
 * Turns a stored reservation into `OrderDetails` for one of its two parties. `reservationOf` finds
 * the order for a reader, and `detailsFor` takes the same reader to name the other party. Nothing
 * is stored here: the order number, times and sums follow from the reservation on each call.
 */
import type { OrderDetails } from '../../../contract'
import type { Reservation } from './reservations'
import { toYuan } from '../../../contract/money'
import { refuse } from '../../handler'
import { clockTime, stamp } from '../clock'
import { personOf } from '../people/people'
import { isPaidBack, reservations } from './reservations'
import { codeOf } from './tips'

/**
 * Keyed by the code of the payment. An order without payment shows '0', so code 0 has to become
 * something else.
 */
const payTypes: Record<string, string> = { 0: '3', 1: '1', 2: '2' }
/**
 * Keeps only the digits of the stamp. Id '7' ends it as 0007; an id longer than four digits stays
 * whole.
 */
export const numberOf = ({ id, at }: Reservation) => `ZV${stamp(at).replace(/\D/g, '')}${id.padStart(4, '0')}`

export function reservationOf(order_id: string, reader: string) {
  // Somebody else's order gets the same answer as one that doesn't exist.
  return reservations.find(({ id, user_id, provider }) => id === order_id && [user_id, provider].includes(reader)) ?? refuse(2001, '订单不存在')
}

/** To whoever has booked, and to whom. */
export function detailsFor(reservation: Reservation, reader: string): OrderDetails {
  const { kind, title, cover, user_id, provider, at, hours, price, cents, payment, tel, message, place, lesson } = reservation
  const slots = hours.map(({ start, end, units }) => ({ time_slot: `${stamp(start)} - ${clockTime(end)}`, quantity: units }))
  // `payment` falls to 0 once the money is back, while `total_money` stays. A missed lesson still
  // counts as paid.
  return {
    type: codeOf(reservation),
    title,
    ...kind === 'coach' ? { cover } : { pic_path: cover },
    address: [place.address, place.house_number].filter(Boolean).join(' '),
    lat: place.lat,
    lng: place.lng,
    order_num: numberOf(reservation),
    creation_time: stamp(at),
    tel,
    pay_time: payment ? stamp(payment.at) : '',
    pay_type: payment ? payTypes[payment.code]! : '0',
    u_id: { name: personOf(reader === provider ? user_id : provider)!.name },
    mess: message,
    total_money: toYuan(cents),
    payment: toYuan(payment && !isPaidBack(reservation) ? cents : 0),
    info: {
      time_slot: kind === 'coach' ? slots.map(({ time_slot }) => time_slot) : slots,
      course_type: lesson?.course_type,
      address_type: lesson?.address_type,
      total: hours.reduce((sum, { units }) => sum + units, 0),
      price: toYuan(price),
    },
  }
}
