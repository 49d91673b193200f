/*
 * Drives the guards against sending a thing twice: `once` for one form, `onceFor` for a named
 * action across pages and restarts, and `askAgain` where only the person can decide. Fake servers
 * count what arrives apart from what is answered, so a lost reply can still have made something.
 * The tests tap repeatedly and compare the outcome with that count. Signed-in user and stored
 * tries carry over between tries, so `userInfo` is set wherever a key depends on it.
 */
import { expect, it, vi } from 'vitest'
import { loading, ui } from '@/phone/ui'
import { countAsTold } from './feedback'
import { userInfo } from './storage'
import { askAgain, once, onceFor } from './tries'

const lost = { errMsg: 'request:fail' }
const answer = async () => 'id'
const fail = (reason?: unknown) => () => Promise.reject(reason)

/** A form, how many things the server has made of it, and whether anybody can look. */
function form() {
  // The guard lives as long as the form. One made for each tap would have forgotten the lost try.
  const add = once()
  const server = { made: 0, isInSight: true }
  async function tap(reply: () => Promise<string>, arrives = true) {
    // Taken before sending. The look kept from a lost try still compares with its own older
    // number: `known` 0 and `made` 1 mean it worked.
    const known = server.made
    const send = () => {
      // Counts before the reply settles, so a rejected reply can still leave a thing behind; with
      // `arrives` false it adds 0.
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
  // The look rejects before `send` is reached, so the count stays at 1 and the first try stays
  // remembered.
  expect(await tap(answer), 'nobody can tell').toEqual(['failed', 1])
  server.isInSight = true
  expect(await tap(answer)).toEqual([{ earlier: true }, 1])
  // The find above cleared the remembered look, so this tap sends without asking.
  expect(await tap(answer), 'the next one is another thing').toEqual([{ answer: 'id' }, 2])
})

it('sends again what has not arrived, and finds what has', async () => {
  const { tap } = form()
  expect(await tap(fail(lost), false)).toEqual(['failed', 0])
  // The kept look finds 0 > 0 false, so it sends. That answer is lost too, but the new look sees 1
  // > 0 and turns the failure into success without an answer, hence `{}`.
  expect(await tap(fail(lost))).toEqual([{}, 1])
})

it('has nothing to look for after a clear no, also where that has a dialog of its own', async () => {
  const refused = { code: 2001, msg: '余额不足' }
  const told = { code: 2003, msg: '请先登录' }
  countAsTold(told)
  // Says yes on purpose: a refused try that was still remembered would come back as `earlier`
  // instead of rejecting.
  const look = vi.fn(async () => true)
  const add = once()
  const withdraw = onceFor('refused', look)
  for (const reason of [refused, told, refused]) {
    await expect(add(fail(reason), look)).rejects.toBe(reason)
    await expect(withdraw('100', fail(reason))).rejects.toBe(reason)
  }
  expect(look).not.toHaveBeenCalled()
})

it('keeps in the form what was written after the try that worked', async () => {
  const add = once()
  // Rejects for the look right after the lost answer, then says yes for the one that opens the
  // next try.
  const sees = vi.fn().mockRejectedValueOnce(lost).mockResolvedValue(true)
  await expect(add(fail(lost), sees, '旧')).rejects.toBe(lost)
  // The look is cleared before the words are compared, so this error comes once and the same tap
  // repeated sends the new text.
  await expect(add(answer, sees, '新')).rejects.toThrow('之后修改的还没有提交')
  expect(await add(answer, sees, '新')).toEqual({ answer: 'id' })
})

/** The app is started anew: what it has stored is all that is left. */
async function restart() {
  // Gives the next import an empty `unheardOf`, while the `onceFor` imported above keeps its own
  // memory.
  vi.resetModules()
  return import('./tries')
}

it('knows on another page, and after a new start, what went out without an answer', async () => {
  userInfo.set({ user_id: 'A' })
  const server: string[] = []
  const hasWorked = vi.fn(async (_: string, before: number) => server.length > before)
  async function tap(open: typeof onceFor, written: string, reply = answer) {
    const send = () => {
      server.push(written)
      return reply()
    }
    // A lost request has no `message` and becomes 'failed'; the error for changed words keeps its
    // text.
    return open('withdrawal', hasWorked)(written, send, async () => server.length).catch(reason => reason.message ?? 'failed')
  }
  // The first round stands for another page with the same memory, the second for a new start that
  // has only storage.
  for (const next of [async () => ({ onceFor }), restart]) {
    server.length = 0
    // Used up by the look right after the lost answer, as no earlier try is pending here. The next
    // look compares for real: 1 > 0.
    hasWorked.mockRejectedValueOnce(lost)
    expect(await tap(onceFor, '100', fail(lost))).toBe('failed')
    const { onceFor: later } = await next()
    expect(await tap(later, '100')).toEqual({ earlier: true })
    expect(server).toEqual(['100'])

    hasWorked.mockRejectedValueOnce(lost)
    await tap(later, '100', fail(lost))
    // The second '100' went out with `before` 1 and the server now holds 2, so it has worked; '50'
    // differs and is held back once.
    expect(await tap(later, '50'), 'something else').toContain('这次的还没有提交')
    expect(await tap(later, '50')).toEqual({ answer: 'id' })
    expect(server).toEqual(['100', '100', '50'])
  }

  const { onceFor: anew } = await restart()
  hasWorked.mockClear()
  await tap(anew, '100', fail({ code: 2001, msg: '余额不足' }))
  await tap(anew, '100')
  expect(hasWorked, 'after a clear no').not.toHaveBeenCalled()
  hasWorked.mockRejectedValueOnce(lost)
  await tap(anew, '100', fail(lost))
  userInfo.set({ user_id: 'B' })
  // The key holds the user id, so B finds no pending try. With A's record the look would say yes
  // and give `earlier`.
  expect(await tap(anew, '100'), 'another person').toEqual({ answer: 'id' })
})

it('asks before the same goes out again when nobody can look it up; new words go at once', async () => {
  const send = askAgain()
  const post = vi.fn<() => Promise<string>>(fail(lost))
  const tap = async (written: string, isSure?: boolean) => {
    // Stands in for the mask an action has up when it calls this; the question has to hide it and
    // bring it back.
    loading.show('', { mask: true })
    const outcome = send(post, written).catch(reason => reason)
    // Lets the rejections and awaits run through, so that either the dialog is open or the request
    // has ended.
    await new Promise(resolve => setTimeout(resolve))
    expect(ui.dialogs).toHaveLength(isSure === undefined ? 0 : 1)
    ui.dialogs[0]?.answer(isSure)
    return [await outcome, post.mock.calls.length]
  }
  expect(await tap('广告太多')).toEqual([lost, 1])
  expect(await tap('广告太多', false), 'nothing is sent or told').toEqual([undefined, 1])
  // Answers 'id' only under a mask, which shows that it is back after the person has agreed.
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
  // A question here would leave the promise waiting, as nobody answers the dialog.
  expect(await send(answer, '广告太多')).toBe('id')
})

it('asks whoever comes back to a form, also after the app has ended in the middle', async () => {
  userInfo.set({ user_id: 'A' })
  // Never settles, like an app closed midway. The doubt is stored before `send` is called, so it
  // is there without any answer.
  void askAgain('leading')(() => new Promise(() => {}))
  const { askAgain: later } = await restart()
  // The restarted module talks to a new `ui`; the one imported above would not see its dialog.
  const { ui } = await import('@/phone/ui')
  const post = vi.fn(answer)
  const outcome = later('leading')(post)
  ui.dialogs[0]!.answer(true)
  expect(await outcome).toBe('id')
  // Reads storage afresh, so it also shows that the success removed the stored doubt.
  await later('leading')(post)
  expect([post.mock.calls.length, ui.dialogs]).toEqual([2, []])
})
