import type { CallKind, Envelope } from '@contract'
import { $http } from '@/common/api/api'
import { customModal } from '@/common/customModal'
import { failToast } from '@/common/feedback'
import { isObject } from '@/common/tool/data'
import { useAction } from '@/common/useAction'
import { pages } from '@/phone/pages'
import { toast } from '@/phone/ui'

export const callName = (kind: CallKind = 'voice') => kind === 'video' ? '视频通话' : '语音通话'

/** Too few coins: the wallet is the way on. */
export function offerCoins(notice = '', url = '/pages/subPack/user/wallet/index') {
  customModal.showModal({ content: `${notice}当前金币余额不足，请前往钱包充值后使用`, confirmText: '前往充值' }).then(() => pages.open(url), () => {})
}

const invite = useAction(async (user_id: string) => {
  const { msg } = await $http.post('/live-chat/cozy-tips-operation', { data: { user_id, code: 'no_real_name' } })
  toast(msg || '操作成功')
}, { unheard: '网络异常，邀请可能已经发出' })

/** Why there is no price: people whose names are not verified take no calls, but can be asked to see to it. */
export function tellNoPrice(reason: unknown, user_id: string, failure: string) {
  const { data, msg } = (reason ?? {}) as Partial<Envelope>
  if (isObject(data) && data.code === 'no_real_name')
    customModal.showModal({ title: '温馨提示', content: msg, confirmText: '邀请' }).then(() => invite.run(user_id), () => {})
  else
    failToast(reason, failure)
}
