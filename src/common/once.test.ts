import { expect, it, vi } from 'vitest'
import { loading, ui } from '@/phone/ui'
import { countAsTold } from './feedback'
import { once, onPhone } from './once'
import { userInfo } from './storage'

const lost = { errMsg: 'request:fail' }
const refused = { code: 2001, msg: '余额不足' }
const answer = async () => 'id'
const fail = (reason?: unknown) => () => Promise.reject(reason)
const blind = fail(lost) as () => Promise<boolean>

/**
 * The dialog comes only after the look has settled, so its arrival has to be awaited before it can
 * be answered.
 */
async function decide(isSure: boolean) {
  await vi.waitFor(() => expect(ui.dialogs).toHaveLength(1))
  ui.dialogs[0]!.answer(isSure)
}

it.each([
  ['the line broke', lost],
  ['a server on the way gave up', { code: 504, msg: '' }],
  ['the login ended meanwhile', undefined],
])('makes a thing once when the answer is lost, and the look after it: %s', async (_, reason) => {
  const hasWorked = vi.fn(async () => true)
  const send = once(hasWorked)
  // Without a reason hasWorked would say true at once. That the send still rejects shows that
  // nobody looks then, while the entry stays for the next send.
  if (reason)
    hasWorked.mockImplementationOnce(blind)
  await expect(send('羽毛球', fail(reason))).rejects.toBe(reason)
  expect(await send('羽毛球', answer)).toEqual({ earlier: '羽毛球' })
  // Reporting the earlier try has cleared the memory, so the same text goes out as new.
  expect(await send('羽毛球', answer), 'the next one is another thing').toEqual({ answer: 'id' })
})

it('looks right after the loss, and sends again what has not arrived', async () => {
  const hasWorked = vi.fn(async () => false)
  const send = once(hasWorked)
  await expect(send('羽毛球', fail(lost))).rejects.toBe(lost)
  // The look before the second send finds nothing, so it goes out again. The look after the new
  // loss finds it, and the send resolves without an answer.
  hasWorked.mockResolvedValueOnce(false).mockResolvedValueOnce(true)
  expect(await send('羽毛球', fail(lost))).toEqual({ answer: undefined })
})

it('asks nothing about what never left, was refused, or is something else', async () => {
  const told = { code: 2003, msg: '请先登录' }
  countAsTold(told)
  const hasWorked = vi.fn(blind)
  const send = once(hasWorked)
  // Each of these must also clear the memory: with '100' still remembered, the next send would
  // look before it goes out.
  for (const reason of [{ ...lost, unsent: true }, refused, told])
    await expect(send('100', fail(reason))).rejects.toBe(reason)
  expect(hasWorked).not.toHaveBeenCalled()
  // This loss keeps '100' in memory with nothing known about it. Another text or another user_id
  // makes another key, so the next two sends go out without a question.
  await expect(send('100', fail(lost))).rejects.toBe(lost)
  expect(await send('50', answer)).toEqual({ answer: 'id' })
  userInfo.set({ user_id: 'B' })
  expect(await send('100', answer), 'another person').toEqual({ answer: 'id' })
})

it('tells a form that makes one thing what had gone out, whatever is written by then', async () => {
  const send = once(vi.fn(async () => true).mockImplementationOnce(blind))
  await expect(send('旧', fail(lost), 'idea')).rejects.toBe(lost)
  // The key is made of the user and 'idea', not of the text, so the new text meets the memory of
  // the old one and is not sent.
  expect(await send('新', answer, 'idea')).toEqual({ earlier: '旧' })
})

it('leaves it to the person where nothing can tell', async () => {
  const send = once(async () => undefined)
  const post = vi.fn<() => Promise<string>>(fail(lost))
  await expect(send('分享', post)).rejects.toBe(lost)
  loading.show('', { mask: true })
  const declined = send('分享', post)
  await decide(false)
  await expect(declined).rejects.toBeUndefined()
  loading.show('', { mask: true })
  // The question hides the mask while it is open. It must be back before the post runs, or a
  // second tap could get through.
  post.mockImplementation(async () => ui.loading?.mask ? 'id' : 'nothing holds the next tap')
  const again = send('分享', post)
  await decide(true)
  // Two posts are the lost one and the confirmed one; declining sent nothing.
  expect([await again, post.mock.calls.length]).toEqual([{ answer: 'id' }, 2])
})

it('remembers on the phone for an hour, also when the app ends in the middle', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  // Nothing is awaited before the send when the memory is empty, so the entry is stored although
  // this call never ends. The fresh import below then stands for a restarted app.
  void once(async () => true, onPhone('withdrawal'))({ had: 5 }, () => new Promise(() => {}), '100')
  vi.resetModules()
  const later = await import('./once')
  const send = later.once(async () => true, later.onPhone('withdrawal'))
  expect(await send({ had: 5 }, answer, '100')).toEqual({ earlier: { had: 5 } })
  expect(await send({ had: 4 }, answer, '100')).toEqual({ answer: 'id' })
  void send({ had: 3 }, () => new Promise(() => {}), '100')
  // One millisecond past the hour the entry of 3 no longer counts, and 2 goes out without a look.
  vi.setSystemTime(Date.now() + 3_600_001)
  expect(await send({ had: 2 }, answer, '100')).toEqual({ answer: 'id' })
  vi.useRealTimers()
})
