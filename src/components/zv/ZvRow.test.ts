/*
 * Taps a row inside a form and checks that its button doesn't submit, as a button without a type
 * would.
 */
import { expect, it, vi } from 'vitest'
import { createApp, h } from 'vue'
import ZvRow from './ZvRow.vue'

it('leaves the form alone in which it stands', () => {
  const [tapped, sent] = [vi.fn(), vi.fn((event: Event) => event.preventDefault())]
  // A form submits only while it is in the document.
  const place = document.body.appendChild(document.createElement('div'))
  createApp(() => h('form', { onSubmit: sent }, h(ZvRow, { title: '选择城市', onClick: tapped }))).mount(place)
  place.querySelector('button')!.click()
  expect(tapped).toHaveBeenCalledOnce()
  expect(sent).not.toHaveBeenCalled()
})
