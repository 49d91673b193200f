import type { PaymentProvider, Transaction } from '@/phone/payment'
import { applePurchases, paymentProviders } from '@/phone/payment'
import { loading, toast } from '@/phone/ui'

export const IapTransactionState = { purchasing: '0', purchased: '1', failed: '2', restored: '3', deferred: '4' } as const

/** One purchase from Apple, step by step. Each step rejects with what the person reads. */
export class ApplePay {
  /** Empty where Apple sells nothing. */
  channel: PaymentProvider | '' = ''
  readonly productid: string

  constructor({ productid }: { productid: string }) {
    this.productid = productid
  }

  init() {
    return masked('正在检测支付环境', '当前支付环境，暂不支持苹果支付！', async () => {
      const providers = await paymentProviders()
      this.channel = providers.find(provider => provider === 'apple') ?? ''
      return providers
    })
  }

  getProduct() {
    return masked('正在获取商品信息', '商品信息获取失败，请稍后再试！', () => applePurchases.products(this.productid ? [this.productid] : []))
  }

  /** What the person has bought before and nobody has finished. */
  checkOrder(username = '') {
    return masked('正在检查订单', '', () => applePurchases.unfinished(username)).catch((): Transaction[] => [])
  }

  finishTransaction(transaction: Transaction) {
    return masked('', '', () => applePurchases.finish(transaction)).catch(() => {})
  }

  /** Apple may answer very late: after a minute the person can do something else. */
  async payment({ productid, username = '' }: { productid: string, username?: string }) {
    const timer = setTimeout(() => {
      loading.hide()
      toast('尚未收到苹果的支付结果，请勿重复购买', { duration: 3000 })
    }, 60_000)
    try {
      return await masked('正在支付中，请耐心等待', '', () => applePurchases.purchase(productid, username))
    }
    finally {
      clearTimeout(timer)
    }
  }
}

export async function masked<T>(title: string, failure: string, step: () => Promise<T>): Promise<T> {
  loading.show(title, { mask: true })
  try {
    return await step()
  }
  catch (reason) {
    throw failure ? { msg: failure } : reason
  }
  finally {
    loading.hide()
  }
}
