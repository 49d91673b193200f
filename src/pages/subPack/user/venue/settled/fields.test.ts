/*
 * Checks that stored opening hours are shown properly and written back; the third column stands
 * where the written text differs from the stored one.
 */
import { expect, it } from 'vitest'
import { hoursText, readHours, writeHours } from './fields'

/**
 * Shown days follow this order, whatever the stored one.
 */
const week = ['周一', '周二', '周六']

it.each([
  ['周六,周一+09:00-22:00', '周一,周六 09:00 22:00'],
  ['周二+全天', '周二 全天'],
  ['+全天', '全天'],
  ['周二+09:00', '周二 09:00', '周二+09:00-'],
  ['', '', '+-'],
])('opening hours "%s" say "%s" and are sent as they came', (stored, shown, sent = stored) => {
  const hours = readHours(stored)
  expect([hoursText(hours, week), writeHours(hours, '全天')]).toEqual([shown, sent])
})
