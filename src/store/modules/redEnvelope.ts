import { defineStore } from 'pinia'
import { ref } from 'vue'
import { pages } from '@/phone/pages'

export const useRedEnvelopeStore = defineStore('redEnvelope', () => {
  const redEnvelopeOption = ref<Record<string, unknown>>({})

  function OPEN_RED_ENVELOPE(frame: Record<string, unknown>) {
    redEnvelopeOption.value = frame
    void pages.open('/pages/subPack/util/redEnvelope/index')
  }

  return { redEnvelopeOption, OPEN_RED_ENVELOPE }
})
