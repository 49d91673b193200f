/*
 * Sells reservations that were submitted earlier: `saleOf` builds one sale for lessons and one for
 * venue hours. Each step finds the reservation again through `meant`, so one that was replaced in
 * the meantime is refused. `price` checks without changing anything, `begins` renews the hold, and
 * `then` marks the order paid and tells both sides.
 */
import type { PayCode, purpose } from '../../../contract'
import type { Payment } from '../money/sales'
import type { Reservation } from './reservations'
import { serviceSays } from '../../delivery'
import { refuse } from '../../handler'
import { available } from './booking'
import { coach, item } from './hours'
import { moneyOf, reservations } from './reservations'
import { brokerOf } from './teams'
import { bookedTip, guestsTip, hoursText } from './tips'

type Paid = Payment<typeof purpose.coachOrder | typeof purpose.venueOrder>

/** An order can also be paid after its quarter of an hour, as long as nobody has taken the hours. */
function saleOf(kind: Reservation['kind'], title: string) {
  // The kind must match too: a venue order can't be paid as a lesson.
  const meant = ({ s_id, buyer }: Paid) => reservations.find(({ id, user_id, kind: known }) => id === s_id && user_id === buyer.user_id && known === kind) ?? refuse(2001, '订单已失效，请重新预约')
  return {
    title,
    price(payment: Paid) {
      const { state, cents, hours, provider, equipment } = meant(payment)
      if (state !== 'unpaid')
        refuse(2001, '该订单已支付')
      // After the hold has run out somebody else may have the hours, so they are checked again.
      // The buyer's own unpaid order doesn't count against them.
      available(equipment ? item(equipment) : coach(provider), hours, payment.buyer)
      return cents
    },
    /** Whoever is about to pay in another app keeps the hours meanwhile. */
    begins: (payment: Paid) => void (meant(payment).at = Date.now()),
    holds: (payment: Paid) => ({ [moneyOf({ id: payment.s_id })]: payment.cents }),
    then(payment: Paid) {
      // The broker is fixed at this moment, so a later change of team leaves the share of this
      // order alone. Without a broker, `shareOf` gives 0.
      const reservation = Object.assign(meant(payment), { state: 'paid', payment: { at: Date.now(), code: payment.pay_code as PayCode }, broker: kind === 'coach' ? brokerOf(meant(payment).provider) : undefined })
      const { provider, user_id, title } = reservation
      serviceSays(user_id, { message: `预约成功：${title}，${hoursText(reservation)}`, ...bookedTip(reservation) })
      serviceSays(provider, { message: `${payment.buyer.name}预约了${kind === 'coach' ? '您的课程' : title}：${hoursText(reservation)}`, ...guestsTip(reservation) })
    },
  }
}

export const lessons = saleOf('coach', '教练预约')
export const venueHours = saleOf('venue', '场馆预约')
