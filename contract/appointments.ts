import type { AppointmentState } from './appointmentSteps'
import type { Partner } from './partners'
import type { PartnerBooking } from './pay'
import type { Recruit } from './recruits'

/** What a booking costs, in yuan. */
export interface AppointmentAmounts {
  money: string
  /** What of it the partner earns, and what the app takes. */
  lug_user_money: string
  platform_service_fees: string
  /** What is paid at once; the rest follows when the partner has accepted. */
  intentional_deposit: string
}

/** An hour at which a booking can start. */
export interface StartHour {
  value: string
  child: { value: string }[]
  /** The longest booking, in hours. */
  hour: number | string
}

/** When a partner can be booked, and for what. */
export interface PartnerOffer {
  other_bg: string
  /** `type` names the sport, `money` is the price of an hour. */
  lug_type: { cover: string, title: string, type: string, money: number | string }
  time: StartHour[]
}

/** Somebody is booked for some hours. Beside the state, what is shown is the partner and never the booker. */
export interface Appointment extends Pick<Partner, 'name' | 'picture' | 'sex' | 'grade_icon'>, AppointmentAmounts {
  id: string
  code: AppointmentState
  creation_time: string
  lug_user_type_user_id: string
  lug_user_type_id: string
  /** The other side. */
  chat_user_id: string
  type: string
  type_money: number | string
  hour: number | string
  start_time: string
  end_time: string
  address: string
  lat: string
  lng: string
  remarks?: string
  balance_payment: string
  /** Who wants to cancel it, and why. */
  order_cancellation_user_id?: string
  order_cancellation_content?: string
}

/** Of reason 0 people write the text themselves. */
export interface Reason { id: number | string, title: string }

/** What the two do, by what it leads to. '9_1' takes back the wish to cancel, '10' answers it. */
export type AppointmentOperation
  = | { code: '4' | '6' | '7' | '9_1' }
    | { code: '3', reason_id: number | string, content: string }
    | { code: '8', score: number, content: string }
    /** `responsible_party`: '0' who asks, '1' the partner. */
    | { code: '9', responsible_party: string, reason_id: number | string, content: string }
    /** '1' agrees; '2' refuses, with a reason. */
    | { code: '10', agree_refuse: '1' | '2', content?: string }

/** An order of a coach ('0') or a venue ('1'). */
export interface OrderDetails {
  type: string
  title: string
  address: string
  lat: string
  lng: string
  cover?: string
  /** The cover of a venue. */
  pic_path?: string
  order_num: string
  creation_time: string
  tel: string
  pay_time: string
  /** '0' not paid, '1' Alipay, '2' WeChat Pay, '3' balance. */
  pay_type: string
  /** The other side. */
  u_id?: { name: string }
  mess: string
  total_money: string
  /** What was paid in the end. */
  payment: string
  info?: {
    time_slot: (string | { time_slot: string, quantity: number | string })[]
    total: number | string
    price: number | string
    /** Of a coach; `courseTypes` and `teachingPlaces` name them. */
    course_type?: string | string[]
    address_type?: string | string[]
  }
}

/** A recruit, to whoever has joined it. */
export interface RecruitOrder extends Omit<Recruit, 'state' | 'apply_total'> {
  type?: { name: string }
  order_num: string
  creation_time: string
  pay_time: string
  total_num: number | string
}

export interface AppointmentEndpoints {
  /** `time`: a day as `2027-01-08`; empty before one is chosen. */
  'GET /lug/reservation': { params: { user_id: string, type_id: string, time: string }, data: PartnerOffer }
  'GET /lug/reservation-calculate-amount': { params: { lug_user_type_id: string, hour: number | string }, data: AppointmentAmounts }
  /** What costs nothing is booked at once. */
  'POST /lug/reservation-free': { params: PartnerBooking, data: '' }

  /** `code`: '0' all, '2' in progress, '3' to be evaluated, '4' ended, '5' after sales. `count` is the number of pages. */
  'GET /home/my-lug': { params: { code: string, search: string, page: number, num: '10' }, data: { list: Appointment[], count: number | string } }
  'POST /home/my-lug-operate': { params: { id: string } & AppointmentOperation, data: '' }
  /** Reasons that lie with who asks, then those that lie with the partner. */
  'GET /home/cancellation-order-reason': { params: object, data: Reason[][] }
  'GET /home/refuse-invitation-reason': { params: object, data: { list: Reason[] } }

  'GET /home/order-detail': { params: { order_id: string }, data: OrderDetails }
  'GET /home/my-recruit-detail': { params: { recruit_id: string }, data: RecruitOrder }
}
