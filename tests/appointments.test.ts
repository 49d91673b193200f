/*
 * Plays a partner appointment on several phones at once: booking, prepayment, acceptance, balance,
 * arrival, completion and rating, with cancellations and lost answers beside it. One phone goes
 * through its screens while a second one, signed in as the other person, answers it, and what one
 * does is checked on the card the other sees. Cards are found by person and start time or taken as
 * the newest, and a list is asked for again once the other side has acted. Money is checked as the
 * difference between balances before and after.
 */
import type { Phone } from './app'
import { expect, test } from './app'
import { balance, enterPassword } from './cashier'

/**
 * Whole fen, because amounts such as 25.20 are not exact in floating point and the tests compare
 * for equality: 25.20 becomes 2520.
 */
const fen = async (phone: Phone) => Math.round(await balance(phone) * 100)
/**
 * The name must match whole, or 取消 would also find 取消订单. Of several equal buttons the first is
 * taken, in the list of orders the one on the topmost card that has it.
 */
const press = (phone: Phone, name: string) => phone.top.getByRole('button', { name, exact: true }).first().click()
/**
 * Searches the whole page and not just the top screen, and takes the last 确定, since a sheet or an
 * earlier dialog may hold another one.
 */
const agree = (phone: Phone) => phone.page.getByRole('button', { name: '确定', exact: true }).last().click()

/** From a profile to the booking's last button. The 12th day is free for everybody. */
async function choose(phone: Phone, person: string, offer: RegExp) {
  await phone.open(`/pages/user/details?user_id=${person}`)
  await phone.top.getByRole('button', { name: offer }).click()
  await phone.shows('pages/subPack/index/reservationActivity')
  // nth counts from zero: index 12 is the thirteenth button, twelve days after the first.
  await phone.top.locator('.days button').nth(12).click()
  await phone.top.getByRole('button', { name: '14:00' }).click()
  await press(phone, '请选择地址')
  const picker = phone.page.getByRole('dialog', { name: '选择位置' })
  await picker.locator('.place').first().click()
  await picker.getByRole('button', { name: '确定' }).click()
  await phone.top.getByRole('checkbox').click()
}

const orders = '/pages/subPack/order/index'
/** The card of the newest appointment. */
const card = (phone: Phone) => phone.top.locator('.card').first()
/**
 * Repeats the search with whatever stands in the box, which loads the list again. Needed where the
 * other phone has moved an appointment on and this one still shows the old state.
 */
const renew = (phone: Phone) => phone.top.getByRole('searchbox').press('Enter')

test('an appointment is booked, paid, begun on the spot, completed and judged', async ({ phone: jie }) => {
  await jie.signIn('13800000002')
  const coach = await jie.second('13800000003')
  const [payer, earner] = [await fen(jie), await fen(coach)]

  await choose(jie, '1003', /预约羽毛球/)
  // The pattern fits the end of the label, so the same locator still finds the button when it
  // reads （预付款 ￥25.20）/立即预约.
  const book = jie.top.getByRole('button', { name: /预约$/ }).last()
  await book.click()
  await expect(jie.page.getByText('请先选择预约时长')).toBeVisible()
  // Only the amount for the chosen hours is paid: one that cannot be had is told, and asked for again.
  await press(jie, '2h')
  await expect(jie.top.getByText('￥252.00')).toBeVisible()
  jie.errors.length = 0
  // Has to be set before 1h is pressed, because that press asks for the amount. The later
  // recalculation gets a real answer again.
  await jie.next({ path: '/lug/reservation-calculate-amount', status: 500 })
  await press(jie, '1h')
  await expect(jie.page.getByText('金额获取失败，请稍后再试！')).toBeVisible()
  await expect(jie.top.getByText('￥252.00')).toHaveCount(0)
  // Without an amount this press does not book, it asks for the amount anew. The press that
  // follows the new label leads to the payment page.
  await book.click()
  await expect(jie.page.getByText('正在重新计算金额')).toBeVisible()
  await expect(book).toHaveText('（预付款 ￥25.20）/立即预约')
  jie.errors.length = 0
  await book.click()
  await jie.shows('pages/subPack/order/payOrder')
  await jie.top.getByRole('radio', { name: /余额支付/ }).click()
  await press(jie, '确认支付')
  await enterPassword(jie)
  await jie.shows('pages/subPack/order/paymentSuccessful')
  await expect(jie.top).toContainText('已付意向金 ￥25.20元')
  await press(jie, '查看订单')
  await expect(card(jie)).toContainText('等待对方（搭子）确认')

  // Whoever is booked finds the way in the talk.
  await coach.open('/pages/chat/index')
  await coach.top.getByText('阿杰').first().click()
  await press(coach, '我的搭子')
  await press(coach, '确认赴约')
  await agree(coach)
  await expect(card(coach)).toContainText('等待对方支付尾款')

  await renew(jie)
  await press(jie, '支付尾款')
  await jie.top.getByRole('radio', { name: /余额/ }).click()
  await jie.top.getByRole('dialog', { name: '确认付款' }).getByRole('button', { name: /确认/ }).click()
  await enterPassword(jie)
  await expect(card(jie)).toContainText('并等待搭子点击"我已到达"')
  expect((await jie.requests('/pay/payment')).at(-1)?.fields).toMatchObject({ purpose: '8', WIDtotal_amount: '100.80', otherParamsKey: 'beiz' })

  await renew(coach)
  await press(coach, '我已到达，并确认开始')
  const arrive = coach.top.getByRole('button', { name: '确认到达' })
  const here = coach.top.getByRole('button', { name: /当前位置/ })
  // Three positions are tried in turn: refused, granted but too far away, and near the place.
  // Arrival can be confirmed only with the last.
  await coach.page.evaluate(() => void (window.phone.answers.location = 'refused'))
  await here.click()
  await expect(coach.top.getByText('未开启定位或未授权位置权限')).toBeVisible()
  await coach.page.getByRole('dialog').getByRole('button', { name: '取消' }).click()
  await coach.page.evaluate(() => {
    window.phone.answers.location = 'granted'
    window.phone.permissions.location = 'undetermined'
  })
  await here.click()
  await expect(coach.top.getByText('当前你所在位置不在预约范围内')).toBeVisible()
  await expect(arrive).toBeDisabled()
  const { list: [{ lat, lng }] } = await coach.get('/home/my-lug', { code: '2', page: '1', num: '10' })
  // About 167 metres north of the meeting place (0.0015 degrees of latitude at some 111 km each):
  // near enough without being the exact spot. Number comes first because adding to a string would
  // append the digits.
  await coach.page.evaluate(place => void Object.assign(window.phone.location, place), { latitude: Number(lat) + 0.0015, longitude: Number(lng) })
  await here.click()
  await arrive.click()
  await agree(coach)
  await coach.shows('pages/subPack/order/index')
  await expect(card(coach)).toContainText('等待对方确认完成该订单')

  await renew(jie)
  await press(jie, '确认完成')
  await agree(jie)
  await press(jie, '立即评价')
  const sheet = jie.top.getByRole('dialog', { name: '评价搭子' })
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(jie.page.getByText('请先选择评分分数')).toBeVisible()
  await sheet.getByRole('radio', { name: '5星' }).click()
  await sheet.getByRole('textbox').fill('很耐心，反手有进步')
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(card(jie)).toContainText('已完成')
  // In fen: the payer gave 2520 at booking and 10080 as the balance, together 12600, and 12000 of
  // it reached the partner.
  expect([await fen(jie) - payer, await fen(coach) - earner]).toEqual([-12600, 12000])
})

test('a cancellation is refused, then agreed to; what was typed for one appointment stands in no other', async ({ phone: lin }) => {
  await lin.signIn()
  const jia = await lin.second('13800000008')
  const before = await fen(lin)
  // Picks the appointment with user 1008 that still waits for an answer, code 1. If none fits, the
  // destructuring throws and the test ends here.
  const [{ id, start_time }] = (await lin.get('/home/my-lug', { code: '2', page: '1', num: '10' })).list.filter(({ code, chat_user_id }: Record<string, string>) => code === '1' && chat_user_id === '1008')
  const mine = (phone: Phone) => phone.top.locator('.card', { hasText: '佳佳' }).filter({ hasText: start_time })

  await lin.open(orders)
  // The sheet is visited three times: filled in for 佳佳 and left with 取消, found empty on the first
  // card, and opened again for 佳佳, where 确定 sends the kept draft without new typing. The first
  // card must therefore be a different appointment.
  await mine(lin).getByRole('button', { name: '取消订单' }).click()
  const sheet = lin.top.getByRole('dialog', { name: '取消订单' })
  await sheet.getByRole('button', { name: '搭子原因' }).click()
  await sheet.getByRole('button', { name: '其他' }).click()
  await sheet.getByRole('textbox').fill('联系不上')
  await sheet.getByRole('button', { name: '取消', exact: true }).click()
  await card(lin).getByRole('button', { name: '取消订单' }).click()
  await expect(sheet.getByRole('button', { name: '自身原因' })).toHaveAttribute('aria-pressed', 'true')
  await expect(sheet.getByRole('textbox')).toHaveCount(0)
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(lin.page.getByText('请先选择具体原因')).toBeVisible()
  await sheet.getByRole('button', { name: '取消', exact: true }).click()
  await mine(lin).getByRole('button', { name: '取消订单' }).click()
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(mine(lin)).toContainText('等待对方处理取消订单申请')
  expect((await lin.requests('/home/my-lug-operate')).at(-1)?.fields).toMatchObject({ id, code: '9', responsible_party: '1', reason_id: '0', content: '联系不上' })

  await jia.open(orders)
  await expect(mine(jia)).toContainText('取消理由：联系不上')
  await mine(jia).getByRole('button', { name: '拒绝' }).click()
  const refusal = jia.top.getByRole('dialog', { name: '拒绝取消订单' })
  await refusal.getByRole('textbox').fill('我一直在线')
  await refusal.getByRole('button', { name: '确定' }).click()
  // The refusal ends only the request: the appointment is back at the question whether she will
  // come, so it can be cancelled a second time below.
  await expect(mine(jia)).toContainText('是否确认前往赴约？')

  await renew(lin)
  await mine(lin).getByRole('button', { name: '取消订单' }).click()
  await sheet.getByRole('button', { name: '临时有事' }).click()
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(mine(lin)).toContainText('等待对方处理取消订单申请')
  await renew(jia)
  // What the server refuses waits until it is read.
  await jia.next({ path: '/home/my-lug-operate', reply: { code: 2001, msg: '系统繁忙', data: '' } })
  // The prepared reply meets this first 同意. One agree confirms the question, the next closes the
  // server's message, and then the whole step is repeated against the real server.
  await mine(jia).getByRole('button', { name: '同意' }).click()
  await agree(jia)
  await expect(jia.page.getByRole('dialog').getByText('系统繁忙')).toBeVisible()
  await agree(jia)
  await mine(jia).getByRole('button', { name: '同意' }).click()
  await agree(jia)
  await expect(mine(jia)).toContainText('已取消')
  // It was paid through another app, and goes back there.
  expect(await fen(lin)).toBe(before)
})

test('guests sign in before they book; what is free is booked at once', async ({ phone: guest }) => {
  await guest.open('/pages/user/details?user_id=1002')
  await guest.top.getByRole('button', { name: /预约篮球，免费/ }).click()
  await expect(guest.page.getByText('您需要登录后才能操作')).toBeVisible()

  const lin = await guest.second('13800000001')
  await choose(lin, '1002', /预约篮球，免费/)
  await press(lin, '1h')
  // The answer is lost, the booking is not.
  await lin.next({ path: '/lug/reservation-free', done: true, drop: true })
  await press(lin, '免费预约')
  // The server made the booking but its answer was dropped, so the app reaches this page only by
  // finding out for itself.
  await lin.shows('pages/subPack/order/paymentSuccessful')
  lin.errors.length = 0
  await press(lin, '联系TA')
  await expect(lin.top).toContainText('想约你篮球')
})

test('a lost answer is found out, and what the other side did meanwhile shows', async ({ phone: lin }) => {
  await lin.signIn()
  const { list } = await lin.get('/home/my-lug', { code: '2', page: '1', num: '10' })
  const { start_time } = list.find(({ code, lug_user_type_user_id }: Record<string, string>) => code === '1' && lug_user_type_user_id === '1001')
  const mine = lin.top.locator('.card', { hasText: start_time }).filter({ hasText: '小林' })
  await lin.open(orders)

  await lin.next({ path: '/home/my-lug-operate', done: true, drop: true })
  await mine.getByRole('button', { name: '确认赴约' }).click()
  await agree(lin)
  await expect(lin.page.getByText('操作成功！')).toBeVisible()
  await expect(mine).toContainText('等待对方支付尾款')
  lin.errors.length = 0

  // 佳佳 refuses while 小林 still reads that she may answer.
  const asked = list.find(({ code, chat_user_id }: Record<string, string>) => code === '1' && chat_user_id === '1008')
  const other = lin.top.locator('.card', { hasText: '佳佳' }).filter({ hasText: asked.start_time })
  const jia = await lin.second('13800000008')
  // Goes straight to the server, past her screen. The list on the first phone is not renewed and
  // still offers 取消订单.
  await jia.post('/home/my-lug-operate', { id: asked.id, code: '3', reason_id: '1', content: '' })
  await other.getByRole('button', { name: '取消订单' }).click()
  const sheet = lin.top.getByRole('dialog', { name: '取消订单' })
  await sheet.getByRole('button', { name: '临时有事' }).click()
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(lin.page.getByText('订单状态已变化')).toBeVisible()
  await agree(lin)
  await expect(other).toContainText('搭子已拒绝赴约')

  // The balance is gone, and is not asked for again.
  const accepted = list.find(({ code, chat_user_id }: Record<string, string>) => code === '4' && chat_user_id === '1008')
  const due = lin.top.locator('.card', { hasText: '佳佳' }).filter({ hasText: accepted.start_time })
  const before = await fen(lin)
  // The sheet is still open after the failed request and has to go before the next card is
  // pressed.
  await sheet.getByRole('button', { name: '取消', exact: true }).click()
  await due.getByRole('button', { name: '支付尾款' }).click()
  await lin.top.getByRole('radio', { name: /余额/ }).click()
  await lin.top.getByRole('dialog', { name: '确认付款' }).getByRole('button', { name: /确认/ }).click()
  // Set just before the password, whose entry sends the payment: the money is taken and the answer
  // dropped.
  await lin.next({ path: '/pay/payment', done: true, drop: true })
  await enterPassword(lin)
  await expect(due).toContainText('并等待搭子点击"我已到达"')
  // Exactly one balance payment is gone; a repeated one would show as twice the sum.
  expect(before - await fen(lin)).toBe(Math.round(Number(accepted.balance_payment) * 100))
  lin.errors.length = 0
})

test('the centre of a city is nobody\'s place', async ({ phone: coach }) => {
  await coach.signIn('13800000003')
  // The coordinates come with the address. For this point the page has the same words as for a
  // refused location, and arrival stays disabled.
  await coach.open('/pages/subPack/order/confirmArrival?id=1&lat=30.657000&lng=104.066002')
  await expect(coach.top.getByText('未开启定位或未授权位置权限')).toBeVisible()
  await expect(coach.top.getByRole('button', { name: '确认到达' })).toBeDisabled()
})
