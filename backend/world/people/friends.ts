import { daysAgo, minutesAgo } from '../clock'
import { table } from '../table'
import { personOf } from './people'

/** Folders that people made for their friends; everybody has a default one besides, numbered 0. */
export const folders = table(() => [{ id: '31', owner: '1001', name: '球友' }])

interface Friendship { owner: string, friend: string, folder: string, remark: string }

/** Both sides of each friendship: everybody files and names friends in their own way. */
export const friends = table<Friendship>(() => [
  ...bothSides('1001', '1002', '31'),
  ...bothSides('1001', '1003'),
  ...bothSides('1001', '1004', '31'),
  ...bothSides('1001', '1005'),
  ...bothSides('1001', '1006'),
  ...bothSides('1001', '1007'),
  ...bothSides('1001', '1008', '31'),
  ...bothSides('1002', '1003'),
  ...bothSides('1002', '1009'),
  ...bothSides('1003', '1010'),
  ...bothSides('1004', '1006'),
])

function bothSides(one: string, other: string, folder = '0'): Friendship[] {
  return [{ owner: one, friend: other, folder, remark: '' }, { owner: other, friend: one, folder: '0', remark: '' }]
}

export const friendship = (owner: string, friend: string) => friends.find(row => row.owner === owner && row.friend === friend)

export function befriend(one: string, other: string, folder: string) {
  friends.push(...bothSides(one, other, folder))
}

export function unfriend(one: string, other: string) {
  const left = friends.filter(({ owner, friend }) => !(owner === one && friend === other) && !(owner === other && friend === one))
  friends.splice(0, friends.length, ...left)
}

/** What somebody asks of a person: to be friends, or to let them into a group or circle. */
export interface Request {
  id: string
  from: string
  to: string
  /** The group to join, or the folder that waits for the new friend. */
  group?: string
  circle?: string
  /** A circle that the person shall take over. */
  handsOver?: string
  folder?: string
  content: string
  remark: string
  /** What the person has paid already, as booked, and how many coins the owner gets for agreeing. */
  paid?: string
  coins?: number
  /** '0' open, '1' accepted, '2' refused, '3' too late. */
  reply: '0' | '1' | '2' | '3'
  read: boolean
  at: number
}

const friendRequest = '申请添加你为好友'

export const requests = table<Request>(() => [
  { id: '41', from: '1013', to: '1001', group: '299', content: '申请加入群[篮球约战]', remark: '', reply: '3', read: true, at: daysAgo(40, '11:20') },
  { id: '42', from: '1012', to: '1001', content: friendRequest, remark: '代购跑鞋，全场八折', reply: '2', read: true, at: daysAgo(16, '15:02') },
  { id: '43', from: '1008', to: '1001', content: friendRequest, remark: '一起打球呀', reply: '1', read: true, at: daysAgo(9, '19:31') },
  { id: '44', from: '1010', to: '1001', group: '301', content: '申请加入群[周末骑行小队]', remark: '公路车新手，能跟上25的速度', reply: '0', read: true, at: daysAgo(5, '12:40') },
  { id: '45', from: '1011', to: '1001', content: friendRequest, remark: '我是周三羽毛球夜场的周舟', reply: '0', read: false, at: daysAgo(4, '21:16') },
  { id: '46', from: '1013', to: '1002', content: friendRequest, remark: '篮球局的韩队，加一下方便约', reply: '0', read: false, at: minutesAgo(140) },
])

export const requestText = ({ from, content }: Request) => `${personOf(from)?.name}${content}`
