const AT_ONCE = 16
const SLICE = 10

/**
 * Handles items in order. Those of a burst wait after the first few, and then come in slices of a few milliseconds,
 * so that the page can draw and answer in between.
 */
export function inSlices<T>(handle: (item: T) => void) {
  let waiting: T[] = []
  /** Since the page was last free. */
  let handled = 0

  function next() {
    const end = performance.now() + SLICE
    let done = 0
    while (done < waiting.length && performance.now() < end)
      handle(waiting[done++]!)
    waiting = waiting.slice(done)
    if (waiting.length)
      setTimeout(next)
    else
      handled = 0
  }

  return {
    add(item: T) {
      if (handled === 0)
        setTimeout(next)
      if (handled < AT_ONCE) {
        handled++
        handle(item)
      }
      else {
        waiting.push(item)
      }
    },
    clear() {
      waiting = []
    },
  }
}
