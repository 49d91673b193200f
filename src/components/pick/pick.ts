import { showOverlay } from '@/phone/overlay'

export interface PickOption { text: string, value: string, children?: PickOption[] }

const open = <T>(props: object) => showOverlay<T>(() => import('./WheelPicker.vue'), props)

/** A wheel to choose from, one more for each level of `children`. Nothing when the person goes back. */
export function pickValues(options: { title: string, options: PickOption[], values?: string[] }): Promise<string[] | undefined> {
  return open(options)
}

/** A day as "yyyy-MM-dd". */
export async function pickDate({ title, value = '', from, to }: { title: string, value?: string, from: Date, to: Date }): Promise<string | undefined> {
  return (await open<string[]>({ title, values: value ? value.split('-') : undefined, from, to }))?.join('-')
}
