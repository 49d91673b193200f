/*
 * Taps a notification twice above a page with unsaved input, with the question refused the first
 * time and accepted the second.
 */
import { expect, it, vi } from 'vitest'
import { customModal } from '@/common/customModal'
import { pages } from '@/phone/pages'
import { handlerNotificationClick } from './push'

it('a tapped notification takes no half-written form away unasked', async () => {
  vi.useFakeTimers()
  const switchTab = vi.spyOn(pages, 'switchTab').mockResolvedValue(true)
  const below = { unsaved: new Set([() => true]) }
  vi.spyOn(pages, 'stack', 'get').mockReturnValue([below, {}] as never)
  vi.spyOn(customModal, 'showModal').mockRejectedValueOnce(undefined).mockResolvedValueOnce()

  // `times` doubles as the number of tab switches expected so far: 0 after the refusal, 1 after
  // the consent.
  for (const times of [0, 1]) {
    handlerNotificationClick({})
    await vi.advanceTimersByTimeAsync(1000)
    expect(switchTab).toHaveBeenCalledTimes(times)
  }
  vi.useRealTimers()
})
