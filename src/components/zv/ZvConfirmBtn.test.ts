/*
 * Mounts the bottom button and checks that it has one root element, which is what lets a caller's
 * class and style reach the whole of it.
 */
import { expect, it } from 'vitest'
import { createApp, h } from 'vue'
import ZvConfirmBtn from './ZvConfirmBtn.vue'

it('is one element, with the bar and the room that it takes', () => {
  const place = document.createElement('div')
  createApp(() => h(ZvConfirmBtn, { mode: 'bottom', class: 'mine', style: 'display: none' })).mount(place)
  expect(place.children).toHaveLength(1)
  expect(place.querySelector<HTMLElement>('.mine')!.style.display).toBe('none')
  expect(place.textContent).toContain('确定')
})
