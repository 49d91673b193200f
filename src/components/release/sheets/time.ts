/*
 * Describes in one line when something takes place, and checks the settings behind it. The
 * frequency decides which fields count: '0' reads times, '1' the cycle with its days, '3' the
 * hours. The summary finds day names through activityDays, so ids chosen for one cycle mean
 * nothing under another. Checks run in order and the first that fails picks the message, so a
 * value is known to be there before it is compared.
 */
import type { Choice, ServiceHours } from '@contract'
import type { ReleaseTimes } from '../record'
import { padLeftZero } from '@/common/tool/dates'
import { check } from '@/common/useAction'
import { cycles } from './choices'

const weekdays = ['周一', '周二', '周三', '周四', '周五', '周六', '周日']

/** The days of a weekly or a monthly cycle. */
export function activityDays(cycle: string, today = new Date()): Choice[] {
  if (cycle === '2')
    return weekdays.map((type, index) => ({ id: String(index + 1), type }))
  // Day 0 of the next month is the last day of this one: for February 2027 it is new Date(2027, 2,
  // 0), hence 28. Other cycles get no days.
  const days = cycle === '3' ? new Date(today.getFullYear(), today.getMonth() + 1, 0).getDate() : 0
  return Array.from({ length: days }, (_, index) => ({ id: String(index + 1), type: padLeftZero(index + 1) }))
}

/** One line for the form's row. */
export function timeSummary({ frequency, times, cycle, activity_day, hours }: ReleaseTimes, today?: Date): string {
  const unit = cycle === '3' ? '号' : ''
  // Names follow the calendar, not the order of choosing: with cycle '2', ['3', '1'] gives 周一、周三.
  // A day that the month lacks drops out.
  const days = activityDays(cycle, today).filter(({ id }) => activity_day.includes(id)).map(({ type }) => type + unit).join('、')
  const rhythm = cycles.find(({ id }) => id === cycle)?.type
  const summaries: Record<string, string> = {
    0: `单次 ${times.join(' - ')}`,
    1: ['循环', rhythm, days].filter(Boolean).join(' '),
    3: `达到人数${padLeftZero(hours)}小时后开启`,
    4: '待定',
  }
  return summaries[frequency] ?? ''
}

/** Hours may come without their leading zero. */
export const isBefore = (time: string, other: string) => time.padStart(5, '0') < other.padStart(5, '0')

/** Ends the action while something is missing or contradicts itself. */
export function checkTime({ frequency, times: [start, end], cycle, activity_day, hours, start_time, end_time, deadline }: ReleaseTimes) {
  check(frequency, '请选择时间')
  if (frequency === '0') {
    check(start, '请选择开始时间')
    check(end, '请选择结束时间')
    check(start <= end, '开始时间不能大于结束时间')
  }
  if (frequency === '1') {
    check(cycle, '请选择周期')
    check(cycle !== '2' || activity_day.length, '请选择每周日期')
    check(cycle !== '3' || activity_day.length, '请选择每月日期')
    check(start_time, '请选择开始时间')
    check(end_time, '请选择结束时间')
    // Equal times pass. Without the padding in isBefore, '9:00' would sort after '10:00' as plain
    // text.
    check(!isBefore(end_time, start_time), '时间段的结束时间不能在开始时间之前')
  }
  check(frequency !== '3' || hours, '请选择开启时间')
  check(deadline, '请选择报名截止时间')
}

interface Part { name: string, list: keyof ServiceHours, /** Hours that can be chosen, and where the wheels begin. */ start: [from: number, to: number, first: string], end: [from: number, to: number, first: string] }

export const partsOfDay: Part[] = [
  { name: '上午', list: 'ServicePeriodMorning', start: [8, 10, '08:00'], end: [11, 12, '12:00'] },
  { name: '下午', list: 'ServicePeriodAfternoon', start: [13, 15, '13:30'], end: [16, 18, '18:30'] },
  { name: '晚上', list: 'ServicePeriodEvening', start: [19, 20, '19:00'], end: [21, 23, '23:00'] },
]

export function checkServiceHours(hours: ServiceHours) {
  check(partsOfDay.some(({ list }) => hours[list].some(Boolean)), '请至少设置一个时间')
  for (const { name, list } of partsOfDay) {
    const [start, end] = hours[list]
    // Both set or both empty passes, so a part of the day may be left out but not half given.
    check(!start === !end, `请完善${name}时间`)
  }
}
