/*
 * Opens a post or the place it came from, starts a gift to its author, and deletes it. Deletion
 * asks first, then sends the request, and announces the post's id over the event bus only once
 * that request counts as done, so a list never drops a post whose deletion failed.
 */
import type { DynamicPost } from '@contract'
import { $http } from '@/common/api/api'
import { refusalOf, sent } from '@/common/feedback'
import { useAction } from '@/common/useAction'
import { pageUrl } from '@/phone/address'
import { events } from '@/phone/events'
import { pages } from '@/phone/pages'
import { dialog, toast } from '@/phone/ui'
import { chat } from './chat'
import { giveTo, isOwn } from './people'
import { signedIn } from './signedIn'

declare module '@/phone/events' {
  interface AppEvents {
    /** Every list lets go of it. */
    postDeleted: [id: string]
    /** The feed begins anew, on the tab that `suggest` names. */
    refreshDynamicData: [wish: { suggest?: string }]
  }
}

export const openPost = ({ id }: DynamicPost) => pages.open(pageUrl('/pages/subPack/dynamic/dynamicDetails', { id }))

/** Where the post came from: an activity, or a circle's room. */
export async function openSource({ source, source_id = '', source_name, room_id = '' }: DynamicPost): Promise<void> {
  if (source === '1')
    await pages.open(pageUrl('/pages/subPack/index/activityDetails', { id: source_id }))
  else if (source === '2' && signedIn())
    await (await chat()).openChatCircle({ room_id, name: source_name })
}

/**
 * For a person's own post the chain stops at `isOwn`, and no gift is started.
 */
export const giveGift = (post: DynamicPost) => isOwn(post) || giveTo(post.user_id, { code: '1', source_id: post.id })

/**
 * A detail request that succeeds means the post still exists. A failure proves it gone only when
 * `refusalOf` finds a refusal in it; any other failure answers false.
 */
const isGone = (id: string) => $http.get('/dynamic/dynamic-detail', { id }).then(() => false, reason => refusalOf(reason) !== undefined)

const deleting = useAction(async ({ id }: DynamicPost) => {
  await sent($http.post('/dynamic/delete-dynamic', { id }), () => isGone(id))
  events.emit('postDeleted', id)
})

/** After a question. Answers whether it is gone. */
export async function deletePost(post: DynamicPost): Promise<boolean> {
  // The order matters: without a login the question never appears, and without a yes nothing is
  // sent.
  if (!signedIn() || !await dialog({ title: '提示', content: '是否删除？' }) || !await deleting.run(post))
    return false
  toast('删除成功!', { duration: 2000 })
  return true
}
