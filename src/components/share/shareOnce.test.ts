import { messageKind } from '@contract'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { useUserStore } from '@/store/modules/user'
import { intoChats } from './shareOnce'

/** The cards that have arrived, by conversation, and whether anybody can look. */
const { server, lost } = vi.hoisted(() => ({ server: { shown: {} as Record<string, object[]>, isInSight: true }, lost: { errMsg: 'request:fail' } }))
vi.mock('@/common/api/api', () => ({
  $http: { get: async (_: string, { id }: { id: string }) => server.isInSight ? { data: { sql: server.shown[id] ?? [] } } : Promise.reject(lost) },
}))

it('brings a card into each conversation once when the answer is lost, and the look after it', async () => {
  setActivePinia(createPinia())
  useUserStore().SET_USER_INFO({ user_id: 'me' })
  const card = () => ({ user_id: 'me', status: messageKind.post, bz: '{"id":"9"}', send_time: Date.now() / 1000 })
  /** The server does it; `isHeard`: its answer comes, and people can look afterwards. */
  const share = (people: string[], isHeard = true) => intoChats({ id: '9', kind: messageKind.post }, people.map(id => ({ id, type: 'friend' })), async (left) => {
    left.forEach(({ id }) => (server.shown[id] ??= []).push(card()))
    server.isInSight = isHeard
    return isHeard ? { msg: '分享成功' } : Promise.reject(lost)
  })
  const count = () => ['A', 'B'].map(id => server.shown[id]?.length ?? 0)

  await expect(share(['A'], false)).rejects.toBe(lost)
  await expect(share(['A']), 'nobody can tell').rejects.toBe(lost)
  server.isInSight = true
  await share(['A', 'B'])
  expect(count()).toEqual([1, 1])
  await share(['A'])
  expect(count(), 'meant to go out again').toEqual([2, 1])
})
