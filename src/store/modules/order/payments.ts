import type { Envelope, PaymentRequest } from '@contract'
import type { PaidPurchase } from './purchases'
import { toCents } from '@contract/money'
import { $http } from '@/common/api/api'
import { failToast, isUnanswered } from '@/common/feedback'
import { log } from '@/common/log'
import { sameId } from '@/common/tool/data'
import { device } from '@/phone/device'
import { events } from '@/phone/events'
import { payThrough } from '@/phone/payment'
import { dialog, toast } from '@/phone/ui'
import { useUserStore } from '@/store/modules/user'
import { ApplePay, IapTransactionState, masked } from './apple'
import { charge, confirmPurchase, overtake, paidPurchasesOf } from './purchases'
import { askToPayAgain, lookAgain } from './underway'

export { mayPay } from './underway'

interface Callbacks { success?: (reply: Envelope) => void, fail?: (reason: unknown) => void }
export type ApplePayment = PaymentRequest & { productid: string, username: string }

/** Creates a payment and has it paid. Neither callback comes once somebody else has signed in: it is none of their business. */
export async function submitOrder({ params, success, fail }: { params: PaymentRequest } & Callbacks): Promise<void> {
  const me = () => useUserStore().userInfo.user_id
  const payer = me()
  const isOthers = () => !!me() && !sameId(me(), payer)
  // What costs nothing is no matter for a payment app.
  const pay_code = toCents(params.WIDtotal_amount) <= 0 ? '0' : params.pay_code
  let reply
  try {
    reply = await masked('加载中', '', () => $http.post('/pay/payment', { ...params, pay_code, app: '1' }))
  }
  catch (reason) {
    if (isOthers())
      return
    // Without an answer the balance may have paid: whoever asked finds out.
    if (pay_code !== '0' || !isUnanswered(reason))
      failToast(reason, '操作失败，请稍后再试！')
    return fail?.(reason)
  }
  if (pay_code === '0' || pay_code === '5')
    return success?.(reply)
  const answer = await payThrough(pay_code === '1' ? 'alipay' : 'weixin', String(reply.data))
  if (isOthers())
    return
  if (answer === 'paid')
    success?.(reply)
  else
    fail?.({ code: answer, msg: '' })
}

/** Sells one of Apple's products. Ends without a callback where there is no Apple, or no such product. */
export async function iosPay({ params, success, fail }: { params: ApplePayment } & Callbacks): Promise<void> {
  const { productid, username } = params
  const apple = new ApplePay({ productid })
  let purchase
  try {
    await apple.init()
    if (!apple.channel)
      return toast('当前支付环境，暂不支持苹果支付！')
    const [product] = await apple.getProduct()
    if (!product)
      return toast('未查询到该商品，请稍后再试！')
    const [left] = await apple.checkOrder(username)
    if (left?.transactionState === IapTransactionState.failed)
      await apple.finishTransaction(left)
    // Apple has charged for it already, and the server has not confirmed it.
    const earlier = (await paidPurchasesOf(username)).find(({ params, isOvertaken }) => params.productid === productid && !isOvertaken)
    if (earlier) {
      const reply = await confirm(earlier).catch(reason => void log.warn('苹果支付仍未能验证', reason))
      if (reply)
        return success?.(reply)
      if (!await askToPayAgain())
        return
      await overtake(earlier)
    }
    purchase = await charge(params, () => apple.payment({ productid: product.productid, username }))
  }
  catch (reason) {
    fail?.(reason)
    return failToast(reason, '支付失败，请稍后再试！')
  }
  // Apple may answer very late. What somebody else has bought is theirs when they are back.
  if (sameId(useUserStore().userInfo.user_id, username))
    await verify(purchase, { success, fail })
}

async function confirm(purchase: PaidPurchase) {
  const reply = await masked('支付结果验证中...', '', () => confirmPurchase(purchase))
  toast(reply.msg || '支付成功')
  return reply
}

async function verify(purchase: PaidPurchase, { success, fail }: Callbacks) {
  try {
    success?.(await confirm(purchase))
  }
  catch (reason) {
    log.warn('苹果支付未能验证', reason)
    fail?.(reason)
    await dialog({ title: '提示', content: '苹果已扣款，但暂时未能确认到账。下次打开应用时会自动为您补上，请勿重复购买。', confirmText: '知道了', showCancel: false })
  }
}

/** At every start of an account: what it has paid for and not got is asked for again. */
export async function finishPaid(): Promise<void> {
  const { user_id } = useUserStore().userInfo
  if (!user_id)
    return
  void lookAgain()
  if (device.info().osName === 'ios')
    await verifyPurchases(user_id)
}

async function verifyPurchases(user_id: string) {
  for (const purchase of await paidPurchasesOf(user_id)) {
    try {
      await confirmPurchase(purchase)
      toast('您之前的购买已到账')
      events.emit('pageCallBack', 'refresh')
    }
    catch (reason) {
      log.warn('苹果支付仍未能验证', reason)
    }
  }
}
