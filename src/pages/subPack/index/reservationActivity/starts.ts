import type { StartHour } from '@contract'

/** Each moment at which a booking can start, as the server writes it: `9:30`. */
export const startsOf = (hours: StartHour[]) => hours.flatMap(({ value, child }) => child.map(minute => `${value}:${minute.value}`))

/** For how many hours somebody can be booked from then on. */
export const longestFrom = (hours: StartHour[], start: string) => Number(hours.find(({ value }) => value === start.split(':')[0])?.hour) || 0

/** From today until the same day of the next month. Where that month is shorter, the rest runs on into the one after. */
export function bookableDays(today = new Date()): Date[] {
  const [year, month, date] = [today.getFullYear(), today.getMonth(), today.getDate()]
  const last = new Date(year, month + 1, date)
  const days: Date[] = []
  for (let day = new Date(year, month, date); day <= last; day = new Date(day.getFullYear(), day.getMonth(), day.getDate() + 1))
    days.push(day)
  return days
}
