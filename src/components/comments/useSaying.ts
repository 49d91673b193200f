import type { CommentRecord, ReplyRecord } from '@contract'
import type { Comment, CommentSource } from './thread'
import type { PagedList } from '@/common/usePagedList'
import { once } from '@/common/once'
import { toast } from '@/phone/ui'
import { isOwn } from '@/services/people'

type Said = CommentRecord | ReplyRecord

/** Everything that is said in a thread arrives once, also when no answer comes. Without a result it had arrived before. */
export function useSaying({ latest, oldestFirst }: CommentSource, list: PagedList<Comment>) {
  /** What has been here: the same words again are something new. */
  const known = new Set<string>()
  const note = (said: Said[]) => said.forEach(({ id }) => known.add(String(id)))
  const isKnown = ({ id }: Said) => known.has(String(id))
  /** The places that have been read as far as `latest` goes. */
  const read = new Set<string | undefined>()
  const send = once()

  return async <T extends Said>(content: string, request: () => Promise<T[]>, comment?: Comment, to?: Said): Promise<T[] | undefined> => {
    // Then what stands below anything known is older, though the page may not show it.
    const isNewestFirst = list.loaded && (comment ? !oldestFirst : oldestFirst !== true)
    if (!isNewestFirst && !read.has(comment?.id)) {
      note(await latest(comment))
      read.add(comment?.id)
    }
    let found: T[] = []
    const { answer = found, earlier } = await send(() => {
      // Not before: what a lost try has brought may show already.
      note(list.rows.flatMap(row => [row, ...row.all ?? row.reply ?? []]))
      return request()
    }, async () => {
      const said = await latest(comment) as T[]
      const end = isNewestFirst ? said.findIndex(isKnown) : -1
      found = said.slice(0, end < 0 ? said.length : end).filter(one => isOwn(one) && one.review === content && !isKnown(one))
      return found.length > 0
    }, [content, comment?.id, to?.id])
    note(answer)
    if (!earlier)
      return answer
    toast('刚才已经发出')
    void list.reload()
  }
}
