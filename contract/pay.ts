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

/** 0 balance, 1 Alipay, 2 WeChat Pay, 5 Apple. */
export type PayCode = '0' | '1' | '2' | '5'

export interface PaymentRequest {
  /** In yuan. */
  WIDtotal_amount: string | number
  /** What is paid for: an order, a content item, an activity, or for a recharge the person. */
  s_id: string | number
  /** '5' coin recharge, '10' membership, … */
  purpose: string | number
  pay_code: PayCode
  /** The pay password, for the balance. */
  pwd?: string
  /** What the purpose needs besides. */
  beiz?: Record<string, unknown> | null
  otherParamsKey?: string
  /** For Apple: the product, and the person. */
  productid?: string
  username?: string
}

export interface PayEndpoints {
  /** For Alipay and WeChat Pay the order as their apps read it, for Apple the number under which the receipt is verified. */
  'POST /pay/payment': { params: PaymentRequest & { app: '1' }, data: string | { order_num: string } }
  'POST /pay/ios-verify': { params: { receipt: string, order_number: string }, data: '' }
  'POST /home/pay-pwd-verify': { params: { pay_pwd: string }, data: '' }
  'POST /home/set-pay-pwd': { params: { code: string, pwd: string }, data: '' }
}
