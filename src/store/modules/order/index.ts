import type { ChatFrame } from '@contract'
import { defineStore } from 'pinia'
import { ref } from 'vue'
import { iosPay, submitOrder, verifyPurchases } from './payments'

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
  success?: () => void
  fail?: () => void
  /** Hears once whether it was paid, when the cashier has gone. */
  settled?: (paid: boolean) => void
  /** 'error': the server could not create the order. */
  callCode?: string
}

interface VenueOrder { pickList?: { id: string, venueCount: number }[], pickListId?: string[] }

interface CoachOrder {
  /** Times as the server writes them, `2027-03-08 14:00-15:00`, and the same in two halves. */
  reservable_list?: string[]
  time?: { start_time: string, end_time: string }[]
  course_type?: string
  course_id?: string
  address_type?: string
  courseTypeValue?: string
  proTypeValue?: string
  addressTypeValue?: string
}

type OrderFrame = Extract<ChatFrame, { order_id: string }>
const purposes: Record<OrderFrame['type'], string> = { coachOrderCreate: '0', venueOrderCreate: '1', recruitOrderCreate: '3' }

/** What is on its way to being paid. */
export const useOrderStore = defineStore('order', () => {
  const order = ref<PaymentOrder>({})
  const venueOrder = ref<VenueOrder>({})
  const coachOrder = ref<CoachOrder>({})

  return {
    order,
    venueOrder,
    coachOrder,
    SET_ORDER: (record: PaymentOrder) => { order.value = record },
    /** The server has created an order, or failed to. */
    setOrder: ({ type, order_id, money, code }: OrderFrame) => { order.value = { id: order_id, type: purposes[type], money, callCode: code } },
    SET_VENUE_ORDER: (record: VenueOrder) => { venueOrder.value = record },
    SET_COACH_ORDER: (record: CoachOrder) => { coachOrder.value = record },
    submitOrder,
    iosPay,
    verifyPurchases,
  }
})
