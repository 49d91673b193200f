import type { ShallowRef } from 'vue'
import { onScopeDispose, shallowRef, watch } from 'vue'

const PAUSE = 50

/**
 * A value that changes at once, but not more often than twenty times a second: when many talk at the same time their messages
 * come in groups, and whoever types is not kept waiting. `now` ends the wait.
 */
export function inGroups<T>(source: () => T): { shown: Readonly<ShallowRef<T>>, now: () => void } {
  const shown = shallowRef(source()) as ShallowRef<T>
  let timer: ReturnType<typeof setTimeout> | undefined

  function now() {
    clearTimeout(timer)
    if (shown.value === source()) {
      timer = undefined
      return
    }
    shown.value = source()
    timer = setTimeout(now, PAUSE)
  }
  watch(source, () => {
    if (!timer)
      now()
  }, { flush: 'sync' })
  onScopeDispose(() => clearTimeout(timer))
  return { shown, now }
}
