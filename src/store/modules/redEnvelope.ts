import type { ChatFrame } from '@contract'
import { defineStore } from 'pinia'
import { ref } from 'vue'
import { pageUrl } from '@/phone/address'
import { pages } from '@/phone/pages'

type RedEnvelope = Extract<ChatFrame, { type: 'GoldCoinsRedEnvelope' }>

export const useRedEnvelopeStore = defineStore('redEnvelope', () => {
  /** The latest. */
  const redEnvelopeOption = ref<Partial<RedEnvelope>>({})
  /** Several may lie on top of each other: each page has its own, by its `sid`. */
  const shown = new Map<string, RedEnvelope>()
  const forget = (sid: string) => void shown.delete(sid)

  function OPEN_RED_ENVELOPE(frame: RedEnvelope) {
    const sid = String(frame.sid)
    redEnvelopeOption.value = frame
    // Frames may come twice.
    if (shown.has(sid))
      return
    shown.set(sid, frame)
    void pages.open(pageUrl('/pages/subPack/util/redEnvelope/index', { sid })).then(opened => opened || forget(sid))
  }

  return { redEnvelopeOption, OPEN_RED_ENVELOPE, envelopeOf: (sid: string) => shown.get(sid), forget }
})
