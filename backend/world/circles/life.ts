/*
 * Logs joins, entries, views and likes with their times, and turns them into a circle's figures
 * for a span of time. remember appends a deed and forget takes one back, while figuresOf joins the
 * log with messages, contents, comments and the ledger, which keep their own times. Members,
 * viewers and fans known only as a number have no deeds, so cameBetween spreads them evenly up to
 * the moment held in begun.
 */
import type { Content } from '../content/content'
import type { CircleOfPeople } from './circles'
import { messageKind } from '../../../contract/chat/messages'
import { messages } from '../chat/chats'
import { daysAgo } from '../clock'
import { contents, keyOf } from '../content/contents'
import { earnedBy } from '../money/ledger'
import { comments } from '../opinions/comments'
import { onReset, table } from '../table'
import { circles } from './circles'

/** What people do in circles and what no other table tells the time of. */
interface Deed {
  what: 'join' | 'enter' | 'view' | 'like'
  circle: string
  user_id: string
  /** What was seen or liked. */
  post: string
  at: number
}

/** Circles of the world's beginning are a year old. */
const YEAR = 365

/**
 * The first member joined a year ago, the others nine days apart: index 1 came 11 days ago, index
 * 2 came 20. Likes take the time of the content itself, so the log isn't sorted by time.
 */
const deeds = table<Deed>(() => [
  ...circles.flatMap(({ id, members }) => members.map((user_id, index) => ({ what: 'join' as const, circle: id, user_id, post: '', at: daysAgo(index ? 2 + index * 9 : YEAR, '12:00') }))),
  ...contents.flatMap(({ id, room_id, likedBy, at }) => likedBy.map(user_id => ({ what: 'like' as const, circle: room_id, user_id, post: id, at }))),
])

export function remember(what: Deed['what'], circle: string, user_id: string, post = '') {
  deeds.push({ what, circle, user_id, post, at: Date.now() })
}

export function forget(what: Deed['what'], circle: string, user_id: string, post = '') {
  // Only the latest match goes; an earlier equal deed stays in the log. Without a match nothing
  // changes.
  const index = deeds.findLastIndex(deed => deed.what === what && deed.circle === circle && deed.user_id === user_id && deed.post === post)
  if (index >= 0)
    deeds.splice(index, 1)
}

export const joinedSince = (circle: string, from: number) => deeds.filter(({ what, circle: other, at }) => what === 'join' && other === circle && at >= from).map(({ user_id }) => user_id)

/**
 * The content's own number is the base, and views remembered since are added to it.
 */
export const viewsOf = ({ id, views }: Content) => views + deeds.filter(({ what, post }) => what === 'view' && post === id).length

let begun = Date.now()
onReset(() => begun = Date.now())

/** People of whom only the number is known came one by one until the world began. */
function cameBetween(count: number, since: number, from: number, to: number) {
  // The share of count that has come by a moment, held between none and all of it. With 100 people
  // over 10 days, day 5 gives 50 and day 7 gives 70, so the span between them gets 20. Subtracting
  // rounded totals lets adjoining spans add up exactly. The inner Math.max prevents a division by
  // zero.
  const until = (time: number) => Math.floor(count * Math.min(1, Math.max(0, (time - since) / Math.max(1, begun - since))))
  return until(to) - until(from)
}

/** A circle's figures from one moment until before another. */
export function figuresOf({ id, crowd }: CircleOfPeople, from: number, to: number) {
  // The end is excluded, so a deed on the border of two spans counts once.
  const within = ({ at }: { at: number }) => at >= from && at < to
  const done = deeds.filter(deed => deed.circle === id && within(deed))
  const count = (what: Deed['what']) => done.filter(deed => deed.what === what).length
  const said = messages.filter(message => message.type === 'room' && message.to === id && message.status !== messageKind.revoked && within(message))
  // Not limited to the span: older posts still gather views, likes and comments within it.
  const own = contents.filter(content => content.room_id === id)
  const published = own.filter(within)
  const subjects = new Set(own.map(keyOf))
  // Replies count like comments, each by its own time, so a new reply under an old comment is
  // included.
  const replies = comments.filter(({ on }) => subjects.has(on)).flatMap(comment => [comment, ...comment.replies])
  const strangers = (number: 'views' | 'fans') => own.reduce((sum, content) => sum + cameBetween(content[number], content.at, from, to), 0)
  return {
    income: earnedBy(id, from, to),
    newUsers: count('join') + cameBetween(crowd, daysAgo(YEAR, '0:00'), from, to),
    activeUsers: new Set([...done.filter(({ what }) => what !== 'join'), ...published, ...said.map(({ from }) => ({ user_id: from }))].map(({ user_id }) => user_id)).size,
    messages: said.length,
    posts: published.length,
    views: count('view') + strangers('views'),
    comments: replies.filter(within).length,
    likes: count('like') + strangers('fans'),
  }
}
