import type { BookedHour } from './reservations'
import { toCents } from '../../../contract/money'
import { refuse } from '../../handler'
import { timeOn } from '../clock'
import { applicationOf, coaches } from '../providers/applications'
import { equipment, openHours } from './equipment'
import { isTaking, reservations } from './reservations'

const HALF = 1_800_000

/** A coach, or something of a venue, that can be booked. */
export interface Bookable {
  kind: 'coach' | 'venue'
  provider: string
  equipment?: string
  title: string
  cover: string
  /** Of a slot, in cents. */
  price: number
  units: number
  /** When its slots of a day begin. */
  starts: (day: Date) => number[]
  /** Milliseconds. */
  length: number
}

export function coach(user_id: string): Bookable {
  const { name = '', cover = '', price, week_time = '', day_start_time = '', day_end_time = '' } = applicationOf(coaches, user_id)?.passed ?? refuse(2001, '该教练暂不接受预约')
  return {
    kind: 'coach',
    provider: user_id,
    title: name,
    cover,
    price: toCents(price),
    units: 1,
    length: HALF,
    starts(day) {
      const [from, to] = [day_start_time, day_end_time].map(time => timeOn(day, time)) as [number, number]
      return week_time.split(',').includes(String(day.getDay() || 7)) ? Array.from({ length: Math.max(0, Math.floor((to - from) / HALF)) }, (_, index) => from + index * HALF) : []
    },
  }
}

export function item(id: string): Bookable {
  const row = equipment.find(row => row.id === id) ?? refuse(2001, '该设备已下架')
  return {
    kind: 'venue',
    provider: row.owner,
    equipment: id,
    title: row.name,
    cover: row.path,
    price: toCents(row.money) * 2,
    units: Number(row.quantity),
    length: 2 * HALF,
    starts: day => openHours(row, day).map(hour => timeOn(day, `${hour}:00`)),
  }
}

/** The hours of a day that are still to come, each with the `units` that `reader` can have: what they have only submitted binds nobody but others. */
export function hoursOn(thing: Bookable, day: Date, reader: string | undefined): BookedHour[] {
  const taken = reservations.filter(other => other.provider === thing.provider && other.equipment === thing.equipment && other.kind === thing.kind
    && isTaking(other) && !(other.state === 'unpaid' && other.user_id === reader)).flatMap(({ hours }) => hours)
  return thing.starts(day).filter(start => start > Date.now()).map((start) => {
    const end = start + thing.length
    const used = taken.filter(other => other.start < end && start < other.end).reduce((sum, { units }) => sum + units, 0)
    return { start, end, units: Math.max(0, thing.units - used) }
  })
}

/** Such a number names the coach or the equipment, and the minute since 1970. */
const [SPAN, MINUTE] = [100_000_000, 60_000]
export const idOf = ({ provider, equipment = provider }: Bookable, start: number) => String(Number(equipment) * SPAN + start / MINUTE)

export function slotOf(id: string) {
  const number = Number(id)
  return { of: String(Math.floor(number / SPAN)), start: number % SPAN * MINUTE }
}
