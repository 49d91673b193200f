import { defineStore } from 'pinia'
import { ref } from 'vue'
import { pages } from '@/phone/pages'

export interface GiftOption {
  giftUrl: string
  giftName: string
  giftTitle: string
  showSeeOptType: '' | 'all' | 'chatList'
  send_user: string
}

export const useGiftStore = defineStore('gift', () => {
  const ChatUnableToOperate = ref(true)
  const giftOption = ref<Partial<GiftOption>>({})

  function OPEN_SHOW_GIFT(option: GiftOption) {
    giftOption.value = option
    void pages.open('/pages/subPack/util/gift/showGift')
  }

  return { ChatUnableToOperate, giftOption, OPEN_SHOW_GIFT }
})
