import type { Content } from './content'
import { timeOn, timeText } from '../clock'

const moment = ({ frequency }: Content, time = '') => frequency === '0' ? Date.parse(time.replace(' ', 'T')) : Number.POSITIVE_INFINITY

/** Both lie ahead for ever where no time is fixed. */
export const startOf = (content: Content) => moment(content, content.start_time)
export const endOf = (content: Content) => moment(content, content.end_time)

/** When it takes place next, seen from some moment: what repeats has a new date each time. */
export function dateAfter(content: Content, moment: number): { start: number, end: number } {
  const { frequency, cycle = '', days, start_time = '', end_time = '' } = content
  if (frequency !== '1')
    return { start: startOf(content), end: endOf(content) }
  const today = new Date(moment)
  const starts = Array.from({ length: 366 }, (_, day) => timeOn(new Date(today.getFullYear(), today.getMonth(), today.getDate() + day), start_time))
  const isDay = { 2: (date: Date) => days.includes(String(date.getDay() || 7)), 3: (date: Date) => days.includes(String(date.getDate())) }[cycle] ?? (() => true)
  const start = starts.find(start => start > moment && isDay(new Date(start))) ?? Number.POSITIVE_INFINITY
  const end = timeOn(start, end_time)
  return { start, end: end > start ? end : end + 86_400_000 }
}

/** Whole days: the last one counts to its end. */
export function takesPlace(activity: Content, from = '', to = '') {
  const start = startOf(activity)
  return !from || !to || !Number.isFinite(start) || (start >= Date.parse(`${from}T00:00`) && start <= Date.parse(`${to}T23:59`))
}

/** When it takes place, in words. */
export function timeOf({ frequency, start_time = '', end_time = '', cycle = '', days }: Content): string {
  switch (frequency) {
    case '0': return timeText(Date.parse(start_time.replace(' ', 'T')))
    case '1': return `${rhythmOf(cycle, days)} ${start_time}-${end_time}`
    case '3': return `人满后${cycle}小时`
    default: return frequency ? '时间待定' : ''
  }
}

function rhythmOf(cycle: string, days: string[]) {
  switch (cycle) {
    case '2': return `每周${days.map(day => '一二三四五六日'[Number(day) - 1]).join('、')}`
    case '3': return `每月${days.join('、')}日`
    default: return '每天'
  }
}
