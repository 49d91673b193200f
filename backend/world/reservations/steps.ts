import type { Waiting } from '../money/overdue'
import type { Reservation } from './reservations'
import { toYuan } from '../../../contract/money'
import { serviceSays } from '../../delivery'
import { giveBack, handOn, heldFor } from '../money/ledger'
import { endOf, moneyOf, reservations } from './reservations'
import { bookedTip, guestsTip, hoursText } from './tips'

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

/** Whoever has paid hears of it. */
export function payBack(reservation: Reservation, state: 'refunded' | 'missed' = 'refunded') {
  const { kind, title, user_id } = reservation
  const amount = heldFor(moneyOf(reservation))
  reservation.state = state
  giveBack(moneyOf(reservation), kind === 'coach' ? '教练预约退款' : '场馆预约退款')
  serviceSays(user_id, { message: `${title}，${hoursText(reservation)}：预约未成行，￥${toYuan(amount)}已退回`, ...bookedTip(reservation) })
}

/** For so long whoever has forgotten the tap can still say that somebody was there. */
const GRACE = 86_400_000

/**
 * Before anything else is answered: what time alone has ended. A venue's hours are over by themselves, and its money goes
 * where it belongs; coaches say themselves whether they have taught.
 */
export function endHours() {
  for (const reservation of reservations) {
    const { state, kind } = reservation
    const over = Date.now() - endOf(reservation)
    if (kind === 'venue' && ((state === 'started' && over >= 0) || (state === 'paid' && over >= GRACE)))
      forget(reservation)
    else if (state === 'paid' && over >= GRACE)
      reservation.state = 'missed'
  }
}

/** Lessons of which the coach has said nothing more. */
export function waitingReservations(): Waiting[] {
  return reservations.filter(reservation => heldFor(moneyOf(reservation))).map(reservation => ({ since: Math.max(reservation.at, endOf(reservation)), end: () => forget(reservation) }))
}

function forget(reservation: Reservation) {
  if (reservation.state === 'started')
    return completeAlone(reservation)
  payBack(reservation, 'missed')
  serviceSays(reservation.provider, { message: `${hoursText(reservation)}的预约未确认开始，款项已退回客人`, ...guestsTip(reservation) })
}

/** Nobody had to confirm it. */
function completeAlone(reservation: Reservation) {
  complete(reservation)
  const { title, user_id, provider, cents } = reservation
  serviceSays(user_id, { message: `${title}，${hoursText(reservation)}：已完成`, ...bookedTip(reservation) })
  serviceSays(provider, { message: `${hoursText(reservation)}的预约已完成，￥${toYuan(cents - shareOf(reservation))}已转入余额`, ...guestsTip(reservation) })
}
