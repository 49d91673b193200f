/*
 * Tests the running server over HTTP and sockets: signature, login, paging, pushed frames,
 * pictures and the /dev calls that steer it. The helpers from useBackend sign and send the
 * requests, so most tests read as a series of calls with the expected codes. A business refusal
 * shows in the code inside the body, while the HTTP status is checked just where a rule or a file
 * sets it.
 */
import { expect, it, vi } from 'vitest'
import { picture } from './pictures'
import { sign, useBackend } from './testClient'
import { feedbackGroups, groups, services } from './world/chat/groups'
import { circles } from './world/circles/circles'
import { people } from './world/people/people'

const { open, dev, send, call, signIn, connect } = useBackend()

it('answers only what the app signed in the last five minutes', async () => {
  const codeOf = async (sign: string) => (await call('/home/get-version', undefined, { sign })).code
  expect(await codeOf(sign({ age: 290 }))).toBe(200)
  // The third is both wrong and too old: 2003 shows that the signature is checked before the time.
  for (const wrong of [sign({ tail: 'x' }), sign({ key: 'x' }), sign({ age: 310, tail: 'x' }), ''])
    expect(await codeOf(wrong)).toBe(2003)
  // A clock that is ahead is refused like one that is behind; the limit is 300 seconds either way.
  for (const age of [310, -310])
    expect(await call('/home/get-version', undefined, { sign: sign({ age }) })).toMatchObject({ code: 2001, msg: expect.stringContaining('手机时间') })
})

it('signs in with a password or a code, and opens accounts for new numbers', async () => {
  const newcomer = { username: '13912345678', code: '246810', state: '86', agreement: '0', app: '1' }
  const { data } = await call('/logreg/sign', newcomer)
  // The name takes the last four digits of the number: 13912345678 becomes 用户5678.
  expect(data).toMatchObject({ res: 'success', name: '用户5678', complete_information: '0' })
  // Signing in again with the same number finds the account and does not open a second one.
  expect((await call('/logreg/sign', newcomer)).data.user_id).toBe(data.user_id)

  for (const [name, value] of [['pwd', 'zolvan124'], ['pwd', ''], ['code', '000000']] as const)
    expect((await call('/logreg/sign', { username: '13800000001', app: '1', [name]: value })).code).toBe(2001)
  // The new account has no password yet: an empty one must not open it.
  expect((await call('/logreg/sign', { username: '13912345678', pwd: '', app: '1' })).code).toBe(2001)
})

it('asks for a login where one is needed, until it ends', async () => {
  const login = await signIn()
  const info = await call('/home/info?code=1', undefined, login)
  expect(info.data).toMatchObject({ user_id: '1001', name: '小林' })
  expect(JSON.stringify(info)).not.toContain('zolvan123')

  await call('/logreg/logout', { app: '1' }, login)
  // The login is the same as above; what changed is that it has been ended.
  expect((await call('/home/info?code=1', undefined, login)).code).toBe(530)
  expect((await call('/home/info?code=1')).code).toBe(530)
  // A token belongs to its user: with 1002 written in place of 1001 it opens neither account.
  expect((await call('/home/info?code=1', undefined, { auth: (await signIn()).auth.replace('1001', '1002') })).code).toBe(530)
  // 2001 and not 530: this path is open without a login, and the refusal comes from further on.
  expect((await call('/home/user-info')).code).toBe(2001)
})

it('lists the circles of the user page by page', async () => {
  const login = await signIn()
  const page = async (page: number) => (await call(`/circle/list?page=${page}&num=2&v=2&suggest=5&release=1`, undefined, login)).data
  // Three circles at two a page give 2, 1 and 0 rows; count is the total and not the size of the
  // page.
  expect(await page(1)).toMatchObject({ list: [{ id: '201' }, { id: '202' }], count: 3, clubs: '' })
  expect((await page(2)).list).toHaveLength(1)
  expect((await page(3)).list).toEqual([])
})

it('pushes frames to the sockets of one person', async () => {
  const frame = { type: 'VersionUpdate' }
  const stranger = await connect()
  const { socket, frames } = await connect(await signIn())
  socket.send('ping')
  expect(await dev('push', { user_id: '1002', frame })).toEqual({ sent: 0 })
  // The user_id may be a number here, although ids are text elsewhere. The 0 above shows that
  // somebody without a socket is no error.
  expect(await dev('push', { user_id: 1001, frame })).toEqual({ sent: 1 })
  // The ping sent before leaves no trace among the frames.
  await vi.waitFor(() => expect(frames).toEqual([frame]))
  expect(stranger.frames).toEqual([])
})

it('lets a test choose the next answers, and tells what arrived', async () => {
  // Rules wait in order for their own path: this one serves two calls, then come 502, the lost
  // answer and the delay. The call to /home/user-info in between uses none of them up.
  await dev('next', { path: '/home/get-version', times: 2, reply: { code: '530', msg: '', data: '' } })
  await dev('next', { path: '/home/get-version', status: 502 })
  await dev('next', { path: '/home/get-version', drop: true })
  await dev('next', { path: '/logreg/phone', drop: true })
  await dev('next', { path: '/home/get-version', delay: 50 })
  expect(await call('/home/get-version')).toEqual({ code: '530', msg: '', data: '' })
  expect((await call('/home/user-info')).code).toBe(2001)
  expect((await call('/home/get-version')).code).toBe('530')
  expect((await send('/home/get-version')).status).toBe(502)
  await expect(call('/home/get-version')).rejects.toThrow()
  await expect(call('/logreg/phone', { tel: '13912345678' })).rejects.toThrow()
  const start = Date.now()
  expect((await call('/home/get-version?platform=IOS')).code).toBe(200)
  // Five milliseconds of slack, since a timer may end slightly early by this clock.
  expect(Date.now() - start).toBeGreaterThanOrEqual(45)

  const arrived = await (await open('/dev/requests?path=/home/get-version')).json()
  // 2 + 1 + 1 + 1 calls: the replaced, failed and lost ones count too, because a request is noted
  // before its rule applies.
  expect(arrived).toHaveLength(5)
  expect(arrived[4]).toMatchObject({ method: 'GET', path: '/home/get-version', headers: { auth: '' }, fields: { platform: 'IOS' } })
})

// A query or a suffix such as !thumb does not change the picture. 'constructor' is a name that
// plain objects inherit and must not pass for a badge, and the last path is broken percent
// encoding, hence 400.
it.each([
  ['/media/face/1.png', 200],
  ['/api/static/expression/v2/52.png?v=1.5.3', 200],
  ['/media/scene/wide/teal/badminton_trophy.mp4?x-oss-process=video/snapshot,t_5000,m_fast', 200],
  ['/media/badge/teal/badminton.png!thumb', 200],
  ['/media/static/expression/50.png', 404],
  ['/media/badge/teal/constructor.png', 404],
  ['/media/%E0%A4%A.png', 400],
])('answers %s with %i', async (path, status) => {
  const response = await open(path)
  expect(response.status).toBe(status)
  // Compares two truths, so an error must not be labelled as a picture either.
  expect(response.headers.get('content-type') === 'image/svg+xml').toBe(status === 200)
})

it('draws every picture that the world names', () => {
  const addresses = [...people, ...circles, ...groups, ...feedbackGroups, ...services].map(({ picture }) => picture)
  // What stays in the list are the addresses without a picture, so a failure names them.
  expect(addresses.filter(address => !picture(address))).toEqual([])
})
