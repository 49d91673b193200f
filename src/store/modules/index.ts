import type { SpeedDating } from '@contract'
import type { CircleCard, CircleNews } from './circleNews'
import { defineStore } from 'pinia'
import { ref } from 'vue'
import { sameId } from '@/common/tool'
import { withNews } from './circleNews'

interface CardChange { IsCode?: string, IsList: CircleCard[] }

/** 'Inits' replaces the list; otherwise cards with a known id are renewed in place and the others appended. */
export function changeCards(list: CircleCard[], { IsCode, IsList }: CardChange): CircleCard[] {
  if (IsCode === 'Inits')
    return [...IsList]
  const renewed = list.map(card => IsList.find(other => sameId(other.id, card.id)) ?? card)
  return [...renewed, ...IsList.filter(card => !list.some(other => sameId(other.id, card.id)))]
}

export const useIndexStore = defineStore('index', () => {
  const indexCircleList = ref<CircleCard[]>([])
  /** A row of cards may stand in place of a card. */
  const circleUserPageDataList = ref<(CircleCard | CircleCard[])[]>([])
  /** An invitation to speed dating, shown on the home and feed tabs. */
  const togetherGoOnline = ref<Partial<SpeedDating> & { show: boolean }>({ show: false })

  function UPDATE_CIRCLE_DATA(news: CircleNews) {
    const update = (card: CircleCard, inRow: boolean) => sameId(card.id, news.room_id) ? withNews(card, news, inRow) : card
    circleUserPageDataList.value = circleUserPageDataList.value.map(item =>
      Array.isArray(item) ? item.map(card => update(card, true)) : update(item, false))
  }

  return {
    indexCircleList,
    circleUserPageDataList,
    togetherGoOnline,
    UPDATE_CIRCLE_DATA,
    /** With nothing, the invitation closes. */
    SET_TOGETHER_GO_ONLINE: (invitation: Partial<SpeedDating> & { show?: boolean } = {}) => {
      togetherGoOnline.value = { ...togetherGoOnline.value, ...invitation, show: invitation.show ?? false }
    },
    SET_INDEX_CIRCLE_DATA: (change: CardChange) => { indexCircleList.value = changeCards(indexCircleList.value, change) },
    SET_CIRCLE_USER_PAGE_DATA: (change: CardChange) => { circleUserPageDataList.value = changeCards(circleUserPageDataList.value as CircleCard[], change) },
  }
})
