import type { Payment } from './arrival'
import type { PaymentOrder, TaskCard } from './request'
import { purpose } from '@contract'
import { watch } from 'vue'
import { afterPaying } from '@/common/afterPaying'
import { generateUUID } from '@/common/tool/device'
import { app } from '@/phone/app'
import { pages } from '@/phone/pages'
import { dialog, loading, toast } from '@/phone/ui'
import { useUserStore } from '@/store/modules/user'
import { aboutOf, close, hasArrived, look, PATIENCE, payments } from './arrival'
import { postCard, proofOf } from './records'

/** In milliseconds: how long each page that shows looks again, and each start. */
const SOON = 600_000
const LATE = 86_400_000

const me = () => useUserStore().userInfo.user_id ?? ''

/** Writes down that somebody pays now. `waits`: the answer will not tell. */
export async function begin(order: PaymentOrder, isAttended: () => boolean, waits: boolean) {
  const proof = proofOf(order)
  if (!proof)
    return undefined
  const payer = me()
  const payment: Payment = { key: generateUUID(), order, before: proof.repeats ? undefined : [], at: Date.now(), isAttended }
  await payments.keep(payer, payment)
  if (proof.repeats) {
    const looked = look({ order }).then(async (before) => {
      payment.before = before
      if (!payment.isOver)
        await payments.keep(payer, payment)
    })
    if (waits)
      await looked
  }

  async function wait() {
    for (const end = Date.now() + PATIENCE; ;) {
      const isThere = await hasArrived(payment, end - Date.now())
      if (me() !== payer)
        throw undefined
      if (isThere || Date.now() >= end)
        return !!isThere
      await new Promise(resolve => setTimeout(resolve, 1000))
    }
  }
  let waiting: Promise<boolean> | undefined

  return {
    stays: proof.stays,
    /** Whether the record shows it soon. Rejects without a reason once somebody else has signed in. */
    arrives: () => waiting ??= wait().finally(() => waiting = undefined),
    /** The seller hears of it now. False when they know already. */
    tell: () => proof.needsLook && !payment.proof ? !payment.isOver : close(payer, payment),
    /** A clear no. */
    refuse() {
      payment.isOver = true
      return payments.drop(payer, payment)
    },
  }
}

function tellLate(payment: Payment) {
  if (!close(me(), payment))
    return
  toast(proofOf(payment.order)?.words ?? '支付成功')
  payment.order.success?.()
}

async function paymentFor(payer: string, { key }: TaskCard) {
  return (await payments.of(payer)).find(({ order, isOver }) => !isOver && order.type === purpose.circleRelease && order.card.key === key)
}

/** Posts the card of a task that was paid for, as far as anybody knows. False when it is out already, or after a clear no. */
export async function postTask(card: TaskCard): Promise<boolean> {
  const payer = me()
  const payment = await paymentFor(payer, card)
  if (!payment)
    return false
  let isPosting = true
  payment.isAttended = () => isPosting
  await postCard(card).finally(() => isPosting = false)
  close(payer, payment)
  return true
}

/** Where older versions have written down the cards of tasks. */
const oldCards = afterPaying<TaskCard & { at: number }>('taskCards')

async function takeOldCards(payer: string) {
  for (const card of await oldCards.of(payer)) {
    const order: PaymentOrder = { type: purpose.circleRelease, id: '', money: '', card }
    if (!await paymentFor(payer, card))
      await payments.keep(payer, { key: card.key, order, before: [], at: card.at })
    await oldCards.drop(payer, card)
  }
}

/** The latest first: it is what people wait for. */
async function latest(payer: string) {
  await takeOldCards(payer)
  return [...await payments.of(payer)].reverse()
}

/** Whether to go on paying: for what may be paid for already people are asked first. `isDoubtful`: so it may, whether or not a record can tell. */
export async function mayPay(order: PaymentOrder, isDoubtful = false): Promise<boolean> {
  const earlier = (await latest(me())).filter(other => aboutOf(other.order) === aboutOf(order) && !other.isOvertaken && Date.now() - other.at < LATE)
  if (!earlier.length && !isDoubtful)
    return true
  const hide = loading.show('', { mask: true })
  try {
    for (const payment of earlier) {
      if (await hasArrived(payment)) {
        tellLate(payment)
        return false
      }
    }
  }
  finally {
    hide()
  }
  return askToPayAgain()
}

export async function askToPayAgain(): Promise<boolean> {
  return !!await dialog({ title: '提示', content: '刚才的付款仍在确认中，再次支付可能会重复扣款。', cancelText: '稍后再看', confirmText: '仍要支付' })
}

/** For whom it looks. */
let looking: string | undefined

/** Finds what has arrived meanwhile. */
export async function lookAgain(within = LATE): Promise<void> {
  const payer = me()
  if (looking === payer)
    return
  looking = payer
  try {
    for (const payment of await latest(payer)) {
      const age = Date.now() - payment.at
      const isAttended = (await payments.of(payer)).some(other => aboutOf(other.order) === aboutOf(payment.order) && other.isAttended?.())
      if (isAttended)
        continue
      const isLast = age > LATE
      const isThere = !payment.isOver && (isLast ? !!proofOf(payment.order)?.needsLook : age < within) && await hasArrived(payment)
      if (me() !== payer)
        return
      if (isThere)
        tellLate(payment)
      else if (isLast && isThere === false)
        void payments.drop(payer, payment)
    }
  }
  finally {
    if (looking === payer)
      looking = undefined
  }
}

app.onShow(() => void lookAgain())
watch(() => pages.top, () => void lookAgain(SOON))
