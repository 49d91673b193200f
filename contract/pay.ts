import type { CommonAddress } from './addresses'
import type { ContentKind } from './content'

/** What a payment is for. */
export const purpose = {
  coachOrder: '0',
  venueOrder: '1',
  walletRecharge: '2',
  recruit: '3',
  chat: '4',
  coins: '5',
  activity: '6',
  partnerDeposit: '7',
  partnerBalance: '8',
  applicantBonus: '9',
  membership: '10',
  knowledge: '11',
  goods: '12',
  orderPrepayment: '13',
  weChatNumber: '14',
  activityStage: '15',
  fastContact: '16',
  circleRelease: '17',
  homeService: '18',
} as const

export type Purpose = typeof purpose[keyof typeof purpose]

/** An order that waits for its money already. */
interface Named { id: string }

interface SignUp { bonus?: string, application_id: '', invisible: '0' }

/** What somebody asks of a partner. */
export interface PartnerBooking {
  lug_user_type_user_id: string
  lug_user_type_id: string
  hour: number | string
  city: string
  area: string
  address: string
  lat: number | string
  lng: number | string
  remarks: string
  /** `2027-03-08 14:00` */
  start_time: string
}

export interface GoodsPurchase {
  /** Where the chosen specification stands among all. */
  index: number
  num: number
  free_shipping: string
  return_without_reason: string
  expected_shipment: string
  specifications: { title: string, money: string, color: string }
  receipt_information: Pick<CommonAddress, 'id' | 'name' | 'tel' | 'address' | 'detailed_address'> & { province: string, city: string, area: string }
}

interface HomeService {
  massage_list: { file: string, txt: string, upper_limit: string, gold_coins: string, /** How many of it. */ value: number }[]
  delivery_address: { address: string, lat: number | string, lng: number | string, house_number: string }
  upper_door_time: string
}

/** What `beiz` holds, by purpose. The others send none. */
export interface PaymentExtras {
  [purpose.coins]: null
  [purpose.activity]: SignUp | Named
  [purpose.partnerDeposit]: PartnerBooking & { intentional_deposit: string, money: string, platform_service_fees: string } | Named
  [purpose.partnerBalance]: Named
  /** Applications with a bonus, and those that are accepted without one. */
  [purpose.applicantBonus]: { active_id: string, id: string[], no_pay_id: string[] }
  /** Months. */
  [purpose.membership]: { num: number | string }
  [purpose.goods]: GoodsPurchase
  [purpose.activityStage]: Named
  [purpose.fastContact]: { label_id: ContentKind }
  [purpose.homeService]: HomeService
}
export type PaymentExtra<P extends Purpose = Purpose> = P extends keyof PaymentExtras ? PaymentExtras[P] : undefined

/** 0 balance, 1 Alipay, 2 WeChat Pay, 5 Apple. */
export type PayCode = '0' | '1' | '2' | '5'

interface Payment {
  /** In yuan. */
  WIDtotal_amount: string | number
  /** What is paid for: an order, a content item, an activity, or for a recharge the person. */
  s_id: string | number
  pay_code: PayCode
  /** The pay password, for the balance. */
  pwd?: string
  /** Comes with orders that are paid in their list: a server may look for their extra record by it. */
  otherParamsKey?: 'beiz'
  /** For Apple: the product, and the person. */
  productid?: string
  username?: string
}
export type PaymentRequest<P extends Purpose = Purpose> = {
  [K in P]: Payment & { purpose: K } & (K extends keyof PaymentExtras ? { beiz: PaymentExtras[K] } : { beiz?: undefined })
}[P]

export interface PayEndpoints {
  /** For Alipay and WeChat Pay the order as their apps read it, for Apple the number under which the receipt is verified. */
  'POST /pay/payment': { params: PaymentRequest & { app: '1' }, data: string | { order_num: string } }
  'POST /pay/ios-verify': { params: { receipt: string, order_number: string }, data: '' }
  'POST /home/pay-pwd-verify': { params: { pay_pwd: string }, data: '' }
  'POST /home/set-pay-pwd': { params: { code: string, pwd: string }, data: '' }
}
