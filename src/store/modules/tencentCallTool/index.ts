import { defineStore } from 'pinia'
import { ref } from 'vue'
import { createCall } from './call'
import { app } from './outside'

/** Voice and video calls of this phone. */
export const useCallStore = defineStore('tencentCallTool', () => {
  /** The next conversation page offers a call. */
  const isOpenVideoBox = ref(false)

  return {
    ...createCall(app),
    isOpenVideoBox,
    SET_IS_OPEN_VIDO_BOX: (value: boolean) => { isOpenVideoBox.value = value },
  }
})
