import type { Content } from '../content/content'
import { refuse } from '../../handler'
import { heldFor } from '../money/ledger'
import { bookings, moneyOf as ofBooking } from './bookings'
import { moneyOf as ofPurchase, purchases } from './purchases'
import { demandDecided } from './results'
import { moneyOf as ofJob, signUps, signUpsFor } from './signUps'

/** Who pays for a job is shown to all who work on it: once somebody has paid, it stays. Whoever was only chosen is chosen anew. */
export function demandRole(known: Content, wanted: Content) {
  if (known.payment_method === wanted.payment_method)
    return
  const people = signUpsFor(known)
  if (people.some(({ cents }) => cents))
    refuse(2001, '已有人付款，不能再更改身份')
  people.forEach(signUp => signUp.chosen = undefined)
}

/** What others have paid for cannot vanish before it is done. */
export function demandEnded(content: Content) {
  demandDecided(content)
  const isMeant = (deal: { content: Content }) => deal.content === content
  const money = [...signUps.filter(isMeant).map(ofJob), ...purchases.filter(isMeant).map(ofPurchase), ...bookings.filter(isMeant).map(ofBooking)]
  if (money.some(heldFor))
    refuse(2001, '还有未完成的订单，暂时不能删除')
}
