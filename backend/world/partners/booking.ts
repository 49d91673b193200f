/*
 * Takes the booking of a partner from the request to the paid balance. A free booking is stored
 * and put to the partner at once; one that costs something is stored as unpaid and put to them
 * when the deposit has been paid. The balance can follow once the appointment is accepted.
 * `deposit` and `balance` offer their steps as separate functions, and each step looks the
 * appointment up again instead of passing it on, so repeated steps must land on the same one.
 */
import type { Form, PartnerBooking, purpose } from '../../../contract'
import type { Payment } from '../money/sales'
import type { Member } from '../people/people'
import type { Appointment } from './appointments'
import { appointmentState } from '../../../contract'
import { refuse } from '../../handler'
import { stamp } from '../clock'
import { hasBlocked } from '../people/settings'
import { nextId } from '../table'
import { appointments, moneyOf } from './appointments'
import { hasTime } from './hours'
import { offerOf, priceFor } from './offers'
import { tell } from './tell'

const { unpaid, asked, accepted, paid } = appointmentState
/**
 * `unpaid` is missing on purpose: who tries again to pay must get through `planned`, so that
 * `begin` can find the appointment and use it again.
 */
const isComing: string[] = [asked, accepted, paid]

type Asked = Form<PartnerBooking>

/** A booking as it would be; refuses what cannot be booked. */
function planned({ lug_user_type_id, hour, start_time, address, lat, lng, remarks = '' }: Asked, { user_id }: Member): Omit<Appointment, 'id'> {
  const offer = offerOf(lug_user_type_id)
  if (offer.user_id === user_id)
    refuse(2001, '不能预约自己')
  if (hasBlocked(offer.user_id, user_id))
    refuse(2001, '对方暂时不接受您的预约')
  if (!address)
    refuse(2001, '请先选择预约地址')
  // Slashes make the date parse as local time; a date alone with dashes would be read as UTC.
  const [start, hours] = [Date.parse(start_time.replaceAll('-', '/')), Number(hour)]
  // Who tries again because an answer was lost has not lost the hours to somebody else.
  if (appointments.some(other => other.offer === offer && other.user_id === user_id && other.start === start && isComing.includes(other.state)))
    refuse(2001, '您已预约过该时间，请在“我的搭子”里查看')
  // Takes starts on the full or half hour that are still ahead, and whole hours from 1 to 4.
  if (!hasTime(offer.user_id, start, hours))
    refuse(2001, '该时间已不可预约，请重新选择')
  return { offer, user_id, at: Date.now(), state: unpaid, start, hours, address, lat, lng, remarks: remarks.slice(0, 50), price: priceFor(offer, hours) }
}

function ask(appointment: Appointment) {
  Object.assign(appointment, { state: asked, askedAt: Date.now() })
  tell(appointment, appointment.user_id, `想约你${appointment.offer.sport}，${stamp(appointment.start)}，${appointment.hours}小时`)
}

/**
 * For bookings whose total is 0. The appointment is stored as unpaid and becomes `asked` in the
 * same call.
 */
export function bookFree(booking: Asked, user: Member) {
  const appointment = { ...planned(booking, user), id: nextId(appointments) }
  if (appointment.price.total)
    refuse(2001, '请先支付预付款')
  appointments.unshift(appointment)
  ask(appointment)
}

type Deposit = Payment<typeof purpose.partnerDeposit>

/**
 * An unknown id and somebody else's appointment get the same answer. The state is checked as well,
 * so a step cannot run on an appointment that has moved on.
 */
function own(id: string, buyer: Member, state: string) {
  const appointment = appointments.find(appointment => appointment.id === id && appointment.user_id === buyer.user_id) ?? refuse(2001, '订单不存在')
  return appointment.state === state ? appointment : refuse(2001, '订单状态已变化，请刷新后重试')
}

/** What a deposit is for: an appointment that waits for it, or a booking that becomes one. */
function meant({ buyer, beiz }: Deposit): Omit<Appointment, 'id'> & { id?: string } {
  if (!('id' in beiz))
    return planned(beiz, buyer)
  const begun = own(beiz.id, buyer, unpaid)
  // Unpaid appointments do not take up a partner's hours, so somebody else may have got them
  // since; hence the second look.
  return hasTime(begun.offer.user_id, begun.start, begun.hours) ? begun : refuse(2001, '该时间已不可预约，请重新下单')
}

/** Who tries again to pay the same booking has one appointment, not two. */
function begin(payment: Deposit): Appointment {
  const booking = meant(payment)
  // A new booking has no id and is matched by offer, person and start. Hours are not compared.
  const begun = appointments.find(({ id, state, offer, user_id, start }) =>
    id === booking.id || (state === unpaid && offer === booking.offer && user_id === booking.user_id && start === booking.start))
  // The latest wishes win: who first chose 2 hours and now 3 keeps one appointment, with 3 hours
  // and the new price, under its old id and time of making.
  if (begun)
    return Object.assign(begun, { ...booking, id: begun.id, at: begun.at })
  const appointment = { ...booking, id: nextId(appointments) }
  appointments.unshift(appointment)
  return appointment
}

/**
 * `price` stores nothing, while `begins` does. `holds` and `then` call `begin` again and rely on
 * the appointment still being unpaid, so `then`, which makes it `asked`, has to come last.
 */
export const deposit = {
  title: '搭子预约预付款',
  price: (payment: Deposit) => meant(payment).price.deposit,
  begins: (payment: Deposit) => void begin(payment),
  holds: (payment: Deposit) => ({ [moneyOf(begin(payment))]: begin(payment).price.deposit }),
  then: (payment: Deposit) => ask(begin(payment)),
}

type Balance = Payment<typeof purpose.partnerBalance>

export const balance = {
  title: '搭子预约尾款',
  price: ({ buyer, beiz }: Balance) => own(beiz.id, buyer, accepted).price.balance,
  // The same ledger key as for the deposit, so both parts of the price wait together.
  holds: ({ buyer, beiz }: Balance) => ({ [moneyOf(beiz)]: own(beiz.id, buyer, accepted).price.balance }),
  then({ buyer, beiz }: Balance) {
    // Every step here needs the state `accepted`; after this one they all refuse.
    const appointment = own(beiz.id, buyer, accepted)
    appointment.state = paid
    tell(appointment, buyer.user_id, '尾款已支付，我们到时候见')
  },
}
