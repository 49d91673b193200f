import type { MemberPlan } from '../../../contract'
import { badge } from '../../pictures/address'
import { table } from '../table'

/** Paying members of the app. */
const members = table(() => [{ user_id: '1003', until: later(Date.now(), 5) }])

/** When a membership ends; nothing for everybody else. */
export function memberUntil(user_id: string) {
  const until = members.find(member => member.user_id === user_id)?.until ?? 0
  return until > Date.now() ? until : undefined
}

/** Months count from the end of what is paid for already. */
export function prolong(user_id: string, months: number) {
  const until = later(memberUntil(user_id) ?? Date.now(), months)
  const member = members.find(member => member.user_id === user_id)
  if (member)
    member.until = until
  else
    members.push({ user_id, until })
}

/** The same day some months on, or the last one of a shorter month. */
function later(time: number, months: number) {
  const date = new Date(time)
  const day = date.getDate()
  date.setMonth(date.getMonth() + months)
  if (date.getDate() !== day)
    date.setDate(0)
  return date.getTime()
}

export const plans: [MemberPlan, ...MemberPlan[]] = [
  { id: 'zv_member_1', money: '38', money_time: 1, title: '1个月', money_str: '每天约1.27元' },
  { id: 'zv_member_3', money: '98', money_time: 3, title: '3个月', money_title: '最多人选', money_str: '每天约1.09元' },
  { id: 'zv_member_12', money: '298', money_time: 12, title: '12个月', money_title: '最划算', money_str: '每天约0.82元' },
]

export const rights = [
  { icon: badge('purple', 'eyes'), title: '谁看过我', info: '查看全部访客' },
  { icon: badge('pink', 'love-letter'), title: '无限匹配', info: '每天不限次数' },
  { icon: badge('blue', 'speech-balloon'), title: '自由私聊', info: '看到就能联系' },
]
