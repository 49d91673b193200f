/*
 * Holds all comments with their replies in one table, whatever they are about, and starts it with
 * generated talks. `talkOn` works without chance, so the same seed gives the same speakers, texts
 * and ids; only the times follow the clock. New entries take their ids from `nextCommentId`.
 */
import { minutesAgo } from '../clock'
import { recruitTalk } from '../recruits/seeds'
import { table } from '../table'
import { reviewTalk } from './reviewSeeds'

interface Said { id: string, from: string, text: string, at: number }

/** `to`: who is answered. */
export interface Reply extends Said { to: string }

/** `on`: the kind and id of what it is about; posts of the feed are of the kind 'feed'. */
export interface Comment extends Said { on: string, replies: Reply[] }

const words = [
  '这条路我也骑过，最后一段确实顺风',
  '下次带上我face[呲牙]',
  '照片拍得真好',
  '几点集合呀？',
  '看完立刻想出门face[强]',
  '新手跟得上吗',
  '辛苦组织的人face[鼓掌]',
  '我在第三张里，只露了半个头盔',
  '周末天气好的话再来一次',
  '装备求链接',
]
const answers = ['可以的，放心来', '哈哈哈哈face[偷笑]', '周日九点，老地方', '私信你啦', '等你face[握手]']

/** The first number of a talk decides who speaks and what is said. */
function talkOn(on: string, count: number, seed: number, repliesToFirst = 1): Comment[] {
  // Gives ids from 1002 to 1013. Steps of 5 around 12 people meet everyone before repeating, so
  // neighbours differ: seed 71 starts with 1013, then 1006.
  const person = (index: number) => String(1002 + (seed + index * 5) % 12)
  return Array.from({ length: count }, (_, index) => {
    const from = person(index)
    // Later entries are older, 4, 15, 26 minutes and so on, which keeps the newest first.
    const at = minutesAgo(4 + index * 11)
    // Besides the first comment, those at index 2, 6, 10 and so on get two replies. The first
    // reply answers the comment's author, each further one the speaker before.
    const replies = index === 0 ? repliesToFirst : index % 4 === 2 ? 2 : 0
    return {
      id: `${seed}${String(index).padStart(2, '0')}`,
      on,
      from,
      text: words[(seed + index) % words.length]!,
      at,
      replies: Array.from({ length: replies }, (_, reply) => ({
        id: `${seed}${String(index).padStart(2, '0')}${String(reply).padStart(2, '0')}`,
        from: person(index + reply + 1),
        to: reply ? person(index + reply) : from,
        text: answers[(seed + reply) % answers.length]!,
        at: at + 30_000,
      })),
    }
  })
}

/** The newest first. */
export const comments = table<Comment>(() => [
  ...talkOn('feed 7014', 24, 71, 12),
  ...talkOn('feed 7013', 5, 72),
  ...talkOn('feed 7012', 4, 73),
  ...talkOn('feed 7010', 3, 74),
  ...talkOn('feed 7009', 1, 75, 0),
  ...talkOn('12 5001', 26, 76, 12),
  ...talkOn('12 5009', 3, 77),
  ...talkOn('1 5035', 6, 78),
  ...talkOn('4 5006', 9, 79),
  ...talkOn('7 5050', 2, 80),
  ...recruitTalk(),
  ...reviewTalk(),
])

export const commentsOn = (on: string) => comments.filter(comment => comment.on === on)
/**
 * Starts above the ids that `talkOn` builds from seeds 71 to 80, such as '7100' for a comment and
 * '710000' for its reply.
 */
let latest = 900_000
export const nextCommentId = () => String(++latest)
