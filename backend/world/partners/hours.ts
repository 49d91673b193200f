import type { StartHour } from '../../../contract'
import { appointmentState } from '../../../contract'
import { stamp } from '../clock'
import { appointments } from './appointments'

const HOUR = 3_600_000
/** Partners can be met from eight to ten, and for so many hours at most. */
const [FIRST, END, LONGEST] = [8, 22, 4]

const { asked, accepted, paid, started } = appointmentState
const isTaken = [asked, accepted, paid, started] as string[]

/** Where a day's bookings can start. One person is in one place, whatever they offer. */
export function hoursOn(partner: string, day: string): StartHour[] {
  const taken = appointments.filter(({ offer, state, cancelling }) => offer.user_id === partner && isTaken.includes(cancelling?.from ?? state))

  /** For how long somebody has time from then on. */
  function free(time: string) {
    const start = Date.parse(`${day}T${time}`)
    if (!(start > Date.now()) || taken.some(other => other.start <= start && start < other.start + other.hours * HOUR))
      return 0
    const next = Math.min(...taken.map(({ start }) => start).filter(other => other > start))
    return Math.min(LONGEST, Math.floor((next - start) / HOUR))
  }

  return Array.from({ length: END - FIRST }, (_, index) => String(FIRST + index)).flatMap((value) => {
    const starts = ['00', '30'].map(minute => ({ value: minute, hour: free(`${value.padStart(2, '0')}:${minute}`) }))
    const hour = Math.max(...starts.map(start => start.hour))
    // What is said of the hour holds for each of its minutes.
    return hour ? [{ value, hour, child: starts.filter(start => start.hour === hour).map(({ value }) => ({ value })) }] : []
  })
}

/** Whether somebody has time for so many hours. */
export function hasTime(partner: string, start: number, hours: number) {
  const [day = '', time = ''] = stamp(start).split(' ')
  const [hour, minute] = time.split(':')
  const found = hoursOn(partner, day).find(({ value }) => Number(value) === Number(hour))
  return !!found?.child.some(({ value }) => value === minute) && Number.isInteger(hours) && hours >= 1 && hours <= Number(found.hour)
}
