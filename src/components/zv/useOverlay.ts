import type { Ref } from 'vue'
import { ref, watch } from 'vue'
import { onBack } from '@/phone/page'

/**
 * Something that lies over its page: the phone's back key closes it first, the one on top before the others, where a tap
 * beside it would too. What had the focus gets it back.
 */
export function useOverlay(closable = () => true, show: Ref<boolean> = ref(false)) {
  let before: Element | null = null
  const raise = onBack((from) => {
    if (from !== 'system' || !show.value || !closable())
      return false
    show.value = false
    return true
  })

  watch(show, (open) => {
    if (open) {
      raise()
      before = document.activeElement
    }
    else if (before instanceof HTMLElement && before.isConnected) {
      before.focus({ preventScroll: true })
    }
  }, { flush: 'sync' })
  return show
}
