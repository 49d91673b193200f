/*
 * Shares one complaint between pages; the setter replaces it whole, so fields left out of the new
 * value are gone.
 */
import { defineStore } from 'pinia'
import { ref } from 'vue'

export interface Complaint { content?: string, path?: string[], contact?: { tel?: string, wechat?: string, qq?: string, email?: string } }

/** A complaint handed to its form for editing. */
export const useReportStore = defineStore('report', () => {
  const complaint = ref<Complaint>({})
  return { complaint, SET_COMPLAINT: (value: Complaint) => { complaint.value = value } }
})
