import { defineStore } from 'pinia'
import { ref } from 'vue'
import { $http } from '@/common/api/api'
import { events } from '@/phone/events'

export const useRecruitStore = defineStore('recruit', () => {
  /** '1' while the server holds recruit news that a tab has not yet cleared. */
  const d_state = ref('0')
  const SET_D_STATE = (value: string) => { d_state.value = value }
  events.on('signedOut', () => SET_D_STATE('0'))

  /** The user looks at a tab that shows the news. News that comes during the request counts anew. */
  function CLEAR_D_RECRUIT_CACHE() {
    $http.post('/recruit/recruit-info-del', {}).catch(() => {})
    SET_D_STATE('0')
  }

  return { d_state, SET_D_STATE, CLEAR_D_RECRUIT_CACHE }
})
