/*
 * Turns bookings of home services into orders for customer and provider and closes those that were
 * left hanging. A booking moves from '1' over '2' and '3' to '7' and '8', or leaves by '9' or '10'
 * with the money returned. Every step writes to the shared booking and tells the other side,
 * except an evaluation, which sends no message from here. `waitingBookings` hands unfinished ones
 * to `forget`, which completes or cancels them.
 */
import type { Booking } from '../deals/bookings'
import type { Waiting } from '../money/overdue'
import type { Order } from './order'
import { contentKind } from '../../../contract'
import { toYuan } from '../../../contract/money'
import { refuse } from '../../handler'
import { titleOf } from '../content/contents'
import { bookings, earn, moneyOf } from '../deals/bookings'
import { giveBack } from '../money/ledger'
import { review } from '../opinions/reviews'
import { dealsOf } from './deals'
import { itemOf } from './order'
import { tell } from './tell'

/** Whom both sides can call. */
const SERVICE = '400-820-1688'

/**
 * The place comes from the booking, not from the content, so it overrides what `itemOf` filled in;
 * the spread must stay first in the row.
 */
function orderOf(booking: Booking, reader: string): Order {
  const { id, content, user_id: customer, at, cents, services, place, time, code } = booking
  const { user_id: provider } = content
  const { address, lat, lng, house_number } = place
  const title = `「${titleOf(content)}」`

  /** Says why. */
  function payBack(code: Booking['code'], content = '') {
    // The reason is checked before the code and the money change, so a blank one leaves the
    // booking untouched.
    const reason = content.trim() || refuse(2001, '请先输入原因')
    booking.code = code
    giveBack(moneyOf(booking), '上门服务退款')
    return `￥${toYuan(cents)}已退回，原因：${reason}`
  }

  // `minute_num` multiplies each service by its count: limits of 60 taken twice and 30 taken once
  // give '150'.
  return {
    at,
    row: {
      ...itemOf(content, at),
      address,
      lat,
      lng,
      house_number,
      code,
      buy_id: id,
      user_id_s: customer,
      tel: SERVICE,
      money: toYuan(cents),
      content: services.map(({ txt, num }) => `${txt} ×${num}`).join('，'),
      minute_num: String(services.reduce((sum, { upper_limit, num }) => sum + Number(upper_limit) * num, 0)),
      upper_door_time: time,
    },
    steps: {
      acceptService() {
        booking.code = '2'
        tell(customer, `${title}对方已接单，${time}上门`)
      },
      // Refusing by the provider ends in '9', cancelling by the customer in '10'. Both return the
      // money through `payBack`, whose words complete the message.
      refuseService({ content }) {
        const words = payBack('9', content)
        tell(customer, `${title}对方无法接单，${words}`)
      },
      cancelService({ content }) {
        const words = payBack('10', content)
        tell(provider, `${title}对方取消了${time}的预约，${words}`)
      },
      startService() {
        booking.code = '3'
        tell(customer, `${title}服务已开始，完成后请确认`)
      },
      // Only here is the provider paid, when the customer confirms or `forget` does so for them.
      completeService() {
        booking.code = '7'
        earn(booking)
        tell(provider, `${title}对方已确认完成，￥${toYuan(cents)}已转入余额`)
      },
      // The review goes first, so if it throws, the code stays as it was and the step can be tried
      // again.
      evaluate(sent) {
        review(content, reader, sent)
        booking.code = '8'
      },
    },
  }
}

export const serviceOrders = (reader: string) => dealsOf(reader, contentKind.massage, bookings, orderOf)

/** Nobody has come, or nobody has said that it is done. */
export function waitingBookings(): Waiting[] {
  // The later of the two times counts: a booking made on Monday for Friday waits from Friday, not
  // from Monday.
  return bookings.filter(({ code }) => ['1', '2', '3'].includes(code)).map(booking => ({ since: Math.max(booking.at, booking.start), end: () => forget(booking) }))
}

function forget(booking: Booking) {
  const { content, user_id: customer, code, cents } = booking
  const title = `「${titleOf(content)}」`
  // A service that was started counts as done. The customer's own step pays the provider and tells
  // them, so only the customer is told here.
  if (code === '3') {
    orderOf(booking, customer).steps.completeService!({})
    return tell(customer, `${title}已自动确认完成`)
  }
  // Codes '1' and '2' end here: the service never began, whether accepted or not, so both sides
  // hear of the cancellation.
  booking.code = '10'
  giveBack(moneyOf(booking), '上门服务退款')
  tell(customer, `${title}一直没有开始，￥${toYuan(cents)}已退回`)
  tell(content.user_id, `${title}一直没有开始，预约已取消`)
}
