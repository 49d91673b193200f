/*
 * Checks the activity form on its way from the server, through the rules, and back. Stored
 * activities go through `readActivity` and `activityRequest` and must come out unchanged; a
 * complete form is then spoiled one change at a time to see which words `rulesOf` gives. The last
 * test reads the line that `cycleText` makes. All of it runs on a fixed clock.
 */
import type { StoredActivity } from '@contract'
import type { ActivityForm } from './form'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { cycleText } from './choices'
import { activityRequest, newActivity, readActivity } from './form'
import { rulesOf } from './rules'

// Months count from 0, so this is noon on 3 February 2027. The three-hour rule and the days of the
// month below depend on it.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2027, 1, 3, 12, 0) }))
afterEach(() => void vi.useRealTimers())

const place = { province: '浙江省', city: '杭州市', area: '滨江区', address: '滨江体育馆', lat: '30.2', lng: '120.2' }
const texts = { title: '周六双打', content: '', type: '1', ...place, number: '8', sex: '1', deadline: '3', cycle: '2', note: '备注', payment_method: '4', money: '25', money_code: '1', per_capita_consumption: '0', bonus: '5', bonus_code: '1' }
const once = { ...texts, frequency: '0', start_time: '2027-02-06 19:30', end_time: '2027-02-06 21:30' }
const cover = ['cover/badminton-hall.mp4', 'a.png', 'b.mp4']

// The rows hold what a request would write, such as `money` '0' where no fee is collected;
// otherwise the way back could not equal them.
it.each<[string, StoredActivity]>([
  ['once, with the pictures and films of its circle', once],
  ['weekly', { ...texts, frequency: '1', start_time: '08:00', end_time: '10:00', activity_day: '1,3' }],
  ['everybody pays for themselves', { ...once, payment_method: '1', money: '0', per_capita_consumption: '80' }],
  ['shared', { ...once, payment_method: '3', money: '0', per_capita_consumption: '60.50' }],
])('what was stored is sent again: %s', (_, stored) => {
  const form = readActivity({ ...stored, cover, arr_img: ['c.png', 'd.png'] })
  expect(activityRequest(form, { id: '7' })).toEqual({ ...stored, cover: cover.join(','), arr_img: 'c.png,d.png', code: '2', id: '7' })
})

it('takes activities as circles leave them', () => {
  // An unknown rhythm turns into a single activity without times, and null into an empty text, but
  // the number '0' is a value and stays.
  const form = readActivity({ title: '夜跑', frequency: '3', cycle: '2', number: '0', address: '待定', type: null, cover: ['a.png'] })
  expect(form).toMatchObject({ frequency: '0', cycle: '1', times: [], number: '0', address: '待定', type: '', sex: '0' })
  // A film is no picture, but has one.
  expect(readActivity({ cover }).cover.map(({ url, path }) => [url, path.includes('snapshot')])).toEqual([[cover[0], true], [cover[1], false], [cover[2], true]])
})

const complete = (): ActivityForm => readActivity({ ...once, cover: ['a.png'], arr_img: ['b.png'] })
/**
 * The start has one digit for the hour: compared as text, '9:00' would come after '10:00', and
 * this valid week would be turned down.
 */
const week = { frequency: '1', cycle: '2', activity_day: ['1'], start_time: '9:00', end_time: '10:00' }

// Rows that spoil two things pin the order of the rules: the type is asked for before the cover,
// and the cover before the number. From noon, 14:59 is a minute short of three hours and 15:00 is
// just enough.
it.each<[words: string | undefined, change: Partial<ActivityForm>]>([
  [undefined, {}],
  ['请先选择活动类型', { type: '', cover: [] }],
  ['请先选择活动封面', { cover: [], number: '' }],
  ['参与人数至少为1人', { number: '0' }],
  ['请先完善付费方式中的预计人均消费且金额不能为0', { payment_method: '3', per_capita_consumption: '0' }],
  ['请先完善付费方式中的活动费', { money: '' }],
  [undefined, { money: '0' }],
  ['请先完善活动时间', { times: ['2027-02-06 19:30'] }],
  ['开始时间不能大于结束时间', { times: ['2027-02-06 19:30', '2027-02-06 18:30'] }],
  ['开始时间必须大于当前3小时', { times: ['2027-02-03 14:59', '2027-02-03 17:00'] }],
  [undefined, { times: ['2027-02-03 15:00', '2027-02-03 17:00'] }],
  [undefined, week],
  ['请先完善周期的活动日', { ...week, activity_day: [] }],
  ['请先完善周期的活动时间段', { ...week, end_time: '' }],
  ['周期的结束时间不能在开始时间之前', { ...week, end_time: '08:59' }],
  ['请先选择活动报名截止时间', { deadline: '' }],
  ['请先选择奖励范围', { bonus: '0', bonus_code: '' }],
  ['请先选择活动付费方式', { payment_method: '' }],
  ['请先输入活动标题', { title: ' ' }],
  ['活动详情或活动图片请至少完善一项！', { arr_img: [] }],
])('asks for what is missing: %s %o', (words, change) => {
  // Only the first rule that fails is named; undefined means that all of them hold.
  expect(rulesOf({ ...complete(), ...change }).find(([, holds]) => !holds)?.[2]).toBe(words)
})

it.each([
  ['每天', {}],
  ['每周 周一、周三 08:00-10:00', { cycle: '2', activity_day: ['3', '1'], start_time: '08:00', end_time: '10:00' }],
  ['每周 周一、周二、周三、周四 08:00...', { cycle: '2', activity_day: ['1', '2', '3', '4'], start_time: '08:00', end_time: '10:00' }],
  // February has no 30th.
  ['每月 05', { cycle: '3', activity_day: ['5', '30'] }],
])('a rhythm in one line: %s', (line, change) => {
  // A new activity begins with `cycle` '1', so no change at all reads 每天. The third row is cut
  // after 20 characters, which is right behind 08:00.
  expect(cycleText({ ...newActivity(place), ...change })).toBe(line)
})
