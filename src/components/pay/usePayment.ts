import type { PayCode, PaymentRequest } from '@contract'
import type { Ref } from 'vue'
import type ZvPayPassword from './ZvPayPassword.vue'
import type { PaymentOrder } from '@/store/modules/order/request'
import { onBeforeUnmount } from 'vue'
import { failToast, isUnanswered } from '@/common/feedback'
import { isHaveApp } from '@/common/tool'
import { check, useAction } from '@/common/useAction'
import { useOrderStore } from '@/store/modules/order'
import { requestOf } from '@/store/modules/order/request'

/** 'unheard': the money may be gone. How things stand has to be looked at before anybody pays again. */
export type Outcome = 'paid' | 'failed' | 'unheard'

/**
 * Has an order paid in the chosen way: `run(code)`, busy until the payment app has answered, so that nobody pays twice.
 * The order is asked for last. `ended` hears in every case, also when the page has gone; why it failed is told here.
 */
export function usePayment(password: Readonly<Ref<InstanceType<typeof ZvPayPassword> | null>>, orderOf: () => PaymentOrder, ended: (outcome: Outcome) => void, more: Pick<PaymentRequest, 'otherParamsKey'> = {}) {
  let gone = false
  onBeforeUnmount(() => gone = true)

  /** `free`: what costs nothing needs no password. */
  return useAction(async (code?: PayCode, free = false) => {
    const secret = code === '0' && !free
    const pwd = secret ? await password.value?.ask() : undefined
    if (secret && !pwd)
      return
    const order = orderOf()
    check(code, '请先选择支付方式！')
    check(code !== '1' || await isHaveApp('zfb'), '您还未安装支付宝！试试其他支付方式吧')
    check(code !== '2' || await isHaveApp('wx'), '您还未安装微信！试试其他支付方式吧')
    await order.next?.keep()
    await useOrderStore().submitOrder({
      params: requestOf(order, { pay_code: code, pwd, ...more }),
      success: () => ended('paid'),
      fail(reason) {
        // Other apps begin only after the answer.
        const outcome = code === '0' && isUnanswered(reason) ? 'unheard' : 'failed'
        if (outcome === 'failed')
          void order.next?.drop()
        if (!gone)
          failToast(reason, outcome === 'unheard' ? '网络异常，请先查看余额，确认未扣款再支付' : '支付失败！')
        ended(outcome)
      },
    })
  }, { mask: false })
}
