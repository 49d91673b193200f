import { expect, it } from 'vitest'
import { formatDate2 } from '@/common/tool/dates'
import { bookableDays } from './starts'

it.each([
  ['2027-03-08', '2027-04-08'],
  // Where the next month is shorter, the days that are left run on.
  ['2027-01-31', '2027-03-03'],
  ['2028-01-31', '2028-03-02'],
  ['2027-12-15', '2028-01-15'],
])('from %s on people book until %s', (today, last) => {
  const days = bookableDays(new Date(`${today}T18:30`)).map(day => formatDate2(day, 'yyyy-MM-dd'))
  expect([days[0], days.at(-1)]).toEqual([today, last])
})
