import type { CommentRecord, ReplyRecord } from '@contract'
import type { Comment, CommentSource } from './thread'
import type { PagedList } from '@/common/usePagedList'
import { refusalOf } from '@/common/feedback'
import { once } from '@/common/tries'
import { toast } from '@/phone/ui'
import { isOwn } from '@/services/people'

type Said = CommentRecord | ReplyRecord

/** Everything that is said in a thread arrives once, also when no answer comes. Without a result it had arrived before. */
export function useSaying({ latest }: CommentSource, list: PagedList<Comment>) {
  /** What has been here: the same words again are something new. */
  const known = new Set<string>()
  const note = (said: Said[]) => said.forEach(({ id }) => known.add(String(id)))
  /** The places where all that `latest` shows is known. */
  const read = new Set<string | undefined>()
  const send = once()

  return async <T extends Said>(content: string, request: () => Promise<T[]>, comment?: Comment, to?: Said): Promise<T[] | undefined> => {
    if (!read.has(comment?.id)) {
      note(await latest(comment))
      read.add(comment?.id)
    }
    let found: T[] = []
    const { answer = found, earlier } = await send(() => {
      // Not before: what a lost try has brought may show already.
      note(list.rows.flatMap(row => [row, ...row.all ?? row.reply ?? []]))
      return request()
    }, async () => {
      const said = await latest(comment).catch((reason) => {
        // With a deleted comment its answers have gone.
        if (refusalOf(reason) === undefined)
          throw reason
        return []
      }) as T[]
      found = said.filter(one => isOwn(one) && one.review === content && !known.has(String(one.id)))
      note(found)
      return found.length > 0
    }, [content, comment?.id, to?.id])
    note(answer)
    // It has arrived, and nobody knows its number yet.
    if (!answer.length)
      read.delete(comment?.id)
    if (!earlier)
      return answer
    toast('刚才已经发出')
    void list.reload()
  }
}
