/*
 * Serves recruits: details, applications, questions with their replies, and reviews. Questions
 * live in the shared comment store under the subject 'recruit ' plus the id, so writing and
 * reading must use the same prefix. Lists come newest first and are reversed into a copy before
 * paging, which puts the oldest on the first page.
 */
import type { RecruitEndpoints } from '../../contract'
import type { Handlers } from '../handler'
import { refuse, reply } from '../handler'
import { comments, commentsOn } from '../world/opinions/comments'
import { answer, remove, saidRecord, write } from '../world/opinions/discussion'
import { pageOf } from '../world/pages'
import { apply, outingOf, outings, recruitRecord, review } from '../world/recruits/recruits'

/**
 * Caps the replies shown under a question and turns totals into page counts, so count is right
 * only while pageOf cuts pages of this size.
 */
const SIZE = 10
/** Here people read from the beginning. */
const inOrder = <T>(newestFirst: T[]) => newestFirst.toReversed()

export const recruits: Handlers<keyof RecruitEndpoints> = {
  'GET /recruit/get-recruit-type': () => ['骑行', '跑步', '徒步', '水上运动', '球类'].map((name, index) => ({ id: String(index + 1), name })),
  'GET /recruit/recruit-detail': ({ params }) => recruitRecord(outingOf(params.id)),
  'GET /recruit/recruit-share-view': ({ params }) => recruitRecord(outings.find(({ token }) => token === params.token) ?? refuse(2001, '该分享已失效')),
  'POST /recruit/recruit-apply': ({ user, params }) => {
    apply(user, params)
    return ''
  },

  'GET /recruit/recruit-comment-list': ({ params }) => {
    // The count below is in pages: 23 questions give ceil(23 / 10) = 3. In each row comment is the
    // full number of replies, while comment_list holds only the ten oldest.
    const all = commentsOn(`recruit ${params.id}`)
    return {
      list: pageOf(inOrder(all), params).map(question => ({ ...saidRecord(question), comment: question.replies.length, comment_list: inOrder(question.replies).slice(0, SIZE).map(saidRecord) })),
      count: Math.ceil(all.length / SIZE),
    }
  },
  'GET /recruit/recruit-comment-reply-list': ({ params }) => {
    const { replies } = comments.find(({ id }) => id === params.id) ?? refuse(2001, '该提问已删除')
    return { list: pageOf(inOrder(replies), params).map(saidRecord) }
  },
  'POST /recruit/recruit-comment': ({ user, params }) => reply(200, write(user, `recruit ${outingOf(params.id).id}`, params.content).id, '提问成功'),
  'POST /recruit/recruit-comment-reply': ({ user, params }) => reply(200, answer(user, { ...params, user_id: params.uid }, 'recruit ').id, '回复成功'),
  'POST /recruit/recruit-comment-del': ({ user, params }) => {
    // Code '1' removes a question; the reply route below passes '2' to the same function.
    remove(user, { code: '1', sid: params.id })
    return reply(200, '', '删除成功')
  },
  'POST /recruit/recruit-comment-reply-del': ({ user, params }) => {
    remove(user, { code: '2', sid: params.id })
    return reply(200, '', '删除成功')
  },

  'POST /recruit/recruit-appraise': ({ user, params }) => {
    review(user, params)
    return reply(200, '', '评价成功')
  },
}
