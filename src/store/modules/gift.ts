/*
 * Holds what the gift pages hand to each other: the gift to show, its source, who has claimed it
 * and the details of the claim. Pages write through the setters and read the refs, so a value has
 * to be set before the page that needs it opens.
 */
import type { Person } from '@contract'
import { defineStore } from 'pinia'
import { ref } from 'vue'
import { sameId } from '@/common/tool'
import { pages } from '@/phone/pages'

export interface GiftOption {
  giftUrl: string
  giftName: string
  giftTitle: string
  /** Which ways lead on: to the giver, or to the messages as well. */
  showSeeOptType?: '' | 'all' | 'chatList'
  send_user?: string
}

export interface GiftClaim extends Partial<Person> { user_id: string, status?: string }
export interface GiftClaimDetail { master: { name?: string, title?: string, picture?: string, url?: string, num?: number | string, surplus_num?: number | string }, list: GiftClaim[] }

export const useGiftStore = defineStore('gift', () => {
  const ChatUnableToOperate = ref(true)
  const giftOption = ref<Partial<GiftOption>>({})
  /** The next conversation page opens with the gifts. */
  const isOpenGiftBox = ref(false)
  /** From where a gift is given, for the server's books. */
  const giftSourceOption = ref<{ code?: string, source_id?: string }>({})
  const giftReceiveRecordList = ref<GiftClaim[]>([])
  const giftClaimDetail = ref<Partial<GiftClaimDetail>>({})

  function OPEN_SHOW_GIFT(option: GiftOption) {
    // Set before the page opens, so that the page finds this gift and not the one shown before.
    giftOption.value = option
    void pages.open('/pages/subPack/util/gift/showGift')
  }

  return {
    ChatUnableToOperate,
    giftOption,
    isOpenGiftBox,
    giftSourceOption,
    giftReceiveRecordList,
    giftClaimDetail,
    OPEN_SHOW_GIFT,

    SET_IS_OPEN_GIFT_BOX: (value: boolean) => { isOpenGiftBox.value = value },
    // Replaces both parts together: a part that is not given becomes empty and does not linger
    // from the previous gift.
    SET_GIFT_SOURCE: ({ code = '', source_id = '' }: { code?: string, source_id?: string }) => { giftSourceOption.value = { code, source_id } },

    // An 'edit' merges the new fields into the records with the same `user_id` and changes nothing
    // when there is none. An 'init' without a list leaves an empty one.
    SET_GIFT_RECEIVE_RECORD(change: { type: 'init', list?: GiftClaim[] } | { type: 'add' | 'edit', list: GiftClaim }) {
      if (change.type === 'edit')
        giftReceiveRecordList.value.filter(record => sameId(record.user_id, change.list.user_id)).forEach(record => Object.assign(record, change.list))
      else
        giftReceiveRecordList.value = [change.list ?? []].flat()
    },
    SET_GIFT_CLAIM_DETAIL: (detail: GiftClaimDetail) => { giftClaimDetail.value = detail },
    EDIT_GIFT_CLAIM_DETAIL({ keyCode, value }: { keyCode: keyof GiftClaimDetail['master'], value: string | number }) {
      // The detail starts as an empty object, so `master` is created here when a field is edited
      // before any detail was set.
      Object.assign(giftClaimDetail.value.master ??= {}, { [keyCode]: value })
    },
  }
})
