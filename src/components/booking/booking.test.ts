/*
 * Checks the date and slot functions of booking: a month's days seen from its last evening, and
 * slots read from each shape of answer, then priced and written out as a quantity.
 */
import { expect, it } from 'vitest'
import { daysOf, monthAfter } from './days'
import { isShort, quantityOf, readDay, totalOf } from './slots'

it('on the 31st the next month is the next one, and tomorrow its first day', () => {
  const today = new Date('2027-01-31T23:30')
  // Adding a month to 31 January itself would overflow into March; `monthAfter` counts from the
  // first of the month.
  const [january, february] = [0, 1].map(ahead => daysOf(monthAfter(ahead, today), today)) as [ReturnType<typeof daysOf>, ReturnType<typeof daysOf>]
  // At 23:30 the 31st is still 今天, since both dates are cut to midnight before they are compared.
  expect([january.length, january.at(-1), january.at(-2)]).toMatchObject([31, { name: '今天', date: '01月31号', isOver: false }, { name: '周六', isOver: true }])
  expect([february.length, february[0], february[1]]).toMatchObject([28, { value: '2027-02-01', name: '明天', date: '02月01号' }, { name: '周二' }])
  expect(daysOf(monthAfter(-1, today), today).every(({ isOver }) => isOver)).toBe(true)
})

it('reads a day in each shape, and counts all that was chosen with its units', () => {
  const hour = { start_time: '18:00', end_time: '18:30' }
  const of = (answer: Parameters<typeof readDay>[0]) => readDay(answer, '2027-01-08').slots
  // Without an id a slot is known by day and start; `reserve` '1' leaves 0 units, '0' leaves 1.
  expect(of([{ ...hour, reserve: '0' }, { ...hour, time: '2027-01-09', reserve: '1' }])).toMatchObject([{ id: '2027-01-08 18:00', left: 1 }, { time: '2027-01-09', left: 0 }])
  expect([of(''), of({ cover: '', title: '', name: '' })]).toEqual([[], []])

  const [few, none] = of({ cover: '', title: '球台', name: '', reservable_list: [{ ...hour, id: '12', money: '19.9', surplus: '2' }, { ...hour, id: '13', money: '30', surplus: '0' }] })
  const picks = [{ ...few!, units: 2 }, { ...none!, units: 1 }]
  // 19.90 × 2 + 30.00 × 1 = 69.80; the second pick is short because it wants 1 unit of 0.
  expect([totalOf(picks), picks.map(isShort)]).toEqual(['69.80', [false, true]])
  expect(totalOf([{ ...few!, money: undefined, units: 1 }])).toBe('')
  expect(quantityOf(picks.map(({ id, units }) => ({ id, venueCount: units })))).toBe('12-2,13-1')
})
