import type { PaymentOrder } from './request'
import { afterPaying } from '@/common/afterPaying'
import { sameId } from '@/common/tool/data'
import { proofOf, proofsFor } from './records'

/**
 * A payment that has left, until the seller's record shows it or a clear no has come. What another app says is a rumour:
 * the server may hear of it later, or have had to refuse.
 */
export interface Payment {
  key: string
  /** After a new start it has no functions. */
  order: PaymentOrder
  /** What the record showed before; nothing where nobody could tell. */
  before?: string[]
  /** What other payments have brought since. */
  taken?: string[]
  /** How many others have brought something that nobody has seen in the record yet. */
  others?: number
  /** What it has brought. */
  proof?: string
  at: number
  /** Somebody waits for it, and tells how it went. */
  isAttended?: () => boolean
  isOver?: boolean
  /** The same has been paid for since: it is still looked for, but people are not asked about it any more. */
  isOvertaken?: boolean
}

export const payments = afterPaying<Payment>('payments')

/** How long people wait for the record, in milliseconds. */
export const PATIENCE = 10_000

/** The same for two orders of the same thing. */
export const aboutOf = (order: PaymentOrder) => `${order.type} ${proofOf(order)?.about?.(order as never) ?? order.id}`

/** What the record shows, unless the line is too bad for anybody to wait. */
export function look({ order, before }: Pick<Payment, 'order' | 'before'>, patience = PATIENCE): Promise<string[] | undefined> {
  const tooLong = new Promise<undefined>(resolve => setTimeout(resolve, patience))
  return Promise.race([proofsFor(order, before).catch(() => undefined), tooLong])
}

/** Nothing while nobody can tell. */
export async function hasArrived(payment: Payment, patience?: number): Promise<boolean | undefined> {
  const { before, taken = [], others = 0 } = payment
  const found = before && await look(payment, patience)
  payment.proof ??= found?.filter(proof => ![...before!, ...taken].includes(proof))[others]
  return payment.proof ? true : found && false
}

/** Ends the search for it. False when somebody has done so before. */
export function close(payer: string, payment: Payment): boolean {
  const isNews = !payment.isOver
  payment.isOver = true
  if (isNews)
    void leaveToOthers(payer, payment)
  return isNews
}

/** Two can be on their way for the same thing: none takes what the other has brought for its own. */
async function leaveToOthers(payer: string, payment: Payment) {
  const { order, proof } = payment
  for (const other of await payments.of(payer)) {
    if (other === payment || aboutOf(other.order) !== aboutOf(order))
      continue
    other.isOvertaken ||= other.at <= payment.at
    if (!proofOf(order)?.repeats) {
      other.isOver ||= sameId(other.order.id, order.id)
      void (other.isOver && payments.drop(payer, other))
    }
    else if (proof) {
      (other.taken ??= []).push(proof)
    }
    else {
      other.others = (other.others ?? 0) + 1
    }
  }
  await payments.drop(payer, payment)
}
