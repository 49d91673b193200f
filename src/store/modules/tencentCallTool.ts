import type { CallMember, CallRecord } from '@contract'
import { defineStore } from 'pinia'
import { ref } from 'vue'
import { lapse } from '@/common/tool'

/** Calls. Until the call service is there, nobody can be in a room. */
export const useCallStore = defineStore('tencentCallTool', () => {
  const inTheRoom = ref(false)
  /** The call that this phone knows of, and who else is in it. */
  const chatInfo = ref<Partial<CallRecord> & { operator?: string }>({})
  const chatMember = ref<CallMember[]>([])
  /** The low-balance banner of a running call, and its seconds. */
  const rechargeReminder = ref({ show: false, count_down: 0 })
  /** The next conversation page offers a call. */
  const isOpenVideoBox = ref(false)

  return {
    inTheRoom,
    rechargeReminder,
    chatInfo,
    chatMember,
    isOpenVideoBox,
    SET_IS_OPEN_VIDO_BOX(value: boolean) {
      isOpenVideoBox.value = value
      lapse(() => isOpenVideoBox.value = false)
    },
    INIT_CALL: async () => {},
    DESTROY_CALL: async () => {},
    HANG_UP: async () => {},
  }
})
