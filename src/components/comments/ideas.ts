import type { CommentSource } from './thread'
import { $http } from '@/common/api/api'
import { isFull } from '@/common/api/neat'
import { listOf } from '@/common/tool/data'
import { toast } from '@/phone/ui'

interface About {
  /** What the comments are about. */
  id: string
  /** Its kind; ideas have none. */
  label?: string
  /** So many comments there are, whenever that is known anew. */
  total?: (count: number) => void
}

/** Says that it went well, and gives what came back. */
export function told<T>({ msg, data }: { msg: string, data: T }) {
  toast(msg || '操作成功！')
  return data
}

/** The comments on what circles share. */
export function ideaComments({ id, label, total }: About): CommentSource {
  const SIZE = 10
  let count = 0
  const counted = (now: number) => total?.(count = Math.max(0, now))

  const comments = async (page: number) => (await $http.get('/circle/idea-comment-list', { id, page, num: String(SIZE), label })).data
  const replies = async (comment: { id: string }, num: number) => (await $http.get('/circle/idea-reply-list', { id: comment.id, page: 1, num })).data

  return {
    async comments(page) {
      const { list: rows, count_sum } = await comments(page)
      const list = listOf(rows)
      counted(Number(count_sum) || 0)
      return { list, more: isFull(list, SIZE) }
    },
    replies,
    write: async content => [told(await $http.post('/circle/idea-comments', { id, content, label }))],
    answer: async (_, to, content) =>
      [told(await $http.post('/circle/idea-comments-reply', { id: to.id, user_id: to.user_id, content, sid: label && id, label }))],
    latest: async comment => comment ? replies(comment, SIZE) : listOf((await comments(1)).list),
    remove: async (code, sid) => told(await $http.post('/circle/delete-idea-comment', { code, sid })),
    counted: more => counted(count + more),
    // On ideas a reply is always to the comment, and the server says who may write.
    ...!label && { repliesAnswer: 'comment', mayWrite: () => true },
    repliesBelongTo: 'comment',
    step: 10,
    texts: { placeholder: '请输入评论内容', answering: '回复：', to: '回复', remove: '是否删除数据？', replies: count => `展开${count}条评论` },
  }
}
