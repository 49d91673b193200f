import type { Reservation } from './reservations'
import { giveBack, handOn, heldFor } from '../money/ledger'
import { endOf, moneyOf, reservations } from './reservations'

/** What a broker earns of an order, in cents. */
export const shareOf = ({ cents, broker }: Reservation) => broker ? Math.floor(cents * broker.percent / 100) : 0

export function start(reservation: Reservation) {
  reservation.state = 'started'
}

/** Whoever has earned the money gets it. */
export function complete(reservation: Reservation) {
  reservation.state = 'completed'
  const { provider, broker, kind } = reservation
  const [all, share] = [heldFor(moneyOf(reservation)), shareOf(reservation)]
  handOn(moneyOf(reservation), [
    { user_id: provider, account: 'money', amount: all - share, title: kind === 'coach' ? '教练课程收入' : '场馆预约收入' },
    ...broker ? [{ user_id: broker.user_id, account: 'money' as const, amount: share, title: '教练团队分成' }] : [],
  ])
}

export function payBack(reservation: Reservation, state: 'refunded' | 'missed' = 'refunded') {
  reservation.state = state
  giveBack(moneyOf(reservation), reservation.kind === 'coach' ? '教练预约退款' : '场馆预约退款')
}

/**
 * Before anything else is answered: what time alone has ended. A venue's hours are over by themselves, and its money goes
 * where it belongs at once; coaches say themselves whether they have taught.
 */
export function endHours() {
  for (const reservation of reservations) {
    const { state, kind } = reservation
    if (Date.now() < endOf(reservation))
      continue
    if (kind === 'venue' && state === 'started')
      complete(reservation)
    else if (kind === 'venue' && state === 'paid')
      payBack(reservation, 'missed')
    else if (state === 'paid')
      reservation.state = 'missed'
  }
}
