import type { CourseType, PayCode, TeachingPlace } from '../../../contract'
import { table } from '../table'
import { seeds } from './seeds'

/**
 * What people have booked of coaches and venues. It begins `unpaid` and keeps its hours for a quarter of an hour; once it
 * is `paid`, its money waits in the ledger as `reservation` and its id.
 *
 * Whoever lists orders reads this table. What moves them lies in `steps.ts` (`start`, `complete`, `payBack`), which also
 * moves the money; time itself makes a paid one `missed` when nobody has started it before its last hour was over.
 * What can be booked is asked of `hours.ts`; it follows from the coach's application and from `equipment.ts`.
 */
export interface Reservation {
  id: string
  kind: 'coach' | 'venue'
  /** Who teaches, or owns the venue. */
  provider: string
  /** Who has booked. */
  user_id: string
  at: number
  state: 'unpaid' | 'paid' | 'started' | 'completed' | 'missed' | 'refunded'
  /** By time. `units` is always 1 for a coach. */
  hours: BookedHour[]
  /** In cents, for a unit of an hour, and for all of it. */
  price: number
  cents: number
  title: string
  cover: string
  tel: string
  message: string
  place: { address: string, lat: string, lng: string, house_number?: string, contacts?: string }
  /** Of a coach. */
  lesson?: { course_type: CourseType, address_type: TeachingPlace, course: string }
  /** Of a venue: the id of what is booked. */
  equipment?: string
  payment?: { at: number, code: PayCode }
  /** Who had the coach in their team when it was paid, and their share in percent. */
  broker?: { user_id: string, percent: number }
  /** The customer has said how it was. */
  reviewed?: true
}

export interface BookedHour { start: number, end: number, units: number }

export const reservations = table<Reservation>(seeds)

export const moneyOf = ({ id }: Pick<Reservation, 'id'>) => `reservation ${id}`
export const endOf = ({ hours }: Pick<Reservation, 'hours'>) => Math.max(...hours.map(({ end }) => end))

/** An order that has been submitted keeps its hours for so long, like the cashier. */
export const HOLD = 15 * 60_000

/** What nobody else can have meanwhile. */
export function isTaking({ state, at }: Reservation) {
  return state === 'unpaid' ? Date.now() < at + HOLD : state !== 'refunded'
}

/** Of a coach who has not taught, somebody has yet to ask for it. */
export const isPaidBack = ({ state, kind }: Reservation) => state === 'refunded' || (state === 'missed' && kind === 'venue')

/** Paid for, and not over yet: what it needs must stay. */
export const isOpen = ({ state }: Reservation) => ['paid', 'started'].includes(state)
