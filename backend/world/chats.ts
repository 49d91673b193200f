import type { ChatType, EntryType } from '../../contract'
import { circles } from './circles'
import { minutesAgo } from './clock'
import { friendship } from './friends'
import { feedbackGroups, groups, services } from './groups'
import { people } from './people'
import { table } from './table'

export interface Message {
  id: string
  type: ChatType
  from: string
  /** A person, or the group, circle or service that it was sent in. */
  to: string
  message: string
  /** Kind of message: '0' is text. */
  status: string
  bz: string
  quote: string
  SignUrl: string
  /** People mentioned. */
  unite_id: string[]
  at: number
}

/** One row of somebody's conversation list. */
export interface Entry {
  owner: string
  type: EntryType
  id: string
  message: string
  message_count: number
  top: boolean
  mentioned: boolean
  at: number
  /** The list's order: a new message or a pin raises the row. */
  raised: number
  /** Messages up to this time are gone for the owner. */
  cleared?: number
  background?: string
}

export const messages = table<Message>(() => [
  said('system', '901', '1001', 3 * 1440, '欢迎来到Zolvan！完善资料后，附近的圈子和搭子会更快找到你。'),
  said('friend', '1004', '1001', 2 * 1440, '见到你很高兴，下次一起打球'),
  said('friend', '1005', '1001', 2 * 1440 - 90, '半马训练计划我整理好了，晚点发你'),
  said('room', '1007', '203', 1440 + 30, '帐篷我带两顶，谁有炉子'),
  said('friend', '1001', '1006', 1440, '好呀，那我先把场地订了'),
  said('group', '1005', '302', 190, '今天12公里，配速5分40，腿还在'),
  said('room', '1012', '202', 150, '明早六点半，断桥集合face[赞]'),
  said('server', '1013', '801', 130, '新版的活动地图上线了，欢迎大家试试'),
  said('friend', '1003', '1001', 110, '这周的课改到周六下午可以吗'),
  said('group', '1009', '301', 75, '路线发群文件了，全程42公里'),
  said('friend', '1002', '1001', 66, '明天早上一起骑车吗？'),
  said('friend', '1001', '1002', 64, '可以！几点，在哪集合'),
  said('friend', '1002', '1001', 63, '七点，断桥东侧停车场'),
  said('room', '1002', '201', 2, '今晚八点老地方，还差两个人'),
])

export const entries = table<Entry>(() => {
  const rows: Entry[] = []
  messages.forEach(message => enter(message, rows))
  raise(rows, '1001', 'message_box', '1', '周舟申请添加你为好友', minutesAgo(50)).message_count = 1
  // 小林 has read some of it.
  const unread = new Map([['201', 3], ['1002', 2], ['1003', 1], ['203', 1], ['1', 1]])
  for (const row of rows.filter(row => row.owner === '1001'))
    row.message_count = unread.get(row.id) ?? 0
  return rows
})

function said(type: ChatType, from: string, to: string, minutes: number, message: string): Message {
  return { id: `m${minutes}`, type, from, to, message, status: '0', bz: '', quote: '', SignUrl: '', unite_id: [], at: minutesAgo(minutes) }
}

/** The same conversation has another id for each side of a talk between two. */
export function chatOf({ from, to }: Message, reader: string) {
  return to === reader ? from : to
}

/** Everybody who takes part in a conversation, as one of them names it. */
export function membersOf(type: ChatType, id: string, user: string): string[] {
  switch (type) {
    case 'friend': return people.some(person => person.user_id === id) ? [user, id] : []
    case 'system': return services.some(service => service.id === id) ? [user] : []
    case 'group': return groups.find(group => group.id === id)?.members ?? []
    case 'room': return circles.find(circle => circle.id === id)?.members ?? []
    case 'server': return feedbackGroups.filter(group => group.id === id).flatMap(({ asking, answering }) => [...asking, ...answering])
  }
}

/** Name and picture of a conversation for its reader. */
export function portrait(type: EntryType, id: string, reader: string) {
  const found = type === 'message_box'
    ? { name: '验证消息', picture: 'badge/pink/bell.png' }
    : type === 'friend'
      ? people.find(person => person.user_id === id)
      : { group: groups, room: circles, server: feedbackGroups, system: services }[type].find(chat => chat.id === id)
  return { name: found?.name ?? '', picture: found?.picture ?? '', friend_remark: friendship(reader, id)?.remark ?? '' }
}

/** Puts a message into the lists of everybody who reads it. */
export function enter(message: Message, rows = entries) {
  const fromService = services.some(service => service.id === message.from)
  for (const reader of fromService ? [message.to] : membersOf(message.type, message.to, message.from)) {
    const row = raise(rows, reader, message.type, chatOf(message, reader), message.message, message.at)
    if (reader !== message.from)
      row.message_count++
    row.mentioned ||= message.unite_id.includes(reader)
  }
}

/** Brings a conversation up in somebody's list, or into it. */
export function raise(rows: Entry[], owner: string, type: EntryType, id: string, message: string, at = Date.now()) {
  let row = rows.find(row => row.owner === owner && row.type === type && row.id === id)
  if (!row) {
    row = { owner, type, id, message, message_count: 0, top: false, mentioned: false, at, raised: at }
    rows.push(row)
  }
  return Object.assign(row, { message, at, raised: at })
}

/** Somebody's conversations, the pinned ones first. */
export function entriesOf(owner: string) {
  return entries
    .filter(row => row.owner === owner)
    .sort((a, b) => Number(b.top) - Number(a.top) || b.raised - a.raised)
}
