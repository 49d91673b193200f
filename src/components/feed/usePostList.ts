import type { DynamicPost } from '@contract'
import type { PagedList } from '@/common/usePagedList'
import { isFull } from '@/common/api/neat'
import { listOf, sameId } from '@/common/tool/data'
import { IsBasicUrl } from '@/common/tool/media'
import { usePagedList } from '@/common/usePagedList'
import { useEvent } from '@/phone/events'
import { useThingsStore } from '@/store/modules/things'

const SIZE = 10

/** A post as the app shows it: its likes and counts are the same everywhere. */
export function sharedPost<T extends DynamicPost>(post: T): T {
  const full = (paths?: string[]) => listOf(paths).map(path => IsBasicUrl(path, '1'))
  return useThingsStore().post({ ...post, img: full(post.img), imgI: full(post.imgI) })
}

/** Posts, page by page, for the feed and for profiles. Deleted ones leave, wherever that happened. */
export function usePostList(load: (page: number) => Promise<DynamicPost[] | { list: DynamicPost[], count: number | string }>, options: { failure?: string } = {}): PagedList<DynamicPost> {
  const list = usePagedList(async (page) => {
    const answer = await load(page) || []
    const [posts, more] = Array.isArray(answer) ? [answer, isFull(answer, SIZE)] : [listOf(answer.list), page < Number(answer.count)]
    return { list: posts.map(sharedPost), more }
  }, { ...options, key: ({ id }) => id })

  useEvent('postDeleted', id => list.remove(post => sameId(post.id, id)))
  return list
}
