import type { DynamicPost } from '@contract'
import type { PagedList } from '@/common/usePagedList'
import { IsBasicUrl } from '@/common/tool/media'
import { usePagedList } from '@/common/usePagedList'
import { useEvent } from '@/phone/events'
import { useThingsStore } from '@/store/modules/things'

const SIZE = 10

/** A post as the app shows it: its likes and counts are the same everywhere. */
export function sharedPost<T extends DynamicPost>(post: T): T {
  const full = (paths?: string[]) => (paths ?? []).map(path => IsBasicUrl(path, '1'))
  return useThingsStore().post({ ...post, img: full(post.img), imgI: full(post.imgI) })
}

/** Posts, page by page, for the feed and for profiles. Deleted ones leave, wherever that happened. */
export function usePostList(load: (page: number) => Promise<DynamicPost[] | { list: DynamicPost[], count: number | string }>, options: { failure?: string } = {}): PagedList<DynamicPost> {
  const list: PagedList<DynamicPost> = usePagedList(async (page) => {
    const answer = await load(page)
    const [posts, more] = Array.isArray(answer) ? [answer, answer.length >= SIZE] : [answer.list, page < Number(answer.count)]
    // What was published meanwhile has moved the pages.
    const known = new Set(page > 1 ? list.rows.map(({ id }) => id) : [])
    return { list: posts.filter(({ id }) => !known.has(id)).map(sharedPost), more }
  }, options)

  useEvent('postDeleted', (id) => {
    const left = list.rows.filter(post => post.id !== id)
    if (left.length === list.rows.length)
      return
    list.rows = left
    // The rest has moved up: the next page is the one with the first post that is not here yet.
    if (list.state === 'idle')
      list.page = Math.floor(left.length / SIZE)
  })
  return list
}
