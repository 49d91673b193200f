import { watch } from 'vue'
import { keyboard } from '@/phone/keyboard'

/** Keeps what somebody answers in sight above a keyboard that comes; nothing, when they write to all. */
export function useInSight() {
  let answered: Element | undefined
  const show = () => answered?.scrollIntoView({ block: 'nearest' })
  watch(() => keyboard.height, show, { flush: 'post' })

  return (element?: Element) => {
    answered = element
    show()
  }
}
