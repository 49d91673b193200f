import type { CommentRecord, ReplyRecord } from '@contract'
import type { Comment, CommentSource } from './thread'
import type { PagedList } from '@/common/usePagedList'
import { once } from '@/common/once'
import { toast } from '@/phone/ui'
import { isOwn } from '@/services/people'

type Said = CommentRecord | ReplyRecord

/** Everything that is said in a thread arrives once, also when no answer comes. Without a result it had arrived before. */
export function useSaying({ latest }: CommentSource, list: PagedList<Comment>) {
  /** What has been here: the same words again are something new. */
  const known = new Set<string>()
  const note = (said: Said[]) => said.forEach(({ id }) => known.add(String(id)))
  const send = once()
  let last = ''
  let place: string | undefined

  return async <T extends Said>(content: string, request: () => Promise<T[]>, comment?: Comment): Promise<T[] | undefined> => {
    note(list.rows.flatMap(row => [row, ...row.all ?? row.reply ?? []]))
    let found: T[] = []
    const { answer = found, earlier } = await send(() => {
      last = content
      place = comment?.id
      return request()
    }, async () => {
      found = (await latest(comment) as T[]).filter(said => isOwn(said) && said.review === content && !known.has(String(said.id)))
      return found.length > 0
    })
    if (!earlier) {
      note(answer)
      return answer
    }
    toast('刚才已经发出')
    void list.reload()
    // What is not said yet comes back into the field.
    if (content !== last || comment?.id !== place)
      throw undefined
  }
}
