import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { server } from '@/common/api/testing'
import { app } from '@/phone/app'
import { phone } from '@/phone/simulate'
import { dismissTopmost, ui } from '@/phone/ui'
import { useSoftwareUpdatesStore } from './softwareUpdates'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))

const quit = vi.spyOn(app, 'quit').mockResolvedValue()
const callbacks = { success: vi.fn(), noUpdate: vi.fn(), error: vi.fn() }
const check = (type?: 'appInit') => useSoftwareUpdatesStore().checkUpdate({ type, ...callbacks })
const offers = (status: unknown) => server.answers['/chat/version-control'] = { status, note: '更快了', url: 'https://store.example' }

/** Checks, and answers the question that comes. */
async function answer(reply: () => void, type?: 'appInit') {
  const done = check(type)
  await vi.waitFor(() => expect(ui.dialogs).toHaveLength(1))
  reply()
  await done
}
const cancel = () => ui.dialogs[0].answer(false)

beforeEach(() => {
  localStorage.clear()
  vi.clearAllMocks()
  server.reset()
  setActivePinia(createPinia())
  Object.assign(phone, { opened: [], quiet: true })
})

it('tells when there is nothing new, and when nobody knows', async () => {
  offers(0)
  await check()
  server.answers['/chat/version-control'] = Promise.reject(new Error('no network'))
  await check()
  expect([callbacks.noUpdate, callbacks.error, callbacks.success].map(({ mock }) => mock.calls.length)).toEqual([1, 1, 0])
})

it('leads to the store, and asks again after five minutes or at the next launch', async () => {
  offers('1')
  await answer(() => ui.dialogs[0].answer(true))
  expect([phone.opened, callbacks.success.mock.calls.length]).toEqual([['https://store.example'], 0])
  await answer(dismissTopmost)
  await answer(cancel)
  expect(callbacks.success).toHaveBeenCalledTimes(2)

  const asked = server.sent.length
  await check()
  expect(server.sent).toHaveLength(asked)
  await answer(cancel, 'appInit')
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 300_000)
  await answer(cancel)
  expect(quit).not.toHaveBeenCalled()
})

it('ends the app that must not go on', async () => {
  offers(3)
  await answer(cancel)
  expect([quit.mock.calls.length, callbacks.success.mock.calls.length]).toEqual([1, 0])
})
