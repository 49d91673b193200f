/*
 * Holds the fixed choices of the activity form and turns chosen ids into the short texts shown for
 * them. The ids are strings, as the form keeps them.
 */
import type { ActivityForm } from './form'
import type { PickOption } from '@/components/pick/pick'
import { activityDays } from '@/components/release/sheets/time'

/**
 * `Object.entries` gives whole-number keys in ascending order, however they are written, so the
 * ids decide the order on screen.
 */
const choices = (texts: Record<string, string>) => Object.entries(texts).map(([id, type]) => ({ id, type }))

export const sexes = choices({ 0: '无限制', 1: '仅限男士', 2: '仅限女士' })
export const frequencies = choices({ 0: '单次活动', 1: '循环活动' })
export const cycles = choices({ 1: '每天', 2: '每周', 3: '每月' })
export const payments = choices({ 2: '活动发起人付费', 4: '收取活动费' })
export const bonusScopes = choices({ 0: '所有选中的人', 1: '仅被邀请且选中的人' })
/** Hours before the start. */
export const deadlines: PickOption[] = Array.from({ length: 25 }, (_, hours) => ({ value: String(hours), text: hours ? `活动开始前${hours}小时` : '不限' }))

export const nameOf = (list: typeof sexes, id: string) => list.find(choice => choice.id === id)?.type ?? ''
/**
 * '3' gives 活动开始前3h and '0' gives 不限, while '' stays empty: nothing chosen yet is not the same as
 * no limit.
 */
export const deadlineText = (hours: string) => Number(hours) ? `活动开始前${hours}h` : hours && '不限'

const LONGEST = 20

/** A repeating activity in one line. */
export function cycleText({ cycle, activity_day, start_time, end_time }: Pick<ActivityForm, 'cycle' | 'activity_day' | 'start_time' | 'end_time'>, today?: Date): string {
  // Filtering the calendar's days keeps their order, whatever order they were picked in, and drops
  // those the period lacks.
  const days = activityDays(cycle, today).filter(({ id }) => activity_day.includes(id)).map(({ type }) => type).join('、')
  const text = [nameOf(cycles, cycle), days, start_time && end_time && `${start_time}-${end_time}`].filter(Boolean).join(' ')
  return text.length > LONGEST ? `${text.slice(0, LONGEST)}...` : text
}
