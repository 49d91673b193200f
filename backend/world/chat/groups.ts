import { badge } from '../../pictures/address'
import { table } from '../table'

export interface Group {
  id: string
  name: string
  picture: string
  /** The owner stands first. */
  members: string[]
  administrators: string[]
  /** '1': the owner decides who joins. */
  verification: string
  /** What its members do together, by kind and id. */
  activity?: string
}

export const groups = table<Group>(() => [
  { id: '301', name: '周末骑行小队', picture: badge('blue', 'bicycle'), members: ['1001', '1002', '1005', '1009'], administrators: ['1002'], verification: '1' },
  { id: '302', name: '半马备赛群', picture: badge('orange', 'running-shoe'), members: ['1003', '1001', '1005', '1012', '1006'], administrators: ['1005'], verification: '1' },
  { id: '303', name: '滨江乒乓球友', picture: badge('purple', 'ping-pong'), members: ['1007', '1010', '1013'], administrators: [], verification: '0' },
  { id: '304', name: '夜骑西湖', picture: badge('slate', 'crescent-moon'), members: ['1002', '1009', '1013'], administrators: [], verification: '0' },
])

/** Groups in which users tell the makers of the app what they think. */
export const feedbackGroups = [
  { id: '801', name: '产品体验官', picture: badge('teal', 'speech-balloon'), asking: ['1001', '1004', '1009'], answering: ['1013'] },
]

/** Accounts of the app itself; the first one is customer service. */
export const services = [
  { id: '901', name: 'Zolvan客服', picture: badge('teal', 'waving-hand') },
  { id: '902', name: '活动小助手', picture: badge('yellow', 'bell') },
] as const
