import type { Envelope, PaymentRequest } from '@contract'
import type { Transaction } from '@/phone/payment'
import { afterPaying } from '@/common/afterPaying'
import { $http } from '@/common/api/api'
import { generateUUID } from '@/common/tool/device'
import { applePurchases } from '@/phone/payment'

/** What is bought from Apple and the server has not confirmed yet. */
interface Purchase {
  key: string
  params: PaymentRequest & { productid: string, username: string }
  /** Nothing until Apple has answered. */
  transaction?: Transaction
  /** The server's number for it. */
  order_num?: string
  /** The same has been bought since: it is still asked for, but people are not asked about it any more. */
  isOvertaken?: boolean
}
export type PaidPurchase = Purchase & { transaction: Transaction }

const purchases = afterPaying<Purchase>('purchases')
const keep = (purchase: Purchase) => purchases.keep(purchase.params.username, purchase)
const drop = (purchase: Purchase) => purchases.drop(purchase.params.username, purchase)

/** Has Apple charge the person. */
export async function charge(params: Purchase['params'], buy: () => Promise<Transaction>): Promise<PaidPurchase> {
  const purchase = { key: generateUUID(), params }
  await keep(purchase)
  try {
    return { ...purchase, transaction: await buy() }
  }
  catch (reason) {
    await drop(purchase)
    throw reason
  }
}

/** What somebody has paid for and not got. */
export async function paidPurchasesOf(user_id: string): Promise<PaidPurchase[]> {
  const kept = await purchases.of(user_id)
  const known = kept.map(({ transaction }) => transaction?.id)
  const unheard = kept.every(({ transaction }) => transaction)
    ? []
    : (await applePurchases.unfinished(user_id)).filter(({ id, transactionState }) => transactionState === '1' && !known.includes(id))
  return kept.flatMap((purchase) => {
    // Each answers for one of those that Apple has kept silent about.
    const at = purchase.transaction ? -1 : unheard.findIndex(({ productid }) => productid === purchase.params.productid)
    const transaction = purchase.transaction ?? unheard.splice(at, at < 0 ? 0 : 1)[0]
    return transaction ? [{ ...purchase, transaction }] : []
  })
}

/** Somebody wants another one although they may still get this one. */
export async function overtake({ key, params }: PaidPurchase): Promise<void> {
  const purchase = (await purchases.of(params.username)).find(other => other.key === key)
  if (purchase)
    await keep({ ...purchase, isOvertaken: true })
}

const confirmed: Record<string, Promise<Envelope>> = {}

/** Has the server verify a purchase, once: the start of the app and a tap can ask for the same. */
export function confirmPurchase(purchase: PaidPurchase): Promise<Envelope> {
  return confirmed[purchase.key] ??= verify(purchase).catch((reason) => {
    delete confirmed[purchase.key]
    throw reason
  })
}

/** It lies in protected storage until then: the money is gone already. */
async function verify(purchase: PaidPurchase): Promise<Envelope> {
  const { params, transaction } = purchase
  if (!purchase.order_num) {
    await keep(purchase)
    const { data } = await $http.post('/pay/payment', { ...params, app: '1' })
    purchase.order_num = (data as { order_num: string }).order_num
    await keep(purchase)
  }
  const reply = await $http.post('/pay/ios-verify', { receipt: transaction.transactionReceipt, order_number: purchase.order_num })
  await applePurchases.finish(transaction).catch(() => {})
  await drop(purchase)
  return reply
}
