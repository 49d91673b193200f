import { minutesAgo } from './clock'
import { table } from './table'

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
  ...bothSides('1003', '1010'),
])

function bothSides(one: string, other: string, folder = '0'): Friendship[] {
  return [{ owner: one, friend: other, folder, remark: '' }, { owner: other, friend: one, folder: '0', remark: '' }]
}

export const friendship = (owner: string, friend: string) => friends.find(row => row.owner === owner && row.friend === friend)

export function befriend(one: string, other: string, folder: string) {
  if (!friendship(one, other))
    friends.push(...bothSides(one, other, folder))
}

/** What somebody asks of a person: to be friends, or to let them into a group. */
export interface Request {
  id: string
  from: string
  to: string
  /** The group to join, or the folder that waits for the new friend. */
  group?: string
  folder?: string
  content: string
  remark: string
  /** '0' open, '1' accepted, '2' refused. */
  reply: '0' | '1' | '2'
  read: boolean
  at: number
}

export const requests = table<Request>(() => [
  { id: '42', from: '1008', to: '1001', content: '申请添加你为好友', remark: '一起打球呀', reply: '1', read: true, at: minutesAgo(3 * 1440) },
  { id: '43', from: '1011', to: '1001', content: '申请添加你为好友', remark: '我是周三羽毛球夜场的周舟', reply: '0', read: false, at: minutesAgo(50) },
])
