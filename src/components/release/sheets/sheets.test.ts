/*
 * Checks the rules behind the sheets without showing any of them. Times and service hours are
 * tried in tables that pair an input with the exact words a person reads, an empty text standing
 * for no complaint. The file tests run `useFiles` in a Vue scope of their own and then look at
 * which deletions reached the test server. Requests and stored drafts outlast a single test, so
 * both are cleared before each file test.
 */
import type { ServiceHours } from '@contract'
import type { ReleaseTimes } from '../record'
import type { UploadListItem } from '@/components/media/uploads'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { effectScope, ref } from 'vue'
import { server } from '@/common/api/testing'
import { storage } from '@/phone/storage'
import { dropFiles, useFiles } from './files'
import { activityDays, checkServiceHours, checkTime, timeSummary } from './time'

// Vitest moves this above the imports, so code that imports the api gets the same module that
// `server` comes from, and its requests can be looked up there.
vi.mock('@/common/api/api', () => import('@/common/api/testing'))

const nothing: ReleaseTimes = { frequency: '', times: [], cycle: '', activity_day: [], hours: '', start_time: '', end_time: '', deadline: '' }
const once = { frequency: '0', times: ['2027-01-06 20:00', '2027-01-06 22:00'], deadline: '0' }
/**
 * The days are out of order: the summary below has to put Monday before Friday.
 */
const weekly = { frequency: '1', cycle: '2', activity_day: ['5', '1'], start_time: '19:00', end_time: '21:00', deadline: '6' }

/** What the person reads, or nothing. */
function told(job: () => void) {
  try {
    job()
    return ''
  }
  catch (error) {
    // The checks complain by throwing. An unexpected error ends up here too, and its text then
    // fails the row.
    return (error as Error).message
  }
}

// Only the first gap is reported, frequency before all else. A daily cycle needs no days, and '4'
// needs nothing but the deadline. Equal start and end times pass for a cycle.
it.each<[string, Partial<ReleaseTimes>]>([
  ['请选择时间', {}],
  ['请选择开始时间', { frequency: '0', deadline: '0' }],
  ['请选择结束时间', { ...once, times: once.times.slice(0, 1) }],
  ['开始时间不能大于结束时间', { ...once, times: [...once.times].reverse() }],
  ['请选择报名截止时间', { ...once, deadline: '' }],
  ['', once],
  ['请选择周期', { ...weekly, cycle: '' }],
  ['请选择每周日期', { ...weekly, activity_day: [] }],
  ['请选择每月日期', { ...weekly, cycle: '3', activity_day: [] }],
  ['请选择开始时间', { ...weekly, start_time: '' }],
  ['请选择结束时间', { ...weekly, end_time: '' }],
  ['时间段的结束时间不能在开始时间之前', { ...weekly, start_time: '9:00', end_time: '08:59' }],
  ['', { ...weekly, start_time: '09:00', end_time: '09:00' }],
  ['', { ...weekly, cycle: '1', activity_day: [] }],
  ['请选择开启时间', { frequency: '3', deadline: '0' }],
  ['请选择报名截止时间', { frequency: '4' }],
  ['', { frequency: '4', deadline: '0' }],
])('times: "%s"', (words, time) => {
  expect(told(() => checkTime({ ...nothing, ...time }))).toBe(words)
})

it.each<[string, Partial<ReleaseTimes>]>([
  ['', {}],
  ['单次 2027-01-06 20:00 - 2027-01-06 22:00', once],
  ['循环 每天', { ...weekly, cycle: '1' }],
  ['循环 每周 周一、周五', weekly],
  ['循环 每月 01号、15号', { ...weekly, cycle: '3', activity_day: ['15', '1'] }],
  ['循环', { frequency: '1' }],
  ['达到人数03小时后开启', { frequency: '3', hours: '3' }],
  ['待定', { frequency: '4' }],
])('row of the form: "%s"', (words, time) => {
  expect(timeSummary({ ...nothing, ...time })).toBe(words)
})

// 31 - 3 is 28, a day that every month has. With 31, February would roll over into March and the
// wrong month would be tested.
it('a monthly cycle has the days of this month', () => {
  const days = (month: number) => activityDays('3', new Date(2027, month - 1, 31 - 3)).at(-1)
  expect([days(1), days(2)]).toEqual([{ id: '31', type: '31' }, { id: '28', type: '28' }])
})

// A period with one empty end is incomplete, one without entries is simply not offered. If two are
// incomplete, the earlier is named.
it.each<[string, Partial<ServiceHours>]>([
  ['请至少设置一个时间', {}],
  ['请完善上午时间', { ServicePeriodMorning: ['', '12:00'], ServicePeriodEvening: ['19:00', ''] }],
  ['请完善晚上时间', { ServicePeriodMorning: ['08:00', '12:00'], ServicePeriodEvening: ['19:00', ''] }],
  ['', { ServicePeriodAfternoon: ['13:30', '18:30'] }],
])('service hours: "%s"', (words, hours) => {
  expect(told(() => checkServiceHours({ ServicePeriodMorning: [], ServicePeriodAfternoon: [], ServicePeriodEvening: [], ...hours }))).toBe(words)
})

describe('files on the server', () => {
  const file = (url: string, online = 0): UploadListItem => ({ url, path: `blob:${url}`, id: '', online })
  // Compares the whole list in order; without arguments it expects that nothing was deleted.
  const expectDeleted = (...urls: string[]) => expect(server.sentTo('/public/delete')).toEqual(urls.map(url => ({ url })))

  beforeEach(() => {
    server.reset()
    localStorage.clear()
  })

  /** A sheet that opens with `before`, where some files come and `after` stay. */
  function use(before: UploadListItem[], added: UploadListItem[], after: UploadListItem[], confirmed: boolean) {
    // Stands in for the sheet's component: `useFiles` registers its watcher and its clean-up with
    // the active scope.
    const scope = effectScope()
    const list = ref(before)
    const { settle } = scope.run(() => useFiles(() => list.value))!
    // Replaced again at once by the next line. `added` is noticed only because the watcher runs
    // synchronously; a batched one would see just the final list.
    list.value = [...before, ...added]
    list.value = after
    if (confirmed)
      settle()
    // Plays the closing of the sheet and runs the clean-up, which does nothing after `settle`.
    scope.stop()
  }

  const [stored, sent, added, kept] = [file('stored', 1), file('sent'), file('added'), file('kept')]

  // `stored` goes as well but is not deleted, being marked `online`. Closing drops only new
  // entries without a `url`, and all of these have one.
  it.each([
    ['confirmed: those that have gone', true, ['sent', 'added']],
    ['closed: none', false, []],
  ])('%s', (_, confirmed, gone) => {
    use([stored, sent], [added, kept], [kept], confirmed)
    expectDeleted(...gone)
  })

  it('none that a draft names', () => {
    // The key is found by its beginning, 'releaseIdeaParams'; the url must occur in the draft as a
    // whole quoted string.
    storage.set('releaseIdeaParams201', { title: '夜场', image_list: [sent] })
    dropFiles([sent, added])
    expectDeleted('added')
  })
})
