export const minutesAgo = (minutes: number) => Date.now() - minutes * 60_000

/** A time of day, some days ago: `daysAgo(1, '20:15')`. */
export function daysAgo(days: number, time: string) {
  const date = new Date()
  return timeOn(date.setDate(date.getDate() - days), time)
}

/** A time of day, on the day of some moment. */
export function timeOn(day: number | Date, time: string) {
  const [hours = 0, minutes = 0] = time.split(':').map(Number)
  return new Date(day).setHours(hours, minutes, 0, 0)
}

/** 9:32 */
export function clockTime(time: number) {
  const date = new Date(time)
  return `${date.getHours()}:${String(date.getMinutes()).padStart(2, '0')}`
}

/** 日 to 六. */
export const weekday = (time: number) => '日一二三四五六'[new Date(time).getDay()]!

/** 1月8日 */
export function dateText(time: number) {
  const date = new Date(time)
  return `${date.getMonth() + 1}月${date.getDate()}日`
}

/** A time as lists show it: 刚刚, 9:32, 昨天, 星期二, 3月8日. */
export function listTime(time: number) {
  const days = Math.round((new Date().setHours(0, 0, 0, 0) - new Date(time).setHours(0, 0, 0, 0)) / 86_400_000)
  if (Date.now() - time < 60_000)
    return '刚刚'
  if (days === 0)
    return clockTime(time)
  if (days === 1)
    return '昨天'
  return days < 7 ? `星期${weekday(time)}` : dateText(time)
}

/** A time as it stands between messages: 21:06, 昨天 21:06, 3月8日 21:06. */
export function talkTime(time: number) {
  const today = new Date().setHours(0, 0, 0, 0)
  return time >= today ? clockTime(time) : `${listTime(time)} ${clockTime(time)}`
}

/** 1月8日 21:06, for what is still to come. */
export const dateTime = (time: number) => `${dateText(time)} ${clockTime(time)}`

/** 1月8日 周五 14:00, which means the same on every day. */
export const timeText = (time: number) => `${dateText(time)} 周${weekday(time)} ${clockTime(time)}`

/** A time as people say it: 刚刚, 10分钟前, 2小时前, 昨天 21:06. */
export function ago(time: number) {
  const minutes = Math.floor((Date.now() - time) / 60_000)
  if (minutes < 1)
    return '刚刚'
  if (minutes < 60)
    return `${minutes}分钟前`
  return time >= new Date().setHours(0, 0, 0, 0) ? `${Math.floor(minutes / 60)}小时前` : talkTime(time)
}

/** 2027-01-06 20:00, as forms send a time. */
export function stamp(time: number) {
  const date = new Date(time)
  const [month, day, hours, minutes] = [date.getMonth() + 1, date.getDate(), date.getHours(), date.getMinutes()].map(part => String(part).padStart(2, '0'))
  return `${date.getFullYear()}-${month}-${day} ${hours}:${minutes}`
}

/** A time to come as people say it: 今天 19:00, 周六 14:00, 1月8日 21:06. */
export function soon(time: number) {
  const days = Math.round((new Date(time).setHours(0, 0, 0, 0) - new Date().setHours(0, 0, 0, 0)) / 86_400_000)
  if (days < 0 || days > 6)
    return dateTime(time)
  return `${['今天', '明天'][days] ?? `周${weekday(time)}`} ${clockTime(time)}`
}
