import type { Reviewable } from '../opinions/reviewing'
import { refuse } from '../../handler'
import { reviewProvider } from '../opinions/providerReviews'
import { reservations } from './reservations'

/** Whoever has been there says how it was: others read it, and the provider hears of it. */
export const reviewReservation: Reviewable = (order_id, { user_id }) => {
  const reservation = reservations.find(({ id, user_id: customer }) => id === order_id && customer === user_id)
  if (!reservation)
    return
  const { provider, title, state, kind } = reservation
  if (state !== 'completed')
    refuse(2001, '订单完成后才能评价')
  return (said) => {
    reservation.reviewed = true
    reviewProvider({ order: order_id, title, code: kind === 'coach' ? '0' : '1', provider, from: user_id }, said)
  }
}
