import { pages } from '@/phone/pages'
import { dialog } from '@/phone/ui'
import { useUserStore } from '@/store/modules/user'

let asking: Promise<boolean> | undefined

/** Whoever has no pay password yet is led to the page that sets one. A second tap asks nothing new. */
export function hasPayPassword(): Promise<boolean> {
  return asking ??= ask().finally(() => asking = undefined)
}

async function ask() {
  const user = useUserStore()
  // Right after the start, what the server knows of the person may still be on its way.
  if (!user.loginStatusLog.pay_pwd)
    await user.refreshUserAuthority(false)
  if (String(user.loginStatusLog.pay_pwd ?? 1) === '1')
    return true
  if (await dialog({ title: '提示', content: '您还未设置支付密码！', confirmText: '立即设置' }))
    void pages.open('/pages/subPack/util/account/payPassword')
  return false
}
