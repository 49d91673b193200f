/*
 * Checks the range of every wheel and the value it stands on, for moments inside, outside and at
 * the edges of a span of ten years.
 */
import { expect, it } from 'vitest'
import { momentWheels } from './moments'

const from = new Date(2027, 0, 30, 22, 40)
const to = new Date(2037, 0, 30, 22, 40)

/** Each wheel as its first and last number, and what it stands on. */
function read(chosen: string, until = to, wheels = 5) {
  // An empty text splits into one empty part, which counts as 0 and so lies before the earliest
  // moment.
  const { columns, values } = momentWheels(from, until, chosen.split(/\D/), wheels)
  return columns.map((options, at) => `${options[0]!.value}–${options.at(-1)!.value}: ${values[at]}`)
}

// A moment past the end is replaced as a whole: 2037-03-30 23:50 becomes 2037-01-30 22:40, not
// 23:40 cut down wheel by wheel.
it.each([
  ['in the first minute', '2027-01-30 22:40', ['2027–2037: 2027', '01–12: 01', '30–31: 30', '22–23: 22', '40–59: 40']],
  ['too early', '2026-12-31 08:00', ['2027–2037: 2027', '01–12: 01', '30–31: 30', '22–23: 22', '40–59: 40']],
  ['a month with fewer days', '2028-02-31 08:05', ['2027–2037: 2028', '01–12: 02', '01–29: 29', '00–23: 08', '00–59: 05']],
  ['in the last day', '2037-03-30 23:50', ['2027–2037: 2037', '01–01: 01', '01–30: 30', '00–22: 22', '00–40: 40']],
  ['nothing yet', '', ['2027–2037: 2027', '01–12: 01', '30–31: 30', '22–23: 22', '40–59: 40']],
])('wheels reach as far as the moment can: %s', (_, chosen, wheels) => {
  expect(read(chosen)).toEqual(wheels)
})

it('a span that ends before it begins is one moment', () => {
  expect(read('2027-05-01', new Date(2020, 0, 1), 3)).toEqual(['2027–2027: 2027', '01–01: 01', '30–30: 30'])
})
