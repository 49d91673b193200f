import type { PaymentOrder, TaskCard } from './request'
import { purpose } from '@contract'
import { toCents } from '@contract/money'
import { watch } from 'vue'
import { afterPaying } from '@/common/afterPaying'
import { generateUUID } from '@/common/tool/device'
import { app } from '@/phone/app'
import { pages } from '@/phone/pages'
import { dialog, loading, toast } from '@/phone/ui'
import { useUserStore } from '@/store/modules/user'
import { balance, hasLeft, PATIENCE, postCard, proofOf, proofsFor, recordOf, sameOf } from './records'
import { totalOf } from './request'

/**
 * A payment stays here for a day. What another app says is a rumour: the server may hear of it later, or have had to
 * refuse. Once it is known what the seller's record showed before, the record tells.
 */
interface Payment {
  key: string
  /** After a new start it has no functions. */
  order: PaymentOrder
  at: number
  /** What the record showed before; nothing where nobody could tell. */
  before?: string[]
  /** What the balance held that pays, in cents. */
  had?: number
  /** Nothing while nobody has heard how it went. */
  state?: 'paid' | 'refused'
  /** What it has brought, which counts for no other. */
  proof?: string
  /** The person pays again all the same, and is not asked about this one any more. */
  isOvertaken?: boolean
  /** Somebody waits for it, and tells how it went. */
  isAttended?: () => boolean
}

const payments = afterPaying<Payment>('payments')

/** In milliseconds: how long each page that shows looks again, how long people are asked, and how long each start looks. */
const [SOON, HOUR, DAY] = [600_000, 3_600_000, 86_400_000]

const me = () => useUserStore().userInfo.user_id ?? ''
const ageOf = ({ at }: Payment) => Date.now() - at

/** The latest first: it is what people wait for. */
const latest = async (payer: string) => [...await payments.of(payer)].sort((a, b) => b.at - a.at)

/**
 * The seller's record tells, and where it can't, the balance that pays. 'unpaid': nothing has left that. 'unseen': the record
 * doesn't show it yet. Nothing where nobody can tell.
 */
async function standingOf(payment: Payment, patience?: number): Promise<'paid' | 'unpaid' | 'unseen' | undefined> {
  const { order, before, had } = payment
  const all = await latest(me())
  const since = all.filter(({ state, at }) => state === 'paid' && at > payment.at)
  const found = before && await proofsFor(order, before, patience)
  const isKin = (other: Payment) => other.key !== payment.key && recordOf(other.order) === recordOf(order)
  // What is bought once can have been given back, and bought anew.
  const known = [...before ?? [], ...(proofOf(order).repeats ? all : since).filter(isKin).map(({ proof }) => proof)]
  // The newest belong to what was paid for since, where nobody has looked what that has brought.
  payment.proof ??= found?.filter(proof => !known.includes(proof))[since.filter(other => isKin(other) && !other.proof).length]
  if (payment.proof)
    return 'paid'
  const isGone = had === undefined || since.length ? undefined : await balance().then(now => hasLeft(had, toCents(totalOf(order)), now), () => undefined)
  return isGone === false ? 'unpaid' : found ? 'unseen' : isGone && !proofOf(order).needsLook ? 'paid' : undefined
}

/** What records have shown since the last purchase, while people chose how to pay. */
const shown: Record<string, string[] | undefined> = {}

/** False when somebody has heard of it before. */
function settle(payer: string, payment: Payment, state: Payment['state']): boolean {
  const isNews = !payment.state
  payment.state ??= state
  if (state === 'paid')
    delete shown[`${payer} ${recordOf(payment.order)}`]
  void payments.keep(payer, payment)
  return isNews
}

function tellLate(payer: string, payment: Payment) {
  if (!settle(payer, payment, 'paid'))
    return
  toast(proofOf(payment.order).words?.(payment.order) ?? '支付成功')
  payment.order.success?.()
}

/** Writes down that somebody pays now. `had`: what the balance holds that pays. */
export async function begin(order: PaymentOrder, isAttended: () => boolean, had?: number) {
  const proof = proofOf(order)
  const payer = me()
  const payment: Payment = { key: generateUUID(), order, at: Date.now(), before: proof.repeats ? shown[`${payer} ${recordOf(order)}`] : [], had, isAttended }
  await payments.keep(payer, payment)

  async function wait(end = Date.now() + PATIENCE): Promise<boolean> {
    const isPaid = await standingOf(payment, end - Date.now()) === 'paid'
    if (me() !== payer)
      throw undefined
    if (isPaid || Date.now() >= end)
      return isPaid
    await new Promise(resolve => setTimeout(resolve, 1000))
    return wait(end)
  }
  let waiting: Promise<boolean> | undefined

  return {
    isPaid: async () => await standingOf(payment) === 'paid',
    /**
     * Whether the record shows it soon. Where nothing can, or nobody can take it away again, it counts that another app has
     * `said` so. Rejects without a reason once somebody else has signed in.
     */
    arrives: async (said = false) => (said && (proof.stays || !payment.before)) || (waiting ??= wait().finally(() => waiting = undefined)),
    /** The seller hears of it now. False when they know already. */
    tell: () => proof.needsLook && !payment.proof ? !payment.state : settle(payer, payment, 'paid'),
    /** A clear no. */
    refuse: () => settle(payer, payment, 'refused'),
  }
}

/** Posts the card of a task that was paid for, as far as anybody knows. False when it is out already, or after a clear no. */
export async function postTask(card: TaskCard): Promise<boolean> {
  const payer = me()
  const payment = (await latest(payer)).find(({ order, state }) => !state && order.type === purpose.circleRelease && order.card.key === card.key)
  if (!payment)
    return false
  let isPosting = true
  payment.isAttended = () => isPosting
  await postCard(card).finally(() => isPosting = false)
  settle(payer, payment, 'paid')
  return true
}

/** Whether to go on paying: for what may be paid for already people are asked first. Then the record is read for `begin`. */
export async function mayPay(order: PaymentOrder): Promise<boolean> {
  const payer = me()
  const same = (await latest(payer)).filter(other => sameOf(other.order) === sameOf(order) && ageOf(other) < HOUR)
  const open = same.filter(({ state }) => !state)
  const hide = open.length ? loading.show('', { mask: true }) : () => {}
  const standings: Awaited<ReturnType<typeof standingOf>>[] = []
  for (const payment of open)
    standings.push(await standingOf(payment))
  hide()
  const arrived = open[standings.indexOf('paid')]
  if (arrived) {
    tellLate(payer, arrived)
    return false
  }
  const [last] = same
  if (last && last === open[0] && standings[0] !== 'unpaid' && !last.isOvertaken) {
    if (!await askToPayAgain())
      return false
    last.isOvertaken = true
  }
  if (proofOf(order).repeats)
    void proofsFor(order).then(proofs => proofs && (shown[`${payer} ${recordOf(order)}`] = proofs))
  return true
}

export async function askToPayAgain(): Promise<boolean> {
  return !!await dialog({ title: '提示', content: '刚才的付款仍在确认中，再次支付可能会重复扣款。', cancelText: '稍后再看', confirmText: '仍要支付' })
}

/** Finds what has arrived meanwhile. A paid task stays until the server has it. */
export async function lookAgain(within = DAY): Promise<void> {
  const payer = me()
  for (const payment of await latest(payer)) {
    const { order, state } = payment
    const isOld = ageOf(payment) > DAY
    const stays = !state && proofOf(order).needsLook
    const isAttended = (await latest(payer)).some(other => !other.state && other.isAttended?.() && recordOf(other.order) === recordOf(order))
    const standing = !state && !isAttended && (isOld ? stays : ageOf(payment) < within) ? await standingOf(payment) : undefined
    if (me() !== payer)
      return
    if (standing === 'paid')
      tellLate(payer, payment)
    else if (isOld && (!stays || standing === 'unseen'))
      void payments.drop(payer, payment)
  }
}

app.onShow(() => void lookAgain())
watch(() => pages.top, () => void lookAgain(SOON))
