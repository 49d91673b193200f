import { defineStore } from 'pinia'
import { ref } from 'vue'

export const useRecruitStore = defineStore('recruit', () => {
  /** '1' while the server holds recruit news that a tab has not yet cleared. */
  const d_state = ref('0')
  return { d_state, SET_D_STATE: (value: string) => { d_state.value = value } }
})
