import { waitingSignUps } from '../activities/running'
import { waitingRequests } from '../chat/requests'
import { waitingPurchases } from '../myOrders/goods'
import { waitingJobs } from '../myOrders/jobs'
import { waitingBookings } from '../myOrders/services'
import { waitingAppointments } from '../partners/operations'
import { waitingReservations } from '../reservations/steps'

/** Something for which money waits. `since`: the payment, its date or the last wish, whichever came last. */
export interface Waiting { since: number, end: () => void }

/** A new kind of order adds its line. Rewards of tasks wait until the task ends. */
const kinds: (() => Waiting[])[] = [waitingSignUps, waitingPurchases, waitingBookings, waitingJobs, waitingAppointments, waitingReservations, waitingRequests]

const TWO_WEEKS = 14 * 86_400_000

/**
 * What is forgotten by then ends by itself: whoever has sent, come or begun gets the money, otherwise it goes back. Nobody
 * has answered a wish for a refund, or to cancel? Then they have agreed.
 */
export const overdue = () => kinds.flatMap(kind => kind()).filter(({ since }) => since + TWO_WEEKS <= Date.now()).map(({ end }) => end)
