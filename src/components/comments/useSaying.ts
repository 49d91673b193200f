import type { CommentRecord, ReplyRecord } from '@contract'
import type { Comment, CommentSource } from './thread'
import type { PagedList } from '@/common/usePagedList'
import { once } from '@/common/once'
import { toast } from '@/phone/ui'
import { isOwn } from '@/services/people'

type Said = CommentRecord | ReplyRecord
/** `known`: what the page showed there before, which may be all (`isWhole`). */
interface Tried { content: string, comment?: Comment, known: Set<string>, isWhole: boolean, found?: Said[] }

const idOf = ({ id }: Said) => String(id)

/** Everything that is said in a thread arrives once, also when no answer comes. Without a result it had arrived before. */
export function useSaying({ latest, oldestFirst }: CommentSource, list: PagedList<Comment>) {
  /** What has arrived without its number looks like the same words that were lost. */
  let isUnsure = false
  const send = once(async (tried: Tried) => {
    const { content, comment, known, isWhole } = tried
    const said = await latest(comment)
    // What stands below the newest that was known is older.
    const newest = oldestFirst === true || (oldestFirst && comment) ? -1 : said.findIndex(one => known.has(idOf(one)))
    tried.found = said.slice(0, newest < 0 ? undefined : newest).filter(one => isOwn(one) && one.review === content && !known.has(idOf(one)))
    return tried.found.length > 0 && ((!isUnsure && (isWhole || newest >= 0)) || undefined)
  })

  return async <T extends Said>(content: string, request: () => Promise<T[]>, comment?: Comment, to?: Said): Promise<T[] | undefined> => {
    const shown: Said[] = comment ? comment.all ?? comment.reply ?? [] : list.rows
    const isWhole = comment ? shown.length >= Number(comment.reply_total_count) : list.state === 'ended'
    const tried: Tried = { content, comment, known: new Set(shown.map(idOf)), isWhole }
    const { answer = tried.found as T[], earlier } = await send(tried, request, JSON.stringify([content, comment?.id, to?.id]))
    if (!earlier) {
      isUnsure ||= !answer.length
      return answer
    }
    toast('刚才已经发出')
    void list.reload()
  }
}
