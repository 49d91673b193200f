/*
 * Walks through the dropdown's menus on fake timers, from opening and switching to choosing. `tap`
 * presses a button by its text and lets 40 ms pass; `options` reads what is on offer, with a tick
 * at what is selected.
 */
import { expect, it, vi } from 'vitest'
import { createApp, h } from 'vue'
import ZvDropdown from './ZvDropdown.vue'

const state = { label: '状态', child: [{ label: '全部', code: '0' }, { label: '未开始', code: '1' }] }

it('opens one menu at a time, and tells what was chosen once the panel has closed', async () => {
  vi.useFakeTimers()
  const place = document.createElement('div')
  const onChange = vi.fn()
  // The value '1' belongs to the first menu, which is why 未开始 carries the tick.
  createApp(() => h(ZvDropdown, { List: [state, { label: '类型', child: [{ label: '课程', code: '5' }] }, { label: '空', child: [] }], value: ['1'], onChange })).mount(place)
  const tap = async (text: string) => {
    [...place.querySelectorAll('button')].find(button => button.textContent!.trim() === text)!.click()
    await vi.advanceTimersByTimeAsync(40)
  }
  const options = () => [...place.querySelectorAll('[role=option]')].map(option => `${option.textContent!.trim()}${option.getAttribute('aria-selected') === 'true' ? '✓' : ''}`)

  await tap('状态')
  expect(options()).toEqual(['全部', '未开始✓'])
  await tap('类型')
  expect(options()).toEqual(['课程'])
  // The second tap on the same title closes its menu, and the one after it opens a menu without
  // options: nothing is on offer.
  await tap('类型')
  await tap('空')
  expect(options()).toEqual([])
  await tap('状态')
  await tap('全部')
  // The 40 ms of the tap are too short for the panel to close; the change is told within the next
  // 100.
  expect(onChange).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(100)
  expect([onChange.mock.calls, options()]).toEqual([[[{ index: 0, value: '0' }]], []])
  vi.useRealTimers()
})
