/*
 * Checks that useLongPress measures a hold by event times: pointerup comes at once, before the 450
 * ms timer can fire, so 300 ms counts nothing and 700 ms calls pressed once.
 */
import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { useLongPress } from './useLongPress'

it('goes by how long the finger was there, also when the phone is busy meanwhile', () => {
  const pressed = vi.fn<() => void>()
  const hold = effectScope().run(() => useLongPress(pressed))!
  const touch = (milliseconds: number) => {
    hold.pointerdown(new PointerEvent('pointerdown'))
    hold.pointerup({ timeStamp: performance.now() + milliseconds } as PointerEvent)
    return pressed.mock.calls.length
  }
  expect([touch(300), touch(700)]).toEqual([0, 1])
})
