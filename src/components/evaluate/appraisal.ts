import type { MediaEntry, ReplyRecord } from '@contract'

/** What somebody says, with those answers that are here; `reply_total_count` counts them all. */
export interface Said extends Omit<ReplyRecord, 'name_'> {
  /** Who is answered. */
  name_?: string
  reply?: Said[]
  reply_total_count?: number | string
}

/** A review, or a question. */
export interface Appraisal extends Said {
  /** Of five. */
  star?: number | string
  media?: MediaEntry[]
  like?: number | string
  /** '1': the reader likes it. */
  is_like?: string
}

/** So many answers there are, while some of them have still to be asked for. */
export function moreOf({ reply = [], reply_total_count = 0 }: Said): number {
  const all = Number(reply_total_count)
  return all > 1 && reply.length < all ? all : 0
}
