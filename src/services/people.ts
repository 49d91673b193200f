import { shallowReactive } from 'vue'
import { $http } from '@/common/api/api'
import { isUnanswered, sent } from '@/common/feedback'
import { sameId } from '@/common/tool/data'
import { IsBasicUrl } from '@/common/tool/media'
import { useAction } from '@/common/useAction'
import { findRow } from '@/common/usePagedList'
import { pageUrl } from '@/phone/address'
import { pages } from '@/phone/pages'
import { toast } from '@/phone/ui'
import { useGiftStore } from '@/store/modules/gift'
import { useShareStore } from '@/store/modules/share'
import { useUserStore } from '@/store/modules/user'
import { chat } from './chat'
import { signedIn } from './signedIn'

export const isOwn = ({ user_id }: { user_id?: string }) => sameId(user_id, useUserStore().userInfo.user_id)

/** Venues have a home of their own. */
export const openPerson = ({ user_id, is_venue }: { user_id: string, is_venue?: string }) => pages.open(pageUrl(is_venue === '1' ? '/pages/user/venueDetails' : '/pages/user/details', { user_id }))

/** Shares the person's page outside the app. */
export function sharePerson({ user_id, picture }: { user_id: string, picture: string }) {
  return useShareStore().SHARWX({
    wxHref: pageUrl('/pages/user/details', { user_id }),
    wxText: '我正在使用ZolvanAPP招募或预约伙伴，快来和我一起吧~~~',
    wxImageUrl: IsBasicUrl(picture),
  })
}

/** The conversation opens with the gifts. `source`: for a post ('1'), or from a person's page ('2'). */
export async function giveTo(user_id: string, source: { code: string, source_id: string }): Promise<void> {
  const gift = useGiftStore()
  gift.SET_IS_OPEN_GIFT_BOX(true)
  gift.SET_GIFT_SOURCE(source)
  await (await chat()).navFriend(user_id)
}

async function isFollowed(user_id: string) {
  const { data } = await $http.get('/lug/details', { user_id })
  return data !== 'error' && sameId(data.details?.collect, 1)
}

/** People about whom the last answer was lost. */
const doubtful = new Set<string>()

/** The server only knows "the other way round": where it may have done that already, it is looked at first. */
async function tellFollow(user_id: string, follow: boolean) {
  if (doubtful.has(user_id) && await isFollowed(user_id) === follow)
    return void doubtful.delete(user_id)
  try {
    await $http.post('/coach/collection', { user_id })
    doubtful.delete(user_id)
  }
  catch (reason) {
    if (isUnanswered(reason)) {
      doubtful.add(user_id)
      if (await isFollowed(user_id).catch(() => !follow) === follow)
        return void doubtful.delete(user_id)
    }
    throw reason
  }
}

const asking = shallowReactive(new Set<string>())
/** The server is being told of a follow, or of its end. */
export const isFollowBusy = ({ user_id }: { user_id: string }) => asking.has(user_id)

const following = useAction(async (person: { user_id: string, follow?: string | number }) => {
  // What the server says elsewhere meanwhile is newer.
  const follow = sameId(person.follow, 1) ? '0' : '1'
  asking.add(person.user_id)
  await tellFollow(person.user_id, follow === '1').finally(() => asking.delete(person.user_id))
  person.follow = follow
  if (follow === '1')
    toast('关注成功')
  // The second of two quick taps would take it back.
  await new Promise(resolve => setTimeout(resolve, 400))
}, { mask: false, each: ({ user_id }) => user_id })

/** Follows somebody, or no longer. */
export const toggleFollow = (person: { user_id: string, follow?: string | number }) => signedIn() && void following.run(person)

async function isBlocked(user_id: string) {
  return !!await findRow(async page => (await $http.get('/home/blacklist', { page, num: '10' })).data, ({ uid }) => sameId(uid, user_id))
}

/** Here too the server only knows "the other way round": whoever blocks somebody once more would let them in again. */
export async function setBlocked(user_id: string, blocked: boolean): Promise<{ msg: string }> {
  const isDone = async () => await isBlocked(user_id) === blocked
  const reply = await isDone() ? undefined : await sent($http.post('/home/block', { uid: user_id }), isDone)
  return reply ?? { msg: blocked ? '已加入黑名单' : '已移出黑名单' }
}
