import type { Content } from '../content/content'
import { priceOf } from '../content/price'
import { comesFree } from './invitations'

/** What a sign-up costs, in cents: the price that everybody reads. Its organiser may have asked somebody to come for nothing. */
export const feeOf = (activity: Content, user_id = '') => activity.payment_method === '2' || comesFree(activity, user_id) ? 0 : priceOf(activity)
