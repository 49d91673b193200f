import { defineStore } from 'pinia'
import { ref } from 'vue'

/** The videos that the player page pages through. */
export const useMediaStore = defineStore('media', () => {
  const videoList = ref<string[]>([])
  return { videoList, SET_VIDEO_LIST: (value: string[]) => { videoList.value = value } }
})
