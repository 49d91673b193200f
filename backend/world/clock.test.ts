/*
 * Freezes the clock just after midnight to check the borders of days and years.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { talkTime, yearsSince } from './clock'

afterEach(() => vi.useRealTimers())

it('a day begins at midnight', () => {
  vi.useFakeTimers({ now: new Date(2027, 0, 8, 0, 0, 20) })
  // Forty seconds earlier is 23:59:40.
  expect(talkTime(Date.now() - 40_000)).toBe('昨天 23:59')
  // The birthday itself completes the year.
  expect(['2009-01-07', '2009-01-08', '2009-01-09'].map(yearsSince)).toEqual(['18', '18', '17'])
})
