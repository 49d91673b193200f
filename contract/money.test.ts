/*
 * Pins how amounts in yuan are read into whole cents and shown again with two decimals.
 */
import { expect, it } from 'vitest'
import { money, toCents } from './money'

// Half cents round up; `toBe` treats NaN as equal to NaN.
it.each([
  ['38', 3800],
  ['0.29', 29],
  ['.5', 50],
  ['-12.30', -1230],
  [0.1 + 0.2, 30],
  [1.005, 101],
  ['', Number.NaN],
  [undefined, Number.NaN],
  ['1e3', Number.NaN],
  ['12元', Number.NaN],
])('reads %s yuan as %s cents', (yuan, cents) => {
  expect(toCents(yuan)).toBe(cents)
})

it('shows every amount with two decimals', () => {
  expect(['236.5', 38, undefined, '', -0.5].map(money)).toEqual(['236.50', '38.00', '0.00', '0.00', '-0.50'])
})
