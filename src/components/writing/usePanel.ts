import { computed, ref, watch } from 'vue'
import { device } from '@/phone/device'
import { keyboard } from '@/phone/keyboard'
import { onBack } from '@/phone/page'
import { storage } from '@/phone/storage'

const KEY = 'keyBoarHeight'
/** The last keyboard, without the phone's rounded foot. */
const height = ref(Number(storage.get(KEY)) || 240)
watch(() => keyboard.height, (taken) => {
  if (taken)
    storage.set(KEY, height.value = taken - inset())
})

let foot = 0
/** Measured while no keyboard covers it. */
const inset = () => keyboard.height ? foot : foot = device.info().safeAreaInsets.bottom

/**
 * Panels that take the keyboard's place: what the keyboard leaves of its room is theirs, so that nothing above them moves.
 * `page` names the one that shows, '' for none.
 */
export function usePanel<Page extends string>() {
  const page = ref<Page | ''>('')
  /** Slides, unless a keyboard does the moving. */
  const slides = ref(true)
  // The first keyboard is measured against it.
  inset()
  watch(() => keyboard.height, () => slides.value = false)

  const raise = onBack((from) => {
    if (from !== 'system' || !page.value)
      return false
    open('')
    return true
  })

  let waiting: ReturnType<typeof setTimeout> | undefined

  function open(next: Page | '') {
    clearTimeout(waiting)
    slides.value = !keyboard.height
    page.value = next
    if (!next)
      return
    raise()
    keyboard.hide()
  }

  return {
    page,
    slides,
    /** In pixels, with the phone's foot. */
    room: computed(() => page.value ? Math.max(0, height.value + inset() - keyboard.height) : 0),
    open,
    /** The field has the focus: the panel stays until the keyboard is there, if one comes. */
    typing() {
      clearTimeout(waiting)
      if (page.value)
        waiting = setTimeout(open, keyboard.height ? 0 : 300, '')
    },
  }
}
