import type { Said } from './reviewing'
import { serviceSays } from '../../delivery'
import { personOf } from '../people/people'
import { nextId, table } from '../table'
import { tip } from '../tip'
import { reviewSeeds } from './reviewSeeds'

interface Booked {
  /** What was booked: whoever thinks again says something else of it. */
  order: string
  title: string
  /** As what: '0' a coach, '1' a venue. One person can be both. */
  code: '0' | '1'
  provider: string
  /** Who had booked. */
  from: string
}

/** What somebody says of a coach or a venue. */
export interface ProviderReview extends Omit<Booked, 'title'>, Said { id: string, at: number, likedBy: string[] }

/** The newest first. */
export const providerReviews = table<ProviderReview>(reviewSeeds)

/** Keeps what somebody says of their order. The provider hears of it, with the way there: coaches have no page that lists it. */
export function reviewProvider({ title, ...booked }: Booked, said: Said): ProviderReview {
  const { order, code, provider, from } = booked
  const known = providerReviews.find(review => review.order === order && review.code === code && review.from === from)
  const review = Object.assign(known ?? { ...booked, id: nextId(providerReviews), at: Date.now(), likedBy: [] }, said)
  if (!known)
    providerReviews.unshift(review)
  const message = `${personOf(from)?.name ?? '客人'}评价了「${title}」：${said.star}星，${said.content}`
  serviceSays(provider, { message, ...tip([['查看评价', 'subPack/comment/details', `&id=${review.id}`]]) })
  return review
}
