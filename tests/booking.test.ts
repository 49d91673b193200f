/*
 * Books lessons with a coach and tables at a venue from a calendar, and follows the order through
 * confirmation and payment back to the calendar. The helpers choose hours in the next month, so
 * that the time of day at which the tests run does not matter. Much of it is about answers that
 * come late or never: hours must not be ordered or paid twice, and a calendar must not go on
 * offering what has been bought. Recorded requests and balances show what really reached the
 * server.
 */
import type { Phone } from './app'
import { expect, test } from './app'
import { barriers } from './barriers'
import { balance, payFrom } from './cashier'
import { backKey, button } from './steps'

const coach = '/pages/subPack/order/appointmentCoach?id=1003'
const tables = '/pages/subPack/venue/reservation?type=venue&id=1007&equipment=2'

/**
 * The name may be a part of the button's text, so the hours are enough even when a state such as
 * 已被预约 stands beside them.
 */
const hour = (phone: Phone, name: string) => phone.top.getByRole('group').getByRole('button', { name })

/** A day of the second week of the next month: it is never today, and somebody teaches. */
async function choose(phone: Phone, day: '周二' | '周四', ...hours: string[]) {
  // The second button that begins with this weekday, as nth counts from zero.
  const cell = phone.top.getByRole('button', { name: new RegExp(`^${day}`) }).nth(1)
  await cell.click()
  for (const name of hours) {
    await hour(phone, name).click()
    // Each choice must show before the next is made, or the sum checked afterwards could miss one.
    await expect(hour(phone, name)).toHaveAttribute('aria-pressed', 'true')
  }
}

async function openMonth(phone: Phone, address: string) {
  await phone.open(address)
  await button(phone, '下个月').click()
}

test('somebody books lessons on two days and pays; then the calendar begins anew', async ({ phone }) => {
  await phone.signIn()
  const before = await balance(phone)
  await openMonth(phone, coach)
  await button(phone, '套餐课').click()
  await button(phone, '立即预约').click()
  await expect(phone.page.getByText('请先选择课程时间')).toBeVisible()
  await choose(phone, '周二', '18:00 - 18:30')
  await choose(phone, '周四', '18:30 - 19:00', '20:00 - 20:30')
  // The message has to be gone before the look for barriers, which would otherwise examine it
  // along with the page.
  await expect(phone.page.getByText('请先选择课程时间')).toBeHidden()
  expect(await barriers(phone)).toEqual([])
  await button(phone, '立即预约').click()
  await expect(phone.page.getByText('请先选择上课地址')).toBeVisible()
  await button(phone, '场馆教学').click()
  await button(phone, '立即预约').click()

  await phone.shows('pages/subPack/order/confirmOrder')
  await expect(phone.top).toContainText('x 3')
  expect(await barriers(phone)).toEqual([])
  await phone.top.getByLabel('买家留言').fill('想练反手')
  // The server hears of it, its answer is lost: the second try is the same order.
  await phone.next({ path: '/coach/submit-order', drop: true, done: true })
  await button(phone, '提交订单').click()
  await expect(phone.page.getByText('操作失败，请稍后再试！')).toBeVisible()
  phone.errors.length = 0
  await button(phone, '提交订单').click()
  // Three half hours at 60.00 make 180.00. The balance further down has fallen by this sum once,
  // although the order was submitted twice.
  await payFrom(phone, '180.00')
  await phone.shows('pages/subPack/order/orderService')
  expect(await balance(phone)).toBe(before - 180)
  expect((await phone.requests('/coach/submit-order')).at(-1)!.fields).toMatchObject({ mess: '想练反手', address_type: '1', address: '浙江省杭州市西湖区文三路', house_number: '' })

  // One step back leads to the calendar, past the payment and confirmation pages. The choice is
  // empty there and the bought hours are taken.
  await button(phone, '返回').click()
  await phone.shows('pages/subPack/order/appointmentCoach')
  await expect(phone.top).toContainText('合计：￥0')
  await expect(hour(phone, '18:30 - 19:00')).toContainText('已被预约')
})

test('two people want the last free hour: one gets it, the other reads why not and goes on without it', async ({ phone }) => {
  await phone.signIn()
  const other = await phone.second()
  const before = await balance(other)
  for (const person of [phone, other]) {
    await openMonth(person, tables)
    await choose(person, '周二', '10:00 - 11:00')
  }
  // A second hour that nobody else wants, so that something is left once the first is lost: 2 x 30
  // = 60 before, 30 after.
  await choose(other, '周四', '11:00 - 12:00')
  await expect(other.top).toContainText('合计：￥60')
  // One table is chosen already; two more make three, which are all there are, hence 90.00 to pay.
  for (const _ of [1, 2])
    await phone.top.getByRole('button', { name: '增加' }).click()
  await expect(phone.top).toContainText('当前剩余0台')
  await expect(phone.top.getByRole('button', { name: '增加' })).toBeDisabled()
  expect(await barriers(phone)).toEqual([])
  await button(phone, '去结算').click()
  await phone.shows('pages/subPack/order/confirmOrder')
  await button(phone, '提交订单').click()
  await phone.next({ path: '/pay/payment', drop: true, done: true })
  await payFrom(phone, '90.00')
  // Nobody has heard that it worked, but it has.
  await phone.shows('pages/subPack/order/orderService')
  phone.errors.length = 0

  // This calendar was loaded before the other person paid and still offers 10:00. The clash shows
  // only now, and the lost hour has to be removed by hand before the order can go on.
  await button(other, '去结算').click()
  await expect(other.page.getByText(/10:00已被他人预约，请重新选择/)).toBeVisible()
  await expect(other.top.getByText('已不可预约，请移除')).toBeVisible()
  await button(other, /^移除.*10:00$/).click()
  await button(other, '去结算').click()
  await other.shows('pages/subPack/order/confirmOrder')
  await expect(other.top).toContainText('合计：￥30')
  expect(await balance(other)).toBe(before)
})

/** Pays in another app, which is asked and does not answer yet. */
async function payOutside(phone: Phone, answer: 'paid' | 'silent') {
  await openMonth(phone, tables)
  await choose(phone, '周二', '10:00 - 11:00')
  await button(phone, '去结算').click()
  await button(phone, '提交订单').click()
  await phone.shows('pages/subPack/order/payOrder')
  // The answer must be set before 确认支付, which hands the order to the payment app.
  await phone.page.evaluate(answer => void (window.phone.payment.answer = answer), answer)
  await phone.top.getByRole('radio', { name: '支付宝支付' }).click()
  const asked = () => phone.page.evaluate(() => window.phone.payment.orders.map(({ order }) => order))
  // Several orders may have been handed over on this phone already, so one more than before is
  // awaited and the last is read.
  const before = (await asked()).length
  await button(phone, '确认支付').click()
  await expect.poll(async () => (await asked()).length).toBe(before + 1)
  // The order is written like a query string; parsed, it yields notify_url and the other fields
  // that arrive sends.
  return new URLSearchParams((await asked()).at(-1))
}

test('nobody books the same hours again because a payment app answers late, never, or when the app has ended', async ({ phone }) => {
  await phone.signIn()
  const backToCalendar = async () => {
    // Resolves each name against the order folder: confirmOrder gives
    // pages/subPack/order/confirmOrder, and ../venue/reservation gives
    // pages/subPack/venue/reservation. slice drops the leading slash.
    for (const route of ['confirmOrder', '../venue/reservation']) {
      await backKey(phone)
      await phone.shows(new URL(route, 'http://x/pages/subPack/order/').pathname.slice(1))
    }
  }
  const isTold = async (words: string) => {
    await expect(phone.page.getByText(words)).toBeVisible()
    await expect(phone.top).toContainText('合计：￥0')
  }

  // Does nothing until the route below has caught a request and puts the real release here. Called
  // earlier, it would leave that request waiting for good.
  let answer = () => {}
  await phone.page.route('**/dev/paid', async (route) => {
    await new Promise<void>(resolve => answer = resolve)
    await route.continue()
  })
  await payOutside(phone, 'paid')
  await backToCalendar()
  // The payment is still held back, so the choice stands. Once it is released the sum falls to 0,
  // even though the person has long left the payment page.
  await expect(phone.top).toContainText('合计：￥30')
  answer()
  await isTold('支付成功')
  // Later orders must not be held, as nobody would release them.
  await phone.page.unroute('**/dev/paid')

  // Plays the payment service: it posts the order's own fields to the address named in it, so the
  // server learns of the payment while the app does not.
  const arrive = (order: URLSearchParams) => phone.page.request.post(order.get('notify_url')!, { form: Object.fromEntries(order) })
  // Who comes back from an app that keeps silent finds the hours booked.
  await arrive(await payOutside(phone, 'silent'))
  await backKey(phone)
  await phone.shows('pages/subPack/order/orderService')

  await arrive(await payOutside(phone, 'silent'))
  await phone.page.reload()
  await expect(phone.page.getByText('您的预约已支付成功')).toBeVisible()
  // One submission for each of the three calls of payOutside; a booking sent again would make it
  // more.
  expect(await phone.requests('/venue/submit-order')).toHaveLength(3)
})

test('at midnight the calendar goes on to the new day, also into the next month', async ({ phone }) => {
  await phone.signIn()
  await phone.page.clock.setFixedTime('2027-01-31T23:59+08:00')
  await phone.open(tables)
  const today = phone.top.getByRole('button', { name: /^今天/ })
  await expect(today).toContainText('01月31号')
  await phone.page.clock.setFixedTime('2027-02-01T00:01+08:00')
  // The page is not loaded again; going to the background and back is what makes it look at the
  // date.
  await phone.page.evaluate(() => {
    window.phone.background()
    window.phone.foreground()
  })
  await expect(today).toContainText('02月01号')
  await expect(today).toHaveAttribute('aria-pressed', 'true')
  // Counted from February this is March. A calendar that still counted from January would stop at
  // 2027-02.
  await button(phone, '下个月').click()
  await expect(phone.top.getByRole('status')).toHaveText('2027-03')
})

test('a booking belongs to one provider; without one people choose again', async ({ phone }) => {
  await phone.open(tables)
  await expect(phone.top).toContainText('登录')
  expect(await phone.requests('/venue/equipment-time-slot-list')).toEqual([])
  await phone.signIn()
  await openMonth(phone, tables)
  await choose(phone, '周二', '10:00 - 11:00')
  await button(phone, '去结算').click()
  await phone.shows('pages/subPack/order/confirmOrder')
  // The hours were chosen for equipment 2 of the venue. Another equipment, or a coach, must not
  // take them over, whatever the address says.
  for (const address of ['?type=venue&id=1007&equipment=1&timeId=1', '?type=coach&id=1003']) {
    await phone.open(`/pages/subPack/order/confirmOrder${address}`)
    await expect(phone.top).toContainText('请重新选择时间')
  }
  await phone.page.reload()
  // The last address opened named a coach, so this leads to the coach's calendar and not back to
  // the venue.
  await button(phone, '重新选择').click()
  await phone.shows('pages/subPack/order/appointmentCoach')
  expect(await phone.requests('/coach/confirm-order-list')).toEqual([])
})

test('a trial is one day\'s matter, needs an hour to get there, and at home a name', async ({ phone }) => {
  await phone.signIn()
  const data = { ...await phone.get('/home/info', { code: '1' }), real_name: '0' }
  // The profile is asked for more than once on the way, so the changed one has to hold for many
  // requests.
  await phone.next({ path: '/home/info', times: 20, reply: { code: 200, msg: '', data } })
  const slot = (minutes: number) => {
    // The Swedish locale writes 2027-01-31 23:59:00, which splits at the space into day and time;
    // slice keeps 23:59. The time zone is fixed so that the machine's own does not matter.
    const [time = '', start_time = ''] = new Date(Date.now() + minutes * 60_000).toLocaleString('sv', { timeZone: 'Asia/Shanghai' }).split(' ')
    return { time, start_time: start_time.slice(0, 5), end_time: `${minutes}分后`, reserve: '0' }
  }
  // A server may answer with the bare list.
  await phone.next({ path: '/coach/reservable-time-slot-list', reply: { code: 200, msg: '', data: [slot(59), slot(62)] } })
  await phone.open(coach)
  await hour(phone, '59分后').click()
  await expect(phone.page.getByText('当前时间距离预约时间已不足1小时')).toBeVisible()
  // 62 and not 60, so that the hour is still there after the test itself has used up some seconds.
  await hour(phone, '62分后').click()
  await expect(phone.top).toContainText('合计：￥60')

  await button(phone, '下个月').click()
  await choose(phone, '周二', '18:00 - 18:30')
  // Still 60 and not 120: a trial on another day replaces the first one, where a package adds up.
  await expect(phone.top).toContainText('合计：￥60')
  await button(phone, '上门教学').click()
  await button(phone, '立即预约').click()
  const question = phone.page.getByRole('dialog').filter({ hasText: '您还未完成实名认证！' })
  await question.getByRole('button', { name: '立即认证' }).click()
  await phone.shows('pages/subPack/user/coach/realName')
  // The missing name stops the booking in the app, before the server is asked whether the hour can
  // be had.
  expect(await phone.requests('/coach/can-reservable')).toEqual([])
})
