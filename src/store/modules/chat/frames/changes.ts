/*
 * Turns pushed changes of a conversation into list moves, gift records and events. Pinning works
 * on the chat's own list; gifts, orders, message pins and notices go on as `handleChatListFun`,
 * whose second argument says which kind it is. Message pins and notices must first concern the
 * open conversation, while gift and order frames pass unchecked. The ways a claim can end also set
 * the status of the user's receive record.
 */
import type { ChatFrame } from '@contract'
import type { Chat, Handlers } from './handlers'
import { sameId } from '@/common/tool'
import { events } from '@/phone/events'
import { toast } from '@/phone/ui'
import { useGiftStore } from '@/store/modules/gift'
import { useUserStore } from '@/store/modules/user'

type PinFrame = Extract<ChatFrame, { type: 'messageTop' | 'unMessageTop' }>

/** Changes of a conversation: its place in the list, its gifts and orders, its notice. */
export function changeFrames(chat: Chat) {
  const toMessageList = (frame: ChatFrame) => events.emit('handleChatListFun', frame.type, frame)

  function pinnedMessage(frame: PinFrame) {
    if (sameId(frame.res_record.receiver_id, chat.chatRoomId.value))
      toMessageList(frame)
  }

  /** How the user's claim of a gift envelope ended. */
  function claimed(status: string) {
    useGiftStore().SET_GIFT_RECEIVE_RECORD({ type: 'edit', list: { user_id: useUserStore().userInfo.user_id ?? '', status } })
  }

  // Gives back a handler, so an outcome in the table below is no more than its status and its
  // text.
  const claimFailed = (status: string, text: string) => () => {
    toast(text)
    claimed(status)
  }

  return {
    TopConversation({ type_conversation: type, id, code, index }) {
      const i = chat.findConversation(type, id)
      if (i < 0)
        return
      // Code 2 unpins; every other code pins.
      const unpinned = sameId(code, 2)
      chat.updateHistoryInfo({ id, type, top: unpinned ? 0 : 1 })
      const place = index === undefined ? undefined : Number(index)
      // Pinning goes to 0 whatever index the frame has. Unpinning hands on the frame's index, '2'
      // as 2, or undefined when it names none.
      chat.historyListItemToTheFirst({ i, putIndex: unpinned ? place : 0 })
    },

    giftReceiveSuccess(frame) {
      toMessageList(frame)
      claimed('1')
    },
    giftReceiveEmpty: claimFailed('2', '礼物红包已经被领完了！'),
    giftReceiveExpired: claimFailed('3', '礼物红包已失效'),
    giftReceiveRepeat: claimFailed('4', '该礼物红包已您已领取过啦！'),
    giftReceiveError: claimFailed('5', '领取失败，请稍后再试！'),

    giftReceiveSurplusNum: toMessageList,
    ReceiveIntegral: toMessageList,
    KnowledgeRes: toMessageList,
    AboutOrderRes: toMessageList,
    BuyWeChatRes: toMessageList,
    messageTop: pinnedMessage,
    unMessageTop: pinnedMessage,

    groupNoticeUp(frame) {
      if (chat.concernsOpen('group', frame.group_id))
        events.emit('handleChatListFun', 'hasNotice', frame)
    },
    roomNoticeUp(frame) {
      if (chat.concernsOpen('room', frame.room_id))
        events.emit('handleChatListFun', 'hasNotice', frame)
    },
  } satisfies Partial<Handlers>
}
