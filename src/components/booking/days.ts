import { formatDate2 } from '@/common/tool/dates'

export interface Day {
  /** `2027-01-08` */
  value: string
  name: string
  date: string
  isOver: boolean
}

const midnight = (date: Date) => new Date(date.getFullYear(), date.getMonth(), date.getDate()).getTime()

/** A day as people choose it: 今天, 01月08号. */
export function dayOf(date: Date, unit: '号' | '日' = '号', today = new Date()): Day {
  const ahead = Math.round((midnight(date) - midnight(today)) / 86_400_000)
  return {
    value: formatDate2(date, 'yyyy-MM-dd'),
    name: ['今天', '明天'][ahead] ?? `周${'日一二三四五六'[date.getDay()]}`,
    date: formatDate2(date, `MM月dd${unit}`),
    isOver: ahead < 0,
  }
}

/** `month` months after this one; on the 31st, too, the next one is the next one. */
export const monthAfter = (month: number, today = new Date()) => new Date(today.getFullYear(), today.getMonth() + month, 1)

export function daysOf(month: Date, today = new Date()): Day[] {
  const count = new Date(month.getFullYear(), month.getMonth() + 1, 0).getDate()
  return Array.from({ length: count }, (_, index) => dayOf(new Date(month.getFullYear(), month.getMonth(), index + 1), '号', today))
}
