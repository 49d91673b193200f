/*
 * Serves the booking of partners: the offer with its hours and price, the booking itself, the list
 * of appointments and what can be done with them. Price previews and list rows share amountsOf, so
 * both name and convert the amounts alike. Everything that changes an appointment is left to the
 * world modules, which get the user's id or the user along with the request.
 */
import type { Appointment, AppointmentEndpoints } from '../../contract'
import type { Handlers } from '../handler'
import type { Appointment as Booked } from '../world/partners/appointments'
import { toYuan } from '../../contract/money'
import { reply } from '../handler'
import { cover } from '../pictures/address'
import { stamp } from '../world/clock'
import { countedPage } from '../world/pages'
import { appointments as all } from '../world/partners/appointments'
import { bookFree } from '../world/partners/booking'
import { hoursOn } from '../world/partners/hours'
import { coverOf, offerOf, priceFor } from '../world/partners/offers'
import { operate, reasons, standing } from '../world/partners/operations'
import { personOf } from '../world/people/people'
import { recruitOrder } from '../world/recruits/recruits'
import { detailsFor, reservationOf } from '../world/reservations/details'

/** Which states a list holds. */
const categories: Record<string, string[]> = {
  2: ['0', '1', '4', '5', '6', '9'],
  3: ['7'],
  4: ['2', '3', '8', '10'],
  5: ['11'],
}

export const appointments: Handlers<keyof AppointmentEndpoints> = {
  'GET /lug/reservation': ({ params: { user_id, type_id, time } }) => {
    // Sport and yuan are taken out for the answer; what remains of the offer is needed for its
    // user_id. The person behind an offer is expected to exist.
    const { sport, yuan, ...offer } = offerOf(type_id)
    const { name } = personOf(offer.user_id)!
    return {
      other_bg: cover('picnic'),
      lug_type: { cover: coverOf(sport), title: name, type: sport, money: String(yuan) },
      time: time ? hoursOn(user_id, time) : [],
    }
  },
  'GET /lug/reservation-calculate-amount': ({ params: { lug_user_type_id, hour } }) => amountsOf(priceFor(offerOf(lug_user_type_id), Number(hour))),
  'POST /lug/reservation-free': ({ user, params }) => {
    bookFree(params, user)
    return reply(200, '', '预约成功')
  },

  'GET /home/my-lug': ({ user: { user_id }, params }) => {
    // Both sides of an appointment find it in their list. Code '3' keeps state '7' alone, while a
    // code without an entry in categories keeps every state. The search that follows compares the
    // name of whoever made the offer, even when that is the reader; without a search text all rows
    // stay.
    const mine = all.filter(({ user_id: booker, offer, state }) => [booker, offer.user_id].includes(user_id) && (categories[params.code]?.includes(state) ?? true))
      .filter(({ offer }) => personOf(offer.user_id)!.name.includes(params.search ?? ''))
    // The reader's id goes along because the row names the other side as chat partner.
    return countedPage(mine, params, appointment => rowFor(appointment, user_id))
  },
  'POST /home/my-lug-operate': ({ user, params }) => {
    operate(params.id, user.user_id, params)
    return ''
  },
  'GET /home/cancellation-order-reason': () => [reasons.own, reasons.partner],
  'GET /home/refuse-invitation-reason': () => ({ list: reasons.refusing }),

  'GET /home/order-detail': ({ user: { user_id }, params: { order_id } }) => detailsFor(reservationOf(order_id, user_id), user_id),
  'GET /home/my-recruit-detail': ({ user, params: { recruit_id } }) => recruitOrder(recruit_id, user),
}

/**
 * The balance is not part of this set; rowFor adds it for appointments that are already booked.
 */
function amountsOf({ total, fee, service, deposit }: Booked['price']) {
  return { money: toYuan(total), lug_user_money: toYuan(fee), platform_service_fees: toYuan(service), intentional_deposit: toYuan(deposit) }
}

/**
 * Builds one list row. Name, picture and sex belong to whoever made the offer, no matter who
 * reads, but chat_user_id depends on the reader: the booker gets the offer's owner, and the owner
 * gets the booker. The start is in milliseconds, so 2 hours put the end 7,200,000 later.
 */
function rowFor(appointment: Booked, reader: string): Appointment {
  const { id, offer, user_id, at, start, hours, address, lat, lng, remarks, price, cancelling } = appointment
  const { name, picture, sex } = personOf(offer.user_id)!
  return {
    id,
    ...standing(appointment),
    name,
    picture,
    sex,
    creation_time: stamp(at),
    lug_user_type_id: offer.id,
    chat_user_id: reader === user_id ? offer.user_id : user_id,
    type: offer.sport,
    type_money: String(offer.yuan),
    hour: hours,
    start_time: stamp(start),
    end_time: stamp(start + hours * 3_600_000),
    address,
    lat,
    lng,
    remarks,
    ...amountsOf(price),
    balance_payment: toYuan(price.balance),
    order_cancellation_content: cancelling?.content,
  }
}
