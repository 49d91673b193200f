/*
 * On Android, when the phone reports notifications as off, loads the user's profile to word the
 * request and calls `push.openSettings` once the modal resolves.
 */
import { customModal } from '@/common/customModal'
import { log } from '@/common/log'
import { device } from '@/phone/device'
import { push } from '@/phone/push'
import { useUserStore } from '@/store/modules/user'

export function useNotificationPrompt() {
  /** Once a launch, on Android: asks a user without notifications to switch them on. */
  async function openNotification(): Promise<void> {
    if (device.info().osName !== 'android')
      return
    try {
      if (await push.enabled())
        return
    }
    catch (error) {
      return log.warn('通知状态', error)
    }
    const { sex } = await useUserStore().API_USR_INFO()
    // Any `sex` but 1 or 2, a missing one too, finds no entry and gets the neutral text.
    const who = { 1: '女生', 2: '男生' }[String(sex)]
    const content = who ? `打开消息通知，随时知道有哪些${who}喜欢你` : '为了不错过重要消息！我们建议您打开消息通知，请前往打开'
    customModal.showModal({ content, confirmText: '去设置' }).then(push.openSettings, () => {})
  }

  return { openNotification }
}
