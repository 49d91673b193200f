/*
 * Walks through deals between signed-in people by calling the backend as the app would: engaging
 * somebody, buying goods, booking a service, paying for a phone number, taking a task and
 * reviewing a purchase. Most tests look up an item by its title, try the refused variants around
 * the accepted one, and compare ledger balances before and after. Prices travel as yuan in text,
 * while the ledger counts hundredths, so '120' moves 12000. Steps within a test build on each
 * other, so their order matters.
 */
import { expect, it } from 'vitest'
import { useBackend } from './testClient'
import { balanceOf, heldFor } from './world/money/ledger'

const { call, get, pay, signIn } = useBackend()

type Login = Awaited<ReturnType<typeof signIn>>

/** An item by its title. */
async function idOf(login: Login, keyword: string) {
  // Takes the first hit only, so the keyword has to put the wanted item at the top.
  const { list: [{ id }] } = await get(login, '/circle/circle-card-mode', { search: '1', activeTab: '1', keyword, page: '1', num: '1' })
  return id as string
}

it('an author chooses, pays ahead and splits the price; nobody else can', async () => {
  const [lin, jie] = [await signIn(1), await signIn(2)]
  const id = await idOf(lin, '跟拍一小时')
  const enter = () => call('/about-order/entry', { id }, jie)
  // Array elements are awaited from left to right: the first entry succeeds, the second is refused
  // as a duplicate, and the author can't enter at all.
  expect([(await enter()).code, (await enter()).msg, (await call('/about-order/entry', { id }, lin)).msg]).toEqual([200, '您已报名，请勿重复报名', '这是您自己发布的内容'])

  const read = (login?: Login) => get(login, '/about-order/details', { id, label_id: '5' })
  const { participants: [{ id: entry_id }], registration_status } = await read(jie)
  expect([registration_status, (await read()).registration_status]).toEqual(['1', '0'])
  // Choosing as the author returns the price to pay, while anybody else gets an empty text. The
  // money moves only with the payment below.
  const choose = (login: Login) => get(login, '/about-order/select', { id, user_id: '1002', payment_method: '1' })
  expect([await choose(jie), (await choose(lin)).money]).toEqual(['', '120'])

  const before = balanceOf('1001', 'money')
  expect((await pay(jie, '13', entry_id, '120')).msg).toBe('只有发布者可以选择合作伙伴')
  expect((await pay(lin, '13', entry_id, '12')).msg).toBe('价格已变动，请重新下单')
  expect((await pay(lin, '13', entry_id, '120')).code).toBe(200)
  expect((await pay(lin, '13', entry_id, '120')).msg).toBe('您已与对方合作')
  // Four attempts, one success: exactly 120 yuan left the author, and the same 12000 is held under
  // the entry's job instead of being paid out.
  expect([before - balanceOf('1001', 'money'), heldFor(`job ${entry_id}`)]).toEqual([12000, 12000])

  // Turns a list of prices into numbered form fields: '50.5', '69.5' become stage[0] with stage 1
  // and money 50.5, and stage[1] with stage 2 and money 69.5.
  const split = (login: Login, ...parts: string[]) => call('/about-order/stage', { id, entry_id, user_id: '1002', ...Object.fromEntries(parts.flatMap((money, index) => [[`stage[${index}][stage]`, String(index + 1)], [`stage[${index}][money]`, money]])) }, login)
  expect((await split(jie, '120')).code).toBe(2001)
  // 50 + 60 is 110, not 120, so the split is refused; 50.5 + 69.5 below matches to the cent.
  expect((await split(lin, '50', '60')).msg).toBe('阶段价格之和必须等于总价格（￥120.00）')
  expect((await split(lin, '50.5', '69.5')).code).toBe(200)
  // Money that somebody counts on keeps the order where it is.
  expect((await call('/circle/release', { code: '3', id, label: '5' }, lin)).msg).toBe('还有未完成的订单，暂时不能删除')
})

it('whoever offers work is paid by those whom they choose', async () => {
  const [coach, jie] = [await signIn(3), await signIn(2)]
  const id = await idOf(coach, '陪练一小时')
  // With payment method 2 the choice itself returns nothing to pay, and it already marks the entry
  // as selected. The coach's own attempt to pay is then refused.
  expect(await call(`/about-order/select?id=${id}&user_id=1002&payment_method=2`, undefined, coach)).toMatchObject({ code: 200, data: '' })
  const { participants } = await get(jie, '/about-order/details', { id, label_id: '5' })
  const { id: entry, select } = participants.find(({ user_id }: { user_id: string }) => user_id === '1002')
  expect([select, (await pay(coach, '13', entry, '80')).code]).toEqual(['1', 2001])
})

it('three pieces cost three times the price, as long as there are three', async () => {
  const lin = await signIn(1)
  const id = await idOf(lin, '训练用尼龙球')
  // The price sent is that of one piece; the count goes separately in [num]. `fields` is spread
  // last, so a test can spoil a single field of an otherwise valid order.
  const buy = (fields: Record<string, string> = {}) => pay(lin, '12', id, '36', {
    '[index]': '0',
    '[num]': '3',
    '[specifications][title]': '一筒',
    '[specifications][money]': '36',
    '[specifications][color]': '黄色',
    '[receipt_information][address]': '浙江省杭州市',
    '[receipt_information][tel]': '13800000001',
    ...fields,
  })
  // Read before the refused orders, so the final difference also shows that none of them cost
  // anything: 3 × 36 yuan is 10800.
  const before = balanceOf('1001', 'money')
  // Each record breaks one field, and the expected messages below stand in the same order. 25
  // pieces exceed the stock of 24.
  const wrong: Record<string, string>[] = [{ '[num]': '25' }, { '[num]': '-1' }, { '[num]': '1.5' }, { '[specifications][color]': '' }, { '[specifications][title]': '三筒' }, { '[receipt_information][tel]': '' }]
  const refused = await Promise.all(wrong.map(buy))
  expect(refused.map(({ msg }) => msg)).toEqual(['库存不足', '请选择购买数量', '请选择购买数量', '请选择颜色', '该规格已下架，请重新选择', '请先选择收货地址'])
  expect((await buy()).code).toBe(200)
  expect(before - balanceOf('1001', 'money')).toBe(10800)
  // 21 are left.
  expect((await buy({ '[num]': '22' })).msg).toBe('库存不足')
})

it('an hour of a home service is sold once, at the prices of today', async () => {
  const [lin, jie] = [await signIn(1), await signIn(2)]
  const id = await idOf(lin, '赛后小腿放松')
  const [times] = await get(lin, '/release-custom/service-period', { id })
  // The item's own fields claim a price of 1, but an order for '1' is refused and '128' is
  // accepted: what the client says about the item doesn't set the price.
  const book = (login: Login, money: string, value = '1') => pay(login, '18', id, money, {
    '[upper_door_time]': times[3],
    '[delivery_address][address]': '江南大道',
    '[delivery_address][house_number]': '1栋2单元',
    '[massage_list][0][txt]': '赛后小腿放松',
    '[massage_list][0][upper_limit]': '40',
    '[massage_list][0][gold_coins]': '1',
    '[massage_list][0][value]': value,
  })
  expect([(await book(lin, '1')).msg, (await book(lin, '0', '0')).msg]).toEqual(['价格已变动，请重新下单', '请至少选择一个服务'])
  // The first booking takes the slot, so the same time is refused to the second person, and it
  // disappears from the list of free times.
  expect([(await book(lin, '128')).code, (await book(jie, '128')).msg]).toEqual([200, '该时间已不可预约，请重新选择'])
  expect((await get(lin, '/release-custom/service-period', { id }))[0]).not.toContain(times[3])
})

it('numbers are masked until they are paid for, once', async () => {
  const lin = await signIn(1)
  const { list } = await get(lin, '/circle/circle-card-mode', { search: '1', activeTab: '1', label_id: '13', page: '1', num: '9' })
  const { id } = list.at(-1)
  const read = (login?: Login) => get(login, '/release-custom/details', { id, label_id: '13' })
  // Masked without a login and for somebody who hasn't paid, but readable at once for the person
  // behind signIn(12), whose balance is checked below.
  expect([(await read()).tel, (await read(lin)).tel, (await read(await signIn(12))).tel]).toEqual(['13*******01', '13*******01', '13800000001'])
  const earned = balanceOf('1012', 'money')
  const reach = () => pay(lin, '16', id, '9.9', { '[label_id]': '13' })
  expect([(await reach()).code, (await reach()).msg, (await read(lin)).tel]).toEqual([200, '您已支付过联系方式', '13800000001'])
  // Half of the 9.9 yuan, 990 in the ledger, reaches the other side. A second charge would have
  // shown here as 990.
  expect(balanceOf('1012', 'money') - earned).toBe(495)
})

it('a task is taken as often as its author pays for it, and goods are reviewed by who has them', async () => {
  const lin = await signIn(1)
  const sid = (await get(lin, '/circle/circle-card-mode', { search: '1', activeTab: '1', label_id: '14', page: '1', num: '1' })).list[0].id
  // `subscript[0]` names the task by its position. There is none at 7; the one at 0 is taken and
  // comes back as a number in the details.
  const take = (place: string) => call('/release-custom/collecting-tasks', { 'sid': sid, 'subscript[0]': place, 'template_id[0]': '0' }, lin)
  expect([(await take('7')).msg, (await take('0')).code]).toEqual(['请选择一个您想要领取的任务', 200])
  expect((await get(lin, '/release-custom/details', { id: sid, label_id: '14' })).collecting_tasks_subscript).toEqual([0])

  const goods = await idOf(lin, '透气护腕')
  const { buy_code, registration_id: id } = await get(lin, '/release-commodity/details', { id: goods })
  const judge = (login: Login) => call('/home/lug-activity-operate', { id, code: '8', label_code: '7', score: '2', content: '起球了' }, login)
  // Only a buyer may review, and only once: the stranger and the second try both get 2001.
  expect([buy_code, (await judge(await signIn(2))).code, (await judge(lin)).code, (await judge(lin)).code]).toEqual(['7', 2001, 200, 2001])
  // Read without a login; a score of 2 counts as bad.
  expect(await get(undefined, '/lug-activity/details-comment-list', { lug_activity_id: goods, label_code: '7', type: '2' })).toMatchObject({ good: 0, bad: 1, comment_num: 1, list: [{ name: '小林', score: 2, label: '2' }] })
})
