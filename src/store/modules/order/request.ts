import type { PaymentRequest } from '@contract'
import { deepCopy } from '@/common/tool/data'

/** What a seller's page prepares for the cashier; empty while nothing is to be paid. */
export interface PaymentOrder {
  /** In yuan. */
  money?: number | string
  /** What is paid for. */
  id?: string | number
  /** Purpose: '0' coach order, '1' venue order, '3' recruit sign-up … */
  type?: string | number
  /** Names a further field that goes into the payment as it stands. */
  otherParamsKey?: 'beiz'
  beiz?: Record<string, unknown>
  /** Months of a membership. */
  money_time?: number | string
  label_id?: string | number
  massage_list?: unknown
  delivery_address?: unknown
  upper_door_time?: unknown
  /** Opens after the payment, in place of the cashier. */
  linkUrl?: string
  /** May come late: a payment app can answer when the cashier has gone. */
  success?: () => void
  fail?: () => void
  /** Hears whether it was paid when the cashier goes. */
  settled?: (paid: boolean) => void
  /** 'error': the server could not create the order. */
  callCode?: string
}

/** What some purposes need besides, read from the order's own fields. */
const extras: Record<string, (order: PaymentOrder) => PaymentRequest['beiz']> = {
  10: ({ money_time }) => ({ num: money_time }),
  16: ({ label_id }) => ({ label_id }),
  18: ({ massage_list, delivery_address, upper_door_time }) => ({ massage_list, delivery_address, upper_door_time }),
}

/** An order as the server wants it; how it is paid comes later. */
export function requestOf(order: PaymentOrder): Omit<PaymentRequest, 'pay_code'> {
  const { money = 0, id = '', type = '', otherParamsKey: key } = order
  const beiz = extras[type]?.(order)
  return {
    WIDtotal_amount: money,
    s_id: id,
    purpose: type,
    // Named without being there, it is sent empty.
    ...key && { [key]: deepCopy(order[key]) ?? null },
    ...beiz && { beiz: deepCopy(beiz) },
  }
}
