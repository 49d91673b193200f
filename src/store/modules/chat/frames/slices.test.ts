/*
 * Runs `inSlices` on fake timers and a clock moved by hand, so that slice sizes are exact.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { inSlices } from './slices'

afterEach(() => void vi.useRealTimers())

it('handles a few at once and a flood in slices, always in order', () => {
  vi.useFakeTimers()
  let clock = 0
  vi.spyOn(performance, 'now').mockImplementation(() => clock)
  const handled: number[] = []
  const { add, clear } = inSlices((item: number) => {
    handled.push(item)
    // At 4 ms an item, a 10 ms slice starts items at 0, 4 and 8: three per turn, hence 16, 19, 22.
    clock += 4
  })
  const flood = Array.from({ length: 30 }, (_, n) => n)
  const turns = Array.from({ length: 6 }, (_, turn) => {
    (turn === 0 ? flood : turn === 1 ? [30] : []).forEach(add)
    const count = handled.length
    vi.advanceTimersToNextTimer()
    return count
  })
  expect(turns).toEqual([16, 19, 22, 25, 28, 31])
  expect(handled).toEqual([...flood, 30])

  add(1)
  expect(handled.at(-1)).toBe(1)
  // Item 1 took one of the 16 immediate places, so 15 of these pass and 15 are dropped: 31 + 1 +
  // 15 = 47.
  flood.forEach(add)
  clear()
  vi.runAllTimers()
  expect(handled).toHaveLength(47)
})
