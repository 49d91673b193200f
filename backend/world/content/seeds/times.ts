import type { Content } from '../content'
import { daysAgo, minutesAgo, stamp } from '../../clock'

/** Once, so many days from now. */
function once(days: number, from: string, to: string): Partial<Content> {
  return { frequency: '0', start_time: stamp(daysAgo(-days, from)), end_time: stamp(daysAgo(-days, to)) }
}

const isOver = (time: string) => daysAgo(0, time) <= Date.now()

/** On the next such day that lies ahead: `next('六', '14:00', '17:00')`. */
export function next(weekday: string, from: string, to: string) {
  const days = ('日一二三四五六'.indexOf(weekday) - new Date().getDay() + 7) % 7
  return once(days || !isOver(from) ? days : 7, from, to)
}

/** Today, or tomorrow once it is too late. */
export const soonest = (from: string, to: string) => once(isOver(from) ? 1 : 0, from, to)

/** So many days ago. */
export const before = (days: number, from: string, to: string) => once(-days, from, to)

/** It has begun some minutes ago. */
export const now = (minutes: number, length: number): Partial<Content> => ({ frequency: '0', start_time: stamp(minutesAgo(minutes)), end_time: stamp(minutesAgo(minutes - length)) })

/** The last day on which people can sign up. */
export const until = (days: number): Partial<Content> => ({ registration_deadline: stamp(daysAgo(-days, '0:00')).slice(0, 10) })
