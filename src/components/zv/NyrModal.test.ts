/*
 * Taps a button or the mask of an opened modal, and checks which event is told and whether the
 * modal stays.
 */
import { expect, it, vi } from 'vitest'
import { createApp, h, nextTick, ref } from 'vue'
import NyrModal from './NyrModal.vue'

// Both buttons close by default. `confirmClose: false` holds the modal open on confirm, which is
// still told, and leaves cancel as it was. An empty label stands for the mask: it closes without
// telling anything, unless either of its two props is false.
it.each([
  [{}, '取消', 'cancel', false],
  [{}, '确认', 'confirm', false],
  [{ confirmClose: false }, '确认', 'confirm', true],
  [{ confirmClose: false }, '取消', 'cancel', false],
  [{}, '', '', false],
  [{ isMaskClick: false }, '', '', true],
  [{ maskClick: false }, '', '', true],
])('with %o, a tap on "%s" tells "%s"; stays open: %s', async (props, label, event, open) => {
  const modal = ref<InstanceType<typeof NyrModal>>()
  const tell = vi.fn()
  const place = document.createElement('div')
  createApp(() => h(NyrModal, { ref: modal, ...props, onConfirm: () => tell('confirm'), onCancel: () => tell('cancel') })).mount(place)
  modal.value!.open()
  await nextTick()

  const target = label ? [...place.querySelectorAll('button')].find(button => button.textContent!.trim() === label) : place.querySelector<HTMLElement>('.van-overlay')
  target!.click()
  await nextTick()
  expect(tell.mock.calls.flat().join()).toBe(event)
  // A modal on its way out may still be in the document, so the leaving transition counts as
  // closed, just as a hidden one does.
  const leaving = place.querySelector('[role=dialog]')!.matches('.van-fade-leave-active, [style*="display: none"]')
  expect(!leaving).toBe(open)
})
