import type { Circle } from './circle'

/** Something that a circle can publish again. */
export interface CycleItem {
  id: string | number
  label_id: string | number
  file?: string
  title?: string
  content?: string
  /** How many pictures; absent for one. */
  count?: number | string
}

/** '0' what can still be chosen, '1' what takes part. */
export type CycleList = '0' | '1'

/** How the income from one kind of sale is split, in percent. The server may keep more with it: an entry goes back whole. */
export interface ShareEntry {
  title: string
  sys: number | string
  circle_leader: number | string
  member: number | string
  /** The most that the owner may take. */
  max: number | string
}

export interface ShareMember {
  user_id: string
  name: string
  picture: string
  /** The member's split in a line. */
  text: string
  ration: ShareEntry[]
}

/** Somebody wants to lead circles of a city. */
export interface LeaderApplication {
  age: string
  edu: string
  city: string
  circle_id: string[]
  circle_str: string
  resources: string
  scheme: string
  reward: string
  /** The least pay in cash. */
  floors: string
  tel: string
}

/** What happened in a circle between two days. */
export interface CircleStats extends Pick<Circle, 'id' | 'name'> {
  /** Names. */
  admin?: string
  master?: string
  /** In yuan. */
  income: string | number
  newUsers: string | number
  activeUsers: string | number
  messages: string | number
  posts: string | number
  views: string | number
  comments: string | number
  likes: string | number
}

/** Content that somebody can earn with; `code` is its kind. */
export interface EarningWay { id: string, code: string }

export interface CircleEarningEndpoints {
  'GET /circle/content-cycle': {
    params: { get: '1', content_cycle: CycleList, page: number, num: string, label_id: string, room_id: string, cycle_time: string }
    data: { list?: CycleItem[], cycle_time?: string | number }
  }
  /** `value` joins the cycle ('0') or leaves it ('1'). */
  'POST /circle/content-cycle': {
    params: { content_cycle: CycleList, cycle_time: string, room_id: string, value: { id: number, label_id: number }[] }
    data: ''
  }

  'GET /circle/sharing-ration': { params: { room_id: string }, data: { list?: ShareEntry[] } }
  'GET /circle/sharing-ration-member': { params: { room_id: string, search: string, page: number, num: string }, data: { list?: ShareMember[] } }
  'POST /circle/sharing-ration-submit': { params: { room_id: string, value: ShareEntry[] }, data: '' }
  'POST /circle/sharing-ration-member-submit': { params: { room_id: string, user_id: string, value: ShareEntry[] }, data: { text: string } }

  /** `code` '1': the ground of the leader application; '2': the ways to earn, and the content behind the first of them; '3' only notes that somebody asked customer service about them. */
  'GET /home/get-img': { params: { code: '1' | '2' | '3' }, data: { url: string, list?: EarningWay[] } }
  'POST /circle/circle-leader-enroll': { params: { params: LeaderApplication }, data: '' }

  /** Days as "yyyy-mm-dd", both included. */
  'GET /home/circle-data': { params: { start_time: string, end_time: string, tab: 1, page: number, num: number }, data: { list?: CircleStats[] } }
}
