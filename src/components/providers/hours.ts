/*
 * Texts for teaching days and hours, and the two form lines that change the hours in place. The
 * lines read their texts when built, so a change needs them built anew.
 */
import type { TeachingHours } from '@contract'
import type { FormLine } from '@/components/forms/lines'
import { pickTime } from '@/components/pick/pick'

/**
 * The ids run from '1' for Monday to '7' for Sunday.
 */
export const weekdays = [...'一二三四五六天'].map((day, index) => ({ id: String(index + 1), type: `周${day}` }))

/** In the order of the week. */
export const daysText = (chosen: string[]) => weekdays.filter(({ id }) => chosen.includes(id)).map(({ type }) => type).join('、')

type Hours = Pick<TeachingHours, 'day_start_time' | 'day_end_time'>
export const hoursText = ({ day_start_time: start, day_end_time: end }: Hours) => start || end ? `${start} - ${end}` : ''

/** When lessons begin and end on a day: changes `hours`, which leave time for a lesson. */
export function hourLines(hours: Hours): FormLine[] {
  async function choose(name: keyof Hours, title: string, usual: string, after = '') {
    // With a start of 22:30 the end wheel opens there and not at 21:00. Going back keeps the old
    // time.
    hours[name] = await pickTime({ title, value: hours[name] || (after > usual ? after : usual), after }) ?? hours[name]
    // Times compare as texts, which works for two-digit hours. Moving the start to 18:00 drops an
    // end of 17:00 or 18:00.
    if (hours.day_end_time <= hours.day_start_time)
      hours.day_end_time = ''
  }
  return [
    { name: 'day_start_time', label: '开始时间', text: hours.day_start_time, empty: '点击选择', open: () => choose('day_start_time', '开始时间', '09:00') },
    { name: 'day_end_time', label: '结束时间', text: hours.day_end_time, empty: '点击选择', open: () => choose('day_end_time', '结束时间', '21:00', hours.day_start_time) },
  ]
}
