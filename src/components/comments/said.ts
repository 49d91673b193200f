import type { SaidRecord } from '@contract'
import { useUserStore } from '@/store/modules/user'

/** What people say, as threads know it. */
export const recordOf = ({ user, content: review, ...said }: SaidRecord) => ({ ...said, ...user, name_: '', review })

/** What the reader has just said: the server only gives its number. */
export function ownRecord(id: string, content: string) {
  const { user_id = '', name = '', picture = '' } = useUserStore().userInfo
  return recordOf({ id, user_id, user: { name, picture }, content, creation_time: '刚刚' })
}
