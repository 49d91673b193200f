import type { SaidRecord } from '@contract'
import type { CommentSource } from './thread'
import { $http } from '@/common/api/api'
import { listOf } from '@/common/tool/data'
import { isOwn } from '@/services/people'
import { told } from './ideas'
import { recordOf, say as sayTo } from './said'

const num = '10'

/** The last thing that the reader has said. */
async function lastOwn(pageOf: (page: number) => Promise<SaidRecord[]>) {
  let last: SaidRecord | undefined
  for (let page = 1, full = true; full; page++) {
    const said = await pageOf(page)
    last = said.findLast(isOwn) ?? last
    full = said.length >= Number(num)
  }
  return last
}

function say(request: ReturnType<typeof $http.post<'/recruit/recruit-comment'>>, content: string, pageOf: (page: number) => Promise<SaidRecord[]>) {
  return sayTo(request, content, () => lastOwn(pageOf), told)
}

/** What people ask about a recruit. */
export function recruitQuestions(id: string): CommentSource {
  const questions = async (page: number) => (await $http.get('/recruit/recruit-comment-list', { id, page, num })).data
  const answers = async (question: string, page: number) => (await $http.get('/recruit/recruit-comment-reply-list', { id: question, page, num })).data.list ?? []

  return {
    oldestFirst: true,
    async comments(page) {
      const { list, count } = await questions(page)
      return {
        list: listOf(list).map(({ comment, comment_list, ...question }) => ({ ...recordOf(question), reply: listOf(comment_list).map(recordOf), reply_total_count: comment })),
        count,
      }
    },
    replies: async (question, page) => (await answers(question.id, page)).map(recordOf),
    write: async content => [{ ...await say($http.post('/recruit/recruit-comment', { id, content }), content, async page => (await questions(page)).list ?? []), reply: [], reply_total_count: 0 }],
    answer: async ({ id, user_id: uid }, _, content) => [await say($http.post('/recruit/recruit-comment-reply', { id, content, uid }), content, page => answers(id, page))],
    remove: async (code, sid) => told(await $http.post(code === '1' ? '/recruit/recruit-comment-del' : '/recruit/recruit-comment-reply-del', { id: sid })),
    repliesBelongTo: 'author',
    step: Number(num),
    failures: { failure: '操作失败！', inDialog: 'refusals' },
    texts: { placeholder: '请输入提问内容', answering: '回复：', to: '回复', replies: count => `加载更多（${count}）` },
  }
}
