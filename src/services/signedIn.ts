import { onScopeDispose, reactive } from 'vue'
import { customModal } from '@/common/customModal'
import { pages } from '@/phone/pages'
import { useRootStore } from '@/store/store'

function ask(toLogin: (url: string) => unknown): boolean {
  const root = useRootStore()
  if (!root.isLogin)
    customModal.showModal({ content: '您需要登录后才能操作', confirmText: '去登录' }).then(() => toLogin(root.loginPage), () => {})
  return root.isLogin
}

/** Whether somebody is signed in. If not, the person is asked to, and what they were about to do has to wait. */
export const signedIn = () => ask(pages.relaunch)

/** The same for those who write: they come back to their words. */
export const signedInToWrite = () => ask(pages.open)

/** The same question for a page that asks by itself, whenever it shows: at most once in three seconds. */
export function useLoginTip() {
  const tipsLogin = reactive({ isTips: false, timer: undefined as ReturnType<typeof setTimeout> | undefined })
  onScopeDispose(() => clearTimeout(tipsLogin.timer))

  function tipsUserLogin(): void {
    if (tipsLogin.isTips || signedIn())
      return
    tipsLogin.isTips = true
    tipsLogin.timer = setTimeout(() => Object.assign(tipsLogin, { isTips: false, timer: undefined }), 3000)
  }

  return { tipsLogin, tipsUserLogin }
}
