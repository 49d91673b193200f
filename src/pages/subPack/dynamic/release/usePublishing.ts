/*
 * Sends a post through `once`, together with the newest post known before it. If an answer is
 * lost, the album is loaded again and compared with that.
 */
import type { NewPost } from '@contract'
import { $http } from '@/common/api/api'
import { once } from '@/common/once'
import { check } from '@/common/useAction'
import { useLoaded } from '@/common/useLoaded'
import { useUserStore } from '@/store/modules/user'

/** Publishes a post once. Where no answer came, it is out when the newest post of the person is another one than before. */
export function usePublishing() {
  const { user_id = '' } = useUserStore().userInfo
  const newest = useLoaded(async () => {
    const { data } = await $http.get('/coach/details-album', { code: '1', user_id, page: 1, num: 1 })
    // Without posts the id is empty, so even a person's very first post differs from what was
    // before.
    return { data: data.list[0] ?? { id: '', content: '' } }
  })
  const known = () => newest.state === 'ready' ? newest.data : undefined

  const publish = once(async ({ post, before }: { post: NewPost, before?: { id: string } }) => {
    await newest.reload()
    const now = known()
    // Without both sides to compare, an old post with the same words could pass for the lost one.
    return now && before && now.id !== before.id && now.content === post.content
  })

  return async (post: NewPost) => {
    const { answer, earlier } = await publish({ post, before: known() }, () => $http.post('/dynamic/release-dynamic', post), 'post')
    // The album was compared by words alone; a post with other pictures must not be taken as
    // published.
    check(!earlier || JSON.stringify(earlier.post) === JSON.stringify(post), '刚才的内容已经发布，再次点击会另外发布一条')
    return answer ?? { msg: earlier ? '刚才已经发布成功' : '' }
  }
}
