/*
 * Fake timers step to just before and exactly onto the limits of the loading mark (400 ms) and the
 * toast (1500 ms).
 */
import { expect, it, vi } from 'vitest'
import { drawsToasts, loading, toast, ui } from './ui'

it('holds touches at once, and marks only what lasts', () => {
  vi.useFakeTimers()
  const end = loading.show('', { mask: true })
  vi.advanceTimersByTime(390)
  expect(ui.loading).toMatchObject({ mask: true, lasts: false })
  end()
  // This starts a new 400 ms: the 390 already spent belonged to the mark that ended.
  loading.show()
  vi.advanceTimersByTime(390)
  expect(ui.loading?.lasts).toBe(false)
  vi.advanceTimersByTime(10)
  // The next step of a long wait goes on with its mark.
  loading.show('上传中')
  expect(ui.loading).toMatchObject({ title: '上传中', lasts: true })
  loading.hide()
  vi.useRealTimers()
})

it('keeps a toast until it has been seen for its time, and touches no longer than that time', () => {
  vi.useFakeTimers()
  drawsToasts(false)
  toast('已保存', { mask: true })
  // The toast's time ran out undrawn at 1500, which released touches but kept the toast.
  vi.advanceTimersByTime(2000)
  expect(ui.toast).toMatchObject({ title: '已保存', mask: false })
  drawsToasts(true)
  vi.advanceTimersByTime(1490)
  expect(ui.toast).toBeDefined()
  vi.advanceTimersByTime(10)
  expect(ui.toast).toBeUndefined()
  vi.useRealTimers()
})
