/*
 * Hands videos to the player and pictures or videos to the caption page through shared refs, each
 * set replacing the one before.
 */
import { defineStore } from 'pinia'
import { ref } from 'vue'
import { pages } from '@/phone/pages'

export interface MediaRemark { url: { type: 'image' | 'video', url: string }[], confirm?: (caption: { remark: string }) => void }

/** What the player and the caption page show. */
export const useMediaStore = defineStore('media', () => {
  const videoList = ref<string[]>([])
  const sendImageVideoRemark = ref<MediaRemark>({ url: [] })

  return {
    videoList,
    sendImageVideoRemark,
    SET_VIDEO_LIST: (value: string[]) => { videoList.value = value },
    SET_MEDIA_REMARK(record: MediaRemark) {
      // Stored before the page opens, so that it finds these media and their `confirm`.
      sendImageVideoRemark.value = record
      void pages.open('/pages/subPack/chat/setChat/sendMediaRemarks')
    },
  }
})
