import type { Envelope, PaymentRequest } from '@contract'
import type { Transaction } from '@/phone/payment'
import { $http } from '@/common/api/api'
import { applePurchases } from '@/phone/payment'
import { secrets } from '@/phone/secrets'

/** What Apple has charged and the server has not confirmed yet. */
export interface Purchase {
  params: PaymentRequest & { username: string }
  transaction: Transaction
  /** The server's number for it. */
  order_num?: string
}

const slot = (user_id: string) => `purchases:${user_id}`

export async function purchasesOf(user_id: string): Promise<Purchase[]> {
  return JSON.parse(await secrets.get(slot(user_id)) || '[]')
}

/** One change after the other, or two purchases would overwrite each other. */
let last = Promise.resolve()
function change(user_id: string, edit: (purchases: Purchase[]) => Purchase[]) {
  return last = last.then(async () => secrets.set(slot(user_id), JSON.stringify(edit(await purchasesOf(user_id)))))
}

const others = ({ transaction }: Purchase) => (all: Purchase[]) => all.filter(other => other.transaction.id !== transaction.id)

/** Has the server verify a purchase. It lies in protected storage until then: the money is gone already. */
export async function confirmPurchase(purchase: Purchase): Promise<Envelope> {
  const { params, transaction } = purchase
  const keep = () => change(params.username, all => [...others(purchase)(all), purchase])
  if (!purchase.order_num) {
    await keep()
    const { data } = await $http.post('/pay/payment', { ...params, pay_code: '5', app: '1' })
    purchase.order_num = (data as { order_num: string }).order_num
    await keep()
  }
  const reply = await $http.post('/pay/ios-verify', { receipt: transaction.transactionReceipt, order_number: purchase.order_num })
  await change(params.username, others(purchase))
  await applePurchases.finish(transaction).catch(() => {})
  return reply
}
