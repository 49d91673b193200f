import { serviceSays } from '../companion'
import { tip } from './circleTips'
import { personOf } from './people'
import { reviewSeeds } from './reviewSeeds'
import { nextId, table } from './table'

interface Booked {
  /** What was booked: whoever thinks again says something else of it. */
  order: string
  /** As what: '0' a coach, '1' a venue. One person can be both. */
  code: '0' | '1'
  provider: string
  /** Who had booked. */
  from: string
}

interface Said {
  /** 1 to 5, in halves. */
  star: number
  content: string
  /** Ids of labels. */
  label: string[]
  pic: string[]
  video: string[]
}

/** What somebody says of a coach or a venue. */
export interface ProviderReview extends Booked, Said { id: string, at: number, likedBy: string[] }

/** The newest first. */
export const providerReviews = table<ProviderReview>(reviewSeeds)

/** Keeps what somebody says of their order. Coaches hear of it: no page of theirs lists it. */
export function reviewProvider(booked: Booked, said: Said): ProviderReview {
  const { order, code, provider, from } = booked
  const known = providerReviews.find(review => review.order === order && review.code === code && review.from === from)
  if (known)
    return Object.assign(known, said)
  const review = { ...booked, ...said, id: nextId(providerReviews), at: Date.now(), likedBy: [] }
  providerReviews.unshift(review)
  if (code === '0')
    serviceSays(provider, { message: `${personOf(from)?.name ?? '学员'}评价了您的课程`, ...tip([['查看评价', 'subPack/comment/details', `&id=${review.id}`]]) })
  return review
}
