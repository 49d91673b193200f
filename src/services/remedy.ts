import type { Envelope } from '@contract'
import { customModal } from '@/common/customModal'
import { isObject } from '@/common/tool/data'
import { pages } from '@/phone/pages'

/** What the server wants from a person first. */
const remedies: Record<string, { confirmText: string, url: string }> = {
  no_balance: { confirmText: '前往充值', url: '/pages/subPack/user/wallet/index?code=recharge' },
  no_real_name: { confirmText: '前往认证', url: '/pages/subPack/user/coach/realName' },
}

/** Offers the way to what a refusal asks for; false when it asks for nothing of the kind. */
export function offerRemedy(reason: unknown): boolean {
  const { msg: content = '', data } = (reason ?? {}) as Partial<Envelope>
  const remedy = isObject(data) && remedies[String(data.code)]
  if (!remedy)
    return false
  customModal.showModal({ content, confirmText: remedy.confirmText }).then(() => pages.open(remedy.url), () => {})
  return true
}
