import type { ChatFrame, Purpose } from '@contract'
import type * as Payments from './payments'
import type { OpenOrder, PaymentOrder } from './request'
import { purpose } from '@contract'
import { toCents } from '@contract/money'
import { defineStore } from 'pinia'
import { ref } from 'vue'
import { events } from '@/phone/events'
import { isCreated } from './request'

/** Each names whose hours they are: for another provider, or another account, it counts for nothing. */
interface VenueOrder {
  user_id?: string
  equipment?: string
  pickList?: { id: string, venueCount: number }[]
  pickListId?: string[]
}

interface CoachOrder {
  user_id?: string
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

/** Who pays nothing does not load it. */
const payments = () => import('./payments')

type OrderFrame = Extract<ChatFrame, { order_id: string }>
const purposes: Record<OrderFrame['type'], Purpose> = { coachOrderCreate: purpose.coachOrder, venueOrderCreate: purpose.venueOrder, recruitOrderCreate: purpose.recruit }

const amountOf = ({ type, money }: Pick<OpenOrder, 'type' | 'money'>) => `${type} ${toCents(money)}`

/** What is on its way to being paid. */
export const useOrderStore = defineStore('order', () => {
  const order = ref<OpenOrder>({})
  const venueOrder = ref<VenueOrder>({})
  const coachOrder = ref<CoachOrder>({})
  /** What people have left before its number came. It comes all the same. */
  const left = new Set<string>()

  events.on('signedOut', () => {
    venueOrder.value = {}
    coachOrder.value = {}
  })

  return {
    order,
    venueOrder,
    coachOrder,
    SET_ORDER(record: OpenOrder) {
      if (order.value.type && !isCreated(order.value))
        left.add(amountOf(order.value))
      order.value = record
    },
    /**
     * The server has created an order, or failed to. It completes what its seller has prepared, and replaces no other but
     * one with another amount than was agreed to, which was meant for the person's other phone, or one that was left.
     */
    setOrder({ type: frame, order_id, money, code }: OrderFrame) {
      const type = purposes[frame]
      const { agreed = order.value.money, isDoubtful } = order.value
      const [amount, wanted] = [amountOf({ type, money }), amountOf({ type: order.value.type, money: agreed })]
      const wasLeft = left.delete(amount)
      if (wasLeft && amount !== wanted)
        return
      const isOpen = !isCreated(order.value) || (amount === wanted && (isDoubtful || amountOf(order.value) !== wanted))
      if (isOpen && (order.value.type ?? type) === type)
        order.value = { ...order.value, id: order_id, type, money, callCode: code, agreed, isDoubtful: wasLeft } as OpenOrder
    },
    SET_VENUE_ORDER: (record: VenueOrder) => { venueOrder.value = record },
    SET_COACH_ORDER: (record: CoachOrder) => { coachOrder.value = record },
    submitOrder: async (...order: Parameters<typeof Payments.submitOrder>) => (await payments()).submitOrder(...order),
    iosPay: async (...order: Parameters<typeof Payments.iosPay>) => (await payments()).iosPay(...order),
    mayPay: async (order: PaymentOrder) => (await payments()).mayPay(order),
    finishPaid: async () => (await payments()).finishPaid(),
  }
})
