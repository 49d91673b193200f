/*
 * Plays tasks through from publishing and paying to taking, showing, passing and deleting, and
 * checks after the steps what the ledger says. Small helpers make one request each for a given
 * login, and `publish` bundles the requests of a whole publication. Prices travel as yuan in text,
 * while `balanceOf` counts in cents, so a price of 3.35 appears as 335. The tests compare balances
 * with those from before, because the demo people start with money of their own.
 */
import { expect, it } from 'vitest'
import { useBackend } from './testClient'
import { seeded } from './world/content/contents'
import { balanceOf } from './world/money/ledger'

const { call, signIn } = useBackend()

type Login = Awaited<ReturnType<typeof signIn>>
/**
 * Only a path: nothing is uploaded under it in these tests.
 */
const photo = { image_list: 'Im/a.png', video_list: '' }
/**
 * Tab 0 lists what this login has taken, tab 1 what it has published, with the results under
 * `task_res`.
 */
const cards = async (login: Login, tab: 0 | 1) => (await call(`/release-custom/my-tasks-list?tab=${tab}&page=1&num=10`, undefined, login)).data.list
/** The world begins with a task that 阿杰 has shown something of. */
const newCards = async (login: Login) => (await cards(login, 0)).filter(({ txt }: { txt: string }) => txt === '合影')
const take = (login: Login, sid: string) => call('/release-custom/collecting-tasks', { sid, 'subscript[0]': '0', 'template_id[0]': '0' }, login)
const show = (login: Login, id: string) => call('/release-custom/upload-results', { id, ...photo }, login)
/**
 * The id is that of the taker's card, which the publisher finds again in `task_res`; it is not the
 * `sid` of the task.
 */
const pass = (login: Login, id: string) => call('/release-custom/task-pass', { id }, login)
/**
 * The same endpoint publishes with code 1, changes with code 2 and deletes with code 3.
 */
const remove = (login: Login, id: string) => call('/circle/release', { code: '3', id, label: '14' }, login)

/** Publishes a task in the badminton circle, or another version of it. `posts`: the app still lives after the payment. */
async function publish(login: Login, price: string, limit: string, more: Record<string, string> = {}, posts = true) {
  // The whole reward is paid in advance: 3.35 for up to 2 people makes 6.7.
  const money = String(Number(price) * Number(limit))
  const { data, msg } = await call('/circle/release', { 'code': '1', 'label': '14', 'room_id': '201', 'title': '', 'content': '', 'file': 'Im/a.png', 'SignUrl': '', money, 'taskTemplate[0][id]': 'task_0', 'taskTemplate[0][txt]': '合影', 'taskTemplate[0][gold_coins]': price, 'taskTemplate[0][upper_limit]': limit, ...more }, login)
  // A refusal carries no data. Its message is returned in place of the id, so a test can compare
  // it.
  if (!data)
    return msg
  await call('/pay/payment', { WIDtotal_amount: money, s_id: data.sid, purpose: '17', pay_code: '0', pwd: '123456', app: '1' }, login)
  if (posts)
    await call('/circle/release-mess', { mess_param: data.mess_param, SignUrl: '' }, login)
  return data.sid as string
}

it('hands a reward on for each pass, once, and the rest back to the cent', async () => {
  const [lin, jie, chen] = [await signIn(1), await signIn(2), await signIn(3)]
  const wallets = () => ['1001', '1002', '1003'].map(id => balanceOf(id, 'money'))
  const [linHad, jieHad, chenHad] = wallets() as [number, number, number]
  const sid = await publish(lin, '3.35', '2')
  await take(jie, sid)
  await take(chen, sid)
  // Two have taken it and the limit is 2, so a third finds no place.
  expect((await take(await signIn(4), sid)).msg).toBe('该任务已被领完')
  const [{ id }] = await cards(jie, 0)
  // She has taken the task as well, but this card belongs to somebody else.
  expect((await show(chen, id)).msg).toBe('您还没有领取该任务')
  expect((await show(jie, id)).code).toBe(200)
  expect((await show(jie, id)).msg).toBe('结果已提交，请勿重复上传')
  // Nobody loses what they wait for, and only the publisher decides.
  expect([await remove(lin, sid), await publish(lin, '1', '2', { code: '2', id: sid })]).toMatchObject([{ code: 2001 }, '还有待确认的任务结果，请先在“我的任务”中处理'])
  expect((await pass(jie, id)).msg).toBe('任务结果不存在')

  // A refused result does not end the card: it shows the reason, and the taker may upload again.
  expect((await call('/release-custom/task-not-pass', { id, reason: '太暗了' }, lin)).code).toBe(200)
  expect((await cards(jie, 0))[0]).toMatchObject({ id, state: '3', reason: '太暗了' })
  await show(jie, id)
  // The second pass must not pay again; the balances below would show it.
  expect([(await pass(lin, id)).code, (await pass(lin, id)).msg]).toEqual([200, '该结果已处理'])
  expect((await cards(lin, 1))[0]).toMatchObject({ gold_coins_pay: '3.35', task_res: [{ id, state: '2' }] })
  // The publisher is down by the full 2 × 335 from the start, although only one reward has been
  // handed on.
  expect(wallets()).toEqual([linHad - 670, jieHad + 335, chenHad])

  expect((await remove(lin, sid)).code).toBe(200)
  // Deleting gives back the unused 335, which leaves the publisher down by the one reward that was
  // earned.
  expect(wallets()).toEqual([linHad - 335, jieHad + 335, chenHad])
  // What he has earned stays on his list, what she never did goes.
  expect([await newCards(jie), await newCards(chen)]).toMatchObject([[{ id, state: '2', money: '3.35', url: '' }], []])
})

it('a changed task pays at its new price, as often as it says, and not for what it was', async () => {
  const [lin, jie, chen] = [await signIn(1), await signIn(2), await signIn(3)]
  const had = balanceOf('1001', 'money')
  const sid = await publish(lin, '5', '3')
  await take(jie, sid)
  const [{ id }] = await cards(jie, 0)
  // Without the app's last call, as if it had died right after the payment.
  await publish(lin, '7', '1', { code: '2', id: sid }, false)
  await publish(lin, '2', '1', { code: '2', id: sid })
  // Of 15, 7 and 2 yuan only the last is still missing: what was paid for the earlier versions has
  // come back.
  expect(had - balanceOf('1001', 'money')).toBe(200)
  // The card was taken under the first version, so it ends with it.
  expect([(await show(jie, id)).msg, await newCards(jie)]).toEqual(['该任务已结束', []])
  await take(chen, sid)
  const [{ id: hers }] = await cards(chen, 0)
  await show(chen, hers)
  await pass(lin, hers)
  await remove(lin, sid)
  // The only reward was earned, so deleting the task gives nothing back.
  expect(had - balanceOf('1001', 'money')).toBe(200)
})

it('who waits for an answer when the whole circle ends is paid', async () => {
  const [lin, jie] = [await signIn(1), await signIn(2)]
  const had = balanceOf('1001', 'money')
  const sid = await publish(lin, '4', '2')
  await take(jie, sid)
  // Read before the result is shown, so that whatever the end of the circle pays is counted.
  const before = balanceOf('1002', 'money')
  await show(jie, (await cards(jie, 0))[0].id)
  // Of the 800 paid, 400 go to the taker whose result is waiting and the untouched 400 return to
  // the publisher.
  await call('/circle/operate', { code: '3', id: '201' }, lin)
  // Two more are from the task that he has shown something of before.
  expect([had - balanceOf('1001', 'money'), balanceOf('1002', 'money') - before]).toEqual([400, 600])
})

it('passes its own proposals by itself', async () => {
  const [lin, jie] = [await signIn(1), await signIn(2)]
  // A template id of 1 instead of `task_0` makes it one of the system's own, which the card marks
  // with `sys`.
  const sid = await publish(lin, '1', '2', { 'taskTemplate[0][id]': '1' })
  await take(jie, sid)
  const had = balanceOf('1002', 'money')
  const [card] = await cards(jie, 0)
  expect([card, await show(jie, card.id)]).toMatchObject([{ sys: '1', state: '0' }, { msg: '完成后系统会自动确认，无需上传' }])
  // Speaking in the circle fulfils the task; nobody calls `pass`.
  await call('/live-chat/room-chat', { receiver_id: '201', message: '大家好', status: '0', bz: '', SignUrl: '' }, jie)
  // The wallet knows it as soon as the list.
  await call('/home/user-balance', undefined, jie)
  expect([balanceOf('1002', 'money') - had, (await cards(jie, 0))[0].state]).toEqual([100, '2'])
})

it('the tasks that the world begins with are paid for, too', async () => {
  const lin = await signIn(1)
  const [{ id, task_res: [{ id: result }] }] = await cards(lin, 1)
  const had = balanceOf('1002', 'money')
  // The first 200 is the answer's code, the second the reward of 2 yuan in cents.
  expect([(await pass(lin, result)).code, balanceOf('1002', 'money') - had]).toEqual([200, 200])
  // Makes sure that the card picked above was the seeded task and not some other.
  expect(id).toContain(seeded('帮忙统计下周人数').id)
})
