/*
 * Calls the tip at 0, 2999 and 3000 ms of fake time, then once more after a login, and counts the
 * questions shown.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { customModal } from '@/common/customModal'
import { useRootStore } from '@/store/store'
import { useLoginTip } from './signedIn'

it('asks for the login once in three seconds per page, and never somebody who is signed in', () => {
  setActivePinia(createPinia())
  vi.useFakeTimers()
  // A promise that never settles leaves each question unanswered, so nothing goes on to the login
  // page.
  const ask = vi.spyOn(customModal, 'showModal').mockReturnValue(new Promise(() => {}))
  const { tipsUserLogin } = effectScope().run(useLoginTip)!
  tipsUserLogin()
  vi.advanceTimersByTime(2999)
  tipsUserLogin()
  expect(ask).toHaveBeenCalledTimes(1)
  vi.advanceTimersByTime(1)
  tipsUserLogin()
  expect(ask).toHaveBeenCalledTimes(2)
  useRootStore().SET_IS_LOGIN(true)
  vi.advanceTimersByTime(3000)
  tipsUserLogin()
  expect(ask).toHaveBeenCalledTimes(2)
  vi.useRealTimers()
})
