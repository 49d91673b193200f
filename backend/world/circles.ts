/*
 * Keeps the circles and finds those that somebody belongs to, by scanning the current members on
 * each call.
 */
import type { Circle } from '../../contract'
import { badge } from '../pictures/address'
import { table } from './table'

export interface CircleOfPeople extends Circle {
  /** The first one leads it. */
  members: string[]
}

/**
 * Don't sort the members: in circle 202 the leader 1003 stands before 1001, and ordering by id
 * would hand over the lead.
 */
export const circles = table<CircleOfPeople>(() => [
  { id: '201', name: '周三羽毛球夜场', picture: badge('teal', 'badminton'), members: ['1001', '1002', '1004', '1008', '1011'] },
  { id: '202', name: '西湖晨跑团', picture: badge('orange', 'running-shoe'), members: ['1003', '1001', '1005', '1009', '1012'] },
  { id: '203', name: '周末露营搭子', picture: badge('green', 'camping'), members: ['1007', '1001', '1005', '1006', '1010'] },
  { id: '204', name: '环湖骑行', picture: badge('blue', 'bicycle'), members: ['1004', '1002', '1009', '1013'] },
  { id: '205', name: '下班瑜伽一小时', picture: badge('pink', 'lotus'), members: ['1010', '1003', '1006', '1012'] },
  { id: '206', name: '滨江篮球局', picture: badge('slate', 'basketball'), members: ['1013', '1002', '1007', '1011'] },
])

/**
 * Leaders are members too and so are found; no match gives an empty array.
 */
export const circlesOf = (user_id: string) => circles.filter(circle => circle.members.includes(user_id))
