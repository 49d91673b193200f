/*
 * Opens the method sheet once for each row of props, taps the last offer and the confirm button,
 * and compares the events in their order.
 */
import { expect, it, vi } from 'vitest'
import { createApp, h, nextTick, ref } from 'vue'
import { server } from '@/common/api/testing'
import ZvPayMethod from './ZvPayMethod.vue'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))
// Set once for all rows, as none of them changes it; 236.5 is shown with two decimals.
server.answers['/home/user-balance'] = { currency: '236.5' }

// What is hidden and chosen at first, what is offered, and what is told when the last offer and the button are tapped.
it.each([
  [{}, ['余额（￥236.50）', '支付宝', '微信'], ['input 2', 'confirm 2']],
  [{ notShowPay: ['ye' as const], value: '1' }, ['支付宝', '微信'], ['input 2', 'confirm 2']],
  [{ notShowPay: ['ye' as const, 'zfb' as const, 'wx' as const], value: '0' }, [], ['confirm 0']],
  [{ notShowPay: ['ye' as const, 'zfb' as const, 'wx' as const] }, [], ['confirm ']],
])('with %j', async (props, labels, told) => {
  const sheet = ref<InstanceType<typeof ZvPayMethod>>()
  const heard: string[] = []
  const place = document.createElement('div')
  createApp(() => h(ZvPayMethod, { ref: sheet, ...props, onInput: code => heard.push(`input ${code}`), onConfirm: code => heard.push(`confirm ${code}`) })).mount(place)
  sheet.value!.open()
  await vi.waitFor(() => expect([...place.querySelectorAll('[role=radio]')].map(row => row.textContent!.trim())).toEqual(labels))
  // Where every method is hidden there is nothing to tap, so only the confirmation is heard, with
  // the code given as `value`, or an empty one without it.
  place.querySelector<HTMLElement>('[role=radio]:last-child')?.click()
  const confirm = [...place.querySelectorAll('button')].find(button => button.textContent!.trim() === '确认')!
  confirm.click()
  await nextTick()
  expect(heard).toEqual(told)
})
