/*
 * Takes places in the two columns to a stored range and back, for an open, an ordinary and a last
 * start.
 */
import { expect, it } from 'vitest'
import { endsFor, joinRange, placesOf, rangeAt, rangeText, splitRange } from './ranges'

const choices = [{ id: '', type: '全部' }, { id: '1', type: '150' }, { id: '2', type: '160' }, { id: '3', type: '170' }]

// The second place counts within the shortened ends: from 150 these are 160 and 170, so [1, 1]
// ends at 170.
it.each<[places: [number, number], ends: string[], text: string, stored: string]>([
  [[0, 2], ['全部', '150', '160', '170'], '全部', ''],
  [[1, 1], ['160', '170'], '150 - 170', '1,3'],
  [[3, 0], ['170'], '170 - 170', '3,3'],
])('reads the columns at %j', (places, ends, text, stored) => {
  const range = rangeAt(choices, places)
  expect(endsFor(choices, places[0]).map(({ type }) => type)).toEqual(ends)
  expect([rangeText(choices, range), joinRange(range)]).toEqual([text, stored])
  // An empty range reads back as [0, 0], not [0, 2], so that row has no way back.
  if (stored)
    expect(placesOf(choices, splitRange(stored))).toEqual(places)
})
