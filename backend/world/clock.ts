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

const midnight = () => new Date().setHours(0, 0, 0, 0)

/** A day that is over: 昨天, 星期二, 3月8日. */
function pastDay(time: number) {
  const days = Math.round((midnight() - new Date(time).setHours(0, 0, 0, 0)) / 86_400_000)
  return days === 1 ? '昨天' : days < 7 ? `星期${weekday(time)}` : dateText(time)
}

/** A time as lists show it: 刚刚, 9:32, 昨天, 星期二, 3月8日. */
export function listTime(time: number) {
  if (Date.now() - time < 60_000)
    return '刚刚'
  return time >= midnight() ? clockTime(time) : pastDay(time)
}

/** A time as it stands between messages: 21:06, 昨天 21:06, 3月8日 21:06. */
export const talkTime = (time: number) => time >= midnight() ? clockTime(time) : `${pastDay(time)} ${clockTime(time)}`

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
  return time >= midnight() ? `${Math.floor(minutes / 60)}小时前` : talkTime(time)
}

/** 2027-01-06 20:00, as forms send a time. */
export function stamp(time: number) {
  const date = new Date(time)
  const [month, day, hours, minutes] = [date.getMonth() + 1, date.getDate(), date.getHours(), date.getMinutes()].map(part => String(part).padStart(2, '0'))
  return `${date.getFullYear()}-${month}-${day} ${hours}:${minutes}`
}

/** Full years since a day like 2000-07-18; '' without one. */
export function yearsSince(day = '') {
  const today = stamp(Date.now())
  return day && String(Number(today.slice(0, 4)) - Number(day.slice(0, 4)) - Number(today.slice(5, 10) < day.slice(5)))
}
