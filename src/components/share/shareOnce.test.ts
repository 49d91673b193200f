/*
 * Drives `intoChats` through lost answers, against a server that lives in memory. `share` stands
 * for one try by a person: it logs who each request was for, lets the cards arrive or not, and
 * decides whether the answer and later looks get through. The steps build on each other, as the
 * cards, the request log and what the module remembers are carried from one to the next.
 */
import { messageKind } from '@contract'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { ui } from '@/phone/ui'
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
  // `send_time` is in seconds, as is the `since` that the look starts from.
  const card = () => ({ user_id: 'me', status: messageKind.post, bz: '{"id":"9"}', send_time: Date.now() / 1000 })
  const requests: string[] = []
  /** The server does it; `isHeard`: its answer comes, and people can look afterwards. */
  const share = async (people: string[], isHeard = true, arrives = true) => {
    const answers = await Promise.allSettled(intoChats({ id: '9', kind: messageKind.post }, people.map(id => ({ id, type: 'friend' })), async (left) => {
      requests.push(left.map(({ id }) => id).join(''))
      if (arrives)
        left.forEach(({ id }) => (server.shown[id] ??= []).push(card()))
      // Set before the answer is given, so that a look which follows a lost answer fails as well.
      server.isInSight = isHeard
      return isHeard ? { msg: '分享成功' } : Promise.reject(lost)
    }))
    return answers.map(({ status }) => status)
  }

  expect(await share(['A', 'B'], false)).toEqual(['rejected', 'rejected'])
  // Not awaited yet: it can't settle until the dialog below has been answered.
  const again = share(['A', 'B'])
  await vi.waitFor(() => expect(ui.dialogs).toHaveLength(1))
  ui.dialogs[0]!.answer(false)
  expect([await again, ui.dialogs.length], 'nobody can tell: one question for all').toEqual([['rejected', 'rejected'], 0])
  server.isInSight = true
  // A and B are found by looking and need no request; C and D leave together, which makes the log
  // 'AB', 'CD'.
  expect(await share(['A', 'B', 'C', 'D'])).toEqual(Array.from({ length: 4 }).fill('fulfilled'))
  expect(requests).toEqual(['AB', 'CD'])
  // A has been answered for by now, so the same card for A is a new wish and not a repeat.
  await share(['A'])
  expect(requests.at(-1), 'meant to go out again').toBe('A')
  expect(await share(['A'], false, false), 'the card there is an older one').toEqual(['rejected'])
})
