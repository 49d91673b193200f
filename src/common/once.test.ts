import { expect, it, vi } from 'vitest'
import { loading, ui } from '@/phone/ui'
import { askAgain, once } from './once'
import { userInfo } from './storage'

const lost = { errMsg: 'request:fail' }
const answer = async () => 'id'
const fail = (reason?: unknown) => () => Promise.reject(reason)

/** A form, how many things the server has made of it, and whether anybody can look. */
function form() {
  const add = once()
  const server = { made: 0, isInSight: true }
  async function tap(reply: () => Promise<string>, arrives = true) {
    const known = server.made
    const send = () => {
      server.made += Number(arrives)
      return reply()
    }
    const outcome = await add(send, async () => server.isInSight ? server.made > known : fail(lost)()).catch(() => 'failed')
    return [outcome, server.made]
  }
  return { tap, server }
}

it.each([
  ['the line broke', lost],
  ['a server on the way gave up', { code: 504, msg: '' }],
  ['the login ended meanwhile', undefined],
])('makes a thing once when the answer is lost, and the look after it: %s', async (_, reason) => {
  const { tap, server } = form()
  server.isInSight = false
  expect(await tap(fail(reason))).toEqual(['failed', 1])
  expect(await tap(answer), 'nobody can tell').toEqual(['failed', 1])
  server.isInSight = true
  expect(await tap(answer)).toEqual([{ earlier: true }, 1])
  expect(await tap(answer), 'the next one is another thing').toEqual([{ answer: 'id' }, 2])
})

it('sends again what has not arrived, and finds what has', async () => {
  const { tap } = form()
  expect(await tap(fail(lost), false)).toEqual(['failed', 0])
  expect(await tap(fail(lost))).toEqual([{}, 1])
})

it('has nothing to look for after a clear no', async () => {
  const refused = { code: 2001, msg: '余额不足' }
  const look = vi.fn(async () => true)
  const add = once()
  for (let time = 0; time < 2; time++)
    await expect(add(fail(refused), look)).rejects.toBe(refused)
  expect(look).not.toHaveBeenCalled()
})

it('keeps in the form what was written after the try that worked', async () => {
  const add = once()
  const sees = vi.fn().mockRejectedValueOnce(lost).mockResolvedValue(true)
  await expect(add(fail(lost), sees, '旧')).rejects.toBe(lost)
  await expect(add(answer, sees, '新')).rejects.toThrow('之后修改的还没有提交')
  expect(await add(answer, sees, '新')).toEqual({ answer: 'id' })
})

it('asks before the same goes out again when nobody can look it up; new words go at once', async () => {
  const send = askAgain()
  const post = vi.fn<() => Promise<string>>(fail(lost))
  const tap = async (written: string, isSure?: boolean) => {
    loading.show('', { mask: true })
    const outcome = send(post, written).catch(reason => reason)
    await new Promise(resolve => setTimeout(resolve))
    expect(ui.dialogs).toHaveLength(isSure === undefined ? 0 : 1)
    ui.dialogs[0]?.answer(isSure)
    return [await outcome, post.mock.calls.length]
  }
  expect(await tap('广告太多')).toEqual([lost, 1])
  expect(await tap('广告太多', false), 'nothing is sent or told').toEqual([undefined, 1])
  post.mockImplementation(async () => ui.loading?.mask ? 'id' : 'nothing holds the next tap')
  expect(await tap('广告太多，还骂人')).toEqual(['id', 2])
  expect(await tap('广告太多', true)).toEqual(['id', 3])
  expect(await tap('广告太多'), 'it has arrived').toEqual(['id', 4])
})

it.each([
  ['the server has said what is missing', undefined, 'A'],
  ['somebody else has signed in', lost, 'B'],
])('asks nobody whose request was not lost: %s', async (_, reason, next) => {
  const send = askAgain()
  userInfo.set({ user_id: 'A' })
  await expect(send(fail(reason), '广告太多')).rejects.toBe(reason)
  userInfo.set({ user_id: next })
  expect(await send(answer, '广告太多')).toBe('id')
})
