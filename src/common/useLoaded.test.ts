/*
 * Checks that `useLoaded` lets the newest request win, keeps old data through a failure, and
 * retries on reconnection only what got no answer.
 */
import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { signals } from '@/phone/simulate'
import { ui } from '@/phone/ui'
import { useLoaded } from './useLoaded'

it('keeps the last answer through a failure, and drops those that come late', async () => {
  const answers: { resolve: (answer: { data: string }) => void, reject: (reason: unknown) => void }[] = []
  const loaded = useLoaded(() => new Promise<{ data: string }>((resolve, reject) => answers.push({ resolve, reject })), { failure: '数据获取失败' })
  // The composable has already fetched once, so this is request 1 beside request 0. Answering 1
  // first makes 0 the late one.
  const again = loaded.reload()
  answers[1]!.resolve({ data: 'new' })
  answers[0]!.resolve({ data: 'old' })
  await again
  expect([loaded.data, loaded.state]).toEqual(['new', 'ready'])

  const failing = loaded.reload()
  expect([loaded.data, loaded.state]).toEqual(['new', 'loading'])
  answers[2]!.reject({ msg: '' })
  await failing
  expect([loaded.data, loaded.state, ui.toast?.title]).toEqual(['new', 'failed', '数据获取失败'])
})

it.each([
  ['asks again once connected, when no answer came', { errMsg: 'request:fail' }, 2],
  ['takes a refusal for an answer', { code: 2001, msg: '金币不足' }, 1],
])('%s', async (_, reason, requests) => {
  const request = vi.fn(() => Promise.reject(reason))
  // Stands in for a page: the network is listened to only inside a scope, and stopping it ends
  // that.
  const page = effectScope()
  const loaded = page.run(() => useLoaded(request))!
  await vi.waitFor(() => expect(loaded.state).toBe('failed'))
  signals.emit('network')
  // A retry has to fail again first; while it was loading, the signal after `stop` would be
  // ignored anyway.
  await vi.waitFor(() => expect(loaded.state).toBe('failed'))
  page.stop()
  signals.emit('network')
  expect(request).toHaveBeenCalledTimes(requests)
})
