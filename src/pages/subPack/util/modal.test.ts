/*
 * Checks that the modal page shows the text from its address.
 */
import { expect, it } from 'vitest'
import { createApp } from 'vue'
import { pageKey } from '@/phone/page'
import Modal from './modal.vue'

it('takes words from its address, but no attributes', () => {
  const place = document.createElement('div')
  // The last three would take effect on an element if the page passed its whole query on to it.
  const query = { title: '提示', content: '确定吗？', innerHTML: '<img src=x>', onclick: 'alert(1)', id: 'mine' }
  createApp(Modal).provide(pageKey, { query, backHandlers: new Set(), listeners: {} } as never).mount(place)
  expect(place.textContent).toContain('确定吗？')
  expect(place.querySelector('img, #mine, [onclick]')).toBeNull()
})
