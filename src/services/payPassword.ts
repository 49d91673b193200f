import { pages } from '@/phone/pages'
import { dialog } from '@/phone/ui'
import { useUserStore } from '@/store/modules/user'

/** Whoever has no pay password yet is led to the page that sets one. */
export async function hasPayPassword(): Promise<boolean> {
  if (String(useUserStore().loginStatusLog.pay_pwd) === '1')
    return true
  if (await dialog({ title: '提示', content: '您还未设置支付密码！', confirmText: '立即设置' }))
    void pages.open('/pages/subPack/util/account/payPassword')
  return false
}
