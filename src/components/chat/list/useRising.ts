import type { Ref } from 'vue'
import { nextTick, onBeforeUnmount, onMounted } from 'vue'
import { move } from '@/phone/motion'

/** In ms. */
const WAY = 200

/**
 * New messages push the talk up: all of it goes there in one movement, from where it stood on the screen. `rise` is told of
 * so many new ones before they are drawn. What comes right behind them joins the movement; where it goes on and on, nothing moves.
 */
export function useRising(box: Ref<HTMLElement | undefined>) {
  let last = -WAY
  let inRow = 0
  let way: Animation | undefined
  /** Where the box ended when it was drawn last: the field below may be shorter by now. */
  let end = 0
  const bottomOf = (element: Element) => element.getBoundingClientRect().bottom
  const sizes = new ResizeObserver(() => end = bottomOf(box.value!))
  onMounted(() => sizes.observe(box.value!))
  onBeforeUnmount(() => sizes.disconnect())

  return async function rise(count: number, room: number) {
    const now = performance.now()
    inRow = now - last < WAY ? inRow + 1 : 0
    last = now
    const rows = box.value?.firstElementChild
    const newest = inRow < 2 && rows?.firstElementChild
    const before = newest ? bottomOf(newest) - bottomOf(box.value!) + end : 0
    way?.cancel()
    if (!rows || !newest)
      return
    await nextTick()
    // The list finds the place for a row once it has its height.
    const fresh = [...rows.children].slice(0, count).reduce((sum, row) => sum + (row as HTMLElement).offsetHeight, 0)
    const after = bottomOf(box.value!) - room - fresh
    // In a box that stands on its head.
    way = move(rows, [{ transform: `translateY(${after - before}px)` }, { transform: 'none' }], { duration: WAY })
  }
}
