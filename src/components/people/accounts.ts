import type { SavedAccount } from '@/common/preferences'
import { sameId } from '@/common/tool/data'

export const MOST_ACCOUNTS = 10

/** The signed-in account first, each once. */
export function switcherList(saved: SavedAccount[] = [], user_id?: string): SavedAccount[] {
  const own = (account: SavedAccount) => sameId(account.user_id, user_id)
  const list = [...saved.filter(own), ...saved.filter(account => !own(account))]
  return [...new Map(list.toReversed().map(account => [`${account.user_id}_${account.username}`, account])).values()].toReversed()
}
