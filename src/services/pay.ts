import type { PaymentOrder } from '@/store/modules/order'
import { device } from '@/phone/device'
import { pages } from '@/phone/pages'
import { useOrderStore } from '@/store/modules/order'
import { requestOf } from '@/store/modules/order/request'
import { useUserStore } from '@/store/modules/user'

interface Sale extends PaymentOrder {
  /** For orders whose number the server pushes: asks for one. The cashier waits for the number. */
  create?: () => Promise<unknown>
  /** The cashier takes the place of the seller's page. */
  instead?: boolean
  /** The product at Apple, which alone sells it on iPhones. Empty: Apple doesn't know it either. */
  productid?: string
}

/**
 * Has the person pay, and tells whether they did when the cashier closes. A payment app may still answer after that:
 * `success` hears in every case. Rejects when the order cannot be created.
 */
export async function pay({ create, instead, productid, ...order }: Sale): Promise<boolean> {
  if (productid !== undefined && device.info().osName === 'ios')
    return payApple(productid, order)
  const store = useOrderStore()
  // Before the server hears of it: the order's number may come at any moment.
  const paid = new Promise<boolean>(settled => store.SET_ORDER({ ...order, settled }))
  try {
    await create?.()
  }
  catch (reason) {
    store.SET_ORDER({})
    throw reason
  }
  const cashier = '/pages/subPack/order/payOrder'
  if (await (instead ? pages.redirect(cashier) : pages.open(cashier)))
    return paid
  store.SET_ORDER({})
  return false
}

async function payApple(productid: string, order: PaymentOrder) {
  const { user_id: username = '' } = useUserStore().userInfo
  let paid = false
  await useOrderStore().iosPay({
    params: { ...requestOf({ ...order, otherParamsKey: undefined }), productid, username },
    success() {
      paid = true
      order.success?.()
    },
    fail: order.fail,
  })
  return paid
}
