/*
 * Keeps the posts of the feed in one table, newest first, and adds to it. Each seed row comes from
 * `post`, which lays partial posts such as those of `likes`, `video` or `circle` over its
 * defaults, and gets its id once the whole list stands. `publish` puts a new post in front, so the
 * order rests on where rows are inserted, not on sorting by `at`.
 */
import { cover, film } from '../../pictures/address'
import { circleOf } from '../circles/circles'
import { daysAgo, minutesAgo } from '../clock'
import { contents } from '../content/contents'
import { nextId, table } from '../table'

/**
 * Likes are kept as user ids, so both their number and whether a reader is among them can be told
 * from `likedBy`; of gifts only the count is kept.
 */
export interface FeedPost {
  id: string
  user_id: string
  at: number
  content: string
  /** '1' pictures, '2' a video. */
  code: string
  img: string[]
  likedBy: string[]
  gifts: number
  /** '1' an activity, '2' a circle. */
  source: string
  source_id: string
  /** Only its author sees it. */
  secret: boolean
}

type More = Partial<FeedPost>

/**
 * Throws while the seed is built if no content bears exactly this title, so a title changed there
 * has to change here too.
 */
const activity = (title: string): More => ({ source: '1', source_id: contents.find(post => post.title === title)!.id })
const circle = (source_id: string): More => ({ source: '2', source_id })
/**
 * Replaces the pictures as a whole, which is why the video posts pass no names of covers.
 */
const video = (name: string): More => ({ code: '2', img: [film(name)] })
/** So many people like it. */
const likes = (count: number): More => ({ likedBy: Array.from({ length: count }, (_, index) => String(1013 - index)) })

/** Names of covers are the pictures of a post. */
function post(user_id: string, at: number, content: string, pictures: string, ...more: More[]): Omit<FeedPost, 'id'> {
  // Later parts win, as `Object.assign` copies from left to right. Splitting an empty string still
  // yields one empty name, which `filter(Boolean)` drops before `cover` could make an address of
  // it.
  return Object.assign({ user_id, at, content, code: '1', img: pictures.split(' ').filter(Boolean).map(cover), likedBy: [], gifts: 0, source: '', source_id: '', secret: false }, ...more)
}

/** The newest first. */
export const feed = table<FeedPost>(() => [
  post('1004', minutesAgo(10), '环湖 42 公里，全员到齐face[鼓掌]最后一段顺风，像被人推着走。', 'lakeside-cycling road-cycling picnic mountain-hike', likes(12), circle('204'), { gifts: 6 }),
  post('1002', minutesAgo(64), '半场三缺一，谁来？', 'street-basketball', likes(5), { gifts: 1 }),
  post('1009', minutesAgo(150), '日落前最后一圈，水面只有桨的声音。', '', video('kayak'), likes(9), circle('209')),
  post('1003', minutesAgo(220), '很多人问我，每周只有一个晚上能打球，怎么练才有进步？我的答案一直没变：前二十分钟只练步伐，不碰球；中间一小时打对抗，输了也不换搭档；最后十分钟，把今天输掉的那一分慢慢重做一遍face[机智]再好的拍子也救不了一双懒脚face[机智]\n\n坚持八周，再回来告诉我。', '', likes(11)),
  post('1008', minutesAgo(300), '周六的双打交流赛还有两个位置，输了我请咖啡face[咖啡]', 'shuttlecock coffee-after-training', likes(4), activity('周六双打交流赛')),
  post('1001', daysAgo(1, '22:06'), '三个小时，一身汗，一筒球只剩两只。', 'badminton-hall shuttlecock coffee-after-training', likes(3), circle('201')),
  post('1001', daysAgo(1, '12:30'), '体重记录：又回来了半斤，不许告诉别人。', '', { secret: true }),
  post('1012', daysAgo(1, '7:12'), '花开了，今天跑慢一点。', 'cherry-blossom', likes(8)),
  post('1007', daysAgo(2, '21:40'), '周末露营，九张图讲完。', 'forest-tent night-camp picnic fishing-at-dawn kayak tea-field dog-walk snowy-summit river-run', likes(7), { gifts: 2 }),
  post('1005', daysAgo(2, '19:02'), '登顶那一下，手还在抖。', '', video('climbing-wall'), likes(6)),
  post('1010', daysAgo(3, '20:15'), '肩颈放松face[合十]', 'yoga-window gym-weights', likes(2)),
  post('1006', daysAgo(4, '23:20'), '输的人洗杯子，我洗了一晚上。', 'board-game-night', likes(1)),
  post('1013', daysAgo(5, '18:00'), '雪季最后一滑。', 'skiing snowy-summit mountain-hike', likes(5)),
  post('1011', daysAgo(6, '17:20'), '网球第一课：先学会捡球。', 'tennis-court'),
].map((post, index) => ({ ...post, id: String(7014 - index) })))

/** A new post stands first. */
export function publish(post: Pick<FeedPost, 'user_id' | 'content' | 'code' | 'img'> & Partial<FeedPost>): string {
  const id = nextId(feed)
  // What the caller gives wins over the defaults, even a field that is there but undefined. `id`
  // stands last so that none handed in replaces the new one.
  feed.unshift({ at: Date.now(), likedBy: [], gifts: 0, source: '', source_id: '', secret: false, ...post, id })
  return id
}

/**
 * Whatever is not from a circle is looked for among the contents; a source that cannot be found
 * gives an empty name.
 */
export function nameOfSource({ source, source_id }: FeedPost) {
  return source === '2' ? circleOf(source_id)?.name ?? '' : contents.find(({ id }) => id === source_id)?.title ?? ''
}

/** What coaches file their posts under. */
export const noteTags = table(() => [{ id: '1', owner: '1003', name: '步伐' }, { id: '2', owner: '1003', name: '学员' }])
