import type { Choice, SpeedDating } from '@contract'
import type { CircleNews, KnownCircle } from './circleNews'
import { defineStore } from 'pinia'
import { ref, shallowRef } from 'vue'
import { sameId } from '@/common/tool'
import { events } from '@/phone/events'
import { newsFor } from './circleNews'
import { useThingsStore } from './things'

/** What lists and search are narrowed by. A range is two ids of its choices, joined by a comma. */
export interface FilterParams {
  /** Whose filter this is: '1' activities, '2' partners. */
  navType: string
  keyword: string
  province: string
  city: string
  lat: string
  lng: string
  type: string
  cost: string
  sex: string
  height: string
  weight: string
  hourly_wage: string
  age_start?: string
  age_end?: string
  start_time: string
  end_time: string
  quick_filtering: string
  label_id: string
  /** The chosen tab of home: '2' recommended, '0' followed, '1' here. */
  suggest: string
  creator: string
}

/** What the list that was loaded last can be filtered by. */
export type BodyInfo = { [K in 'type_list' | 'cost' | 'sex_list' | 'height_list' | 'weight_list' | 'hourly_wage_list' | 'age_list' | 'quick_filtering']?: Choice[] } & Record<string, unknown>

/** The tab of home stays out of it: who resets a filter has not changed tabs. */
const resetParams = {
  keyword: '',
  province: '',
  city: '',
  type: '',
  cost: '',
  sex: '',
  height: '',
  weight: '',
  hourly_wage: '',
  start_time: '',
  end_time: '',
  quick_filtering: 'suggest_2',
  creator: '',
}

interface CircleChange { IsCode?: string, IsList?: KnownCircle[] }

/** 'Inits' replaces the list; otherwise circles with a known id are renewed in place and the others appended. */
function changeCircles(list: KnownCircle[], { IsCode, IsList = [] }: CircleChange): KnownCircle[] {
  if (IsCode === 'Inits')
    return [...IsList]
  const renewed = list.map(circle => IsList.find(other => sameId(other.id, circle.id)) ?? circle)
  return [...renewed, ...IsList.filter(circle => !list.some(other => sameId(other.id, circle.id)))]
}

export const useIndexStore = defineStore('index', () => {
  const filterParams = ref<FilterParams>({ ...resetParams, navType: '', lat: '', lng: '', label_id: '', suggest: '' })
  const bodyInfo = ref<BodyInfo>({})
  /** A list with a filter of its own lends it to the filter page, with what the list can be narrowed by: home's stays as it is. */
  const lentFilter = shallowRef<{ params: FilterParams, choices: BodyInfo }>()
  /** The last request that a location prompt started: '0' none yet, '' with the permission denied, '1' under way, '2' a position came, '3' it failed. */
  const locationAuthorizationState = ref('0')
  const indexCircleList = ref<KnownCircle[]>([])
  /** A row of circles may stand in place of a circle. */
  const circleUserPageDataList = ref<(KnownCircle | KnownCircle[])[]>([])
  /** A circle that the user has just saved: the circle list scrolls to it. */
  const addCircleId = ref('')
  /** An invitation to speed dating, shown on the home and feed tabs. */
  const togetherGoOnline = ref<Partial<SpeedDating> & { show: boolean }>({ show: false })
  events.on('signedOut', () => {
    togetherGoOnline.value = { show: false }
    SET_RESET_PARAMS()
    filterParams.value.label_id = ''
  })

  function SET_RESET_PARAMS() {
    const held = Object.entries(resetParams).filter(([key]) => key in filterParams.value)
    Object.assign(filterParams.value, Object.fromEntries(held))
  }

  function UPDATE_CIRCLE_DATA(news: CircleNews) {
    const update = (circle: Record<string, unknown>, inRow = false) => Object.assign(circle, newsFor(circle, news, inRow))
    for (const item of circleUserPageDataList.value) {
      for (const circle of [item].flat()) {
        if (sameId(circle.id, news.room_id))
          update(circle, Array.isArray(item))
      }
    }
    const things = useThingsStore()
    const shown = things.knownCircle(news.room_id)
    if (shown)
      things.circle({ ...newsFor(shown, news), id: shown.id as string })
  }

  return {
    filterParams,
    resetParams,
    bodyInfo,
    lentFilter,
    locationAuthorizationState,
    indexCircleList,
    circleUserPageDataList,
    addCircleId,
    togetherGoOnline,
    SET_FILTER_PARAMS: (params: FilterParams) => { filterParams.value = params },
    SET_RESET_PARAMS,
    SET_BODY_INFO: (info: BodyInfo) => { bodyInfo.value = info },
    SET_LOCATION_STATE: (state: string) => { locationAuthorizationState.value = state },
    UPDATE_CIRCLE_DATA,
    /** With nothing, the invitation closes. */
    SET_TOGETHER_GO_ONLINE: (invitation: Partial<SpeedDating> & { show?: boolean } = {}) => {
      togetherGoOnline.value = { ...togetherGoOnline.value, ...invitation, show: invitation.show ?? false }
    },
    SET_INDEX_CIRCLE_DATA: (change: CircleChange) => { indexCircleList.value = changeCircles(indexCircleList.value, change) },
    SET_CIRCLE_USER_PAGE_DATA: (change: CircleChange) => { circleUserPageDataList.value = changeCircles(circleUserPageDataList.value as KnownCircle[], change) },
  }
})
