/*
 * Holds back one reply of the mocked server, changes the members meanwhile, and checks that the
 * late reply is dropped for a newer one.
 */
import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { server } from '@/common/api/testing'
import { signIn } from '@/store/modules/chat/testing'
import { useGathering } from './useGathering'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))

it('brings nobody back who was removed while the members were on their way', async () => {
  await signIn()
  const members = (...names: string[]) => ({ master_id: 'me', sql: names.map(name => ({ user_id: name, name, picture: '' })) })
  const page = effectScope()
  server.answers['/live-chat/group-members'] = members('me', 'A', 'B')
  const gathering = page.run(() => useGathering('group', 'g'))!
  await vi.waitFor(() => expect(gathering.from.state).toBe('ready'))

  let answer = (_: object) => {}
  // A pending promise as the answer keeps the reload waiting until `answer` is called.
  server.answers['/live-chat/group-members'] = new Promise(resolve => answer = resolve)
  const reloaded = gathering.from.reload()
  gathering.change('sql', members('me', 'B').sql as never)
  // Has to be in place before the old reply arrives, as `load` then asks again at once. C shows
  // that the second reply was taken.
  server.answers['/live-chat/group-members'] = members('me', 'B', 'C')
  answer(members('me', 'A', 'B'))
  await reloaded
  expect(gathering.members.sql?.map(({ name }) => name)).toEqual(['me', 'B', 'C'])
  page.stop()
})
