/*
 * Runs the life of a circle through the back end's endpoints: founding it, changing it, dissolving
 * it, agreeing its prices, paying to get in, and choosing what visitors and cards show. A test
 * signs people in, posts `form` with some fields replaced, then reads the outcome back through
 * another endpoint, the ledger or the frames of a connected app. The steps inside a test build on
 * each other, since the id that founding returns is what later calls join, pay for or dissolve.
 * Many checks read as somebody other than the person who acted, because owner, member and visitor
 * are answered differently.
 */
import { expect, it, vi } from 'vitest'
import { useBackend } from './testClient'
import { balanceOf } from './world/money/ledger'

const { call, send, signIn, connect } = useBackend()
type Login = Awaited<ReturnType<typeof signIn>>

/**
 * A complete form that the back end accepts as it stands; tests spread it and override single
 * fields, so a refusal can be traced to the field that was changed. `code` picks the operation:
 * '1' founds, '2' changes and '3' dissolves. A `circle_charges` of '2' makes the circle free, '1'
 * makes it cost coins.
 */
const form = {
  code: '1',
  name: '江边飞盘',
  type_str: '飞盘,新手友好',
  type: '2',
  address: '杭州市',
  verification: '0',
  circle_charges: '2',
  charging_method: '',
  zv_currency_type: '',
  zv_currency: '',
  zv_currency_half_year: '',
  zv_currency_year: '',
  zv_currency_coiled: '',
  tourists_visible: '0',
  join_requirement: '',
  brief_introduction: '每周日下午江边见',
  reason: '',
}
/**
 * Spread after `form`, so these values win over its empty prices: 30 coins for a month, or 25 when
 * the month renews itself.
 */
const monthly = { circle_charges: '1', zv_currency_type: '1', zv_currency: '30', zv_currency_coiled: '25' }
const operate = (fields: Record<string, string>, login: Login) => call('/circle/operate', fields, login)
const infoOf = async (id: string, login: Login) => (await call(`/circle/operate?code=0&id=${id}&UrlMeth=get`, undefined, login)).data.info
/**
 * Opening the room tells more than its messages: the same answer carries membership, a pending
 * application, the notice and the prices, depending on who asks.
 */
const enter = async (room: string, login: Login) => (await call(`/live-chat/chat-record?id=${room}&code=room&page=1&num=20`, undefined, login)).data
const join = (room_id: string, login: Login) => call('/circle/apply-to-join', { room_id, 'content[type]': '3', 'content[content]': '申请', 'content[from]': '' }, login)

it('creates a circle, changes and dissolves it for its owner only', async () => {
  // Without a number `signIn` gives user 1001, the owner of the seeded circle 201; `signIn(2)`
  // gives 1002.
  const [lin, jie] = [await signIn(), await signIn(2)]
  const { data: id } = await operate(form, lin)
  await join(id, jie)
  expect((await enter(id, jie)).is_member).toBe('yes')
  expect(await infoOf(id, lin)).toMatchObject({ name: '江边飞盘', type_str: '飞盘,新手友好', circle_charges: '2' })

  // Connected after joining and before the refused attempts. The list of frames below must match
  // in length too, so a frame sent for either refusal would fail the test.
  const app = await connect(jie)
  for (const refused of [{ ...form, code: '2', id }, { code: '3', id }])
    expect(await operate(refused, jie)).toMatchObject({ code: 2001, msg: '您没有权限进行此操作' })
  expect(await operate({ ...form, code: '2', id, name: '江边飞盘局' }, lin)).toMatchObject({ code: 200, data: id })
  await operate({ code: '3', id }, lin)
  // The room's new name reaches the member as a `CreateRoom` frame, and the end of the circle as
  // `DelRoom`, in that order.
  expect(app.frames).toMatchObject([{ type: 'CreateRoom', param: { data: { name: '江边飞盘局', room_id: id } } }, { type: 'DelRoom' }])
  expect((await join(id, jie)).msg).toBe('圈子不存在')
  // Whatever was said there must not come back in the next circle.
  expect((await operate(form, jie)).data).not.toBe(id)
})

it('announces the end of a circle that people pay for, and takes nobody in any more', async () => {
  const [lin, yoga] = [await signIn(), await signIn(10)]
  // Those who have paid hear of it, whatever the circle costs today.
  await call('/circle/circle-fees', { ...form, id: '205', money: '' }, yoga)
  await operate({ code: '3', id: '205' }, yoga)
  // A paid circle is not gone at once: whoever opens the room still gets it, with a notice that it
  // ends in 7 days.
  expect((await enter('205', await signIn(3))).notice.content).toContain('7天后解散')
  expect((await call('/circle/apply-to-join-money', { room_id: '205', money: '60', coiled: '', num: '1' }, lin)).msg).toContain('即将解散')
  // Dissolving it a second time is answered with the date already set, so the seven days do not
  // start again.
  expect((await operate({ code: '3', id: '205' }, yoga)).msg).toMatch(/圈子将于.*解散/)

  const app = await connect(yoga)
  // Fakes `Date` alone, so sockets and timers keep running for real. The clock stands one minute
  // short of seven days: 604,800,000 ms less 60,000.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 7 * 86_400_000 - 60_000 })
  try {
    expect((await infoOf('205', yoga)).name).toBe('下班瑜伽一小时')
    // From 60 seconds before the end, 61 seconds more lead to one second past it.
    vi.setSystemTime(Date.now() + 61_000)
    expect((await join('205', lin)).msg).toBe('圈子不存在')
    // The frame comes over the socket on its own schedule, possibly after the answer to `join`,
    // hence the waiting.
    await vi.waitFor(() => expect(app.frames).toContainEqual({ type: 'DelRoom' }))
  }
  finally {
    // Runs even when an expectation fails; otherwise later tests would go on with a clock that is
    // a week ahead.
    vi.useRealTimers()
  }
})

it('leaves nothing behind that still needs the circle', async () => {
  const lin = await signIn()
  await operate({ code: '3', id: '201' }, lin)
  // These lists and rooms can refer to circle 201. Just the HTTP status counts here, not what is
  // listed; the path is passed as the message so that a failure names it.
  for (const path of ['/circle/circle-card-mode?page=1&num=99&suggest=2', '/circle/list?suggest=2', '/dynamic/dynamic-list?page=1&num=99', '/live-chat/message?id=1&page=1&num=15'])
    expect((await send(path, undefined, lin)).status, path).toBe(200)
  expect((await send('/live-chat/chat', {}, lin)).status).toBe(200)
})

// Each row spoils one thing in a form that is otherwise accepted. In the last one six single
// months cost 6 × 30 = 180 coins, so a half year for 181 is one coin too dear.
it.each([
  ['four labels', { type_str: 'a,b,c,d' }],
  ['an unknown type', { type: '99' }],
  ['a way in that there is not', { circle_charges: '7' }],
  ['a fee of nothing', { circle_charges: '1', zv_currency_type: '0', zv_currency: '0' }],
  ['half a coin', { circle_charges: '1', zv_currency_type: '0', zv_currency: '2.5' }],
  ['a half year that costs more than its months', { ...monthly, zv_currency_half_year: '181' }],
])('refuses a form with %s and leaves no circle behind', async (_, change) => {
  const lin = await signIn()
  // Counts the circles in the person's own list before and after, because a refusal could also
  // come too late, when the circle has already been stored.
  const mine = async () => (await call('/circle/list?suggest=0', undefined, lin)).data.count
  const before = await mine()
  expect((await operate({ ...form, ...change }, lin)).code).toBe(2001)
  expect(await mine()).toBe(before)
})

it('refuses what is no form at all', async () => {
  expect((await operate({ code: '1' }, await signIn())).code).toBe(2001)
})

it('lets people pay by the month once a reviewer has agreed to the prices', async () => {
  const [lin, jie] = [await signIn(), await signIn(2)]
  const { data: id } = await operate({ ...form, ...monthly }, jie)
  // `lin` plays two parts in this test: the one who wants to get in, and the reviewer who decides
  // on the prices.
  const pay = (money = '30') => call('/circle/apply-to-join-money', { room_id: id, money, coiled: '', num: '1' }, lin)
  // Reads the newest line of the owner's system messages, where the reviewer's decision is
  // announced.
  const told = async () => (await call('/live-chat/chat-record?id=901&code=system&page=1&num=20', undefined, jie)).data.sql.at(-1).content
  expect((await pay()).msg).toBe('该圈子的付费信息正在审核中')
  expect((await call('/review/circle-fee?page=1&num=10', undefined, jie)).code).toBe(2001)
  const { list } = (await call('/review/circle-fee?page=1&num=10', undefined, lin)).data
  // Stays bound to the request that was last in the list when it was fetched. That lets the second
  // decision below hit a request already decided; a later request needs its own lookup.
  const decide = (code: string, more = {}) => call('/review/circle-fee', { id: list.at(-1).id, code, ...more }, lin)

  expect(list.at(-1)).toMatchObject({ user_id: '1002', name: '阿杰' })
  expect((await decide('1')).code).toBe(200)
  expect((await decide('2', { reason: '太贵' })).msg).toBe('该申请已处理')
  // The price state is '1' once agreed and '3' while a change waits for review.
  expect((await infoOf(id, jie)).zv_currency_type_state).toBe('1')
  expect(await told()).toContain('已通过审核')
  // The same prices stay agreed; others are looked at again.
  await operate({ ...form, ...monthly, code: '2', id }, jie)
  expect((await pay()).code).toBe(200)
  await operate({ ...form, ...monthly, code: '2', id, zv_currency: '40' }, jie)
  // The owner sees the price they have asked for, 40, while `entry` below still gives others the
  // agreed 30.
  expect(await infoOf(id, jie)).toMatchObject({ zv_currency_type_state: '3', zv_currency: '40' })
  // Until then the agreed price holds, and whoever has paid once pays never again.
  const an = await signIn(4)
  const entry = async (login: Login) => (await call(`/live-chat/chat-record?id=${id}&code=room&page=1&num=20&tourists_visible=1`, undefined, login)).data
  expect(await entry(an)).toMatchObject({ circle_charges: '1', zv_currency: '30', zv_currency_type_state: '1' })
  await call('/live-chat/quit-room-chat', { room_id: id }, lin)
  // `lin` paid before leaving, so for them alone the circle now reads as free, and the free way in
  // works.
  expect(await entry(lin)).toMatchObject({ circle_charges: '2' })
  expect((await join(id, lin)).code).toBe(200)
  const again = (await call('/review/circle-fee?page=1&num=10', undefined, lin)).data.list.at(-1).id
  await call('/review/circle-fee', { id: again, code: '2', reason: '比同城的圈子贵一倍' }, lin)
  expect(await told()).toContain('未通过审核：比同城的圈子贵一倍')
})

it('keeps what somebody has paid until the owner agrees, and gives it back when they refuse', async () => {
  const [lin, jie] = [await signIn(), await signIn(2)]
  // With `verification` '1' the owner must agree to each newcomer. This single payment of 20 coins
  // can be made without a review of the price, unlike the monthly one above.
  const { data: id } = await operate({ ...form, verification: '1', circle_charges: '1', zv_currency_type: '0', zv_currency: '20' }, jie)
  const before = balanceOf('1001', 'coins')
  const pay = () => call('/circle/apply-to-join-money', { room_id: id, money: '20', coiled: '' }, lin)
  await pay()
  // A second payment while the first request is open is refused, and the balance below shows that
  // 20 coins were taken once, not twice.
  expect((await pay()).code).toBe(2001)
  expect([balanceOf('1001', 'coins'), (await enter(id, lin)).application]).toEqual([before - 20, '1'])
  const answer = async (type: string) => {
    // Takes the first request listed, which on the second call has to be the new one and not the
    // one refused before.
    const { sql: [request] } = (await call('/live-chat/message?id=1&page=1&num=15', undefined, jie)).data
    await call('/live-chat/message-operation', { id: request.id, type, type_: request.type }, jie)
    return [balanceOf('1001', 'coins'), balanceOf('1002', 'circle')]
  }
  expect(balanceOf('1002', 'circle')).toBe(0)
  expect(await answer('refuse')).toEqual([before, 0])
  await pay()
  // Agreeing credits the owner's circle balance with 200 for 20 coins, ten for each coin; until
  // then the money is with neither of them.
  expect(await answer('agree')).toEqual([before - 20, 200])
})

it('shows visitors the posts that the owner has chosen', async () => {
  const [lin, visitor] = [await signIn(), await signIn(14)]
  const list = (page: number) => call(`/circle/circle-content-list?get=1&page=${page}&num=10&room_id=201`, undefined, lin)
  const [{ data: first }, { data: second }] = [await list(1), await list(2)]
  expect(second.list[0].id).not.toBe(first.list[0].id)
  const choose = (posts: { id: string, label_id: string }[], login = lin) => call('/circle/circle-content-list', {
    room_id: '201',
    ...Object.fromEntries(posts.flatMap(({ id, label_id }, index) => [[`value[${index}][id]`, id], [`value[${index}][label_id]`, label_id]])),
  }, login)
  // The first page has to be full at ten posts for there to be a second, so this choice has eleven
  // and is refused.
  expect((await choose([...first.list, second.list[0]])).code).toBe(2001)
  expect((await choose([first.list[0]], visitor)).code).toBe(2001)
  await choose([first.list[0], second.list[0]])
  const stored = await infoOf('201', lin)
  // Saves the whole circle again with a price and `tourists_visible` '4'. `stored` comes after
  // `form` to keep what the circle already has, and the chosen posts must survive the change.
  await operate({ ...form, ...stored, charging_method: '2', zv_currency_type: '0', zv_currency: '20', type_str: '双打', code: '2', id: '201', tourists_visible: '4' }, lin)
  // Each row carries its post as JSON in `bz`. Both sides are sorted because the test does not fix
  // an order.
  expect((await enter('201', visitor)).sql.map(({ bz }: { bz: string }) => JSON.parse(bz).id).sort()).toEqual([first.list[0].id, second.list[0].id].sort())
})

it('draws the cards of a circle with the pictures that its owner fixes', async () => {
  const [lin, jie] = [await signIn(), await signIn(2)]
  const fix = (login: Login) => call('/live-chat/room-cover', { sid: '201', exhibition_chart_type: '3', exhibition_chart: 'a.png,b.png' }, login)
  expect((await fix(jie)).msg).toBe('您没有权限进行此操作')
  await fix(lin)
  const { list } = (await call('/circle/list?suggest=0', undefined, lin)).data
  // The comma-separated pictures come back as a list, in the order given, each with code '1'.
  expect(list.find(({ id }: { id: string }) => id === '201').exhibition_chart_file).toEqual([{ code: '1', url: 'a.png' }, { code: '1', url: 'b.png' }])
})
