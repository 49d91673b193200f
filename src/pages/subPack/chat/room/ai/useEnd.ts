import type { Ref } from 'vue'
import { onScopeDispose, watch } from 'vue'

const NEAR = 8

/** Keeps the end of a growing text in sight, also above the keyboard, unless the reader has scrolled up. */
export function useEnd(box: Ref<HTMLElement | null>) {
  let follows = true
  let last = 0

  function toEnd() {
    follows = true
    show()
  }

  function show() {
    if (follows && box.value)
      box.value.scrollTop = box.value.scrollHeight
  }

  function scrolled() {
    const { scrollTop, clientHeight, scrollHeight } = box.value!
    if (scrollTop + clientHeight >= scrollHeight - NEAR)
      follows = true
    else if (scrollTop < last)
      follows = false
    last = scrollTop
  }

  const sizes = new ResizeObserver(show)
  watch(box, (element) => {
    sizes.disconnect()
    if (element)
      [element, ...element.children].forEach(part => sizes.observe(part))
  }, { flush: 'post' })
  onScopeDispose(() => sizes.disconnect())

  return { toEnd, scrolled }
}
