import type { Person } from '@contract'
import { pageUrl } from '@/phone/address'
import { pages } from '@/phone/pages'

/** Calls a person. Who is called stands in the address: the conversation that is open meanwhile has nothing to do with it. */
export function callFriend(kind: 'voice' | 'video', { user_id }: Pick<Person, 'user_id'>) {
  return pages.open(pageUrl('/pages/subPack/chat/phoneCall', { kind, user_id }))
}
