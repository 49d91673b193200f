/*
 * Drives the real `$http` client over a stubbed phone request: a test queues answers, asks, and
 * checks what the caller receives and what the user is shown. Judging codes, telling of a lost
 * network and repeating failed questions happen in the modules themselves, whose state lives on
 * from test to test. The last test calls the form writer alone.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { customModal } from '@/common/customModal'
import { failToast } from '@/common/feedback'
import { token } from '@/common/storage'
import { usePagedList } from '@/common/usePagedList'
import { request } from '@/phone/http'
import { dialog, toast } from '@/phone/ui'
import { $http } from './api'
import { caller } from './caller'
import { toForm } from './form'
import { orLater } from './offline'

vi.mock('@/phone/http', () => ({ request: vi.fn() }))
vi.mock('@/phone/ui', async original => ({ ...await original<object>(), dialog: vi.fn(async () => false), toast: vi.fn() }))

const answer = (body: unknown, status = 200) => ({ status, text: typeof body === 'string' ? body : JSON.stringify(body) })
const replies = (...bodies: unknown[]) => bodies.forEach(body => vi.mocked(request).mockResolvedValueOnce(answer(body)))
const ask = () => $http.get('/home/user-info', {})

beforeEach(() => {
  vi.clearAllMocks()
  localStorage.clear()
  // Clearing the token here is what makes later answers to the same login count as somebody
  // else's.
  caller.loginEnded = vi.fn(() => token.clear())
  vi.spyOn(customModal, 'showModal').mockReturnValue(new Promise(() => {}))
})

it.each([200, 203, '2002', 20000])('takes %s as success', async (code) => {
  replies({ code, msg: '', data: 'ok' })
  expect(await ask()).toEqual({ code, msg: '', data: 'ok' })
})

it('reads null as what has been left out, rows as well, and numbers as text unless they say "none"', async () => {
  replies({ code: 200, msg: '', data: { name: null, list: [null, { id: 1, tags: null }], circle: { owner: null, price: 1.5, unread: 0 } } })
  // `dated` lays a symbol key on each record, which `toEqual` would compare; JSON text leaves
  // symbols out.
  expect(JSON.stringify((await ask()).data)).toBe('{"list":[{"id":"1"}],"circle":{"price":"1.5","unread":0}}')
})

it('reads what a refusal tells in the same way', async () => {
  replies({ code: 2001, msg: '', data: { is_member: 'no', application: 0, circle_charges: 1, car_money: [null, { money: 30 }] } })
  await expect(ask()).rejects.toEqual({ code: 2001, msg: '', data: { is_member: 'no', application: 0, circle_charges: '1', car_money: [{ money: '30' }] } })
})

it.each([
  [2001, { code: 2001 }],
  ['532', { code: '532' }],
  [531, undefined],
  [533, undefined],
])('rejects %s with its reason', async (code, reason) => {
  replies({ code })
  await expect(ask()).rejects.toEqual(reason)
  // Without a token the login counts as unchanged, so 531 to 533 open their modal while 2001 only
  // rejects.
  expect(customModal.showModal).toHaveBeenCalledTimes(Number(code) > 530 && Number(code) < 535 ? 1 : 0)
})

it('looks at codes only in answers that went well', async () => {
  // The HTTP status is judged first: the body, 530 and all, becomes mere `data` and ends no login.
  vi.mocked(request).mockResolvedValueOnce(answer({ code: 530 }, 500))
  await expect(ask()).rejects.toEqual({ code: 500, msg: '', data: { code: 530 } })
  expect(caller.loginEnded).not.toHaveBeenCalled()
})

it('asks once for the login when several answers say that it has expired, and nobody says so besides', async () => {
  token.set('mine')
  // The first 530 clears the token and opens the dialog; the other two then no longer match the
  // login and reject without a reason, which `failToast` passes over.
  replies({ code: 530 }, { code: '530', msg: '登录已过期' }, { code: 530 })
  const failed = vi.fn(reason => failToast(reason, '操作失败'))
  await Promise.all([ask(), ask(), ask()].map(asked => asked.catch(failed)))
  expect(failed).toHaveBeenCalledTimes(3)
  expect(toast).not.toHaveBeenCalled()
  expect(dialog).toHaveBeenCalledTimes(1)
  expect(dialog).toHaveBeenCalledWith(expect.objectContaining({ content: '登录过期，您需要登录后才能操作' }))
})

it.each([200, 530])('keeps the next person from an answer (%s) to the last one', async (code) => {
  token.set('earlier')
  let finish = (_: ReturnType<typeof answer>) => {}
  vi.mocked(request).mockReturnValueOnce(new Promise(resolve => finish = resolve))
  // `send` reads the token before its first await, so this request carries `earlier` although the
  // answer comes after the change.
  const pending = ask()
  token.set('later')
  finish(answer({ code, msg: '', data: { name: '小林' } }))
  await expect(pending).rejects.toBeUndefined()
  expect(caller.loginEnded).not.toHaveBeenCalled()
  expect(token.get()).toBe('later')
})

it('says once that the phone has no network', async () => {
  window.phone.network('none')
  vi.mocked(request).mockRejectedValue({ errMsg: 'fail' })
  await Promise.allSettled([ask(), ask()])
  // The notice waits for a timer, so it may not be there yet when both calls have settled; the
  // second failure finds `checked` set and adds none.
  await vi.waitFor(() => expect(toast).toHaveBeenCalledWith('手机网络异常'))
  expect(toast).toHaveBeenCalledTimes(1)
  window.phone.network('wifi')
  expect(toast).toHaveBeenLastCalledWith('恢复联网自动重新执行')
  vi.mocked(request).mockReset()
  replies({ code: 200 })
  await ask()
  window.phone.network('wifi')
  expect(toast).toHaveBeenCalledTimes(2)
})

it.each([
  ['finds no line', () => Promise.reject({ errMsg: 'fail' }), 1],
  ['breaks on the server', async () => answer('Bad Gateway', 502), 1],
  ['is refused', async () => answer({ code: 2001 }), 0],
])('a question that %s comes again after the next good answer, and after no other: %i', async (_, fail, times) => {
  vi.mocked(request).mockImplementationOnce(fail).mockImplementationOnce(fail)
  const again = vi.fn(() => orLater(ask(), again).catch(() => {}))
  await again()
  await ask().catch(() => {})
  expect(again).toHaveBeenCalledTimes(1)
  // From here answers are good: the first wakes `again` if it waits and empties the set, so the
  // second finds nothing, and 1 + 1 calls make 2.
  vi.mocked(request).mockResolvedValue(answer({ code: 200 }))
  await ask()
  await ask()
  expect(again).toHaveBeenCalledTimes(1 + times)
})

it('a list that failed is asked for once more, also when one half of it comes and the other never does', async () => {
  // `/home/user-info` does not contain `/home/info`, so `load` gets its first half and fails on
  // its second.
  vi.mocked(request).mockImplementation(async ({ url }) => url.includes('/home/info') ? answer('', 502) : answer({ code: 200 }))
  const load = vi.fn(async () => {
    await ask()
    await $http.get('/home/info', { code: 1 })
    return []
  })
  const list = usePagedList(load)
  await list.next()
  expect([load.mock.calls.length, list.state]).toEqual([1, 'failed'])
  await ask()
  await list.next()
  await ask()
  await vi.waitFor(() => expect(list.state).toBe('failed'))
  // The first page and one repeat make 2; neither the further `next` nor the second good answer
  // adds a third.
  expect(load).toHaveBeenCalledTimes(2)
})

it('never sends the login elsewhere', async () => {
  // A server or a message may supply any text as a path.
  for (const path of ['@evil.example/x', '.evil.example/x', '//evil.example', 'https://evil.example/', '/../media/x', '/a/%2e%2E/../x'])
    await $http.get(path as never, {} as never).catch(() => {})
  // `URL` resolves dots, `%2e` too: `/api/../media/x` would show up as `/media/x` and fail.
  for (const [call] of vi.mocked(request).mock.calls)
    expect(new URL(call.url).href).toContain(`${location.origin}/api/`)
})

it('writes forms with brackets and leaves out what is absent', () => {
  // `ids` gives `ids[0]=3`, written `ids%5B0%5D=3`; an empty list has no entries and so vanishes,
  // while null keeps its key.
  expect(toForm({ ids: [3, 5], filter: { sex: '1' }, none: undefined, empty: null, list: [], yes: true, text: '你 &=' }))
    .toBe('ids%5B0%5D=3&ids%5B1%5D=5&filter%5Bsex%5D=1&empty=&yes=true&text=%E4%BD%A0%20%26%3D')
})
