import { onScopeDispose } from 'vue'

const HOLD = 450
const SLIP = 10

/**
 * Listeners for `v-on`: a finger that rests on the element. The tap that ends a long press is not told to the element.
 * `pressed` hears what lies under the finger, and says false when that is nothing to press.
 */
export function useLongPress(pressed: (target: Element) => unknown) {
  let timer: ReturnType<typeof setTimeout> | undefined
  let start = { x: 0, y: 0, at: 0 }
  let hold: (() => void) | undefined
  let held = false

  function end() {
    clearTimeout(timer)
    hold = undefined
  }
  onScopeDispose(end)

  return {
    pointerdown({ button, clientX: x, clientY: y, timeStamp: at, target }: PointerEvent) {
      end()
      held = false
      start = { x, y, at }
      if (button === 0) {
        hold = () => {
          hold = undefined
          held = pressed(target as Element) !== false
        }
        timer = setTimeout(hold, HOLD)
      }
    },
    pointermove({ clientX, clientY }: PointerEvent) {
      if (Math.hypot(clientX - start.x, clientY - start.y) > SLIP)
        end()
    },
    pointerup({ timeStamp }: PointerEvent) {
      // On a busy phone the timer is late, and the finger has left before.
      if (timeStamp - start.at >= HOLD)
        hold?.()
      end()
    },
    // The page scrolls instead.
    pointercancel: end,
    // Otherwise the finger that leaves would tap on what the long press has opened under it.
    touchend(event: TouchEvent) {
      if (held)
        event.preventDefault()
    },
    clickCapture(event: MouseEvent) {
      if (held)
        event.stopImmediatePropagation()
      held = false
    },
    // The browser's own menu for pictures and links.
    contextmenu: (event: Event) => event.preventDefault(),
  }
}
