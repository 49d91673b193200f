import { defineStore } from 'pinia'
import { ref } from 'vue'

export interface CropperOption {
  src?: string
  width?: number
  height?: number
  /** Only the cropped part is wanted: the rest of somebody's photo stays on the phone. */
  partOnly?: boolean
  [option: string]: unknown
}

export const useCropperStore = defineStore('cropper', () => {
  const cropperOption = ref<CropperOption>({})
  return { cropperOption, SET_CROPPER_OPTION: (value: CropperOption) => { cropperOption.value = value } }
})
