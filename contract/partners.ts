import type { Person } from './account'

/** A kind of sport for which somebody can be booked. */
export interface PartnerType {
  /** Of this person's offer alone: what an hour costs, and when they have time, is asked for by it. */
  id: string
  cover: string
  type: string
  /** Yuan an hour. '0': free. */
  money?: number | string
}

/** Somebody who can be booked, as every list of partners shows them. */
export interface Partner extends Person {
  /** '1' a man, '2' a woman, '0' not told. */
  sex: string
  /** A badge. */
  grade_icon?: string
  type_list: { type_id: string, type: string }[]
  introduction?: string
  /** Kilometres. */
  distance?: number | string
  /** What an hour costs at least, in yuan. */
  money?: number | string
}
