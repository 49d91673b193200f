import { $http } from '@/common/api/api'
import { sameId } from '@/common/tool/data'
import { useAction } from '@/common/useAction'
import { pageUrl } from '@/phone/address'
import { pages } from '@/phone/pages'
import { toast } from '@/phone/ui'
import { useGiftStore } from '@/store/modules/gift'
import { useUserStore } from '@/store/modules/user'
import { chat } from './chat'
import { signedIn } from './signedIn'

export const isOwn = ({ user_id }: { user_id?: string }) => sameId(user_id, useUserStore().userInfo.user_id)

export const openPerson = ({ user_id }: { user_id: string }) => pages.open(pageUrl('/pages/user/details', { user_id }))

/** The conversation opens with the gifts. `source`: for a post ('1'), or from a person's page ('2'). */
export async function giveTo(user_id: string, source: { code: string, source_id: string }): Promise<void> {
  const gift = useGiftStore()
  gift.SET_IS_OPEN_GIFT_BOX(true)
  gift.SET_GIFT_SOURCE(source)
  await (await chat()).navFriend(user_id)
}

const following = useAction(async (person: { user_id: string, follow?: string | number }) => {
  // The server only knows "the other way round", and what it says elsewhere meanwhile is newer.
  const follow = sameId(person.follow, 1) ? '0' : '1'
  await $http.post('/coach/collection', { user_id: person.user_id })
  person.follow = follow
  if (follow === '1')
    toast('关注成功')
  // The second of two quick taps would take it back.
  await new Promise(resolve => setTimeout(resolve, 400))
}, { mask: false, each: ({ user_id }) => user_id })

/** Follows somebody, or no longer. */
export const toggleFollow = (person: { user_id: string, follow?: string | number }) => signedIn() && void following.run(person)
