import type { Envelope } from '@contract'
import { pages } from '@/phone/pages'
import { dialog } from '@/phone/ui'

/** Told when nobody knows whether coins have gone. */
export const coinsUnheard = '网络异常，请先查看金币余额，确认未扣款再支付'

/** Whoever has too few coins is shown where to get more. Throws every other reason again. */
export function offerCoins(reason: unknown): void {
  const { data, msg } = (reason ?? {}) as Partial<Envelope>
  if (data !== 'kv_currency_insufficient')
    throw reason
  void dialog({ title: '提示', content: msg || '操作失败，请稍后再试！', confirmText: '购买' })
    .then(yes => yes && pages.open('/pages/subPack/user/wallet/index?code=recharge'))
}
