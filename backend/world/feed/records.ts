/*
 * Turns a stored post into what one reader gets: names and counts are looked up on each call, and
 * the flags for following and liking depend on the reader.
 */
import type { DynamicPost } from '../../../contract'
import type { FeedPost } from './feed'
import { ago } from '../clock'
import { commentsOn } from '../opinions/comments'
import { follows, personOf } from '../people/people'
import { applicationOf, venues } from '../providers/applications'
import { nameOfSource } from './feed'

/**
 * Goes one way: it says nothing about whether `to` follows back.
 */
export const isFollowed = (from: string, to: string) => follows.some(follow => follow.from === from && follow.to === to)

/**
 * The id has to belong to a known person, or taking the fields apart throws.
 */
export function face(id: string) {
  const { user_id, name, picture } = personOf(id)!
  return { user_id, name, picture }
}

/** A post as its reader sees it, for the feed and for profiles. */
export function postFor(post: FeedPost, reader = ''): DynamicPost {
  // `source_id` may name an activity, so `room_id` repeats it only for a circle.
  const { id, user_id, at, content, code, img, likedBy, gifts, source, source_id } = post
  return {
    id,
    ...face(user_id),
    sex: personOf(user_id)!.sex,
    is_venue: applicationOf(venues, user_id)?.passed ? '1' : '0',
    creation_time: ago(at),
    follow: isFollowed(reader, user_id) ? '1' : '0',
    content,
    code,
    img,
    imgI: img,
    source,
    source_id,
    source_name: nameOfSource(post),
    room_id: source === '2' ? source_id : '',
    give: likedBy.length,
    thumbs_up_me: likedBy.includes(reader) ? '1' : '0',
    comment_total_count: commentsOn(`feed ${id}`).length,
    gift_num: gifts,
  }
}
