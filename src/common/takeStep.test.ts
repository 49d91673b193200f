/*
 * Plays a server that can be asked for its status and told to take a step, and checks what the
 * caller of takeStep learns and which data is left afterwards. Each row gives the failure of the
 * sending and the status that the server has from then on.
 */
import { expect, it } from 'vitest'
import { takeStep } from './takeStep'
import { useLoaded } from './useLoaded'

const lost = { errMsg: 'request:fail' }
const refused = { code: 2001, msg: '姓名与证件号不一致' }

it.each([
  ['taken', undefined, '1', 'done 1'],
  ['taken without an answer', lost, '1', 'done 1'],
  ['lost on its way', lost, '0', 'failed 0'],
  ['refused', refused, '0', 'failed 0'],
  ['refused because it was taken before', refused, '1', 'failed 1'],
  ['taken, and nobody knows what is next', undefined, undefined, 'done undefined'],
])('a step is %s', async (_, failure, next, outcome) => {
  let status: string | undefined = '0'
  // An undefined status makes the loading itself fail.
  const from = useLoaded(() => status === undefined ? Promise.reject(lost) : Promise.resolve({ data: status }))
  await from.reload()
  const told = await takeStep(from, status => status, async () => {
    // The status changes before the failure is thrown, as when a step was taken and only its
    // answer got lost.
    status = next
    if (failure)
      throw failure
  }).then(() => 'done', () => 'failed')
  expect(`${told} ${from.data}`).toBe(outcome)
})
