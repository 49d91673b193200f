import type { Member } from './people'
import { refuse } from '../../handler'
import { balanceOf, book } from '../money/ledger'
import { memberUntil } from '../money/membership'
import { onReset } from '../table'

/** So many candidates a day are free, each further one costs. */
export const FREE = 3
const PRICE = 5

/** How far somebody has come. Who asks for the same candidate again has not seen them: the answer was lost. */
const reached = new Map<string, number>()
onReset(() => reached.clear())

const priceOf = ({ user_id }: Member, page: number) => page <= FREE || memberUntil(user_id) ? 0 : PRICE

/** Takes the price of a candidate, and tells that of the next one. */
export function payForMatch(user: Member, page: number) {
  const price = reached.get(user.user_id) === page ? 0 : priceOf(user, page)
  if (price && balanceOf(user.user_id, 'coins') < price)
    refuse(2001, '金币不足，请先充值', { code: 'no_balance' })
  if (price)
    book({ user_id: user.user_id, account: 'coins', amount: -price, title: '匹配搭子' })
  reached.set(user.user_id, page)
  return priceOf(user, page + 1)
}
