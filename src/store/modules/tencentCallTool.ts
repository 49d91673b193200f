import { defineStore } from 'pinia'
import { ref } from 'vue'

/** Calls. Until the call service is there, nobody can be in a room. */
export const useCallStore = defineStore('tencentCallTool', () => {
  const inTheRoom = ref(false)
  return { inTheRoom, INIT_CALL: async () => {}, DESTROY_CALL: async () => {}, HANG_UP: async () => {} }
})
