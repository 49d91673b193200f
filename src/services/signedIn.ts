import { onScopeDispose, reactive } from 'vue'
import { customModal } from '@/common/customModal'
import { pages } from '@/phone/pages'
import { ui } from '@/phone/ui'
import { useRootStore } from '@/store/store'

/** Whether somebody is signed in. If not, the person is asked to, and comes back to where they were. */
export function signedIn(): boolean {
  const root = useRootStore()
  if (!root.isLogin)
    customModal.showModal({ content: '您需要登录后才能操作', confirmText: '去登录' }).then(() => pages.open(root.loginPage), () => {})
  return root.isLogin
}

/** The same question for a page that asks by itself, whenever it shows: at most once in three seconds, and not below another one. */
export function useLoginTip() {
  const tipsLogin = reactive({ isTips: false, timer: undefined as ReturnType<typeof setTimeout> | undefined })
  onScopeDispose(() => clearTimeout(tipsLogin.timer))

  function tipsUserLogin(): void {
    if (tipsLogin.isTips || ui.dialogs.length || signedIn())
      return
    tipsLogin.isTips = true
    tipsLogin.timer = setTimeout(() => Object.assign(tipsLogin, { isTips: false, timer: undefined }), 3000)
  }

  return { tipsLogin, tipsUserLogin }
}
