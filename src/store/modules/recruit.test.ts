/*
 * Runs `GET_TYPE_LIST` through a failure, an empty list and a filled one, then once more.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { server } from '@/common/api/testing'
import { useRecruitStore } from './recruit'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))

it('asks for the types until there are some', async () => {
  server.reset()
  setActivePinia(createPinia())
  const { GET_TYPE_LIST } = useRecruitStore()
  const success = vi.fn()
  const path = '/recruit/get-recruit-type'
  const failure = Promise.reject(new Error('no network'))
  for (const answer of [failure, [], [{ id: '1', name: '骑行' }]]) {
    server.answers[path] = answer
    await GET_TYPE_LIST({ success })
  }
  await GET_TYPE_LIST({ success })
  // The failure calls nobody, the empty list gives 0 and is asked for again, and the fourth call
  // answers from the store without a request.
  expect([success.mock.calls.map(([types]) => types.length), server.sentTo(path).length]).toEqual([[0, 1, 1], 3])
})
