/*
 * Follows items from their form to the cards that others see. `/circle/release` creates, edits,
 * deletes or reads an item depending on `code`, and for tasks `/circle/release-mess` then posts it
 * with the `mess_param` it was given. The tests listen on a socket for cards and read the author's
 * balance to see that rewards are paid once and come back. They also cover scheduled items,
 * paging, bad forms, and authors who are muted or removed in between.
 */
import { expect, it } from 'vitest'
import { useBackend } from './testClient'
import { newContent } from './world/content/content'
import { publish } from './world/content/publishing'

const { call, signIn, connect } = useBackend()

/**
 * A valid form that the tests spread and then override. Code 1 creates, 2 edits, 3 deletes and 0
 * reads the form back.
 */
const item = { code: '1', label: '6', room_id: '201', title: '夜场', content: '八点', type_str: '双打', file: 'Im/a.png', SignUrl: '' }
/**
 * One task with one reward to earn, so the total in `money` equals the reward. The bracketed keys
 * are flat form fields.
 */
const task = (txt: string, money: string) => ({ money, 'taskTemplate[0][txt]': txt, 'taskTemplate[0][gold_coins]': money, 'taskTemplate[0][upper_limit]': '1' })
const cards = (frames: object[]) => frames.filter(frame => 'status' in frame && frame.status === '21')
/**
 * Cards come over the socket apart from the answer to a call. A fixed wait is needed because some
 * tests expect that no card comes, and there is nothing to wait for then.
 */
const arrived = () => new Promise(resolve => setTimeout(resolve, 50))

it('takes items only from members, and edits only from their authors', async () => {
  const [lin, jie, ping] = await Promise.all([signIn(1), signIn(2), signIn(5)])
  expect(await call('/circle/release', item, ping)).toMatchObject({ msg: '关注圈子后才能发布' })
  const { data: { sid } } = await call('/circle/release', item, lin)
  expect(await call('/circle/release', { ...item, code: '2', id: sid }, jie)).toMatchObject({ msg: '内容不存在或已删除' })
  // Reading an item's form is refused to others as well, not just changing it.
  expect(await call(`/circle/release?code=0&id=${sid}&label=6&circle_type=`, undefined, jie)).toMatchObject({ code: 2001 })
})

it('shows a task once it is paid, and gives its money back when it is deleted', async () => {
  const [lin, jie] = await Promise.all([signIn(1), signIn(2)])
  const { frames } = await connect(jie)
  const owns = async () => (await call('/home/user-balance', undefined, lin)).data.currency
  // `sid` is declared on the next line; that works because it is read when `pay` is called, not
  // here.
  const pay = (WIDtotal_amount: string) => call('/pay/payment', { WIDtotal_amount, s_id: sid, purpose: '17', pay_code: '0', pwd: '123456', app: '1' }, lin)
  const { data: { sid, mess_param } } = await call('/circle/release', { ...item, label: '14', ...task('合影', '10') }, lin)
  const post = () => call('/circle/release-mess', { mess_param, SignUrl: '' }, lin)
  expect(await post()).toMatchObject({ msg: '请先支付任务奖励金' })
  // The amount must match the rewards: 1 is refused where 10 is due.
  expect(await pay('1')).toMatchObject({ code: 2001 })
  expect(await pay('10')).toMatchObject({ code: 200 })
  // Posting again succeeds but sends no second card, so a phone may repeat the call.
  expect([await post(), await post()]).toMatchObject([{ code: 200 }, { code: 200 }])
  await arrived()
  expect(cards(frames).length).toBe(1)
  // The balance began at 236.50, and 10 has gone into the task.
  expect(await owns()).toBe('226.50')

  // Another version is paid for like the first, whose money comes back.
  const { data: changed } = await call('/circle/release', { ...item, code: '2', id: sid, label: '14', ...task('自拍', '4') }, lin)
  const title = async () => (await call(`/circle/release?code=0&id=${sid}&label=14&circle_type=`, undefined, lin)).data.details.taskTemplate[0].txt
  // An edit keeps the item's id, and readers of the form go on seeing the first version until the
  // new one is paid and posted.
  expect([changed.sid, await title()]).toEqual([sid, '合影'])
  expect(await pay('4')).toMatchObject({ code: 200 })
  expect(await call('/circle/release-mess', { mess_param: changed.mess_param, SignUrl: '' }, lin)).toMatchObject({ msg: '修改成功' })
  // 226.50 + 10 - 4 = 232.50: the first reward has come back and the second is paid. The edit
  // sends no new card.
  expect([await title(), await owns(), cards(frames).length]).toEqual(['自拍', '232.50', 1])

  await call('/circle/release', { code: '3', id: sid, label: '14' }, lin)
  expect(await owns()).toBe('236.50')

  // The same when the whole circle goes.
  const { data: last } = await call('/circle/release', { ...item, label: '14', ...task('合影', '10') }, lin)
  await call('/pay/payment', { WIDtotal_amount: '10', s_id: last.sid, purpose: '17', pay_code: '0', pwd: '123456', app: '1' }, lin)
  await call('/circle/release-mess', { mess_param: last.mess_param, SignUrl: '' }, lin)
  // Paid but never posted: its money must come back too when the circle goes.
  const { data: unposted } = await call('/circle/release', { ...item, label: '14', ...task('自拍', '6') }, lin)
  await call('/pay/payment', { WIDtotal_amount: '6', s_id: unposted.sid, purpose: '17', pay_code: '0', pwd: '123456', app: '1' }, lin)
  await call('/circle/release', { ...item, title: '明年见', scheduledRelease: '2099-01-01 08:00' }, lin)
  // Both tasks are paid: 236.50 - 10 - 6 = 220.50. Closing the circle has to return all 16.
  expect(await owns()).toBe('220.50')
  await call('/circle/operate', { code: '3', id: '201' }, lin)
  expect(await owns()).toBe('236.50')
  const titles = (await call('/home/get-release?page=1&num=10&label_id=', undefined, lin)).data.list.map(({ title }: { title: string }) => title)
  // The scheduled item has a title of its own so that it can be told from the others; it must
  // vanish with the circle.
  expect(titles).not.toContain('明年见')
})

it('has one price for an item: on its card, whoever reads it, and in its form', async () => {
  const [lin, chen] = await Promise.all([signIn(1), signIn(3)])
  const card = async (login: typeof lin) => {
    const { data: { sql } } = await call('/live-chat/chat-record?id=201&code=room&page=1&num=400&summary_id=&label_id=1', undefined, login)
    return JSON.parse(sql.at(-1).bz)
  }
  const { id, title, payment_method, money } = await card(lin)
  // The card shows the price as text for readers, with two decimals in `money`; the form below
  // holds the plain number and the code of the payment method.
  expect([title, payment_method, money]).toEqual(['周六双打交流赛', '￥38/人', '38.00'])
  const { data: { details } } = await call(`/circle/release?code=0&id=${id}&label=1&circle_type=`, undefined, chen)
  expect(details).toMatchObject({ money: '38', payment_method: '4' })

  // A message names the item: a card that was sent long ago, or made up, shows what holds now.
  await call('/circle/release', { code: '2', id, label: '1', room_id: '201', cover: 'Im/a.png', money: '45', SignUrl: '' }, chen)
  expect(await card(lin)).toMatchObject({ title, money: '45.00', address: details.address })
  const share = (bz: object) => call('/live-chat/casual-chat', { receiver_id: '1003', message: '', status: '21', bz: JSON.stringify(bz) }, lin)
  // The shared card claims to be free, yet the reader gets the stored title and price, found by
  // the id.
  await share({ id, label_id: '1', title: '免费', money: '0' })
  const { data: { sql } } = await call('/live-chat/chat-record?id=1001&code=friend&page=1&num=1&summary_id=', undefined, chen)
  expect(JSON.parse(sql[0].bz)).toMatchObject({ title, money: '45.00' })
  // An id that belongs to no item is refused when it is sent, not when it is read.
  expect(await share({ id: '1', label_id: '1' })).toMatchObject({ msg: '内容不存在或已删除' })
})

it('keeps what is to appear later between itself and its author', async () => {
  const [lin, jie] = await Promise.all([signIn(1), signIn(2)])
  const { frames } = await connect(jie)
  const mine = async () => (await call('/home/get-release?page=1&num=10&label_id=', undefined, lin)).data.list[0]
  const { data: { sid }, msg } = await call('/circle/release', { ...item, scheduledRelease: '2099-01-01 08:00' }, lin)
  expect(msg).toBe('已定时，将于2099-01-01 08:00发布')
  // The list gives `is_del` as a number and the form gives it as a string; both mean that the item
  // is still waiting.
  expect(await mine()).toMatchObject({ id: sid, is_del: 2, scheduled_release: '2099-01-01 08:00' })
  expect(await call(`/circle/release?code=0&id=${sid}&label=6&circle_type=`, undefined, lin)).toMatchObject({ data: { details: { is_del: '2' } } })
  await arrived()
  expect(cards(frames)).toEqual([])

  // An edit with an empty time publishes a waiting item at once, under the same id.
  expect(await call('/circle/release', { ...item, code: '2', id: sid, scheduledRelease: '' }, lin)).toMatchObject({ msg: '发布成功' })
  await arrived()
  // Exactly one card goes out, at publication, and the waiting mark is gone from the author's
  // list.
  expect([cards(frames).length, (await mine()).id, (await mine()).is_del]).toEqual([1, sid, undefined])
})

it('a love card describes whom its author says', async () => {
  const [lin, jie] = await Promise.all([signIn(1), signIn(2)])
  const { frames } = await connect(jie)
  await call('/circle-love/release', { code: '1', room_id: '201', sex: '2', age: '2000-05-20', city: '上海市', type_str: '长发', file: 'Im/a.png', SignUrl: '' }, lin)
  await arrived()
  // Love cards have status 22, so `cards`, which looks for 21, would not find them.
  const card = frames.find(frame => 'status' in frame && frame.status === '22') as unknown as { bz: string }
  // The sex and city come from the form, not from the account of whoever sent it.
  expect(JSON.parse(card.bz)).toMatchObject({ sex: '2', city: '上海市' })
})

it('goes on with home where the reader was, though the last card has gone', async () => {
  const lin = await signIn()
  const { data: { sid } } = await call('/circle/release', item, lin)
  await call('/circle/release', item, lin)
  const after = async (end: string) => (await call(`/circle/circle-card-mode?suggest=2&num=3&end=${end}`, undefined, lin)).data
  const { list, end } = await after('')
  // The test depends on this: the item to be deleted must be the last card of the page, since that
  // is where the next page starts from.
  expect(list[2].id).toBe(sid)
  await call('/circle/release', { code: '3', id: sid, label: '6' }, lin)
  const next = (await after(end)).list
  expect(next.length).toBe(3)
  // A lost place would show up as cards that were on the first page already, or as fewer than
  // three.
  expect(next.filter((card: { id: string }) => list.some(({ id }: { id: string }) => id === card.id))).toEqual([])
})

it('shows what is published without a circle, like everything else', async () => {
  const lin = await signIn()
  const { user_id } = (await call('/home/info', undefined, lin)).data
  // Put straight into the world, without the endpoint and with an empty `room_id`.
  publish(newContent({ id: '9001', label_id: '1', room_id: '', user_id, title: '江边夜跑', city: '杭州市', files: [{ code: '1', url: 'Im/a.png' }] }), '')
  for (const path of ['/circle/circle-card-mode?suggest=2', '/circle/circle-card-mode?suggest=1&city=杭州市', '/circle/circle-card-mode?search=1&keyword=夜跑', '/home/get-release?page=1&label_id='])
    expect((await call(`${path}&num=10`, undefined, lin)).data.list[0], path).toMatchObject({ id: '9001', title: '江边夜跑' })
  // This listing is the exception and leaves the item out. Asking for 99 makes sure it isn't
  // merely on a later page.
  expect((await call('/circle/circle-card-mode?suggest=0&num=99', undefined, lin)).data.list.some(({ id }: { id: string }) => id === '9001')).toBe(false)
  await call('/circle-love/collection', { id: '9001', label_id: '1', room_id: '' }, lin)
  expect((await call('/circle-love/collection-list?page=1&num=10&label_id=', undefined, lin)).data.list[0]).toMatchObject({ id: '9001' })
})

// Each row spoils one thing in the valid form. In the row with tasks, `money` must come after the
// spread, so that it replaces the 10 with 1.
it.each([
  ['of no known kind', { label: '77' }, '请选择类型'],
  ['without words', { title: ' ' }, '请输入标题'],
  ['with a price that is none', { label: '4', money: 'x' }, '请正确填写费用'],
  ['with tasks that earn more than is paid', { label: '14', ...task('合影', '10'), money: '1' }, '任务奖励总金额有误，请重新发布'],
  ['with services of somebody who may offer none', { label: '15' }, '您还不是商家，成为商家或绑定商家后才能发布'],
  ['at no time', { label: '1', number: '8', frequency: '0', start_time: '周六' }, '请选择时间'],
])('refuses an item %s', async (_, change, msg) => {
  const lin = await signIn()
  expect(await call('/circle/release', { ...item, ...change }, lin)).toMatchObject({ msg })
})

it('publishes and changes nothing of those who are muted or gone, now or later', async () => {
  const [lin, jie] = await Promise.all([signIn(1), signIn(2)])
  const { frames } = await connect(lin)
  const { data: { sid } } = await call('/circle/release', { ...item, code: '1' }, jie)
  // Asks for another kind as well, which the edit must ignore.
  const edit = () => call('/circle/release', { ...item, code: '2', id: sid, label: '4' }, jie)
  expect(await edit()).toMatchObject({ msg: '修改成功' })
  const stored = (await call('/home/get-release?page=1&num=1&label_id=', undefined, jie)).data.list[0]
  expect(stored, 'an edit keeps the kind').toMatchObject({ id: sid, label_id: '6' })

  const { data: { mess_param, sid: paid } } = await call('/circle/release', { ...item, label: '14', ...task('合影', '10') }, jie)
  const owns = async () => (await call('/home/user-balance', undefined, jie)).data.currency
  const before = await owns()
  await call('/pay/payment', { WIDtotal_amount: '10', s_id: paid, purpose: '17', pay_code: '0', pwd: '123456', app: '1' }, jie)
  const mute = (forbidden_speech: string) => call('/live-chat/forbidden-speech', { sid: '201', type: '2', code: '2', user_id: '1002', forbidden_speech }, lin)
  // Far enough ahead for the mute and the removal to happen first, while the item is scheduled
  // when its author may still speak.
  const due = Date.now() + 1500
  await call('/circle/release', { ...item, scheduledRelease: new Date(due).toISOString() }, jie)
  await mute('10')
  const post = () => call('/circle/release-mess', { mess_param, SignUrl: '' }, jie)
  expect([(await edit()).msg, (await post()).msg]).toEqual(['您已被禁言，暂时不能发言', '您已被禁言，暂时不能发言'])
  await call('/live-chat/move-out-room', { room_id: '201', client_id: '', user_id: '1002' }, lin)
  // The balance must be read last: it is the refused post that gives the 10 back.
  expect([(await edit()).msg, (await post()).msg, await owns()]).toEqual(['关注圈子后才能发布', '您已不在该圈子中，奖励金已退回', before])
  await new Promise(resolve => setTimeout(resolve, due + 100 - Date.now()))
  // The one card is that of the first item. Neither the unposted task nor the scheduled item,
  // whose time has passed by now, sent any.
  expect(cards(frames).length).toBe(1)
})
