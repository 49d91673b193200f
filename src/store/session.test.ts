/*
 * Runs the session store on a mocked API module, with two socket methods replaced by spies, to pin
 * when the app connects, what a sign-out clears and when follow tips run out. Each test starts
 * from empty storage, a fresh Pinia and a stored token, so `initApp` takes the signed-in path
 * unless the test clears the token first.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { server } from '@/common/api/testing'
import { Socket } from '@/common/socket'
import { chatInputNotSent, frontOption, token } from '@/common/storage'
import { useIndexStore } from './modules/index'
import { useRecruitStore } from './modules/recruit'
import { useThingsStore } from './modules/things'
import { useSessionStore } from './session'
import { useRootStore } from './store'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))

/**
 * Spied on the prototype, since each `initApp` builds a new `Socket` and a spy on one instance
 * would miss the next.
 */
const connect = vi.spyOn(Socket.prototype, 'connectSocket').mockResolvedValue()
const stop = vi.spyOn(Socket.prototype, 'stop').mockResolvedValue()

beforeEach(() => {
  localStorage.clear()
  server.reset()
  setActivePinia(createPinia())
  token.set('login')
  vi.clearAllMocks()
})

it('connects at the first show after a launch, and at once after a sign-in', () => {
  frontOption.set({ homePageFollow: { 1002: true } })
  const session = useSessionStore()
  session.initApp(true)
  // From launch, `initApp` leaves connecting to the first `resetApp`.
  expect(connect).not.toHaveBeenCalled()
  expect(frontOption.get()).toEqual({ homePageFollow: {} })
  session.resetApp()
  expect(connect).toHaveBeenCalledTimes(1)
  session.initApp()
  expect(connect).toHaveBeenCalledTimes(2)
})

it('signs out only when the server has agreed', async () => {
  const root = useRootStore()
  const session = useSessionStore()
  session.initApp()
  chatInputNotSent.setOne('friend', '1002', { content: '你好' })
  // `loginOut` awaits the server before it clears the token, so a refusal leaves flag, token and
  // socket as they were.
  server.answers['/logreg/logout'] = Promise.reject(new Error('no network'))
  await expect(session.loginOut()).rejects.toThrow()
  expect([root.isLogin, token.get(), stop.mock.calls.length]).toEqual([true, 'login', 0])

  server.answers = {}
  // The first `initApp` has connected already and would spoil the count below.
  connect.mockClear()
  const circle = useThingsStore().circle({ id: '201', message_num: 3 })
  useRecruitStore().SET_D_STATE('1')
  useIndexStore().SET_TOGETHER_GO_ONLINE({ show: true, name: '安安' })
  await session.loginOut()
  expect([root.isLogin, token.get(), chatInputNotSent.getAll()]).toEqual([false, '', ''])
  expect([stop.mock.calls.length, connect.mock.calls.length]).toEqual([1, 0])
  // What was meant for this person is not the next one's.
  expect([useThingsStore().knownCircle(circle.id), useRecruitStore().d_state, useIndexStore().togetherGoOnline]).toEqual([undefined, '0', { show: false }])
})

it.each([
  [168, { 1002: true }],
  [169, {}],
])('after %i hours the shown follow tips are %j', (hours, left) => {
  // A signed-in launch empties the tips itself and would hide the effect of their age.
  token.clear()
  // The 59 minutes stop just short of the next full hour: 168 h 59 min keeps the tips, 169 h 59
  // min drops them.
  frontOption.set({ homePageFollow: { 1002: true }, homePageFollowExpiration: Date.now() - (hours * 60 + 59) * 60_000 })
  useSessionStore().initApp(true)
  expect(useRootStore().frontOption.homePageFollow).toEqual(left)
})
