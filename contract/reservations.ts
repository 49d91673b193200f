import type { CommonAddress } from './addresses'

/** What kind of lesson a coach gives, and where: by the codes that orders carry. */
export const courseTypes = { 1: '体验课', 0: '套餐课' } as const
export const teachingPlaces = { 0: '上门教学', 1: '场馆教学' } as const
export type CourseType = `${keyof typeof courseTypes}`
export type TeachingPlace = `${keyof typeof teachingPlaces}`

/** The name of a code, or of several joined by ","; '-' for what has none. */
export function nameOf(names: Record<string, string>, codes: string | string[] = '') {
  return [codes].flat().join().split(',').map(code => names[code]).filter(Boolean).join('、') || '-'
}

/** Some time that can be booked. */
interface Slot {
  /** A number that stands for its day, too. */
  id?: string
  /** `2027-01-08` */
  time?: string
  /** `18:30` */
  start_time: string
  end_time: string
  /** In yuan, for one unit. */
  money?: string
}

export interface CoachSlot extends Slot {
  /** '1' somebody has booked it. */
  reserve: string
}

export interface VenueSlot extends Slot {
  /** Units that are free. */
  surplus: string
}

/** What is booked, and when it can be had on a day. */
interface Bookable<S> { cover: string, title: string, name: string, reservable_list?: S[] }

export interface CoachCourses {
  list?: { id: string, name: string }[]
  tip?: { course_ask: string, provision_ask: string, note: string }
  /** In yuan, for a slot. */
  coach_info?: { price: string }
}

/** `2027-01-08 18:30` */
export interface BookedTime { start_time: string, end_time: string }

/** What somebody wants of a coach. */
export interface Lesson {
  user_id: string
  time: BookedTime[]
  course_type: string
  course_id: string
  address_type: string
}

/** What somebody wants of a venue: ids of slots joined by ",", and beside them `id-units`. */
export interface VenueWish { user_id: string, id: string, equipment_id: string, quantity: string }

export interface Confirmation {
  name: string
  cover: string
  /** What is booked at a venue. */
  title?: string
  date: string
  time_list?: { id: string, time: string, start_time: string, end_time: string, quantity?: string }[]
  money: string
  /** The person's own, as a proposal. */
  address?: CommonAddress
}

interface Contact { mess: string, pay_method: '0', tel: string }

export interface ReservationEndpoints {
  'GET /coach/coach-course-list': { params: { user_id: string }, data: CoachCourses }
  'GET /coach/reservable-time-slot-list': { params: { user_id: string, time: string }, data: Bookable<CoachSlot> | CoachSlot[] }
  /** Refuses with `no_inventory` what somebody else has booked. */
  'GET /coach/can-reservable': { params: { id: string }, data: '' }
  'POST /coach/can-reservable': { params: Pick<Lesson, 'user_id' | 'time'>, data: '' }
  'POST /coach/confirm-order-list': { params: Lesson, data: Confirmation }
  /** The order's number and price are pushed a moment later. */
  'POST /coach/submit-order': {
    params: Lesson & Contact & { id: string, address: string, house_number: string, contacts: string, contacts_sex: string, lat: string | number, lng: string | number }
    data: ''
  }

  'GET /venue/equipment-time-slot-list': { params: { user_id: string, id: string, time: string }, data: Bookable<VenueSlot> }
  'GET /venue/can-reservable': { params: Pick<VenueWish, 'id' | 'quantity'>, data: '' }
  'GET /venue/confirm-order-list': { params: VenueWish, data: Confirmation }
  'POST /venue/submit-order': { params: VenueWish & Contact, data: '' }
}
