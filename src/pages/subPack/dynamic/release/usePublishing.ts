import type { NewPost } from '@contract'
import { $http } from '@/common/api/api'
import { once } from '@/common/tries'
import { useUserStore } from '@/store/modules/user'

/** Publishes a post once. Where no answer came, it is out when the newest post of the person is another one than before. */
export function usePublishing() {
  const { user_id = '' } = useUserStore().userInfo
  const newest = async () => (await $http.get('/coach/details-album', { code: '1', user_id, page: 1, num: 1 })).data.list[0] ?? { id: '', content: '' }
  let last = newest().catch(() => undefined)
  const publish = once()

  return async (post: NewPost) => {
    const before = await last ?? await newest()
    const { answer, earlier } = await publish(() => $http.post('/dynamic/release-dynamic', post), async () => {
      const now = await newest()
      const isOut = now.id !== before.id && now.content === post.content
      // The next one may bear the same words.
      if (isOut)
        last = Promise.resolve(now)
      return isOut
    }, post)
    return answer ?? { msg: earlier ? '刚才已经发布成功' : '' }
  }
}
