import { messageKind } from '@contract'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { useUserStore } from '@/store/modules/user'
import { intoChats, intoFeed } from './shareOnce'

/** What has arrived, by where it shows, and whether anybody can look. */
const { server, lost } = vi.hoisted(() => ({ server: { shown: {} as Record<string, object[]>, isInSight: true }, lost: { errMsg: 'request:fail' } }))
vi.mock('@/common/api/api', () => ({
  $http: { get: async (_: string, { id = 'feed' }) => server.isInSight ? { data: { sql: server.shown[id] ?? [], list: server.shown[id] ?? [] } } : Promise.reject(lost) },
}))

beforeEach(() => {
  setActivePinia(createPinia())
  useUserStore().SET_USER_INFO({ user_id: 'me' })
  Object.assign(server, { shown: {}, isInSight: true })
})

/** The server does it; whether its answer comes, and whether anybody can look afterwards, is said by `isHeard`. */
function arrives(place: string, row: object, isHeard: boolean) {
  (server.shown[place] ??= []).push(row)
  server.isInSight = isHeard
  return isHeard ? Promise.resolve({ msg: '分享成功' }) : Promise.reject(lost)
}

it('brings a card into each conversation once when the answer is lost, and the look after it', async () => {
  const card = () => ({ user_id: 'me', status: messageKind.post, bz: '{"id":"9"}', send_time: Date.now() / 1000 })
  const share = (people: string[], isHeard = true) => intoChats({ id: '9', kind: messageKind.post }, people.map(id => ({ id, type: 'friend' })), async (left) => {
    const [answer] = await Promise.all(left.map(({ id }) => arrives(id, card(), isHeard)))
    return answer!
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

it('puts a thing into the feed once when the answer is lost, and the look after it', async () => {
  const share = (thing: string, isHeard = true) => intoFeed(thing, '201', () => arrives('feed', { id: String(server.shown.feed?.length), source_id: '201' }, isHeard))
  await share('早安')
  await expect(share('晚安', false)).rejects.toBe(lost)
  server.isInSight = true
  expect(await share('晚安')).toEqual({ msg: '刚才已经分享成功' })
  expect(server.shown.feed).toHaveLength(2)
  await share('早安')
  expect(server.shown.feed).toHaveLength(3)
})
