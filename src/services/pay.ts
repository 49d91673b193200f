import type { Purpose } from '@contract'
import type { ApplePayment } from '@/store/modules/order/payments'
import type { PaymentOrder } from '@/store/modules/order/request'
import { isUnanswered } from '@/common/feedback'
import { device } from '@/phone/device'
import { pages } from '@/phone/pages'
import { loading } from '@/phone/ui'
import { useOrderStore } from '@/store/modules/order'
import { isCreated, requestOf } from '@/store/modules/order/request'
import { useUserStore } from '@/store/modules/user'

/** An order whose number the server pushes. */
type Awaited = { [P in '0' | '1' | '3']: Omit<PaymentOrder<P>, 'id'> }['0' | '1' | '3'] & {
  /** Asks for the number; the cashier waits for it. */
  create: () => Promise<unknown>
}
type Sale = (PaymentOrder<Exclude<Purpose, Awaited['type']>> & { create?: undefined } | Awaited) & {
  /** The cashier takes the place of the seller's page. */
  instead?: boolean
  /** The product at Apple, which alone sells it on iPhones. Empty: Apple doesn't know it either. */
  productid?: string
}

/**
 * Has the person pay, and tells whether they did when the cashier closes. The seller's record may show it only after that:
 * `success` hears in every case. Rejects when the order cannot be created.
 */
export async function pay({ create, instead, productid, ...order }: Sale): Promise<boolean> {
  if (productid !== undefined && device.info().osName === 'ios')
    return payApple(productid, order as PaymentOrder)
  const store = useOrderStore()
  if (!await store.mayPay(order as PaymentOrder))
    return false
  // Before the server hears of it: the order's number may come at any moment.
  const paid = new Promise<boolean>(settled => store.SET_ORDER({ ...order, settled }))
  if (create) {
    // Nobody walks away from a cashier that is about to open.
    loading.show('', { mask: true })
    try {
      await create()
    }
    catch (reason) {
      // With its number here only the answer was lost.
      const exists = isUnanswered(reason) && isCreated(store.order) && store.order.callCode !== 'error'
      if (!exists) {
        store.SET_ORDER({})
        throw reason
      }
    }
    finally {
      loading.hide()
    }
  }
  const cashier = '/pages/subPack/order/payOrder'
  if (await (instead ? pages.redirect(cashier) : pages.open(cashier)))
    return paid
  store.SET_ORDER({})
  return false
}

async function payApple(productid: string, order: PaymentOrder) {
  const { user_id: username = '' } = useUserStore().userInfo
  const { beiz, ...request } = requestOf(order, { pay_code: '5' })
  let paid = false
  await useOrderStore().iosPay({
    params: { ...request, ...beiz && { beiz }, productid, username } as ApplePayment,
    success() {
      paid = true
      order.success?.()
    },
    fail: order.fail,
  })
  return paid
}
