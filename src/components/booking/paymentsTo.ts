import type { NextStep } from '@/common/afterPaying'
import { afterPaying } from '@/common/afterPaying'
import { $http } from '@/common/api/api'
import { isUnanswered } from '@/common/feedback'
import { useOrderStore } from '@/store/modules/order'
import { useUserStore } from '@/store/modules/user'

/** By provider the last order whose payment has left, as long as nobody has heard that it worked. */
const payments = afterPaying<{ key: string, order_id: string }>('bookings')

/** What somebody pays a provider for hours. */
export function paymentsTo(provider: string) {
  /** An answer can come when somebody else has signed in. */
  let payer = ''
  const me = () => payer = useUserStore().userInfo.user_id ?? ''
  const heard = () => payments.drop(payer, { key: provider })

  return {
    heard,
    /** For `pay`. A no drops nothing: it may come because an earlier try has worked. */
    next: {
      keep: () => payments.keep(me(), { key: provider, order_id: String(useOrderStore().order.id) }),
      drop: async () => {},
    } satisfies NextStep,

    /** Whether a payment has worked whose answer was lost. Tells it once, and rejects when it can't be found out. */
    async findLost(): Promise<boolean> {
      const lost = (await payments.of(me())).find(({ key }) => key === provider)
      if (!lost)
        return false
      const paid = await $http.get('/home/order-detail', { order_id: lost.order_id }).then(({ data }) => String(data.pay_type) !== '0', (reason) => {
        if (isUnanswered(reason))
          throw reason
        // Another order has taken its place.
        return false
      })
      if (paid)
        await heard()
      return paid
    },
  }
}
