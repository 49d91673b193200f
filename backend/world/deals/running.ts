import type { Content } from '../content/content'
import { refuse } from '../../handler'
import { heldFor } from '../money/ledger'
import { bookings, moneyOf as ofBooking } from './bookings'
import { moneyOf as ofPurchase, purchases } from './purchases'
import { demandDecided } from './results'
import { moneyOf as ofAppointment, signUps } from './signUps'

/** What others have paid for cannot vanish before it is done. */
export function demandEnded(content: Content) {
  demandDecided(content)
  const isMeant = (deal: { content: Content }) => deal.content === content
  const money = [...signUps.filter(isMeant).map(ofAppointment), ...purchases.filter(isMeant).map(ofPurchase), ...bookings.filter(isMeant).map(ofBooking)]
  if (money.some(heldFor))
    refuse(2001, '还有未完成的订单，暂时不能删除')
}
