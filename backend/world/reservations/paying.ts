import type { PayCode } from '../../../contract'
import type { Member } from '../people/people'
import type { Reservation } from './reservations'
import { serviceSays } from '../../companion'
import { refuse } from '../../handler'
import { available } from './booking'
import { coach, item } from './hours'
import { moneyOf, reservations } from './reservations'
import { brokerOf } from './teams'
import { bookedTip, guestsTip, hoursText } from './tips'

interface Order { s_id: string, buyer: Member, cents: number, pay_code: string }

/** An order can also be paid after its quarter of an hour, as long as nobody has taken the hours. */
function saleOf(kind: Reservation['kind'], title: string) {
  const meant = ({ s_id, buyer }: Order) => reservations.find(({ id, user_id, kind: known }) => id === s_id && user_id === buyer.user_id && known === kind) ?? refuse(2001, '订单已失效，请重新预约')
  return {
    title,
    price(order: Order) {
      const { state, cents, hours, provider, equipment } = meant(order)
      if (state !== 'unpaid')
        refuse(2001, '该订单已支付')
      available(equipment ? item(equipment) : coach(provider), hours, order.buyer)
      return cents
    },
    /** Whoever is about to pay in another app keeps the hours meanwhile. */
    begins: (order: Order) => void (meant(order).at = Date.now()),
    holds: (order: Order) => ({ [moneyOf({ id: order.s_id })]: order.cents }),
    then(order: Order) {
      const reservation = Object.assign(meant(order), { state: 'paid', payment: { at: Date.now(), code: order.pay_code as PayCode }, broker: kind === 'coach' ? brokerOf(meant(order).provider) : undefined })
      const { provider, user_id, title } = reservation
      serviceSays(user_id, { message: `预约成功：${title}，${hoursText(reservation)}`, ...bookedTip(reservation) })
      serviceSays(provider, { message: `${order.buyer.name}预约了${kind === 'coach' ? '您的课程' : title}：${hoursText(reservation)}`, ...guestsTip(reservation) })
    },
  }
}

export const lessons = saleOf('coach', '教练预约')
export const venueHours = saleOf('venue', '场馆预约')
