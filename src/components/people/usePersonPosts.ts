/*
 * Feeds the post list ten entries a page, reading `uid` anew for each page it fetches.
 */
import { $http } from '@/common/api/api'
import { usePostList } from '@/components/feed/usePostList'

/** What somebody has posted. */
export function usePersonPosts(uid: () => string) {
  return usePostList(async page => (await $http.get('/coach/details-album', { code: '1', user_id: uid(), page, num: 10 })).data, { failure: '动态数据获取失败，请稍后再试！' })
}
