import type { Recruit, RecruitType } from '@contract'
import { defineStore } from 'pinia'
import { ref } from 'vue'
import { $http } from '@/common/api/api'
import { events } from '@/phone/events'

export const useRecruitStore = defineStore('recruit', () => {
  const type_list = ref<RecruitType[]>([])

  /** The types, asked for until there are some. Nobody hears of a failure: the next call asks again. */
  async function GET_TYPE_LIST({ success }: { success?: (types: RecruitType[]) => void } = {}): Promise<void> {
    try {
      if (!type_list.value.length)
        type_list.value = (await $http.get('/recruit/get-recruit-type', {})).data
    }
    catch {
      return
    }
    success?.(type_list.value)
  }

  /** What somebody is about to join. */
  const recruitOrder = ref<Partial<Recruit>>({})
  const HANDLE_RECRUIT_ORDER = (recruit: Partial<Recruit>) => { recruitOrder.value = recruit }

  /** '1' while the server holds recruit news that a tab has not yet cleared. */
  const d_state = ref('0')
  const SET_D_STATE = (value: string) => { d_state.value = value }

  /** The user looks at a tab that shows the news. News that comes during the request counts anew. */
  function CLEAR_D_RECRUIT_CACHE() {
    $http.post('/recruit/recruit-info-del', {}).catch(() => {})
    SET_D_STATE('0')
  }

  events.on('signedOut', () => {
    HANDLE_RECRUIT_ORDER({})
    SET_D_STATE('0')
  })

  return { type_list, GET_TYPE_LIST, recruitOrder, HANDLE_RECRUIT_ORDER, d_state, SET_D_STATE, CLEAR_D_RECRUIT_CACHE }
})
