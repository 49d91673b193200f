import type { CommentRecord, ReplyRecord } from '@contract'
import type { InDialog } from '@/common/feedback'
import type { PagedList, RowsPage } from '@/common/usePagedList'
import { reactive } from 'vue'
import { isFull } from '@/common/api/neat'
import { isUnanswered } from '@/common/feedback'
import { listOf, sameId } from '@/common/tool/data'
import { useAction } from '@/common/useAction'
import { usePagedList } from '@/common/usePagedList'
import { dialog } from '@/phone/ui'
import { signedIn } from '@/services/signedIn'
import { useSaying } from './useSaying'

/**
 * Once somebody has opened the replies, `all` holds them, and the first `open` of them show. Where they come page by page
 * `reply` holds those that are here, and `page` is the last one that has come.
 */
export interface Comment extends CommentRecord { all?: ReplyRecord[], open?: number, page?: number }

/** Where a thread is kept, and how that place speaks. What was written or answered comes back among the records. */
export interface CommentSource {
  comments: (page: number) => RowsPage<CommentRecord> | Promise<RowsPage<CommentRecord>>
  replies: (comment: Comment, num: number) => Promise<ReplyRecord[]>
  /**
   * People read from the beginning: what somebody writes stands last, and replies come page by page. The first one comes
   * with its comment, `replies` is asked for the number of the next. Where only the replies stand so, they come at once.
   */
  oldestFirst?: boolean | 'replies'
  write: (content: string) => Promise<CommentRecord[]>
  answer: (comment: Comment, to: CommentRecord | ReplyRecord, content: string) => Promise<ReplyRecord[]>
  /** Looks where one's last words would stand, among the comments or below one of them: their answer may have been lost. */
  latest: (comment?: Comment) => Promise<(CommentRecord | ReplyRecord)[]>
  /** `code`: '1' a comment, '2' a reply. */
  remove: (code: '1' | '2', sid: string) => Promise<unknown>
  /** There are so many more comments now. */
  counted?: (more: 1 | -1) => void
  /** Where one button brings all the rest: how many comments there are. */
  total?: () => number
  /** Who may delete a reply: its author, or the author of the comment above it. */
  repliesBelongTo: 'author' | 'comment'
  /** Who is answered below a reply: without this its author. */
  repliesAnswer?: 'comment'
  /** Whoever is answered stays so after sending. */
  keepsTarget?: boolean
  /** So many replies open at a time. */
  step: number
  /** Sends visitors to sign in, unless the server decides. */
  mayWrite?: () => boolean
  /** How failures are told, where not as everywhere. */
  failures?: { failure: string, inDialog: InDialog }
  /** Without `remove` nobody is asked before something is deleted. */
  texts: { placeholder: string, answering: string, to: string, remove?: string, replies: (count: number) => string, all?: () => string }
}

export interface Thread {
  list: PagedList<Comment>
  texts: CommentSource['texts']
  placeholder: string
  /** The comment that the reader has just written. */
  said?: string
  /** While somebody is being answered: the next text is for all again. */
  cancel?: () => void
  mayRemove: (user_id: string, comment: Comment, reply?: ReplyRecord) => boolean
  /** What shows under a comment. */
  repliesOf: (comment: Comment) => ReplyRecord[]
  /** What the button under the replies says, '' without one. */
  moreOf: (comment: Comment) => string
  openReplies: (comment: Comment) => unknown
  /** The next text answers this comment, or a reply to it. False for visitors, who are asked to sign in. */
  answer: (comment: Comment, to?: ReplyRecord) => boolean
  remove: (comment: Comment, reply?: ReplyRecord) => Promise<void>
  /** For the comment box; false gives the text back. */
  send: (content: string) => Promise<boolean>
}

/** One thread of comments with their replies. Everything is found by its id: the list may have changed while the server was thinking. */
export function useThread(source: CommentSource): Thread {
  const { texts, step, oldestFirst, keepsTarget, failures, mayWrite = signedIn } = source
  /** The first page is asked for again for what has moved up to it: what is here stays as somebody has opened it. */
  let isMovedUp = false
  const list: PagedList<Comment> = usePagedList(async (page) => {
    const answer = await source.comments(page)
    if (Array.isArray(answer) || (page === 1 && !isMovedUp))
      return answer
    const known = page === 1 ? list.rows : []
    isMovedUp = false
    return { ...answer, list: [...known, ...listOf(answer.list).filter(({ id }) => !find(id))] }
  })
  const find = (id: string) => list.rows.find(comment => sameId(comment.id, id))
  const unknown = <T extends { id: string }>(fresh: T[], known: T[]) => fresh.filter(({ id }) => !known.some(one => sameId(one.id, id)))
  const append = <T extends { id: string }>(known: T[], fresh: T[]) => [...known, ...unknown(fresh, known)]
  const countOf = (comment: Comment) => Number(comment.reply_total_count) || 0

  /** Without an answer it may have worked all the same: the list shows how things stand before anybody tries again. */
  function look(reason: unknown): never {
    if (isUnanswered(reason))
      void list.reload()
    throw reason
  }

  let target: { comment: Comment, to: CommentRecord | ReplyRecord } | undefined

  function aim(next?: typeof target) {
    target = next
    thread.placeholder = next ? texts.answering + next.to.name : texts.placeholder
    thread.cancel = next && (() => aim())
  }

  const say = useSaying(source, list)

  async function reply({ comment: aimed, to }: NonNullable<typeof target>, content: string) {
    // It may have left the list, which begins anew with its first page.
    const answered = find(aimed.id) ?? aimed
    const fresh = await say(content, () => source.answer(answered, to, content), answered, to).catch(look)
    const comment = find(aimed.id)
    if (!comment || !fresh)
      return
    comment.reply_total_count = countOf(comment) + 1
    if (oldestFirst) {
      comment.reply = append(comment.reply ?? [], fresh)
    }
    else if (comment.all) {
      const added = unknown(fresh, comment.all)
      comment.all = [...added, ...comment.all]
      comment.open! += added.length
    }
    else if (fresh.length) {
      comment.reply = fresh.slice(0, 1)
    }
  }

  const sending = useAction(async (content: string) => {
    const aimed = target
    if (aimed) {
      await reply(aimed, content)
    }
    else {
      const fresh = await say(content, () => source.write(content)).catch(look)
      if (!fresh)
        return
      if (oldestFirst !== true)
        list.rows = [...unknown(fresh, list.rows), ...list.rows]
      else if (list.rows.length)
        list.rows = append(list.rows, fresh)
      else
        void list.reload()
      thread.said = list.rows.at(oldestFirst === true ? -1 : 0)?.id
      source.counted?.(1)
      // Others have written meanwhile: the rest can be asked for again.
      if (list.state === 'ended' && source.total && source.total() > list.rows.length)
        Object.assign(list, { state: 'idle', page: 1 })
    }
    if (target === aimed && !keepsTarget)
      aim()
  }, { mask: false, unheard: '网络异常，可能已经发出，请先查看评论', ...failures })

  const opening = useAction(async ({ id }: Comment) => {
    const all = await source.replies(find(id)!, countOf(find(id)!))
    const comment = find(id)
    if (comment)
      Object.assign(comment, { all, open: step })
  }, { mask: false })

  const turning = useAction(async ({ id }: Comment) => {
    const fresh = await source.replies(find(id)!, (find(id)!.page ?? 1) + 1)
    const comment = find(id)
    if (!comment)
      return
    comment.page = (comment.page ?? 1) + 1
    comment.reply = oldestFirst === 'replies' ? fresh : append(comment.reply ?? [], fresh)
    // Others may have deleted theirs.
    if (!isFull(fresh, step))
      comment.reply_total_count = comment.reply.length
  }, { mask: false, each: ({ id }) => id, ...failures })

  const removing = useAction(async ({ id }: Comment, reply?: ReplyRecord) => {
    await source.remove(reply ? '2' : '1', reply?.id ?? id).catch(look)
    if (target && (reply ? sameId(target.to.id, reply.id) : sameId(target.comment.id, id)))
      aim()
    const comment = find(id)
    if (!comment)
      return
    if (!reply) {
      list.rows = list.rows.filter(row => row !== comment)
      source.counted?.(-1)
      if (oldestFirst)
        closeUp()
      return
    }
    comment.reply_total_count = Math.max(0, countOf(comment) - 1)
    if (oldestFirst) {
      Object.assign(comment, { reply: listOf(comment.reply).filter(one => !sameId(one.id, reply.id)), page: (comment.page ?? 1) - 1 })
      // There is no button under nothing.
      if (!comment.reply?.length && countOf(comment))
        void turning.run(comment)
    }
    else if (comment.all) {
      comment.all = comment.all.filter(one => !sameId(one.id, reply.id))
    }
    else {
      comment.reply = (await source.replies(comment, comment.reply_total_count).catch(() => [])).slice(0, 1)
    }
  }, { unheard: '网络异常，可能已经删除，请先查看评论', ...failures })

  /** The rest has moved up on the server: the last page is asked for again. */
  function closeUp() {
    if (!list.rows.length)
      void list.reload()
    else if (list.state === 'idle')
      isMovedUp = --list.page < 1
  }

  const thread: Thread = reactive({
    list,
    texts,
    placeholder: texts.placeholder,
    mayRemove: (user_id, comment, reply) => sameId(user_id, reply && source.repliesBelongTo === 'author' ? reply.user_id : comment.user_id),
    repliesOf: ({ all, open, reply }) => all?.slice(0, open) ?? reply ?? [],
    moreOf(comment) {
      if (comment.all)
        return comment.all.length > comment.open! ? '查看更多' : ''
      const here = comment.reply?.length ?? 0
      return here && countOf(comment) > here ? texts.replies(countOf(comment)) : ''
    },
    openReplies: comment => oldestFirst ? turning.run(comment) : comment.all ? comment.open! += step : opening.run(comment),
    answer(comment, to) {
      const may = mayWrite()
      if (may)
        aim({ comment, to: source.repliesAnswer ? comment : to ?? comment })
      return may
    },
    async remove(comment, reply) {
      if (!texts.remove || await dialog({ title: '提示', content: texts.remove }))
        await removing.run(comment, reply)
    },
    async send(content) {
      const aimed = target
      const done = mayWrite() && await sending.run(content)
      // The text comes back, and is still for the same person.
      if (!done)
        aim(aimed)
      return done
    },
  })
  void list.reload()
  return thread
}
