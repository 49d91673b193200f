import type { Content } from '../content/content'
import { priceOf } from '../content/price'
import { comesFree } from './invitations'

/** Percent of the fee that the app takes on top. */
const SERVICE = 5

/** A fee in cents, and what it costs with the app's part. */
export function withService(fee: number) {
  const service = Math.round(fee * SERVICE / 100)
  return { fee, service, total: fee + service }
}

/** What a sign-up costs, in cents; its organiser may have asked somebody to come for nothing. */
export const feesOf = (activity: Content, user_id = '') => withService(activity.payment_method === '2' || comesFree(activity, user_id) ? 0 : priceOf(activity))
