/** A date, milliseconds, or text like `2024-06-07 10:00:00`, which means local time. */
export type DateInput = Date | number | string

export function readDate(input: DateInput): Date {
  if (typeof input !== 'string')
    return new Date(input)
  // Engines disagree about such texts, so they never get to see one.
  const [year = Number.NaN, month = Number.NaN, day = 1, hour = 0, minute = 0, second = 0] = (input.match(/\d+/g) ?? []).map(Number)
  return new Date(year, month - 1, day, hour, minute, second)
}

export function padLeftZero(value: number | string): string {
  const text = String(value)
  return text.length === 1 ? `0${text}` : text
}

/** Fills `yyyy`, `MM`, `dd`, `hh` (0 to 23), `mm` and `ss`; a single letter gives no leading zero. */
export function formatDate2(date: DateInput, pattern: string): string {
  const at = readDate(date)
  if (Number.isNaN(at.getTime()))
    return ''
  const parts = { M: at.getMonth() + 1, d: at.getDate(), h: at.getHours(), m: at.getMinutes(), s: at.getSeconds() }
  return Object.entries(parts).reduce(
    (text, [letter, value]) => text.replace(new RegExp(`${letter}+`), run => run.length > 1 ? padLeftZero(value) : String(value)),
    pattern.replace(/y+/, run => String(at.getFullYear()).slice(-run.length)),
  )
}

/** The time left until a moment; all parts read `00` once it has passed. */
export function formatCountTime(target: DateInput) {
  const left = Math.max(0, readDate(target).getTime() - Date.now()) || 0
  const [d, h, m, s] = [left / 86_400_000, left / 3_600_000 % 24, left / 60_000 % 60, left / 1000 % 60]
    .map(part => padLeftZero(Math.floor(part)))
  return { d, h, m, s, text: `${d}天${h}小时${m}分钟${s}秒` }
}

/** How far a recording is: "1:05". */
export const playTime = (seconds: number): string => `${Math.floor(seconds / 60)}:${padLeftZero(Math.floor(seconds % 60))}`

/** From one moment to another. Negative when the second one is earlier. */
export function timeDifference(from: DateInput, to: DateInput) {
  const difference = readDate(to).getTime() - readDate(from).getTime()
  const twoDigits = (value: number) => value >= 0 && value < 10 ? `0${value}` : value
  const hours = twoDigits(Math.floor(difference / 3_600_000))
  const minutes = twoDigits(Math.floor(difference % 3_600_000 / 60_000))
  const seconds = twoDigits(Math.floor(difference % 60_000 / 1000))
  const total = (unit: number) => Math.trunc(difference * 100 / unit) / 100
  return {
    showTime: [hours, minutes, seconds].join(': '),
    hours,
    minutes,
    seconds,
    totalHour: total(3_600_000),
    totalMinutes: total(60_000),
    totalSecond: total(1000),
  }
}

export function parserDate(date?: DateInput | null) {
  if (!date)
    return undefined
  const at = readDate(date)
  return {
    year: at.getFullYear(),
    month: padLeftZero(at.getMonth() + 1),
    day: at.getDate(),
    week: `星期${'日一二三四五六'[at.getDay()]}`,
  }
}

/** Years, months and days since a birth date like `1990-06-07`. */
export function myAge(birth?: string | null): [years: number, months: number, days: number] | undefined {
  if (!birth)
    return undefined
  const today = new Date()
  const born = readDate(birth)
  let years = today.getFullYear() - born.getFullYear()
  let months = today.getMonth() - born.getMonth()
  let days = today.getDate() - born.getDate()
  if (days < 0) {
    months--
    days += new Date(today.getFullYear(), today.getMonth() + 1, 0).getDate()
  }
  if (months < 0) {
    years--
    months += 12
  }
  return [years, months, days]
}
