const FAR = 100

/** Listeners for `v-on`: a finger that clearly goes to the left. */
export function useLeftSwipe(swiped: () => void) {
  let start: Touch | undefined
  return {
    touchstartPassive({ touches }: TouchEvent) {
      start = touches.length === 1 ? touches[0] : undefined
    },
    touchendPassive({ changedTouches: [end] }: TouchEvent) {
      const way = start && end ? start.clientX - end.clientX : 0
      if (way > FAR && way > 2 * Math.abs(start!.clientY - end!.clientY))
        swiped()
      start = undefined
    },
  }
}
