import type { Person } from './account'
import type { ContentKind } from './content'
import type { GoodsPurchase } from './pay'

/** A part of the work, and what is paid for it. */
export interface OrderPart {
  id: string
  /** Its name. */
  stage: string
  money: string
  code: PartCode
  /** '1' paid. */
  payment_status: string
}

/** '2' is final. */
export const partState = { 0: '未开始', 1: '进行中', 2: '已完成' } as const
export type PartCode = `${keyof typeof partState}`

/** How far the work with one person who took an appointment order has come. */
export interface OrderBlock {
  id: string
  user_info: Person & { sex: string }
  /** Where that person pays: '0' not yet. */
  main_pay: string
  /** '7': it can be evaluated. */
  code: string
  stage_list: OrderPart[]
}

/**
 * What somebody has published, bought, booked or signed up for. `id` is that of the item, which several people share: an
 * order is known by `application_id` (activities), `commodity_buy_id` (goods) or `buy_id` (home service).
 */
export interface OrderRow {
  id: string
  label_code: ContentKind
  /** Who has published it. */
  user_id: string
  /** Where it stands, for its reader; `orderStageOf` tells what that means. */
  code: string
  application_id?: string
  commodity_buy_id?: string
  buy_id?: string
  /** In yuan. What is still due holds the service fee, too. */
  money?: string
  /** '1' its publisher pays, '2' whoever takes it. */
  payment_method?: string
  stage?: OrderBlock[]
  /** A refund: '0' asked for, '1' paid back, '2' refused. */
  after_sales?: string
  express_number?: string
  specifications?: Pick<GoodsPurchase, 'specifications' | 'num' | 'free_shipping' | 'expected_shipment' | 'return_without_reason' | 'receipt_information'>
  tel?: string
  /** Who has booked a home service. */
  user_id_s?: string
  /** Of its publisher. */
  picture?: string
  /** Who answers in the publisher's place. */
  broker_info?: Pick<Person, 'user_id' | 'picture'>
  /** Set where there are applicants to be looked at. */
  enroll_people?: string
  room_id?: string
  lat?: string
  lng?: string
  address?: string
  house_number?: string
  /** As people say it: 昨天 20:14. */
  creation_time: string
  cover: string
  title: string
  content?: string
  type?: string
  start_time?: string
  end_time?: string
  minute_num?: string
  upper_door_time?: string
  registration_deadline?: string
  number?: string
  reg_num?: string
  apply_num?: string
}

/** What a buyer asks for. */
export interface RefundRequest {
  num: number
  reason: string
  money: string
  /** Addresses of pictures, then of films, joined with ",". */
  voucher: string
  supplement: string
}

export interface RefundDetails extends Omit<RefundRequest, 'num' | 'voucher'> {
  cover: string
  title: string
  num: string
  voucher: { /** '1' a picture, '2' a film. */ code: string, url: string }[]
}

interface Evaluated { code: '8', score: number, content: string }
type ActivityOperation = { active_id: string, id: string } & (
  { code: '6' | '7' | '9_1' } | Evaluated | { code: '9', /** '0' the reader, '1' the other side. */ responsible_party: string, content: string })
type DealOperation = { id: string, label_code: ContentKind } & (
  { code: '2' | '3' | '7' } | { code: '6', express_number: string } | { code: '9', content: string } | { code: '11', after_sales: RefundRequest }
  | Evaluated & { active_id?: string, buy_id?: string })

/** What moves an order. `id` is the order's own; where an appointment order is evaluated, the block's. */
export type OrderOperation = ActivityOperation | DealOperation

/** A part of an appointment order. `id`: the item; `user_id`: who took it. */
interface OfPart { id: string, sid: string, user_id: string }

export interface OrderEndpoints {
  /** `code`: '0' all, '2' what still runs, '3' what has ended, '4' refunds, '5' what waits for an evaluation. */
  'GET /home/lug-activity-recruit': { params: { code: string, search: string, num: '10', page: number }, data: { list?: OrderRow[], /** Pages. */ count?: number | string } }
  'POST /home/lug-activity-operate': { params: OrderOperation, data: '' }
  'POST /about-order/production-status': { params: OfPart & { code: PartCode }, data: '' }
  'POST /about-order/confirm-payment': { params: OfPart, data: '' }
  'GET /home/get-after-sales-reason': { params: object, data: { txt: string }[] }
  /** `id`: the purchase. `state`: '1' pays back, '2' refuses. */
  'POST /home/after-sales-operation': { params: { id: string, state: '1' | '2' }, data: '' }
  'GET /home/after-sales-details': { params: { id: string }, data: RefundDetails }
}
