/*
 * Checks that a missing start empties the whole span, while a missing end only drops the part
 * after the tilde.
 */
import { expect, it } from 'vitest'
import { shortTime, spanOf } from './texts'

it('says when a recruit takes place', () => {
  const start_time = '2024-03-05 14:00'
  expect([
    spanOf({ start_time, end_time: '2024-03-05 18:00' }),
    spanOf({ start_time, end_time: '' }),
    spanOf({ start_time: '', end_time: start_time }),
    shortTime(undefined),
  ]).toEqual(['03-5 星期二 14:00 ~ 03-5 18:00', '03-5 星期二 14:00', '', ''])
})
