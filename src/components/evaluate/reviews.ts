/*
 * Brings reviews of coaches and venues, with their comments and replies, into the shape that lists
 * and threads draw. `reviewOf`, `commentOf` and `replyOf` each convert one level, the upper ones
 * calling the next. `reviewComments` adds the requests for a thread, and passes on the review that
 * arrives with each page of comments.
 */
import type { ListedReview, ReviewComment, ReviewReply, SaidRecord } from '@contract'
import type { Appraisal } from './appraisal'
import type { CommentSource } from '@/components/comments/thread'
import { $http } from '@/common/api/api'
import { listOf } from '@/common/tool/data'
import { ownRecord, recordOf } from '@/components/comments/said'
import { pageUrl } from '@/phone/address'
import { pages } from '@/phone/pages'
import { useThingsStore } from '@/store/modules/things'

export const openReview = ({ id }: { id: string }) => pages.open(pageUrl('/pages/subPack/comment/details', { id }))

/** What somebody says of a coach or a venue. Its like and its count are the same wherever it shows. */
export function reviewOf({ pic, video, comment, comment_list, ...review }: ListedReview): Appraisal {
  // Goes through the store, which is what keeps the like and the count alike in all places.
  // Pictures come before videos, and `url` takes the `pic_` of a picture while `pic` becomes
  // `full`.
  return useThingsStore().review({
    ...recordOf(review),
    media: [...listOf(pic).map(({ pic: full, pic_: url }) => ({ code: '1' as const, url, full })), ...listOf(video).map(url => ({ code: '2' as const, url }))],
    reply_total_count: comment,
    reply: listOf(comment_list).map(commentOf),
  })
}

/**
 * The server's `more` becomes the total that `moreOf` compares with the replies at hand: with
 * `more` 4 and one reply here, the button says 4.
 */
const commentOf = ({ reply, more, ...comment }: ReviewComment) => ({ ...recordOf(comment), reply: listOf(reply).map(replyOf), reply_total_count: more })

/** Replies come without a face. */
const saidBy = ({ user_name: name, ...reply }: ReviewReply): SaidRecord => ({ ...reply, user: { name, picture: '' } })
/**
 * `user_name` is who speaks, `u_name` who is answered.
 */
const replyOf = (reply: ReviewReply) => ({ ...recordOf(saidBy(reply)), name_: reply.u_name })

/** What people say to a review, which comes along: `shown` hears of it each time, `counted` of one more or less. */
export function reviewComments(id: string, { shown, counted }: { shown: (review: Appraisal) => void, counted: (more: 1 | -1) => void }): CommentSource {
  // One answer holds both the review and a page of its comments, so `comments` and `latest` share
  // it.
  const page = async (page: number) => (await $http.get('/coach/appraise-details', { id, page })).data
  const replies = async (comment: string) => (await $http.get('/coach/comment-reply-all', { id: comment })).data

  return {
    oldestFirst: 'replies',
    // The comments are taken off before `reviewOf`, so the review is shown without answers of its
    // own and the thread draws them. Without a `comment_list` the list is empty and the count
    // undefined.
    async comments(at) {
      const { comment_list, ...review } = await page(at)
      const list = listOf(comment_list?.list)
      shown(reviewOf(review))
      return { list: list.map(commentOf), count: comment_list?.count }
    },
    // All replies come at once, which fits the endless `step` below.
    replies: async comment => (await replies(comment.id)).map(replyOf),
    // Code '0' writes and '1' removes, at the same address. A new comment starts with no replies
    // and a total of 0, so it offers nothing to load.
    write: async content => [{ ...ownRecord((await $http.post('/coach/appraise-comment', { id, content, code: '0' })).data, content), reply: [], reply_total_count: 0 }],
    // The empty picture matches replies from the server, and `name_` is set here from the person
    // answered.
    answer: async (comment, { user_id, name }, content) => [{
      ...ownRecord((await $http.post('/coach/comment-reply', { id: comment.id, user_id, content, code: '0' })).data, content),
      picture: '',
      name_: name,
    }],
    // With a comment these are its replies, without one the first page of comments.
    latest: async comment => comment ? (await replies(comment.id)).map(replyOf) : listOf((await page(1)).comment_list?.list).map(commentOf),
    // The `code` passed in tells a comment ('1') from a reply and chooses the address; the '1' in
    // the body is the order to remove.
    remove: (code, sid) => $http.post(code === '1' ? '/coach/appraise-comment' : '/coach/comment-reply', { id: sid, code: '1' }),
    counted,
    repliesBelongTo: 'author',
    keepsTarget: true,
    step: Infinity,
    failures: { failure: '操作失败', inDialog: 'others' },
    texts: { placeholder: '请输入', answering: '回复：', to: '回复', remove: '是否确认删除该评论？', replies: count => `加载更多（${count}）` },
  }
}
