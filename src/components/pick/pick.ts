import type WheelPicker from './WheelPicker.vue'
import { padLeftZero } from '@/common/tool/dates'
import { showOverlay } from '@/phone/overlay'

export interface PickOption { text: string, value: string, children?: PickOption[] }

const open = (wheels: InstanceType<typeof WheelPicker>['$props']): Promise<string[] | undefined> => showOverlay(() => import('./WheelPicker.vue'), wheels)

/** A wheel to choose from, one more for each level of `children`. Nothing when the person goes back. */
export function pickValues(options: { title: string, options: PickOption[], values?: string[] }): Promise<string[] | undefined> {
  return open(options)
}

interface Moment { title: string, value?: string, from: Date, to: Date }

/** A month as "yyyy-MM". */
export async function pickMonth({ value = '', ...options }: Moment): Promise<string | undefined> {
  return (await open({ ...options, values: value.split('-'), wheels: 2 }))?.join('-')
}

/** A day as "yyyy-MM-dd". */
export async function pickDate({ value = '', ...options }: Moment): Promise<string | undefined> {
  return (await open({ ...options, values: value.split('-'), wheels: 3 }))?.join('-')
}

/** A moment as "yyyy-MM-dd hh:mm". */
export async function pickDateTime({ value = '', ...options }: Moment): Promise<string | undefined> {
  const picked = await open({ ...options, values: value.split(/\D/), wheels: 5 })
  return picked && `${picked.slice(0, 3).join('-')} ${picked.slice(3).join(':')}`
}

/** A time of day as "hh:mm", within the hours `from` to `to` and not before `after`. */
export async function pickTime({ title, value, from = 0, to = 23, after = '' }: { title: string, value: string, from?: number, to?: number, after?: string }): Promise<string | undefined> {
  const numbers = (first: number, last: number, unit: string) =>
    Array.from({ length: last - first + 1 }, (_, index) => ({ text: `${padLeftZero(first + index)}${unit}`, value: padLeftZero(first + index) }))
  const [hour = 0, minute = 0] = after.split(':').map(Number)
  const options = numbers(Math.max(from, hour), to, '时').map(option => ({ ...option, children: numbers(Number(option.value) === hour ? minute : 0, 59, '分') }))
  return (await pickValues({ title, options, values: value.split(':') }))?.join(':')
}
