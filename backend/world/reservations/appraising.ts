import type { Appraisable } from '../appraisals'
import { serviceSays } from '../../companion'
import { refuse } from '../../handler'
import { reservations } from './reservations'

/** Whoever has been there says how it was, and the provider hears of it. */
export const appraiseReservation: Appraisable = (order_id, { user_id, name }) => {
  const reservation = reservations.find(({ id, user_id: customer }) => id === order_id && customer === user_id)
  if (!reservation)
    return
  const { provider, title, state } = reservation
  if (state !== 'completed')
    refuse(2001, '订单完成后才能评价')
  return ({ star, content }) => {
    reservation.evaluated = true
    serviceSays(provider, { message: `${name}评价了「${title}」：${star}星，${content}` })
  }
}
