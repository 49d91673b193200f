import type { Content } from '../content/content'
import { priceOf } from '../content/price'

/** Percent of the fee that the app takes on top. */
const SERVICE = 5

/** What a sign-up costs, in cents. */
export function feesOf(activity: Content) {
  const fee = activity.payment_method === '2' ? 0 : priceOf(activity)
  const service = Math.round(fee * SERVICE / 100)
  return { fee, service, total: fee + service }
}
