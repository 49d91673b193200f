import type { PaymentOrder } from './request'
import { watch } from 'vue'
import { afterPaying } from '@/common/afterPaying'
import { app } from '@/phone/app'
import { pages } from '@/phone/pages'
import { dialog, toast } from '@/phone/ui'
import { useUserStore } from '@/store/modules/user'
import { proofOf, proofsFor } from './records'

/**
 * A payment that has left, until the seller's record shows it or a clear no has come. What another app says is a rumour:
 * the server may hear of it later, or have had to refuse.
 */
interface Payment {
  /** The same for two that pay for the same thing. */
  key: string
  /** After a new start it has no functions. */
  order: PaymentOrder
  /** What the record showed before; nothing where nobody could tell. */
  before?: string[]
  at: number
  /** Somebody waits for it, and tells how it went. */
  isAttended?: () => boolean
  isTold?: boolean
}

/** In milliseconds: how long people wait for the record, how long each page that shows looks again, and each start. */
const PATIENCE = 10_000
const SOON = 600_000
const LATE = 86_400_000

const payments = afterPaying<Payment>('payments')
const me = () => useUserStore().userInfo.user_id ?? ''
const keyOf = (order: PaymentOrder) => `${order.type} ${proofOf(order)?.about?.(order as never) ?? order.id}`

async function hasArrived({ order, before }: Payment) {
  return !!before && (await proofsFor(order)).some(proof => !before.includes(proof))
}

/** Writes down that somebody pays now; nothing for what can't be gone. */
export async function begin(order: PaymentOrder, isAttended: () => boolean) {
  const proof = proofOf(order)
  if (!proof)
    return undefined
  const payer = me()
  const key = keyOf(order)
  const earlier = (await payments.of(payer)).find(payment => payment.key === key)
  const before = proof.repeats ? await proofsFor(order).catch(() => undefined) : []
  const payment: Payment = { key, order, before, at: Date.now(), isAttended }
  await payments.keep(payer, payment)

  return {
    /** Whether the record shows it soon. Rejects without a reason once somebody else has signed in. */
    async arrives(): Promise<boolean> {
      for (const since = Date.now(); ;) {
        const isThere = await hasArrived(payment).catch(() => false)
        if (me() !== payer)
          throw undefined
        if (isThere || Date.now() - since >= PATIENCE)
          return isThere
        await new Promise(resolve => setTimeout(resolve, 1000))
      }
    },
    /** The seller hears of it now. False when they know already. */
    tell: () => close(payer, payment),
    /** A clear no. An earlier one may still arrive. */
    refuse: () => earlier ? payments.keep(payer, earlier) : payments.drop(payer, payment),
  }
}

function close(payer: string, payment: Payment): boolean {
  const isNews = !payment.isTold
  payment.isTold = true
  void payments.drop(payer, payment)
  return isNews
}

function tellLate(payment: Payment) {
  if (!close(me(), payment))
    return
  toast(proofOf(payment.order)?.words ?? '支付成功')
  payment.order.success?.()
}

/** Whether to go on paying: for what may be paid for already people are asked first. */
export async function mayPay(order: PaymentOrder): Promise<boolean> {
  const earlier = (await payments.of(me())).find(({ key, at }) => key === keyOf(order) && Date.now() - at < LATE)
  if (!earlier)
    return true
  if (await hasArrived(earlier).catch(() => false)) {
    tellLate(earlier)
    return false
  }
  return !!await dialog({ title: '提示', content: '刚才的付款仍在确认中，再次支付可能会重复扣款。', cancelText: '稍后再看', confirmText: '仍要支付' })
}

let looking = false

/** Finds what has arrived meanwhile. */
export async function lookAgain(within = LATE): Promise<void> {
  if (looking)
    return
  looking = true
  const payer = me()
  for (const payment of await payments.of(payer)) {
    const age = Date.now() - payment.at
    if (age > LATE)
      void payments.drop(payer, payment)
    else if (age < within && !payment.isAttended?.() && await hasArrived(payment).catch(() => false) && me() === payer)
      tellLate(payment)
  }
  looking = false
}

app.onShow(() => void lookAgain())
watch(() => pages.top, () => void lookAgain(SOON))
