/*
 * Checks which page `loginSuccess` opens 1.5 seconds after a sign-in, and when it opens none. Fake
 * timers replace the wait, and `relaunch` and `open` share one mock, so `opened` records both.
 */
import type { Page } from '@/phone/pages'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { token } from '@/common/storage'
import { pages } from '@/phone/pages'
import { useSessionStore } from '@/store/session'
import { loginSuccess } from './signIn'

const user = { token: 'mine', user_id: '1', name: '小林', picture: '', complete_information: '1', real_name: '1', real_person: '1' }
const opened = vi.fn(async (_: string) => true)

beforeEach(() => {
  vi.useFakeTimers()
  localStorage.clear()
  opened.mockClear()
  setActivePinia(createPinia())
  vi.spyOn(useSessionStore(), 'initApp').mockImplementation(() => {})
  vi.spyOn(pages, 'relaunch').mockImplementation(opened)
  vi.spyOn(pages, 'open').mockImplementation(opened)
})
afterEach(() => void vi.useRealTimers())

const editor = '/pages/subPack/util/account/personalInfo'
const realName = '/pages/subPack/user/coach/realName'

it.each([
  ['nothing when all is known', {}, false, []],
  ['the profile first', { complete_information: '0', real_name: '0' }, false, [editor]],
  ['the profile of a new account', { complete_information: '0' }, true, [`${editor}?api=register`]],
  ['the real name', { real_person: '0' }, false, [realName]],
])('asks for %s', (_, missing, registered, asked) => {
  loginSuccess({ ...user, ...missing }, { registered })
  expect(opened).not.toHaveBeenCalled()
  vi.advanceTimersByTime(1500)
  expect(opened.mock.calls.flat()).toEqual(asked)
})

it('asks for the real name once in ten days, whoever signs in', () => {
  const signIn = () => {
    loginSuccess({ ...user, real_name: '0' })
    vi.advanceTimersByTime(1500)
  }
  signIn()
  // The first prompt comes at 1500 ms and bars the next until 864,001,500. This step leads to
  // 864,000,000, so the second sign-in checks at exactly 864,001,500, which is not yet later than
  // the limit. The third checks at 864,003,000 and asks again.
  vi.advanceTimersByTime(864_000_000 - 1500)
  signIn()
  expect(opened).toHaveBeenCalledTimes(1)
  signIn()
  expect(opened).toHaveBeenCalledTimes(2)
})

it('asks nobody who has signed out meanwhile', () => {
  loginSuccess({ ...user, complete_information: '0' })
  // The delayed step compares the stored token with the one of its own login, so clearing it is
  // enough to silence the prompt.
  token.clear()
  vi.advanceTimersByTime(1500)
  expect(opened).not.toHaveBeenCalled()
})

it('leaves whoever is at their profile with what they have written', () => {
  // The profile lies below the cropper here: being open anywhere in the stack has to count, not
  // only on top. Routes carry no leading slash, hence `slice(1)`.
  vi.spyOn(pages, 'stack', 'get').mockReturnValue([editor, '/pages/util/cropper'].map(url => ({ route: url.slice(1) }) as Page))
  loginSuccess({ ...user, complete_information: '0' })
  vi.advanceTimersByTime(1500)
  expect(opened).not.toHaveBeenCalled()
})
