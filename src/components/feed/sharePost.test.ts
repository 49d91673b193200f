/*
 * Runs `sharePost` four times against a stubbed sheet and a queue of answers, and records which
 * targets each sheet opened with. The stub puts one new friend into the choice each time, so a
 * name in the record comes from an earlier share that failed.
 */
import type { DynamicPost } from '@contract'
import type { ShareChoice } from '@/components/share/share'
import { expect, it, vi } from 'vitest'
import { events } from '@/phone/events'
import { sharePost } from './sharePost'

const { found, answers } = vi.hoisted(() => ({ found: [] as string[], answers: [] as Promise<object>[] }))
vi.mock('@/common/api/api', () => ({ $http: { post: () => answers.shift() } }))
vi.mock('@/components/share/share', async original => ({
  ...await original<object>(),
  chooseShare: async (choice: ShareChoice) => {
    found.push(choice.targets.map(({ id }) => id).join())
    Object.assign(choice, { way: '2', targets: [{ id: `friend ${found.length}`, type: 'friend' }] })
    return true
  },
}))

it('only what could not be sent is still chosen the next time, and by nobody else', async () => {
  const share = (answer: Promise<object>) => {
    answers.push(answer)
    return sharePost({ id: '1', code: '1', img: [], picture: '' } as unknown as DynamicPost)
  }
  const refusal = { code: 2001, msg: '对方已拒收' }
  let refuse = (_: object) => {}
  const first = share(new Promise((_, reject) => refuse = reject))
  // The queue is empty once the first post has been made; by then its targets have left the shared
  // choice, and the second share can begin.
  await vi.waitFor(() => expect(answers).toEqual([]))
  await share(Promise.resolve({ msg: '' }))
  refuse(refusal)
  await first
  await share(Promise.reject(refusal))
  // The refused third share leaves friend 3 chosen; signing out replaces the choice, so the fourth
  // sheet opens empty.
  events.emit('signedOut')
  await share(Promise.resolve({ msg: '' }))
  expect(found).toEqual(['', '', 'friend 1', ''])
})
