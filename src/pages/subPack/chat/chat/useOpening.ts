/*
 * Runs once the page is ready: the greeting goes out at once, then the announcement and any card
 * or request from the conversation's record follow after a pause. Two flags guard what comes after
 * the wait: left ends it when the page has been unloaded, and due keeps the announcement for a
 * later return.
 */
import type { ConversationContext } from '@/components/chat/conversation'
import { messageKind } from '@contract'
import { $http } from '@/common/api/api'
import { customModal } from '@/common/customModal'
import { failToast, persist } from '@/common/feedback'
import { isObject, sameId } from '@/common/tool/data'
import { onReady, onShow, onUnload, usePage } from '@/phone/page'
import { toast } from '@/phone/ui'
import { useChatStore } from '@/store/modules/chat'
import { useUserStore } from '@/store/modules/user'
import { useRootStore } from '@/store/store'

/** What happens by itself when a conversation opens: messages that another page left for it, and what a group announces. */
export function useOpening(conversation: ConversationContext) {
  const chat = useChatStore()
  const page = usePage()
  let left = false
  onUnload(() => left = true)
  /** Whoever has gone on to another page hears it when they are back. */
  let due = false
  onShow(() => due && announce())

  onReady(async () => {
    greet()
    // Waits for both, so at least half a second even when the members are there already; failing
    // to load them holds nothing up.
    await Promise.all([new Promise(resolve => setTimeout(resolve, 500)), chat.membersLoaded().catch(() => {})])
    if (left)
      return
    // Set before the check: if another page lies on top, onShow finds it and announces on return.
    // announce clears it first, so it runs once.
    due = true
    if (page.isOnTop)
      announce()
    const { from, bzObj, isType, roomActiveId: id, labelCode: label_id } = conversation.record
    if (from === 'loveSystem' && isObject(bzObj))
      conversation.send({ message: '[卡片]', status: messageKind.loveCard, bz: { ...bzObj, isType: 'loveSystem' } })
    else if (id && isType === 'iconLove')
      conversation.ask('circleEditHandle', { bzObj: { id }, type: 'iconLove' })
    else if (id && label_id)
      conversation.ask('circleEditHandle', { bzObj: { id, label_id } })
  })

  /** `once`: a person sends the same greeting from this phone only once. */
  function greet() {
    const { type, msg } = chat.activeChatSendMsg
    const { frontOption, SET_FRONT_OPTION } = useRootStore()
    const me = useUserStore().userInfo.user_id ?? ''
    // Compares the text as well, so a changed greeting is sent again even with 'once'.
    if (!msg || (type === 'once' && frontOption.active_chat_send?.[me] === msg))
      return
    conversation.send({ message: msg })
    // The spread keeps what other users of this phone have sent, since the entry is stored whole.
    SET_FRONT_OPTION({ type: 'update_front_key', keyCode: 'active_chat_send', value: { ...frontOption.active_chat_send, [me]: msg } })
  }

  function announce() {
    due = false
    const { bullet_frame_notice: kind, bullet_frame_notice_txt: content } = conversation.group
    if (!content)
      return
    // Kind 1 has a single button, and a rejected modal reports nothing; with kind 2 a rejection is
    // an answer too and sends '2'.
    if (sameId(kind, 1))
      customModal.showModal({ title: '温馨提示', content, showCancel: false, confirmText: '确认' }).then(() => confirm('0'), () => {})
    else if (sameId(kind, 2))
      customModal.showModal({ title: '温馨提示', content, confirmText: '承接', cancelText: '放弃' }).then(() => confirm('1'), () => confirm('2'))
  }

  /** `code`: '0' read, '1' takes the lead, '2' does not. */
  async function confirm(code: '0' | '1' | '2') {
    try {
      await persist(() => $http.post('/live-chat/group-notification-confirmation', { code, sid: conversation.id }))
      if (code !== '2')
        toast('恭喜您成为当前活动的领队')
    }
    catch (reason) {
      failToast(reason, '')
    }
  }
}
