import { customModal } from '@/common/customModal'
import { isLoginOnly } from '@/common/loginOnly'
import { keyboard } from '@/phone/keyboard'
import { pages } from '@/phone/pages'
import { loading } from '@/phone/ui'
import { $config } from '@/settings'
import { useChatStore } from '@/store/modules/chat'
import { useRootStore } from '@/store/store'

const { loginPage, redirectPage } = $config.router

function forward(url: string): boolean {
  const path = url.split('?')[0]!
  const { isLogin } = useRootStore()
  if (!isLogin && isLoginOnly(path)) {
    customModal.showModal({ content: '请登录后再操作', cancelText: '暂不登录', confirmText: '去登录' })
      .then(() => pages.open(loginPage), () => {})
    return false
  }
  if (isLogin) {
    // Inside the chat pages messages come over the socket, elsewhere as notifications.
    const inChat = path.includes('/pages/chat') || path.includes('/subPack/chat')
    void (inChat ? useChatStore().imPushColse() : useChatStore().imPushOpen())
  }
  loading.hide()
  keyboard.hide()
  return true
}

function back(): boolean {
  if (pages.stack.length === 1 && !redirectPage.includes(pages.top!.route)) {
    void pages.relaunch(redirectPage)
    return false
  }
  keyboard.hide()
  return true
}

let remove: (() => void) | undefined

/** Stands in front of every navigation: login-only pages ask for the login, and the last page never closes into nothing. */
export const routerInterceptor = {
  install() {
    remove?.()
    remove = pages.guard({ forward, back })
  },
}
