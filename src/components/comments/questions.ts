/*
 * Adapts the questions about a recruit and their answers to the `CommentSource` that the comment
 * views work with. Rows from the server pass through `recordOf`, while what the user has just
 * written is built by `ownRecord` from the server's reply and the text. Lists are read page by
 * page, and `latest` joins all pages because the newest entry stands on the last.
 */
import type { CommentSource } from './thread'
import { $http } from '@/common/api/api'
import { isFull, mapPage } from '@/common/api/neat'
import { listOf } from '@/common/tool/data'
import { told } from './ideas'
import { ownRecord, recordOf } from './said'

const num = '10'

/** What is read from the beginning, to its end. */
async function wholeOf<T>(pageOf: (page: number) => Promise<T[]>) {
  const all: T[] = []
  // A full page may have a successor, one that is not full is the last: eleven rows take two
  // requests, ten and then one. The requests run one after another, as each decides whether the
  // next is needed.
  for (let page = 1, full = true; full; page++) {
    const rows = await pageOf(page)
    all.push(...rows)
    full = isFull(rows, Number(num))
  }
  return all
}

/** What people ask about a recruit. */
export function recruitQuestions(id: string): CommentSource {
  const questions = async (page: number) => (await $http.get('/recruit/recruit-comment-list', { id, page, num })).data
  const answers = async (question: string, page: number) => listOf((await $http.get('/recruit/recruit-comment-reply-list', { id: question, page, num })).data.list)

  return {
    oldestFirst: true,
    async comments(page) {
      const { list, count } = await questions(page)
      // The server's `comment` is the number of answers and `comment_list` the first few; both are
      // taken out before the rest becomes the record.
      return {
        list: listOf(list).map(({ comment, comment_list, ...question }) => ({ ...recordOf(question), reply: listOf(comment_list).map(recordOf), reply_total_count: comment })),
        count,
      }
    },
    replies: async (question, page) => mapPage(await answers(question.id, page), recordOf),
    write: async content => [{ ...ownRecord(told(await $http.post('/recruit/recruit-comment', { id, content })), content), reply: [], reply_total_count: 0 }],
    // This `id` is the question's and hides the recruit's; `uid` is whoever asked, even when the
    // reply was begun from another answer.
    answer: async ({ id, user_id: uid }, _, content) => [ownRecord(told(await $http.post('/recruit/recruit-comment-reply', { id, content, uid })), content)],
    // With a question given it reads that question's answers, without one all the questions.
    latest: async question => (await wholeOf(async page => question ? answers(question.id, page) : listOf((await questions(page)).list))).map(recordOf),
    // Code '1' deletes a question, any other code an answer.
    remove: async (code, sid) => told(await $http.post(code === '1' ? '/recruit/recruit-comment-del' : '/recruit/recruit-comment-reply-del', { id: sid })),
    repliesBelongTo: 'author',
    step: Number(num),
    failures: { failure: '操作失败！', inDialog: 'refusals' },
    texts: { placeholder: '请输入提问内容', answering: '回复：', to: '回复', replies: count => `加载更多（${count}）` },
  }
}
