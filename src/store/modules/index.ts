import { defineStore } from 'pinia'
import { ref } from 'vue'
import { sameId } from '@/common/tool'

export interface CircleCard { id: string, [field: string]: unknown }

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
  const circleUserPageDataList = ref<CircleCard[]>([])

  return {
    indexCircleList,
    circleUserPageDataList,
    SET_INDEX_CIRCLE_DATA: (change: CardChange) => { indexCircleList.value = changeCards(indexCircleList.value, change) },
    SET_CIRCLE_USER_PAGE_DATA: (change: CardChange) => { circleUserPageDataList.value = changeCards(circleUserPageDataList.value, change) },
  }
})
