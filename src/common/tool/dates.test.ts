/*
 * Checks the date helpers against a clock that stands still, since the countdown and the age
 * depend on the present moment. Texts and expected results are all in local time, so the cases
 * hold in whatever time zone they run.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { formatCountTime, formatDate2, myAge, parserDate, timeDifference } from './dates'

/**
 * Months count from 0, so 5 is June. Hour, minute and second have one digit each, which shows
 * where a zero is put in front.
 */
const now = new Date(2024, 5, 7, 9, 5, 3)
beforeEach(() => vi.useFakeTimers({ now }))
afterEach(() => vi.useRealTimers())

it.each([
  [now, 'yyyy-MM-dd hh:mm', '2024-06-07 09:05'],
  [now.getTime(), 'yy-M-d h:m:s', '24-6-7 9:5:3'],
  ['2024-06-07 10:00', 'dd/MM hh:mm:ss', '07/06 10:00:00'],
  ['2024/06/07 10:00:09', 'hh:mm:ss', '10:00:09'],
  // A date alone means midnight here, not midnight in Greenwich.
  ['2024-06-07', 'yyyy-MM-dd hh:mm', '2024-06-07 00:00'],
  ['', 'yyyy-MM-dd', ''],
])('writes %s as %s', (date, pattern, text) => {
  expect(formatDate2(date, pattern)).toBe(text)
})

it('counts down and stops at zero', () => {
  const ahead = ((24 + 2) * 3600 + 3 * 60 + 4) * 1000
  // 26 hours are split into 1 day and 2 hours.
  expect(formatCountTime(now.getTime() + ahead).text).toBe('01天02小时03分钟04秒')
  expect(formatCountTime(now.getTime() - 1000)).toMatchObject({ d: '00', h: '00', m: '00', s: '00' })
})

describe('timeDifference', () => {
  it.each([
    ['2024-06-07 10:00', '2024-06-07 11:30', { showTime: '01: 30: 00', hours: '01', totalMinutes: 90 }],
    ['2024-06-07 10:00', '2024-06-11 10:00:09', { showTime: '96: 00: 09', hours: 96 }],
    [0, 100_000, { totalMinutes: 1.66, totalSecond: 100 }],
    ['2024-06-07 11:30', '2024-06-07 10:00', { hours: -2, totalHour: -1.5 }],
  ])('from %s to %s', (from, to, result) => {
    // Parts are rounded down, totals towards zero: minus 90 minutes gives -2 hours but a total of
    // -1.5, and 100 seconds give 1.66 minutes, not 1.67. Only parts from 0 to 9 become text; 96
    // stays a number.
    expect(timeDifference(from, to)).toMatchObject(result)
  })
})

it('names the day', () => {
  expect(parserDate('2024-06-09 10:00')).toEqual({ year: 2024, month: '06', day: 9, week: '星期日' })
  expect(parserDate('')).toBeUndefined()
})

it.each([
  ['2000-06-07', [24, 0, 0]],
  ['2000-06-08', [23, 11, 29]],
  ['2000-12-01', [23, 6, 6]],
])('tells the age of somebody born on %s', (birth, age) => {
  // A birthday that comes tomorrow leaves the days at -1: a month is taken back and June's 30 days
  // are added, which gives 29, and the months then borrow from the years.
  expect(myAge(birth)).toEqual(age)
})
