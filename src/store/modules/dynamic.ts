import type { DynamicPost } from '@contract'
import { defineStore } from 'pinia'
import { ref } from 'vue'
import { useThingsStore } from './things'

/** The feed, newest first, shared with the pages that publish into it. */
export const useDynamicStore = defineStore('dynamic', () => {
  const dataList = ref<DynamicPost[]>([])
  return { dataList, ADD_DATA_LIST: (post: DynamicPost) => { dataList.value.unshift(useThingsStore().post(post)) } }
})
