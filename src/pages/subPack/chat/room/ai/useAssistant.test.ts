/*
 * Runs the assistant against a stubbed server on fake timers, so that each letter of 100 ms can be
 * counted. The composable lives in an effect scope that takes the place of a page and is stopped
 * after each test. What the server was asked is read back through `asked`, and `slowly` lets a
 * test answer requests out of order.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { server } from '@/common/api/testing'
import { ui } from '@/phone/ui'
import { useAssistant } from './useAssistant'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))

const WRITE = '/zv-ai/content-release'
/**
 * The introduction has 33 characters, and each takes 100 ms.
 */
const INTRO = 3300

let scope = effectScope()

beforeEach(() => {
  vi.useFakeTimers()
  server.reset()
  server.answers['/zv-ai/get-label'] = { list: [{ id: '1', title: '活动' }, { id: '6', title: '分享' }] }
  scope = effectScope()
})
afterEach(() => {
  scope.stop()
  vi.useRealTimers()
})

const open = (label_id = '6') => scope.run(() => useAssistant({ room_id: '201', label_id }))!
const after = (milliseconds: number) => vi.advanceTimersByTimeAsync(milliseconds)
const text = (fullText: string) => ({ res: 'ok', data: { identity: 'AI', fullText, title: '' } })
const asked = () => server.sentTo(WRITE) as { label_id: string, user_content: { content: string, role: string }[] }[]

/** Answers that come when the test says so, in the order of their requests. */
function slowly() {
  const answers: ((value: unknown) => void)[] = []
  // The getter runs at each read, so every request gets a promise of its own; a plain value would
  // give them all the same one.
  Object.defineProperty(server.answers, WRITE, { configurable: true, get: () => new Promise(resolve => answers.push(resolve)) })
  return answers
}

it('introduces itself, then writes a first draft; the next one lets it stand there whole', async () => {
  server.answers[WRITE] = text('周六见🏸')
  const { intro, bubbles, send } = open()
  await after(INTRO - 100)
  expect([intro.shown === intro.text, asked().length]).toEqual([false, 0])
  // The introduction ends at 3300 ms and the draft begins; at 3500 ms two of its letters stand
  // there.
  await after(300)
  expect(intro.shown).toBe(intro.text)
  expect(asked()).toEqual([{ room_id: '201', label_id: '6', user_content: [] }])
  expect(bubbles.value[0]!.shown).toBe('周六')

  server.answers[WRITE] = text('周日见')
  send('换一天')
  await after(100)
  expect(bubbles.value.map(({ shown }) => shown)).toEqual(['周六见🏸', '换一天', '周'])
  expect(asked()[1]!.user_content).toEqual([{ content: '周六见🏸', role: 'system' }, { content: '换一天', role: 'user' }])
  for (const wish of 'abcde')
    send(wish)
  // Five wishes push everything older out, as a request carries at most five turns.
  expect(asked().at(-1)!.user_content.map(({ content }) => content).join('')).toBe('abcde')
})

it('each answer takes the place of its own waiting mark, and a failure is no part of the talk', async () => {
  const answers = slowly()
  const { bubbles, send } = open()
  await after(100)
  send('一')
  send('二')
  await after(0)
  answers[1]!(text('乙'))
  await after(100)
  const kinds = () => bubbles.value.map(({ kind, text }) => text || kind)
  expect(kinds()).toEqual(['一', 'waiting', '二', '乙'])
  // Resolving with a rejected promise rejects the one that the request waits for.
  answers[0]!(Promise.reject({ msg: '太忙了' }))
  await after(100)
  expect([kinds(), ui.toast?.title]).toEqual([['一', '请求超时', '二', '乙'], '太忙了'])
  await after(INTRO)
  expect(asked(), 'no draft unasked: the talk has begun').toHaveLength(2)
  send('三')
  // The failed answer left a notice among the bubbles, but nothing among the turns that are sent.
  expect(asked().at(-1)!.user_content.map(({ content }) => content)).toEqual(['一', '二', '乙', '三'])
  await after(0)
  answers[2]!(Promise.reject({ code: 2001, msg: '您没有权限进行此操作' }))
  await after(100)
  expect(kinds().at(-1), 'trying again would not help').toBe('您没有权限进行此操作')
})

it('has a talk for each kind, and takes the first for one that it does not know', async () => {
  server.answers[WRITE] = { res: 'info', txt: '稍等' }
  const { label, bubbles, choose } = open('5')
  await after(100)
  expect(label.value).toBe('1')
  choose('6')
  // The introduction was begun for kind 1 and ends while 6 is chosen. Since 6 already has a
  // bubble, no second draft is asked for.
  await after(INTRO)
  choose('1')
  await after(0)
  choose('6')
  await after(0)
  // Coming back to 6 asks for nothing, because its talk was kept.
  expect(asked().map(({ label_id }) => label_id)).toEqual(['6', '1'])
  expect(bubbles.value).toMatchObject([{ kind: 'notice', shown: '稍等' }])
})
