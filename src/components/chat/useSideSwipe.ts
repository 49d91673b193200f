const FAR = 100

/** Listeners for `v-on`: a finger that clearly goes to the left, or to the right. */
export function useSideSwipe(swiped: (to: 'left' | 'right') => void) {
  let start: Touch | undefined
  return {
    touchstartPassive({ touches }: TouchEvent) {
      start = touches.length === 1 ? touches[0] : undefined
    },
    touchendPassive({ changedTouches: [end] }: TouchEvent) {
      const way = start && end ? start.clientX - end.clientX : 0
      if (Math.abs(way) > FAR && Math.abs(way) > 2 * Math.abs(start!.clientY - end!.clientY))
        swiped(way > 0 ? 'left' : 'right')
      start = undefined
    },
  }
}
