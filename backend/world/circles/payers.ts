import { table } from '../table'
import { circleOf } from './circles'
import { membershipOf } from './fees'
import { terms } from './terms'

/** Who has ever paid for a circle: nobody asks them again. `all`: also for whatever it keeps for paying members. */
const payers = table<{ circle: string, user_id: string, all?: boolean }>(() => terms
  .filter(({ circle_charges, zv_currency_type_state }) => circle_charges === '1' && zv_currency_type_state !== '3')
  .flatMap(({ circle }) => circleOf(circle)!.members.slice(1).map(user_id => ({ circle, user_id }))))

const paymentsOf = (circle: string, user_id: string) => payers.filter(payer => payer.circle === circle && payer.user_id === user_id)

export const hasPaid = (circle: string, user_id: string) => paymentsOf(circle, user_id).length > 0
export const notePayer = (circle: string, user_id: string, all = false) => void payers.push({ circle, user_id, all })

/** Whoever has paid to get in is a paying member, too, once the circle has such. */
export const isPayingMember = (circle: string, user_id: string) => paymentsOf(circle, user_id).some(({ all }) => all || !!membershipOf(circle))
