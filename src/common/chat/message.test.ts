/*
 * Checks that toMessage reads a JSON `bz` with numbers turned to strings and nulls dropped, in
 * nested records and arrays too.
 */
import { expect, it } from 'vitest'
import { toMessage } from './message'

it('reads what a message carries like any answer, however the server writes it', () => {
  const bz = JSON.stringify({ id: 7, label_id: 4, free_shipping: 1, title: null, file_arr: [null, { code: 2, url: 'a.mp4' }], bz: { buy_static: 1 } })
  expect(toMessage({ status: '21', bz }, { type: 'room' }).bz).toEqual({ id: '7', label_id: '4', free_shipping: '1', file_arr: [{ code: '2', url: 'a.mp4' }], bz: { buy_static: '1' } })
})
