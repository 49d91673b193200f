import type { RecruitAnswer } from '@contract'
import type { CommentSource } from './thread'
import { $http } from '@/common/api/api'
import { useUserStore } from '@/store/modules/user'
import { told } from './ideas'

const num = '10'

const recordOf = ({ user, content: review, ...said }: RecruitAnswer) => ({ ...said, ...user, name_: '', review })

/** The server only gives its number. */
function written(id: string, content: string) {
  const { user_id = '', name = '', picture = '' } = useUserStore().userInfo
  return recordOf({ id, user_id, user: { name, picture }, content, creation_time: '刚刚' })
}

/** What people ask about a recruit. */
export function recruitQuestions(id: string): CommentSource {
  return {
    oldestFirst: true,
    async comments(page) {
      const { data: { list = [], count } } = await $http.get('/recruit/recruit-comment-list', { id, page, num })
      return {
        list: list.map(({ comment, comment_list = [], ...question }) => ({ ...recordOf(question), reply: comment_list.map(recordOf), reply_total_count: comment })),
        count,
      }
    },
    replies: async (question, page) => ((await $http.get('/recruit/recruit-comment-reply-list', { id: question.id, page, num })).data.list ?? []).map(recordOf),
    write: async content => [{ ...written(told(await $http.post('/recruit/recruit-comment', { id, content })), content), reply: [], reply_total_count: 0 }],
    answer: async ({ id, user_id: uid }, _, content) => [written(told(await $http.post('/recruit/recruit-comment-reply', { id, content, uid })), content)],
    remove: async (code, sid) => told(await $http.post(code === '1' ? '/recruit/recruit-comment-del' : '/recruit/recruit-comment-reply-del', { id: sid })),
    repliesBelongTo: 'author',
    step: Number(num),
    failures: { failure: '操作失败！', inDialog: 'refusals' },
    texts: { placeholder: '请输入提问内容', answering: '回复：', to: '回复', replies: count => `加载更多（${count}）` },
  }
}
