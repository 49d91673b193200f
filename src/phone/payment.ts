import type { PaymentAnswer, PaymentProvider, Transaction } from './simulate'
import { device } from './device'
import { phone, simulated } from './simulate'
import { actionSheet } from './ui'

export type { PaymentAnswer, PaymentProvider, Transaction }

const names: Record<PaymentProvider, string> = { alipay: '支付宝', weixin: '微信支付', apple: 'Apple' }

/** Whom this phone can pay through. No provider's kit is part of this build, so only the played phone has any. */
export async function paymentProviders(): Promise<PaymentProvider[]> {
  if (!simulated)
    return []
  return device.info().osName === 'ios' ? ['alipay', 'weixin', 'apple'] : ['alipay', 'weixin']
}

/** Hands an order to another app. It may never answer: the person can leave it open. */
export async function payThrough(provider: Exclude<PaymentProvider, 'apple'>, order: string): Promise<PaymentAnswer> {
  if (!simulated)
    return 'failed'
  const fields = new URLSearchParams(order)
  const answer = await ask(provider, order, fields.get('total_amount'))
  // A provider tells the seller's server itself, and a little earlier than the app.
  const notify = fields.get('notify_url')
  if (answer === 'paid' && notify)
    await fetch(notify, { method: 'POST', body: fields }).catch(error => console.error('The seller could not be told', error))
  return answer
}

/** Purchases from Apple. What was bought stays with the phone until it is finished, also when the app ends before. */
export const applePurchases = {
  /** Those of the products that Apple sells. */
  async products(ids: string[]): Promise<{ productid: string }[]> {
    mustSell()
    return ids.filter(id => id && !phone.payment.unsold.includes(id)).map(productid => ({ productid }))
  },

  /** Rejects when it fails or is cancelled. */
  async purchase(productid: string, username = ''): Promise<Transaction> {
    mustSell()
    const answer = await ask('apple', productid)
    const id = `${Date.now()}${phone.payment.orders.length}`
    const transaction: Transaction = {
      id,
      productid,
      username,
      transactionState: answer === 'paid' ? '1' : '2',
      transactionReceipt: answer === 'paid' ? JSON.stringify({ id, productid, username }) : '',
    }
    phone.payment.transactions.push(transaction)
    if (answer !== 'paid')
      throw new Error(`purchase:fail ${answer}`)
    return transaction
  },

  /** The oldest first. */
  async unfinished(username = ''): Promise<Transaction[]> {
    mustSell()
    return phone.payment.transactions.filter(entry => entry.username === username)
  },

  async finish({ id }: Transaction): Promise<void> {
    mustSell()
    phone.payment.transactions = phone.payment.transactions.filter(entry => entry.id !== id)
  },
}

function mustSell() {
  if (!simulated)
    throw new Error('purchase:fail no provider')
}

async function ask(provider: PaymentProvider, order: string, amount?: string | null): Promise<PaymentAnswer> {
  phone.payment.orders.push({ provider, order })
  let { answer } = phone.payment
  if (answer === 'ask') {
    const title = `${names[provider]}（模拟）${amount ? ` ￥${amount}` : ''}`
    answer = (['paid', 'failed', 'silent'] as const)[await actionSheet(['确认支付', '支付失败', '不作回应'], { title })] ?? 'cancelled'
  }
  return answer === 'silent' ? new Promise(() => {}) : answer
}
