import type { ChatMoney } from '@contract'
import type { Current } from './current'
import { ref } from 'vue'
import { $http } from '@/common/api/api'
import { sameId } from '@/common/tool'
import { calls } from '@/store/calls'
import { useGiftStore } from '@/store/modules/gift'

/** Records that one page leaves for another. */
export function useHandOffs({ ofThisConversation }: Current) {
  const activeChatSendMsg = ref<{ type?: string, msg?: string }>({})
  const chatMoneyOption = ref<Partial<ChatMoney>>({})
  const isUserChatCharge = ref(false)
  const noticeBarList = ref<string[]>([])
  const createGroupVerification = ref<string | number>(0)
  const feedbackType = ref('')

  function CHAT_MONEY_OPTION(option: ChatMoney) {
    isUserChatCharge.value = !!option.chat_money_gift_id && !sameId(option.chat_money_gift_id, '0')
    chatMoneyOption.value = option
  }

  return {
    activeChatSendMsg,
    chatMoneyOption,
    isUserChatCharge,
    noticeBarList,
    createGroupVerification,
    feedbackType,

    /** `type` 'once': each text is sent once per user. */
    SET_CHAT_MSG: ({ type, msg }: { type?: string, msg: string }) => { activeChatSendMsg.value = { type, msg } },
    /** What other pages wish for the next conversation: it has opened by now, or never will. */
    forgetWishes() {
      activeChatSendMsg.value = {}
      useGiftStore().SET_IS_OPEN_GIFT_BOX(false)
      calls.now()?.SET_IS_OPEN_VIDO_BOX(false)
    },

    setCreateGroupVerification: (value: string | number) => { createGroupVerification.value = value },

    CHAT_MONEY_OPTION,
    SET_USER_CHAT_CHARGE: ({ isCharge = false }: { isCharge?: boolean }) => { isUserChatCharge.value = isCharge },
    async getChatMoney(user_id: string): Promise<void> {
      const option = await ofThisConversation($http.get('/live-chat/get-chat-money', { user_id }))
      if (option)
        CHAT_MONEY_OPTION(option)
    },

    /** Several notices go to the end, a single one to the front. */
    updateNoticeBarList(news: string | string[]) {
      noticeBarList.value = Array.isArray(news) ? [...noticeBarList.value, ...news] : [news, ...noticeBarList.value]
    },
  }
}

export type HandOffs = ReturnType<typeof useHandOffs>
