/*
 * Drives the back end through its endpoints and sockets, and checks what one person can do to
 * another or to their own account. Each test signs in the people it needs, makes calls in a fixed
 * order and compares the codes, messages and frames that come back. The order matters, as later
 * calls rest on what earlier ones changed. Some tests also reach into the world directly, to find
 * an item, add a group or read a balance.
 */
import { expect, it, vi } from 'vitest'
import { contentKind } from '../contract'
import { useBackend } from './testClient'
import { groups } from './world/chat/groups'
import { contents } from './world/content/contents'
import { balanceOf } from './world/money/ledger'

const { call, connect, dev, get, signIn } = useBackend()

it('lets nobody choose a first teenage password over another', async () => {
  const lin = await signIn()
  const send = async (path: string, fields: Record<string, string>) => Number((await call(`/home/teenage-mode-${path}`, fields, lin)).code)
  const first = (pwd: string, confirmPassword = pwd) => send('pwd', { pwd, confirmPassword })
  // The calls run one after another, as each await ends before the next begins. Switching on
  // without a password, a seventh character and an unequal confirmation are refused; then '1' is
  // accepted, and '2' is refused because a password now exists and no old one came with it.
  expect([await send('switch', { pwd: '', switch: '1' }), await first('1234567'), await first('1', '2'), await first('1'), await first('2')]).toEqual([2001, 2001, 2001, 200, 2001])
  // With the wrong old password nothing changes; with the right one '1' becomes '3'. After that
  // '1' no longer turns the mode on, and '3' does.
  expect([await send('pwd', { oldPwd: '2', pwd: '3' }), await send('pwd', { oldPwd: '1', pwd: '3' }), await send('switch', { pwd: '1', switch: '1' }), await send('switch', { pwd: '3', switch: '1' })]).toEqual([2001, 200, 2001, 200])
  // The '1' in pwd is not the password, which is '3' by now.
  expect(await get(lin, '/home/teenage-mode-state', {})).toMatchObject({ teenage_mode: '1', pwd: '1' })
})

it('looks into complaints about what exists, and tells how each ended', async () => {
  const lin = await signIn()
  const app = await connect(lin)
  const complain = (number: string) => call('/live-chat/chat-complaint', { number, content: '约好了没有来' }, lin)
  const about = (order_id: string) => call('/report/complaint', { order_id, 'content': '教练迟到', 'path[0]': 'a.png', 'coo': '0', 'contact_info': '' }, lin)
  // Rows of different kinds carry their number under different names, so the first one present is
  // taken, in this order.
  const { application_id, commodity_buy_id, buy_id, id } = (await import('./world/myOrders')).ordersOf('1001')[0]!.row
  const replies = [await complain('1'), await complain('88620904'), await complain('88620905'), await complain('602318'), await complain('602318'), await about('none'), await about((application_id ?? commodity_buy_id ?? buy_id ?? id)!)]
  expect(replies.map(({ code }) => Number(code))).toEqual([2001, 2001, 200, 200, 200, 2001, 200])

  const amend = (id: string) => call('/report/complaint-mod', { id, 'content': '教练没有来', 'path[0]': 'a.png', 'coo': '0', 'contact_info': '' }, lin)
  expect(Number((await amend('3')).code)).toBe(200)
  await dev('decide', { subject: 'complaint' })
  // Four of the replies above are 200, yet three endings are awaited: 602318 was complained about
  // twice.
  await vi.waitFor(() => expect(app.frames.filter(frame => 'message' in frame && String(frame.message).includes('已核实处理'))).toHaveLength(3))
  // The same call was accepted before the decision; once decided, a complaint can no longer be
  // amended.
  expect(Number((await amend('3')).code)).toBe(2001)
})

it('tells a person\'s other phones what has been read, and their cards what they have bought', async () => {
  // Both logins belong to the same person, as two phones would.
  const [one, other] = [await signIn(), await signIn()]
  const [here, there] = [await connect(one), await connect(other)]
  await call('/live-chat/empty-messages', { code: '4', sid: '201' }, one)
  await vi.waitFor(() => expect(there.frames).toContainEqual({ type: 'EmptyMessages', code: '4', sid: '201' }))
  // Looked at after the other phone has its frame, so the empty list means that the phone which
  // did the reading gets no echo.
  expect(here.frames).toEqual([])

  const item = contents.find(({ title }) => title === '半马最后五公里，别再看表')!
  await call('/knowledge/buy', { id: item.id, money: '120' }, one)
  await vi.waitFor(() => expect(here.frames).toContainEqual({ type: 'KnowledgeRes', message_id: expect.stringContaining(item.id) }))
})

it('says why nobody reads a message: they have blocked its writer, or cancelled their account', async () => {
  const [lin, jie] = [await signIn(1), await signIn(2)]
  const write = async () => (await call('/live-chat/casual-chat', { receiver_id: '1002', message: '在吗' }, lin)).msg
  await call('/home/block', { uid: '1001' }, jie)
  // Has to be kept before the account is cancelled: from then on the same message gets another
  // answer, although the block came first.
  const blocked = await write()
  await call('/home/account-number-logout', { code: '246810', reason: '' }, jie)
  expect([blocked, await write(), await get(lin, '/lug/details', { user_id: '1002' })]).toEqual(['对方拒绝接收您的消息', '该用户已注销', 'error'])
  // Neither a search for the placeholder name nor the contacts may bring the cancelled person
  // back.
  expect([await get(lin, '/live-chat/search-user', { keyword: '已注销用户', code: 'friend' }), (await call('/chat/contactarr', { u_id: '1002' }, lin)).data]).toEqual([[], []])
})

it('whoever is blocked comes through on no other road either, and pays for none', async () => {
  const [lin, zhou] = [await signIn(1), await signIn(11)]
  const offered = async () => JSON.stringify(await get(lin, '/guidance-prompts/index', { code: '2' })).includes('周舟')
  // Without this check, the absence after the block would prove nothing.
  expect(await offered()).toBe(true)
  await call('/home/block', { uid: '1001' }, zhou)
  expect(await offered()).toBe(false)

  const { frames } = await connect(zhou)
  // A copy of the first group whose one member is 1011, so a call to the whole group reaches
  // nobody but the person who blocked.
  groups.push({ ...groups[0]!, id: '305', members: ['1011'] })
  const before = balanceOf('1001', 'coins')
  const activity = contents.find(({ label_id, user_id }) => label_id === contentKind.activity && user_id === '1001')!
  // By default the room is the receiver's own number; the last road puts the group 305 in its
  // place.
  const signal = (chatType: string) => ({ 'param[chatType]': chatType, 'param[operator]': '1001', 'param[roomId]': '1011', 'user_id': '1011' })
  const roads: [string, Record<string, string>][] = [
    ['/live-chat/one-click-greeting', { 'receiver_id[0]': '1010', 'receiver_id[1]': '1011' }],
    ['/live-chat/giving-gifts', { id: '1', num: '1', receiver_id: '1011' }],
    ['/lug-activity/invite', { 'activity_id': activity.id, 'value[0][user_id]': '1011', 'value[0][money]': '1' }],
    ['/dynamic/dynamic-to-share', { 'dynamic_id': '7014', 'value[0][id]': '1011', 'value[0][type]': 'friend' }],
    ['/live-chat/send-card-information', { message_id: '1', receiver_id: '1011' }],
    ['/live-chat/cozy-tips-operation', { 'data[user_id]': '1011' }],
    ['/live-chat/add', { 'type': '0', 'receiver_id': '1011', 'content[content]': '加个好友', 'content[remark]': '' }],
    ['/live-chat/to-user', signal('call')],
    // In this group is only who has blocked them.
    ['/live-chat/to-user', { ...signal('call'), 'param[roomId]': '305' }],
  ]
  // The path stands beside the message so that a failure names its road. The greeting also goes to
  // 1010, yet one receiver who has blocked the sender is enough to refuse it.
  for (const [path, fields] of roads)
    expect([path, (await call(path, fields, lin)).msg]).toEqual([path, '对方拒绝接收您的消息'])
  // The gift and the paid invitation are among the roads, so a charge taken before the refusal
  // would show here.
  expect(balanceOf('1001', 'coins')).toBe(before)
  // A call that had begun can still end.
  await call('/live-chat/to-user', signal('hangUp'), lin)
  // toMatchObject also compares the length of arrays: one frame in all means that none of the nine
  // refused calls reached this socket.
  await vi.waitFor(() => expect(frames).toMatchObject([{ chatType: 'hangUp' }]))
})
