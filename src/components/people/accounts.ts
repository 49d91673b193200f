/*
 * Sorts saved accounts into own and other ones, then drops repeats.
 */
import type { SavedAccount } from '@/common/preferences'
import { sameId } from '@/common/tool/data'

export const MOST_ACCOUNTS = 10

/** The signed-in account first, each once. */
export function switcherList(saved: SavedAccount[] = [], user_id?: string): SavedAccount[] {
  const own = (account: SavedAccount) => sameId(account.user_id, user_id)
  // Both parts count: one id under two usernames stays two entries.
  const key = ({ user_id, username }: SavedAccount) => `${user_id}_${username}`
  return [...saved.filter(own), ...saved.filter(account => !own(account))]
    .filter((account, index, list) => list.findIndex(other => key(other) === key(account)) === index)
}
