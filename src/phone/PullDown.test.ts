/*
 * Plays touch events on a mounted component and counts how often it asks for a refresh. `open`
 * mounts a new one for each case and collects the resolvers of pending refreshes, so a test
 * decides when the news has come.
 */
import { expect, it, vi } from 'vitest'
import { createApp, h } from 'vue'
import PullDown from './PullDown.vue'

function open() {
  const answers: (() => void)[] = []
  const refresh = vi.fn(() => new Promise<void>(resolve => answers.push(resolve)))
  const place = document.createElement('div')
  createApp(() => h(PullDown, { refresh }, () => h('p'))).mount(place)
  // A plain Event has no `touches`, so they are assigned; it must bubble to be heard outside the
  // paragraph.
  const touch = (type: string, x = 0, y = 0) => place.querySelector('p')!.dispatchEvent(
    Object.assign(new Event(type, { bubbles: true, cancelable: true }), { touches: [{ clientX: x, clientY: y }] }),
  )
  return { refresh, answers, touch }
}

it.each([
  ['down', [[0, 40], [0, 120]], 'touchend', 1],
  ['not far enough', [[0, 20], [0, 40]], 'touchend', 0],
  ['down and back', [[0, 120], [0, 10]], 'touchend', 0],
  ['sideways first', [[40, 5], [45, 200]], 'touchend', 0],
  ['down, until the phone takes the finger away', [[0, 40], [0, 120]], 'touchcancel', 0],
] as const)('a finger that goes %s', (_, way, end, times) => {
  const { refresh, touch } = open()
  touch('touchstart')
  for (const [x, y] of way)
    touch('touchmove', x, y)
  touch(end)
  expect(refresh).toHaveBeenCalledTimes(times)
})

it('does not ask again for way that was made while the news came', async () => {
  const { refresh, answers, touch } = open()
  touch('touchstart')
  touch('touchmove', 0, 120)
  touch('touchend')
  touch('touchstart')
  touch('touchmove', 0, 120)
  answers[0]!()
  // One timer turn lets the promise callbacks run before the finger moves on.
  await new Promise(resolve => setTimeout(resolve))
  // Of the 130 pixels only 10 come after the answer, so letting go must not count as a new pull.
  touch('touchmove', 0, 125)
  touch('touchmove', 0, 130)
  touch('touchend')
  expect(refresh).toHaveBeenCalledTimes(1)
})
