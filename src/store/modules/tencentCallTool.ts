import type { CallMember, CallRecord } from '@contract'
import { defineStore } from 'pinia'
import { ref } from 'vue'

/** Calls. Until the call service is there, nobody can be in a room. */
export const useCallStore = defineStore('tencentCallTool', () => {
  const inTheRoom = ref(false)
  /** The call that this phone knows of, and who else is in it. */
  const chatInfo = ref<Partial<CallRecord> & { operator?: string }>({})
  const chatMember = ref<CallMember[]>([])
  return { inTheRoom, chatInfo, chatMember, INIT_CALL: async () => {}, DESTROY_CALL: async () => {}, HANG_UP: async () => {} }
})
