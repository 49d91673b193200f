import type { NewPost } from '@contract'
import { $http } from '@/common/api/api'
import { sent } from '@/common/feedback'
import { useUserStore } from '@/store/modules/user'

/** Publishes a post once. Where no answer came, it is out when the newest post of the person is another one than at first. */
export function usePublishing() {
  const { user_id = '' } = useUserStore().userInfo
  const newest = async () => (await $http.get('/coach/details-album', { code: '1', user_id, page: 1, num: 1 })).data.list[0]
  const before = newest().then(post => ({ id: post?.id }), () => undefined)
  let tried = false

  async function isOut({ content }: NewPost) {
    const [old, post] = await Promise.all([before, newest()])
    return !!old && !!post && post.id !== old.id && post.content === content
  }

  return async (post: NewPost) => {
    if (tried && await isOut(post))
      return
    tried = true
    return sent($http.post('/dynamic/release-dynamic', post), () => isOut(post))
  }
}
