import type { DynamicPost } from '@contract'
import { $http } from '@/common/api/api'
import { sameId } from '@/common/tool/data'
import { useAction } from '@/common/useAction'
import { pageUrl } from '@/phone/address'
import { events } from '@/phone/events'
import { pages } from '@/phone/pages'
import { dialog, toast } from '@/phone/ui'
import { useGiftStore } from '@/store/modules/gift'
import { useUserStore } from '@/store/modules/user'
import { signedIn } from './signedIn'

declare module '@/phone/events' {
  interface AppEvents {
    /** Every list lets go of it. */
    postDeleted: [id: string]
    /** The feed begins anew, on the tab that `suggest` names. */
    refreshDynamicData: [wish: { suggest?: string }]
  }
}

// The chat loads when somebody goes there, not with the first page.
const chat = async () => (await import('@/store/modules/chat')).useChatStore()

export const isOwn = ({ user_id }: { user_id?: string }) => sameId(user_id, useUserStore().userInfo.user_id)

export const openPost = ({ id }: DynamicPost) => pages.open(pageUrl('/pages/subPack/dynamic/dynamicDetails', { id }))
export const openPerson = ({ user_id }: { user_id: string }) => pages.open(pageUrl('/pages/user/details', { user_id }))

/** Where the post came from: an activity, or a circle's room. */
export async function openSource({ source, source_id = '', source_name, room_id = '' }: DynamicPost): Promise<void> {
  if (source === '1')
    await pages.open(pageUrl('/pages/subPack/index/activityDetails', { id: source_id }))
  else if (source === '2' && signedIn())
    await (await chat()).openChatCircle({ room_id, name: source_name })
}

/** The conversation opens with the gifts. `source`: for a post ('1'), or from a person's page ('2'). */
export async function giveTo(user_id: string, source: { code: string, source_id: string }): Promise<void> {
  const gift = useGiftStore()
  gift.SET_IS_OPEN_GIFT_BOX(true)
  gift.SET_GIFT_SOURCE(source)
  await (await chat()).navFriend(user_id)
}
export const giveGift = (post: DynamicPost) => isOwn(post) || giveTo(post.user_id, { code: '1', source_id: post.id })

const following = useAction(async (person: { user_id: string, follow?: string | number }) => {
  // The server only knows "the other way round", and what it says elsewhere meanwhile is newer.
  const follow = sameId(person.follow, 1) ? '0' : '1'
  await $http.post('/coach/collection', { user_id: person.user_id })
  person.follow = follow
  if (follow === '1')
    toast('关注成功')
}, { mask: false, each: ({ user_id }) => user_id })

/** Follows somebody, or no longer. Answers whether it went well. */
export const toggleFollow = async (person: { user_id: string, follow?: string | number }): Promise<boolean> => signedIn() && following.run(person)

const deleting = useAction(async ({ id }: DynamicPost) => {
  await $http.post('/dynamic/delete-dynamic', { id })
  events.emit('postDeleted', id)
})

/** After a question. Answers whether it is gone. */
export async function deletePost(post: DynamicPost): Promise<boolean> {
  if (!signedIn() || !await dialog({ title: '提示', content: '是否删除？' }) || !await deleting.run(post))
    return false
  toast('删除成功!', { duration: 2000 })
  return true
}
