/*
 * Shapes stored reviews and the comments on them into the records that get sent out. One path
 * gathers a venue's reviews, totals its labels and stars, and filters or orders the result; the
 * other shows a single review, briefly for a list or with paged comments for its own page. Both
 * views of a review share one base record, so likes and comment counts agree between them. The
 * tables are read afresh on each call and left unchanged.
 */
import type { ListedReview, ReviewComment, ReviewDetails, ReviewLabel, ReviewRecord, ReviewReply } from '../../../contract'
import type { Comment, Reply } from './comments'
import type { ProviderReview } from './providerReviews'
import { pageOf } from '../pages'
import { personOf } from '../people/people'
import { commentsOn } from './comments'
import { saidRecord } from './discussion'
import { providerReviews } from './providerReviews'
import { reviewLabels } from './reviewing'

const SIZE = 10
/** So many replies come with their comment. */
const FIRST = 2

/** By this its comments are known. */
export const reviewKey = ({ id }: Pick<ProviderReview, 'id'>) => `review ${id}`

/**
 * Divides by the length, so an empty list would give NaN; the caller has to check for that first.
 */
const average = (reviews: ProviderReview[]) => reviews.reduce((sum, { star }) => sum + star, 0) / reviews.length

/** What people say of a venue, and what that comes to. */
export function reviewsOfVenue(provider: string) {
  const all = providerReviews.filter(review => review.code === '1' && review.provider === provider)
  const label = (reviewLabels[1] ?? []).map((label): ReviewLabel => ({ ...label, total: all.filter(review => review.label.includes(label.id)).length }))
  // Labels nobody tapped drop out and the most tapped come first. Stars of 5, 4.5 and 4 average to
  // '4.5'; a venue without reviews gets '0'.
  return { all, label: label.filter(({ total }) => total).sort((a, b) => Number(b.total) - Number(a.total)), total_star: all.length ? average(all).toFixed(1) : '0' }
}

/** At first those that most people like; `type` '1' the newest, '2' those with pictures. */
export function sifted(reviews: ProviderReview[], { type, label }: { type?: string, label?: string }) {
  // A missing, empty or '0' label counts as no label, because Number of it is falsy. A video
  // counts as a picture for `type` '2'.
  const found = reviews.filter(review => (!Number(label) || review.label.includes(label!)) && (type !== '2' || review.pic.length + review.video.length > 0))
  // The sort works on the new array from filter, so the caller's list keeps its order. It is
  // stable: reviews with equally many likes stay as they came.
  return type === '1' ? found : found.sort((a, b) => b.likedBy.length - a.likedBy.length)
}

export function listedReview(review: ProviderReview, reader?: string): ListedReview {
  return { ...record(review, reader), comment_list: commentsOn(reviewKey(review)).slice(0, 1).map(commentRecord) }
}

export function reviewDetails(review: ProviderReview, page: string, reader?: string): ReviewDetails {
  const comments = commentsOn(reviewKey(review))
  // `count` is the number of pages, not of comments: 12 comments give 2.
  return { ...record(review, reader), comment_list: { list: pageOf(comments, { page, num: String(SIZE) }).map(commentRecord), count: Math.ceil(comments.length / SIZE) } }
}

/** People read them from the beginning. */
export const repliesTo = ({ replies }: Comment) => replies.toReversed().map(replyRecord)

function record(review: ProviderReview, reader = ''): ReviewRecord {
  const { id, from, content: text, at, star, pic, video, likedBy } = review
  return {
    ...saidRecord({ id, from, text, at }),
    star,
    pic: pic.map(path => ({ pic: path, pic_: path })),
    video,
    like: likedBy.length,
    is_like: likedBy.includes(reader) ? '1' : '0',
    comment: commentsOn(reviewKey(review)).length,
  }
}

/**
 * `more` holds the number of all replies, not of those left over: with 4 replies, 2 come along and
 * `more` is 4.
 */
const commentRecord = (comment: Comment): ReviewComment => ({ ...saidRecord(comment), reply: repliesTo(comment).slice(0, FIRST), more: comment.replies.length })

function replyRecord({ to, ...reply }: Reply): ReviewReply {
  const { user, ...record } = saidRecord(reply)
  return { ...record, user_name: user.name, u_id: to, u_name: personOf(to)?.name ?? '已注销' }
}
