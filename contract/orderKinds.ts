import type { Person } from './account'
import type { MediaEntry } from './circle'
import type { ReadableDetails } from './content'

/** Somebody who has signed up for an appointment order. */
export interface Applicant extends Person {
  /** Of the sign-up, not of the person. */
  id: string
  /** '1' a man, '2' a woman. */
  sex: string
  creation_time: string
  /** '1': the author works with them. */
  select: string | number
}

/** Something that a home service offers. */
export interface HomeServiceOffer {
  /** Its picture. */
  file: string
  txt: string
  /** Minutes. */
  upper_limit: string
  /** In yuan. */
  gold_coins: string
}

export interface OfferedTask {
  id: string
  txt: string
  /** In yuan, for doing it once. */
  gold_coins: string
  /** '1': one of the server's own. */
  sys: string
}

/** Content that ends in an agreement: somebody is written to, called, chosen, booked, or takes a task. */
export interface OrderKindDetails extends ReadableDetails {
  // Appointment orders
  /** '1' the author pays whom they choose, '2' whoever is chosen pays. */
  payment_method?: string
  payment_method_txt?: string
  /** '1': the reader has signed up. */
  registration_status?: string
  participants?: Applicant[]
  participants_num?: number | string

  // Ways to reach the author. Until they are paid for, only a part of them can be read.
  wechat?: string
  tel?: string
  /** '1': nobody pays for them. */
  consultingServicePay?: string
  /** Who talks for the author. */
  broker_info?: Person

  // Model cards
  height?: string
  weight?: string
  three_dimensional?: string
  shoe_size?: string
  introduction?: string

  // Home services
  address?: string
  lat?: string
  lng?: string
  distance?: string
  /** Their hours. */
  message_time?: string
  massage_list?: HomeServiceOffer[]
  /** '0': the author takes bookings. */
  state?: string
  message_state?: string
  message_state_list?: string[][]
  certificate_image_list?: MediaEntry[]

  // Tasks
  task_template_list?: OfferedTask[]
  /** What the reader has taken: where it stands in the list, and its template. */
  collecting_tasks_subscript?: (number | string)[]
  collecting_tasks_template_id?: (string | number)[]
}

export interface PaymentStage {
  /** From 1. */
  stage: number | string
  /** In yuan. */
  money: string
}

interface Asked { id: string, label_id: string }

export interface OrderKindEndpoints {
  'GET /about-order/details': { params: Asked, data: OrderKindDetails }
  'GET /release-share/details': { params: Asked, data: OrderKindDetails }
  /** Home services tell how far they are from a place. */
  'GET /release-custom/details': { params: Asked & { lat?: string | number, lng?: string | number }, data: OrderKindDetails }

  'POST /about-order/entry': { params: { id: string }, data: '' }
  /** Chooses `user_id`. Where the author pays, this is what they owe first, and the words that explain it. `_index`: the row. */
  'GET /about-order/select': { params: { id: string, user_id: string, payment_method: string, UrlMeth: 'get', _index: number }, data: { money: string, txt: string, title?: string } | '' }
  /** How the price of an order is paid out. `entry_id`: the sign-up of `user_id`. */
  'POST /about-order/stage': { params: { id: string, entry_id: string, stage: PaymentStage[], user_id: string }, data: '' }

  /** All that somebody wants to do of a thing's tasks: places in the list, and beside them templates, or 0. */
  'POST /release-custom/collecting-tasks': { params: { sid: string, subscript: number[], template_id: (string | number)[] }, data: '' }
  /** When a home service can still come, as the columns of a picker. */
  'GET /release-custom/service-period': { params: { id: string }, data: string[][] }
}
