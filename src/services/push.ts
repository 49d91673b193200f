import { mayLeaveAll } from '@/common/askToDiscard'
import { log } from '@/common/log'
import { pageUrl } from '@/phone/address'
import { pages } from '@/phone/pages'
import { privacy } from '@/phone/privacy'
import { push } from '@/phone/push'
import { useChatStore } from '@/store/modules/chat'

interface Payload { type?: string, room_id?: string, user_id?: string, url?: string, [field: string]: unknown }

function read(payload: unknown): Payload | undefined {
  try {
    const record = typeof payload === 'string' ? JSON.parse(payload) : payload
    return typeof record === 'object' && record !== null ? record : undefined
  }
  catch {
    return undefined
  }
}

/** A tab takes all other pages away, and with them what somebody is writing. */
async function showConversations() {
  if (await mayLeaveAll())
    await pages.switchTab('/pages/chat/index')
}

/** Where a tapped notification leads. The stack gets a moment to stand first. */
export function handlerNotificationClick(payload: Payload) {
  setTimeout(() => {
    if (payload.type === 'room')
      void useChatStore().openChatCircle({ room_id: String(payload.room_id), params: payload })
    else if (payload.type === 'userDetails')
      void pages.open(pageUrl('/pages/user/details', { user_id: payload.user_id }))
    else
      void showConversations()
  }, 1000)
}

export const $push = {
  /** Taps on the app's own notifications open their page, all others the place that they speak of. */
  init() {
    push.onClick(async (tapped) => {
      // Until then the question stands alone on the screen.
      await privacy.whenAgreed()
      const payload = read(tapped)
      if (!payload)
        return log.warn('通知内容无法读取')
      if (payload.url)
        void pages.open(payload.url)
      else
        handlerNotificationClick(payload)
    })
  },
}
