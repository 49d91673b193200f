import type { PayCode, PaymentRequest } from '@contract'
import type { Ref } from 'vue'
import type ZvPayPassword from './ZvPayPassword.vue'
import type { PaymentOrder } from '@/store/modules/order/request'
import { onBeforeUnmount } from 'vue'
import { failToast, isRefusal, isUnsent } from '@/common/feedback'
import { isHaveApp } from '@/common/tool'
import { check, useAction } from '@/common/useAction'
import { app } from '@/phone/app'
import { toast } from '@/phone/ui'
import { useOrderStore } from '@/store/modules/order'
import { balance } from '@/store/modules/order/records'
import { requestOf } from '@/store/modules/order/request'
import { begin, mayPay } from '@/store/modules/order/underway'

/** 'unheard': the money may be gone. How things stand has to be looked at before anybody pays again. */
export type Outcome = 'paid' | 'failed' | 'unheard'

/**
 * Has an order paid in the chosen way: `run(code)`, busy until the payment app has answered, so that nobody pays twice.
 * The order is asked for last. `ended` hears in every case, also when the page has gone; why it failed is told here.
 */
export function usePayment(password: Readonly<Ref<InstanceType<typeof ZvPayPassword> | null>>, orderOf: () => PaymentOrder | Promise<PaymentOrder>, ended: (outcome: Outcome) => void, more: Pick<PaymentRequest, 'otherParamsKey'> = {}) {
  let gone = false
  onBeforeUnmount(() => gone = true)

  let isRetry = false

  /** `free`: what costs nothing needs no password. */
  const action = useAction(async (code?: PayCode, free = false) => {
    if (isRetry && !await mayPay(await orderOf()))
      return
    const isOutside = code !== '0'
    let had: number | undefined
    let pwd: string | undefined
    if (!isOutside && !free) {
      balance().then(sum => had = sum, () => {})
      pwd = await password.value?.ask()
      if (!pwd)
        return
    }
    const order = { success: () => ended('paid'), ...await orderOf() }
    check(code, '请先选择支付方式！')
    check(code !== '1' || await isHaveApp('zfb'), '您还未安装支付宝！试试其他支付方式吧')
    check(code !== '2' || await isHaveApp('wx'), '您还未安装微信！试试其他支付方式吧')
    isRetry = true
    const payment = await begin(order, () => action.busy && !gone, had)

    let said: Outcome | undefined
    let reason: unknown
    const answer = useOrderStore().submitOrder({
      params: requestOf(order, { pay_code: code, pwd, ...more }),
      success: () => void (said = 'paid'),
      fail(why) {
        reason = why
        // Other apps begin only after the answer.
        said = isOutside || isRefusal(why) || isUnsent(why) ? 'failed' : 'unheard'
        if (said === 'failed')
          payment.refuse()
      },
    })
    // Another app may keep silent: whoever comes back from it has perhaps paid.
    let stop = () => {}
    const seen = new Promise<boolean>((resolve, reject) => {
      if (isOutside)
        stop = app.onShow(() => void payment.arrives().then(resolve, reject))
    })
    const isSeen = await Promise.race([answer, seen]).finally(stop)
    // Somebody else has signed in.
    if (!said && isSeen === undefined)
      return
    // It may still say so when nobody waits any more.
    if (isSeen === false && !said)
      void answer.then(async () => said === 'paid' && await payment.arrives(true) && payment.tell() && order.success()).catch(() => {})
    // The balance is the server's own.
    const isThere = isSeen || (said === 'paid' ? !isOutside || await payment.arrives(true) : said === 'unheard' && await payment.isPaid())
    if (isThere)
      return void (payment.tell() && ended('paid'))
    if (!gone && isOutside && said !== 'failed')
      toast('付款确认中，请稍后查看')
    else if (!gone)
      failToast(reason, said === 'failed' ? '支付失败！' : free ? '网络异常，可能已经成功，请先查看订单' : '网络异常，请先查看余额，确认未扣款再支付')
    ended(said === 'failed' ? said : 'unheard')
  }, { mask: false })
  return action
}
