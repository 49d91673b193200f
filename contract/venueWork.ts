/** What can be booked at a venue. */
export interface Equipment {
  id: string
  name: string
  /** Its cover. */
  path: string
  details: string
  /** In yuan, for half an hour. */
  money: string
  quantity: string
  /** Ids of periods. */
  working_period?: string[]
}

/** `select` '1': new equipment takes it. */
export interface Period { id: string, title: string, select: string }

/** How an order stands, to the venue. */
export const customerStates = { 1: '未开始', 2: '进行中', 3: '已完成', 4: '退款' } as const

export interface Customer {
  id: string
  creation_time: string
  /** `customerStates` */
  state: string
  /** '1': nobody came. */
  is_expire: string
  user_name: string
  tel: string
  title: string
  time?: (string | { time_slot: string, quantity: string | number })[]
  duration: string
  total_money: string
  /** After discounts. */
  payment: string
}

/** What venues keep. */
export interface VenueWorkEndpoints {
  /** `coo`: '0' all, or one of `customerStates`. `count` is the number of pages. */
  'GET /venue-home/my-customer-list': { params: { coo: string, page: number, num: '10' }, data: { list?: Customer[], count?: number | string } }
  'POST /venue-home/customer-confirm': { params: { order_id: string }, data: '' }

  'GET /home/equipment-list': { params: object, data: { list?: Equipment[], appointment_time?: Period[] } }
  /** `code`: '1' adds, which answers with the new ids joined by ",", '2' changes, '3' deletes. */
  'POST /home/equipment-operate': { params: { code: '1' | '2', device_information: Equipment[] } | { code: '3', id: string[] }, data: string }
}
