/*
 * Checks whose pictures a circle's cover draws, and in which order, by the last letter of each
 * address.
 */
import { expect, it } from 'vitest'
import { createApp } from 'vue'
import ZvCircleCover from './ZvCircleCover.vue'

// With three members owner 2 comes first, 'bac'; with two the order stays. Of six, four are drawn,
// and owner 6 is not among them.
it.each([
  [3, '2', 'bac'],
  [3, '0', 'abc'],
  [3, '99', 'abc'],
  [2, '2', 'ab'],
  [6, '6', 'abcd'],
])('draws %i members of owner %s as %s', (count, masterid, order) => {
  const member = [...'abcdef'].slice(0, count).map((name, index) => ({ user_id: index + 1, picture: `//host/${name}` }))
  const place = document.createElement('div')
  createApp(ZvCircleCover, { masterid, member }).mount(place)
  expect([...place.querySelectorAll('img')].map(img => img.src.at(-1)).join('')).toBe(order)
})
