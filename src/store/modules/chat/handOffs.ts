import type { ChatMoney, Person, Quote } from '@contract'
import type { Current } from './current'
import { ref } from 'vue'
import { $http } from '@/common/api/api'
import { sameId } from '@/common/tool'
import { pages } from '@/phone/pages'

export interface GiftClaim extends Partial<Person> { user_id: string, status?: string }
export interface GiftClaimDetail { master: { name?: string, title?: string, picture?: string, url?: string, num?: number | string, surplus_num?: number | string }, list: GiftClaim[] }
export interface MediaRemark { url: { type: 'image' | 'video', url: string }[], confirm?: (remark: string) => void }

/** A wish to the next conversation page; who does not fetch it at once does not get it. */
const lapse = (forget: () => void) => setTimeout(forget, 1500)

/** Records that one page leaves for another. */
export function useHandOffs({ ofThisConversation }: Current) {
  const isOpenGiftBox = ref(false)
  const isOpenVideoBox = ref(false)
  const activeChatSendMsg = ref<{ type?: string, msg?: string }>({})
  const giftSourceOption = ref<{ code?: string, source_id?: string }>({})
  const quoteItem = ref<Quote>({})
  const chatMoneyOption = ref<Partial<ChatMoney>>({})
  const isUserChatCharge = ref(false)
  const giftReceiveRecordList = ref<GiftClaim[]>([])
  const giftClaimDetail = ref<Partial<GiftClaimDetail>>({})
  const sendImageVideoRemark = ref<MediaRemark>({ url: [] })
  const noticeBarList = ref<string[]>([])
  const createGroupVerification = ref<string | number>(0)
  /** `uuid` of the last message that the user's own page showed before the server had it. */
  const sendMsgUUID = ref('')
  const feedbackType = ref('')

  function CHAT_MONEY_OPTION(option: ChatMoney) {
    isUserChatCharge.value = !sameId(option.chat_money_gift_id, '0')
    chatMoneyOption.value = option
  }

  function setQuoteItem(quote: Quote) {
    quoteItem.value = quote
  }

  return {
    isOpenGiftBox,
    isOpenVideoBox,
    activeChatSendMsg,
    giftSourceOption,
    quoteItem,
    chatMoneyOption,
    isUserChatCharge,
    giftReceiveRecordList,
    giftClaimDetail,
    sendImageVideoRemark,
    noticeBarList,
    createGroupVerification,
    sendMsgUUID,
    feedbackType,

    SET_IS_OPEN_GIFT_BOX(value: boolean) {
      isOpenGiftBox.value = value
      lapse(() => isOpenGiftBox.value = false)
    },
    SET_IS_OPEN_VIDO_BOX(value: boolean) {
      isOpenVideoBox.value = value
      lapse(() => isOpenVideoBox.value = false)
    },
    /** `type` 'once': each text is sent once per user. */
    SET_CHAT_MSG({ type, msg }: { type?: string, msg: string }) {
      activeChatSendMsg.value = { type, msg }
      lapse(() => activeChatSendMsg.value = {})
    },

    SET_GIFT_SOURCE: ({ code = '', source_id = '' }: { code?: string, source_id?: string }) => { giftSourceOption.value = { code, source_id } },
    setQuoteItem,
    editQuoteItem: setQuoteItem,
    setCreateGroupVerification: (value: string | number) => { createGroupVerification.value = value },

    CHAT_MONEY_OPTION,
    SET_USER_CHAT_CHARGE: ({ isCharge = false }: { isCharge?: boolean }) => { isUserChatCharge.value = isCharge },
    async getChatMoney(user_id: string): Promise<void> {
      const option = await ofThisConversation($http.get('/live-chat/get-chat-money', { user_id }))
      if (option)
        CHAT_MONEY_OPTION(option)
    },

    SET_GIFT_RECEIVE_RECORD(change: { type: 'init', list?: GiftClaim[] } | { type: 'add' | 'edit', list: GiftClaim }) {
      if (change.type === 'edit')
        giftReceiveRecordList.value.filter(record => sameId(record.user_id, change.list.user_id)).forEach(record => Object.assign(record, change.list))
      else
        giftReceiveRecordList.value = [change.list ?? []].flat()
    },
    SET_GIFT_CLAIM_DETAIL: (detail: GiftClaimDetail) => { giftClaimDetail.value = detail },
    EDIT_GIFT_CLAIM_DETAIL({ keyCode, value }: { keyCode: keyof GiftClaimDetail['master'], value: string | number }) {
      Object.assign(giftClaimDetail.value.master ??= {}, { [keyCode]: value })
    },

    SET_MEDIA_REMARK(record: MediaRemark) {
      sendImageVideoRemark.value = record
      void pages.open('/pages/subPack/chat/setChat/sendMediaRemarks')
    },
    /** Several notices go to the end, a single one to the front. */
    updateNoticeBarList(news: string | string[]) {
      noticeBarList.value = Array.isArray(news) ? [...noticeBarList.value, ...news] : [news, ...noticeBarList.value]
    },
  }
}

export type HandOffs = ReturnType<typeof useHandOffs>
