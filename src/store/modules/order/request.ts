import type { ChatType, PaymentExtra, PaymentExtras, PaymentRequest, Purpose } from '@contract'
import { purpose } from '@contract'
import { toCents, toYuan } from '@contract/money'
import { deepCopy } from '@/common/tool/data'

interface OrderOf<P extends Purpose> {
  /** In yuan. */
  money: number | string
  /** What is paid for. */
  id: string | number
  type: P
  /** Opens after the payment, in place of the cashier. */
  linkUrl?: string
  /** May come late: a payment app can answer when the cashier has gone. */
  success?: () => void
  fail?: () => void
}

/** What the server needs to post the card of a task once it is paid for; `key` is its `mess_param`. */
export interface TaskCard { key: string, SignUrl: string }

/** Some orders hold what their purpose needs besides in fields of their own, the others in `beiz`. */
interface OwnFields {
  [purpose.coins]: object
  [purpose.membership]: { money_time: PaymentExtra<'10'>['num'] }
  [purpose.fastContact]: PaymentExtra<'16'>
  [purpose.homeService]: PaymentExtra<'18'>
}

/** Where the seller's record is, if `id` does not lead there. */
interface Whereabouts {
  /** Whose hours, and which. */
  [purpose.coachOrder]: { hours: string }
  [purpose.venueOrder]: { hours: string }
  [purpose.recruit]: { recruit: string }
  /** How many they bring. */
  [purpose.coins]: { coins: number }
  [purpose.partnerDeposit]: { partner: string, start_time: string }
  [purpose.fastContact]: { from: '/release-share/details' | '/release-custom/details' | '/about-order/details' }
  [purpose.orderPrepayment]: { item: string }
  [purpose.circleRelease]: { card: TaskCard }
  /** `send_time`: of the message that offers it. */
  [purpose.weChatNumber]: { chat: { id: string, code: ChatType }, send_time: number }
}
type Fields<P extends Purpose>
  = (P extends keyof OwnFields ? OwnFields[P] : P extends keyof PaymentExtras ? { beiz: PaymentExtras[P] } : object)
    & (P extends keyof Whereabouts ? Whereabouts[P] : object)

/** What a seller has paid. */
export type PaymentOrder<P extends Purpose = Purpose> = { [K in P]: OrderOf<K> & Fields<K> }[P]

/** What lies before the cashier: an order, one whose number is still to come, or nothing. */
export type OpenOrder = Partial<PaymentOrder> & {
  /** Hears whether it was paid when the cashier goes. */
  settled?: (paid: boolean) => void
  /** 'error': the server could not create the order. */
  callCode?: string
  /** In yuan what the person has agreed to, where the server asks for another amount. */
  agreed?: number | string
  /** Its number may be that of another order for the same amount, which was left. */
  isDoubtful?: boolean
}

/** False while the server still has to give it a number. */
export const isCreated = (order: OpenOrder): order is OpenOrder & PaymentOrder => !!(order.id || order.callCode)

/** What is charged, in yuan. The server is told what one piece costs. */
export function totalOf(order: OpenOrder) {
  return order.type === purpose.goods && order.beiz ? toYuan(toCents(order.money) * order.beiz.num) : order.money
}

function extraOf(order: PaymentOrder): PaymentExtra {
  switch (order.type) {
    case purpose.coins: return null
    case purpose.membership: return { num: order.money_time }
    case purpose.fastContact: return { label_id: order.label_id }
    case purpose.homeService: {
      const { massage_list, delivery_address, upper_door_time } = order
      return { massage_list, delivery_address, upper_door_time }
    }
    default: return 'beiz' in order ? order.beiz : undefined
  }
}

/** An order and how it is paid, as the server wants them. */
export function requestOf(order: PaymentOrder, payment: Pick<PaymentRequest, 'pay_code' | 'pwd' | 'otherParamsKey'>): PaymentRequest {
  const { money, id, type } = order
  return { WIDtotal_amount: money, s_id: id, purpose: type, beiz: deepCopy(extraOf(order)), ...payment } as PaymentRequest
}
