import type { DynamicDetail } from '@contract'
import type { CommentSource } from '@/components/comments/thread'
import { $http } from '@/common/api/api'
import { toast } from '@/phone/ui'

const told = (words: string) => toast(words, { duration: 2000 })

/** The comments on a post, which brings the first of them along; `reload` fetches it again. */
export function postComments(post: () => DynamicDetail, reload: () => Promise<void>, mayWrite: () => boolean): CommentSource {
  const { id } = post()
  const count = () => Number(post().comment_total_count) || 0

  return {
    async comments(page) {
      const { list } = page === 1 ? post().comment : (await $http.get('/dynamic/dynamic-comment-list', { id, page: 1, num: count() })).data
      return { list, more: page === 1 && count() > list.length }
    },
    replies: async (comment, num) => (await $http.get('/dynamic/dynamic-reply-list', { id: comment.id, page: 1, num })).data,
    async write(content) {
      await $http.post('/dynamic/write-dynamic-comments', { id, content })
      told('评论成功!')
      const before = post()
      await reload()
      if (post() !== before)
        return post().comment.list
      // The post did not come again: the new comment may do so by itself.
      Object.assign(before, { comment_total_count: count() + 1 })
      return $http.get('/dynamic/dynamic-comment-list', { id, page: 1, num: 1 }).then(({ data }) => data.list, () => [])
    },
    async answer(comment, { user_id }, content) {
      await $http.post('/dynamic/dynamic-comment-reply', { id: comment.id, user_id, content })
      told('回复成功!')
      // It has arrived, even when the list does not come: nobody shall send it twice.
      return $http.get('/dynamic/dynamic-reply-list', { id: comment.id, page: 1, num: comment.all ? Number(comment.reply_total_count) + 1 : 1 }).then(({ data }) => data, () => [])
    },
    async latest(comment) {
      if (comment)
        return (await $http.get('/dynamic/dynamic-reply-list', { id: comment.id, page: 1, num: 10 })).data
      const { list, count } = (await $http.get('/dynamic/dynamic-comment-list', { id, page: 1, num: 10 })).data
      post().comment_total_count = count
      return list
    },
    async remove(code, sid) {
      await $http.post('/dynamic/delete-dynamic-comment', { sid, code })
      told('删除成功!')
    },
    // What was written is in the post that has been fetched again.
    counted: more => more < 0 && Object.assign(post(), { comment_total_count: Math.max(0, count() - 1) }),
    total: count,
    repliesBelongTo: 'author',
    step: Infinity,
    mayWrite,
    texts: {
      placeholder: '请输入您的评论',
      answering: '回复:',
      to: '回复:',
      remove: '是否删除？',
      replies: count => `查看全部${count}条回复`,
      all: () => `查看全部${count()}条评论`,
    },
  }
}
