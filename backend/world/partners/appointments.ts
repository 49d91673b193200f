import type { AppointmentState, Form, PartnerBooking } from '../../../contract'
import type { Offer } from './offers'
import { appointmentState } from '../../../contract'
import { daysAgo, minutesAgo } from '../clock'
import { book, held } from '../money/ledger'
import { places } from '../places'
import { table } from '../table'
import { offerOf, priceFor } from './offers'

const { unpaid, asked, accepted, paid, started, cancelling, afterSales } = appointmentState
const ahead: string[] = [unpaid, asked, accepted, paid, cancelling]
const afterDeposit: string[] = [asked, accepted]
const afterBalance: string[] = [paid, started, cancelling, afterSales]

type Place = Form<Pick<PartnerBooking, 'address' | 'lat' | 'lng'>>

/** Somebody has booked a partner for some hours. Until it is completed the money waits in the ledger as `partner` and this id. */
export interface Appointment extends Place {
  id: string
  offer: Offer
  /** Who has booked. */
  user_id: string
  /** When it was made. */
  at: number
  /** When the partner was asked, which waits for the deposit. */
  askedAt?: number
  state: AppointmentState
  start: number
  hours: number
  remarks: string
  /** In cents, as they were when it was booked. */
  price: ReturnType<typeof priceFor>
  /** Somebody wants to cancel it, and how it stood before. */
  cancelling?: { by: string, content: string, from: AppointmentState, at: number }
}

export const moneyOf = ({ id }: Pick<Appointment, 'id'>) => `partner ${id}`

/** All there have ever been, the newest first: for 小林 one in every state, from both sides. */
export const appointments = table<Appointment>(() => Object.values(appointmentState).flatMap((state, index) => [
  seed(state, index, '1001', ['701', '703', '704'][index % 3]!),
  seed(state, index, ['1002', '1004', '1006'][index % 3]!, '705'),
]).map((appointment, index) => ({ ...appointment, id: String(index + 1) })).map((appointment) => {
  const { user_id, state, price } = appointment
  const waiting = afterDeposit.includes(state) ? price.deposit : afterBalance.includes(state) ? price.total : 0
  // Paid through another app, long ago.
  book({ user_id, account: 'outside', amount: -waiting, title: '搭子预约' }, held(moneyOf(appointment), user_id, waiting))
  return appointment
}))

function seed(state: AppointmentState, index: number, user_id: string, offer: string): Omit<Appointment, 'id'> {
  const { name, district, street, latitude, longitude } = places[index + 1]!
  const hours = index % 3 + 1
  return {
    offer: offerOf(offer),
    user_id,
    at: minutesAgo(20 + index * 75),
    state,
    start: state === started ? minutesAgo(40) : daysAgo(ahead.includes(state) ? -2 - index : 1 + index, '14:00'),
    hours,
    address: `${district}${street}${name}`,
    lat: String(latitude),
    lng: String(longitude),
    remarks: ['请提前电话联系', '', '我会准时到达'][index % 3]!,
    price: priceFor(offerOf(offer), hours),
    ...state === cancelling && { cancelling: { by: offerOf(offer).user_id, content: '临时出差，赶不回来了', from: paid, at: Date.now() } },
  }
}
