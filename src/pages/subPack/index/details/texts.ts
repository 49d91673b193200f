import type { Recruit } from '@contract'
import { toCents } from '@contract/money'
import { parserDate } from '@/common/tool/dates'

/** What it costs each of them. */
export const priceOf = ({ money }: Partial<Recruit>) => toCents(money) > 0 ? `￥${money} 元/人` : '免费'

/** The time of day as the server wrote it. */
const clockOf = (text: string) => text.split(' ')[1] ?? ''

/** 06-7 14:00, and nothing for no date. */
export function shortTime(text = ''): string {
  const date = parserDate(text)
  return date ? `${date.month}-${date.day} ${clockOf(text)}` : ''
}

/** 06-7 星期五 14:00 ~ 06-7 18:00 */
export function spanOf({ start_time, end_time }: Pick<Recruit, 'start_time' | 'end_time'>): string {
  const start = parserDate(start_time)
  if (!start)
    return ''
  return `${start.month}-${start.day} ${start.week} ${clockOf(start_time)}${end_time ? ` ~ ${shortTime(end_time)}` : ''}`
}
