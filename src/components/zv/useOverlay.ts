import { ref } from 'vue'
import { onBack } from '@/phone/page'

/** Something that lies over its page: the phone's back key closes it first, where a tap beside it would too. */
export function useOverlay(closable = () => true) {
  const show = ref(false)
  onBack((from) => {
    if (from !== 'system' || !show.value || !closable())
      return false
    show.value = false
    return true
  })
  return show
}
