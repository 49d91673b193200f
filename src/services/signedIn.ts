import { customModal } from '@/common/customModal'
import { pages } from '@/phone/pages'
import { useRootStore } from '@/store/store'

/** Whether somebody is signed in. If not, the person is asked to, and what they were about to do has to wait. */
export function signedIn(): boolean {
  const root = useRootStore()
  if (!root.isLogin)
    customModal.showModal({ content: '您需要登录后才能操作', confirmText: '去登录' }).then(() => pages.relaunch(root.loginPage), () => {})
  return root.isLogin
}
