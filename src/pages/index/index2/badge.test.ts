import { expect, it } from 'vitest'
import { placesIn } from './badge'

it.each([
  // So many slots as pictures may be shown, however few there are.
  [4, [[36, 0], [18, 31.18], [-18, 31.18], [-36, 0]], 0],
  [7, [[36, 0], [22.45, 28.15], [-8.01, 35.1], [-32.43, 15.62], [-32.43, -15.62], [-8.01, -35.1], [22.45, -28.15]], 1],
  [0, [], 0],
])('places %i pictures on a badge', (count, places, more) => {
  const badge = placesIn({ count, size: 80, max: 6 })
  expect(badge.places.map(({ x, y }) => [x, y].map(value => Number(value.toFixed(2)) + 0))).toEqual(places)
  expect([badge.more, badge.item]).toEqual([more, 32])
})
