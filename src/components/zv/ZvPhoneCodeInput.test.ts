/*
 * Checks the button that sends a phone code: its countdown, its guard against repeated taps and
 * its check of the number. `open` mounts it with a valid phone and a code of '12', and `says`
 * reads the label, with '(off)' while it is disabled. With `direct: false` the page does the
 * asking and starts the countdown through `timing`.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { createApp, h, nextTick, ref } from 'vue'
import { ui } from '@/phone/ui'
import ZvPhoneCodeInput from './ZvPhoneCodeInput.vue'

beforeEach(() => {
  vi.useFakeTimers()
  // The toast is shared by all tests, and one case below expects none.
  ui.toast = undefined
})
afterEach(() => {
  vi.useRealTimers()
})

function open(props: Record<string, unknown>) {
  const input = ref<InstanceType<typeof ZvPhoneCodeInput>>()
  const onGetCode = vi.fn()
  const place = document.createElement('div')
  createApp(() => h(ZvPhoneCodeInput, { ref: input, modelValue: '12', phone: '13800000001', onGetCode, ...props })).mount(place)
  const button = place.querySelector<HTMLButtonElement>('.send')!
  const says = async () => {
    await nextTick()
    return `${button.textContent!.trim()}${button.disabled ? ' (off)' : ''}`
  }
  return { input: input.value!, onGetCode, button, says }
}

it('counts down to 0s before another code may be asked for', async () => {
  const { button, says } = open({})
  button.click()
  expect(ui.toast?.title).toBe('验证码已发送')
  // The seconds are steps, not totals: 0, 1, 2, 61 and 62 seconds after the tap.
  for (const [seconds, text] of [[0, '发送验证码 (off)'], [1, '60s (off)'], [1, '59s (off)'], [59, '0s (off)'], [1, '发送验证码']] as const) {
    await vi.advanceTimersByTimeAsync(seconds * 1000)
    expect(await says()).toBe(text)
  }
})

it('keeps the time while the phone has stopped its timers', async () => {
  const { button, says } = open({})
  button.click()
  // Moves the clock but fires no timer. With the second after it 31 have passed, and a count that
  // shows 60 after the first shows 30.
  vi.setSystemTime(Date.now() + 30_000)
  await vi.advanceTimersByTimeAsync(1000)
  expect(await says()).toBe('30s (off)')
})

it('asks the page once, until the page has answered', async () => {
  const { input, onGetCode, button, says } = open({ direct: false })
  button.click()
  button.click()
  expect(onGetCode.mock.calls).toEqual([[{ code: '12', phone: '13800000001' }]])
  expect(await says()).toBe('发送验证码')

  // Both `reset` and clearing `directLoading` let the next tap through: with the first that makes
  // three requests.
  input.reset()
  button.click()
  input.directLoading = false
  button.click()
  expect(onGetCode).toHaveBeenCalledTimes(3)

  // While the time runs a tap asks for nothing, until `reset` ends the countdown early.
  input.timing()
  await vi.advanceTimersByTimeAsync(1000)
  button.click()
  expect(onGetCode).toHaveBeenCalledTimes(3)
  expect(await says()).toBe('60s (off)')
  input.reset()
  expect(await says()).toBe('发送验证码')
})

// A bad number gives a notice and no request, in the caller's words if there are any. Without
// `mustPhone` the same number goes through.
it.each([
  [{ phone: '1234' }, '请正确输入电话号码', 0],
  [{ phone: '', errorPhoneText: '请先填写手机号' }, '请先填写手机号', 0],
  [{ phone: '1234', mustPhone: false }, undefined, 1],
])('checks the phone number: %o', (props, notice, asked) => {
  const { onGetCode, button } = open({ direct: false, ...props })
  button.click()
  expect(ui.toast?.title).toBe(notice)
  expect(onGetCode).toHaveBeenCalledTimes(asked)
})
