import type { Envelope, PaymentRequest } from '@contract'
import type { Transaction } from '@/phone/payment'
import { $http } from '@/common/api/api'
import { applePurchases } from '@/phone/payment'
import { secrets } from '@/phone/secrets'

/** What is bought from Apple and the server has not confirmed yet. */
interface Purchase {
  params: PaymentRequest & { productid: string, username: string }
  /** Nothing until Apple has answered. */
  transaction?: Transaction
  /** The server's number for it. */
  order_num?: string
}
export type PaidPurchase = Purchase & { transaction: Transaction }

const slot = (user_id: string) => `purchases:${user_id}`

async function purchasesOf(user_id: string): Promise<Purchase[]> {
  return JSON.parse(await secrets.get(slot(user_id)) || '[]')
}

/** One change after the other, or two purchases would overwrite each other. */
let last = Promise.resolve()
function change(user_id: string, edit: (purchases: Purchase[]) => Purchase[]) {
  return last = last.then(async () => secrets.set(slot(user_id), JSON.stringify(edit(await purchasesOf(user_id)))))
}

/** Of those that Apple has not answered there is one for each product. */
function isSame(one: Purchase, other: Purchase) {
  return other.transaction
    ? other.transaction.id === one.transaction?.id
    : other.params.productid === one.params.productid
}
const drop = (purchase: Purchase) => change(purchase.params.username, all => all.filter(other => !isSame(purchase, other)))
const keep = (purchase: Purchase) => change(purchase.params.username, all => [...all.filter(other => !isSame(purchase, other)), purchase])

/** Has Apple charge the person. What for is kept first: the app may have ended when the answer comes. */
export async function charge(params: Purchase['params'], buy: () => Promise<Transaction>): Promise<PaidPurchase> {
  await keep({ params })
  try {
    return { params, transaction: await buy() }
  }
  catch (reason) {
    await drop({ params })
    throw reason
  }
}

/** What somebody has paid for and not got. */
export async function paidPurchasesOf(user_id: string): Promise<PaidPurchase[]> {
  const purchases = await purchasesOf(user_id)
  const known = purchases.map(({ transaction }) => transaction?.id)
  const unheard = purchases.every(({ transaction }) => transaction)
    ? []
    : (await applePurchases.unfinished(user_id)).filter(({ id, transactionState }) => transactionState === '1' && !known.includes(id))
  return purchases.flatMap((purchase) => {
    const transaction = purchase.transaction ?? unheard.find(({ productid }) => productid === purchase.params.productid)
    return transaction ? { ...purchase, transaction } : []
  })
}

/** Has the server verify a purchase. It lies in protected storage until then: the money is gone already. */
export async function confirmPurchase(purchase: PaidPurchase): Promise<Envelope> {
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
