import type { PayCode, PaymentRequest } from '@contract'
import type { Ref } from 'vue'
import type ZvPayPassword from './ZvPayPassword.vue'
import type { PaymentOrder } from '@/store/modules/order/request'
import { toCents } from '@contract/money'
import { onBeforeUnmount } from 'vue'
import { $http } from '@/common/api/api'
import { failToast, isRefusal, unheard } from '@/common/feedback'
import { isHaveApp } from '@/common/tool'
import { check, useAction } from '@/common/useAction'
import { app } from '@/phone/app'
import { toast } from '@/phone/ui'
import { useOrderStore } from '@/store/modules/order'
import { requestOf, totalOf } from '@/store/modules/order/request'
import { begin, mayPay } from '@/store/modules/order/underway'

/** 'unheard': the money may be gone. How things stand has to be looked at before anybody pays again. */
export type Outcome = 'paid' | 'failed' | 'unheard'

/** In cents. */
const balance = async () => toCents((await $http.get('/home/user-balance', {})).data.currency)

/**
 * Has an order paid in the chosen way: `run(code)`, busy until the payment app has answered, so that nobody pays twice.
 * The order is asked for last. `ended` hears in every case, also when the page has gone; why it failed is told here.
 */
export function usePayment(password: Readonly<Ref<InstanceType<typeof ZvPayPassword> | null>>, orderOf: () => PaymentOrder | Promise<PaymentOrder>, ended: (outcome: Outcome) => void, more: Pick<PaymentRequest, 'otherParamsKey'> = {}) {
  let gone = false
  onBeforeUnmount(() => gone = true)

  /**
   * What was to be paid from the balance when the answer got lost, what was there before, and what is left if it was paid.
   * A clear no to the next try says nothing about this one.
   */
  let doubtful: { order: string, had: number, left: number, paid: () => void } | undefined

  /** Nothing where other money has come or gone since: then the balance can't tell. */
  async function wasPaid(order: PaymentOrder) {
    if (doubtful?.order !== JSON.stringify(order))
      return false
    const now = await balance()
    return now === doubtful.left || (now === doubtful.had ? false : undefined)
  }

  /** Another app was asked, and nobody knows what became of it: the login has ended meanwhile. */
  let isOpen = false

  /** `free`: what costs nothing needs no password. */
  const action = useAction(async (code?: PayCode, free = false) => {
    const isPaid = doubtful ? await wasPaid(await orderOf()) : false
    if (isPaid)
      return doubtful!.paid()
    const isUnclear = isPaid === undefined && !free
    if ((isOpen || isUnclear) && !await mayPay(await orderOf(), isUnclear))
      return
    const secret = code === '0' && !free
    const before = secret ? balance().catch(() => Number.NaN) : Number.NaN
    const pwd = secret ? await password.value?.ask() : undefined
    if (secret && !pwd)
      return
    const order = await orderOf()
    check(code, '请先选择支付方式！')
    check(code !== '1' || await isHaveApp('zfb'), '您还未安装支付宝！试试其他支付方式吧')
    check(code !== '2' || await isHaveApp('wx'), '您还未安装微信！试试其他支付方式吧')
    const had = await before
    const isOutside = code !== '0'
    const payment = await begin(order, () => action.busy && !gone, isOutside)
    function paid() {
      // From now on the balance tells of this payment.
      doubtful = undefined
      if (!payment || payment.tell())
        ended('paid')
    }
    let isSaid = false
    let isHeard = false
    isOpen = isOutside
    const answer = useOrderStore().submitOrder({
      params: requestOf(order, { pay_code: code, pwd, ...more }),
      success: () => void (isSaid = true),
      async fail(reason) {
        if (isHeard)
          return
        isOpen = false
        // Other apps begin only after the answer.
        const outcome = isOutside || isRefusal(reason) ? 'failed' : 'unheard'
        if (outcome === 'unheard') {
          doubtful = { order: JSON.stringify(order), had, left: had - toCents(totalOf(order)), paid }
          if (await wasPaid(order).catch(() => false))
            return paid()
        }
        else {
          void payment?.refuse()
        }
        if (!gone)
          failToast(reason, outcome === 'failed' ? '支付失败！' : free ? unheard : '网络异常，请先查看余额，确认未扣款再支付')
        ended(outcome)
      },
    })
    // Another app may keep silent: whoever comes back from it has perhaps paid.
    let stop = () => {}
    const record = new Promise<boolean>((resolve) => {
      if (isOutside && payment)
        stop = app.onShow(() => void payment.arrives().then(isThere => isThere && resolve(true), () => {}))
    })
    isHeard = await Promise.race([answer.then(() => false), record]).finally(stop)
    if (!isHeard && !isSaid)
      return
    // The balance is the server's own. What another app says has to show in the record first, unless it can't be gone.
    const hasArrived = isHeard || !isOutside || !payment || payment.stays || await payment.arrives()
    isOpen = false
    if (hasArrived)
      return paid()
    toast('付款确认中，请稍后查看')
    ended('unheard')
  }, { mask: false })
  return action
}
