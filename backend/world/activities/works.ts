/*
 * Keeps the works sent to contests, with their likes, and decides whether a contest still takes
 * more. A new work passes through `contest`, which wants an online contest that is not over,
 * before its files are checked and it is stored. `workRecord` turns a stored work into what one
 * reader sees, and `likeWork` changes the likes it counts.
 */
import type { ContestWork, MediaEntry } from '../../../contract'
import type { Content } from '../content/content'
import { isContest } from '../../../contract'
import { refuse } from '../../handler'
import { clip, photo } from '../circles/circles'
import { ago, minutesAgo } from '../clock'
import { seeded } from '../content/contents'
import { filesFrom } from '../content/form'
import { endOf } from '../content/time'
import { commentsOn } from '../opinions/comments'
import { personOf } from '../people/people'
import { nextId, table } from '../table'
import { activityOf } from './applications'

/** What somebody has sent to a contest. `fans` are likes of people whom this world does not know. */
interface Work { id: string, activity: Content, user_id: string, at: number, files: MediaEntry[], likedBy: string[], fans: number, gifts: number }

export const works = table<Work>(() => {
  const activity = seeded('夜跑手机摄影赛')
  const sent: [user_id: string, minutes: number, ...files: MediaEntry[]][] = [
    ['1012', 95, photo('city-lights'), photo('river-run')],
    ['1005', 260, photo('city-marathon')],
    ['1008', 610, clip('city-lights'), photo('running-track'), photo('cherry-blossom')],
  ]
  // `fans` and `gifts` are matched to the works by position, so a work added above needs a number
  // in both lists.
  return sent.map(([user_id, minutes, ...files], index) => ({ id: String(index + 1), activity, user_id, at: minutesAgo(minutes), files, likedBy: [], fans: [12, 0, 31][index]!, gifts: [2, 0, 5][index]! }))
})

/**
 * Compares the activity objects themselves, so a copy with the same id finds no works.
 */
export const worksOf = (activity: Content) => works.filter(work => work.activity === activity)

/** The server's words stand where nobody has said or liked anything yet. */
export function workRecord({ id, user_id, at, files, likedBy, fans, gifts }: Work, reader: string): ContestWork {
  const { name = '已注销', picture = '' } = personOf(user_id) ?? {}
  // The sum is taken before `||`: 1 like and 12 fans show 13, while 0 and 0 show the word instead.
  return {
    id,
    user_id,
    name,
    picture,
    creation_time: ago(at),
    file: files,
    is_like: likedBy.includes(reader) ? '1' : '0',
    like_num: likedBy.length + fans || '喜欢',
    comment_num: commentsOn(`-1 ${id}`).length || '评论',
    gift_num: gifts,
  }
}

/** Their organisers have closed them before their time, or they had none. */
const closed = table<Content>(() => [])
export const close = (activity: Content) => void closed.push(activity)
/**
 * Over as soon as either holds: closed by hand, or past its end.
 */
export const isOver = (activity: Content) => closed.includes(activity) || endOf(activity) <= Date.now()

/** A contest that still takes works. */
export function contest(id: string): Content {
  const activity = activityOf(id)
  if (!isContest(activity))
    refuse(2001, '该活动不是线上比赛')
  return isOver(activity) ? refuse(2001, '比赛已结束') : activity
}

/**
 * Nine files still pass; the tenth is refused.
 */
const MOST = 9

export function sendWork(id: string, user_id: string, ...joined: string[]) {
  const activity = contest(id)
  const files = filesFrom(...joined)
  if (!files.length)
    refuse(2001, '请上传图片或视频')
  if (files.length > MOST)
    refuse(2001, `图片与视频最多可上传数量${MOST}`)
  // Only the first file's address is compared, within one person's works for this contest. The
  // check for no files has to come before it, since `files[0]` is read here.
  if (works.some(work => work.activity === activity && work.user_id === user_id && work.files[0]!.url === files[0]!.url))
    refuse(2001, '作品已上传，请勿重复提交')
  // Goes in front, so the newest work comes first, as in the seeded ones.
  works.unshift({ id: nextId(works), activity, user_id, at: Date.now(), files, likedBy: [], fans: 0, gifts: 0 })
}

export function likeWork(id: string, user_id: string) {
  const work = works.find(work => work.id === id) ?? refuse(2001, '作品不存在或已删除')
  // One call serves both ways: a second like by the same person takes the first one back.
  work.likedBy = work.likedBy.includes(user_id) ? work.likedBy.filter(liker => liker !== user_id) : [...work.likedBy, user_id]
}
