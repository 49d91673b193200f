/*
 * Checks that nothing counts as paid on the word of a payment app alone, for everything in the
 * table `sellers`, by one test that runs once for each entry. An entry says how to open the thing,
 * how to get to the choice of a payment app, and how to see that it is owned. `payOutside` then
 * makes the app say "paid" while the server has heard nothing, and gives back a function that
 * tells the server later or has it refuse. The tests at the end cover a restart, coins and an app
 * that keeps silent. `waitInVain` needs the page's clock to be installed first.
 */
import type { Phone } from './app'
import { expect, test } from './app'
import { idOf } from './cashier'
import { backKey, told } from './steps'

const room = '/pages/subPack/chat/room'
/**
 * Takes the last match, since a page or dialog opened later tends to stand later in the document,
 * and the ones below may still hold a button of the same name.
 */
const tap = (phone: Phone, name: string | RegExp) => phone.top.getByRole('button', { name }).last().click()
const agree = (phone: Phone, name = '确定') => phone.page.getByRole('dialog').getByRole('button', { name, exact: true }).last().click()

/**
 * The common test calls `buy` three times in a row, so it must work again after an attempt that
 * came to nothing. `open` runs once, or before each `buy` if `instead` is set.
 */
interface Seller {
  /** Who buys; 小林 unless it is said. */
  as?: string
  /** Opens what is sold, up to the last button. */
  open: (phone: Phone) => Promise<unknown>
  /** From there to the choice of a payment app. */
  buy: (phone: Phone) => Promise<unknown>
  /** The cashier takes the seller's place: it has to be opened again. */
  instead?: true
  /** What shows that it is theirs. */
  has: (phone: Phone) => Promise<unknown>
  /**
   * The message once the payment has arrived; 支付成功 if it is left out.
   */
  words?: string
}

/**
 * Fills in all that a booking needs: day, hour, place, consent and length. It ends when the button
 * with the price is there, which is what `buy` taps. `nth` counts from 0, so 12 is the thirteenth
 * day.
 */
async function openPartner(phone: Phone) {
  await phone.open('/pages/user/details?user_id=1003')
  await tap(phone, /预约羽毛球/)
  await phone.shows('pages/subPack/index/reservationActivity')
  await phone.top.locator('.days button').nth(12).click()
  await tap(phone, '14:00')
  await tap(phone, '请选择地址')
  const picker = phone.page.getByRole('dialog', { name: '选择位置' })
  await picker.locator('.place').first().click()
  await picker.getByRole('button', { name: '确定' }).click()
  await phone.top.getByRole('checkbox').click()
  await tap(phone, '1h')
  await expect(phone.top.getByRole('button', { name: /预付款 ￥/ })).toBeVisible()
}

/**
 * Narrows the list down to one card, so that a tap on 立即支付 can't reach another order.
 */
async function openOrders(phone: Phone, title: string) {
  await phone.open('/pages/subPack/user/recruit/allRecruit')
  await phone.top.getByRole('searchbox').fill(title)
  await phone.top.getByRole('searchbox').press('Enter')
  await expect(phone.top.locator('.card')).toHaveCount(1)
}

/**
 * The keys become the names of the tests. Two of the entries are also used by tests further down,
 * by their exact key.
 */
const sellers: Record<string, Seller> = {
  'an article': {
    open: phone => phone.open(`${room}/activity?id=5006&code=4`),
    buy: phone => tap(phone, /^支付￥9.90/),
    has: phone => expect(phone.top.getByRole('button', { name: '立即私聊' })).toBeVisible(),
  },
  'a contact': {
    async open(phone) {
      // Asks the server for the cards and takes the last one, in place of an id written down here.
      const { list } = await phone.get('/circle/circle-card-mode', { search: '1', activeTab: '1', label_id: '13', page: '1', num: '9' })
      await phone.open(`${room}/makeOrder?id=${list.at(-1).id}&code=13`)
    },
    async buy(phone) {
      await tap(phone, '极速联系')
      await agree(phone)
    },
    has: phone => expect(phone.top.getByRole('button', { name: /^电话:/ })).toBeVisible(),
  },
  'work that is paid ahead': {
    open: async phone => phone.open(`${room}/makeOrder?id=${await idOf(phone, '跟拍一小时')}&operation=seeApplicant`),
    async buy(phone) {
      // The first time the partner has to be confirmed before the button for paying appears. On
      // later calls it is there already, and confirming again is skipped.
      const paying = phone.top.getByRole('button', { name: '支付￥120' })
      if (!await paying.isVisible())
        await phone.top.locator('.zv-row', { hasText: '佳佳' }).getByRole('button', { name: '确认合作' }).click()
      await paying.click()
    },
    has: phone => expect(phone.top.getByRole('dialog', { name: '设置付款阶段' })).toBeVisible(),
  },
  'goods': {
    async open(phone) {
      // The goods can't be bought before both a size and a colour are picked, so `open` does that
      // once for all attempts.
      await phone.open(`${room}/wares?id=${await idOf(phone, '训练用尼龙球')}&code=7&openPopType=pay`)
      await tap(phone, '一筒')
      await tap(phone, '黄色')
    },
    buy: phone => tap(phone, '立即购买'),
    has: phone => expect(phone.top.getByRole('dialog', { name: '商品购买' })).toBeHidden(),
  },
  'a home service': {
    async open(phone) {
      await phone.open(`${room}/makeOrder?id=${await idOf(phone, '赛后小腿放松')}&code=15&showMassage=1`)
      await tap(phone, '请选择上门地址')
      const picker = phone.page.getByRole('dialog', { name: '选择位置' })
      await picker.locator('.place').first().click()
      await picker.getByRole('button', { name: '确定' }).click()
      await phone.top.getByRole('textbox', { name: '门牌号：' }).fill('1栋2单元304号')
      await tap(phone, '请选择上门时间')
      await phone.rests()
      await phone.page.getByRole('dialog', { name: '上门时间' }).getByRole('button', { name: /确/ }).click()
      await phone.top.getByRole('group', { name: '肩颈放松' }).getByRole('button', { name: '增加' }).click()
    },
    buy: phone => tap(phone, '提交订单'),
    has: phone => expect(phone.top.getByRole('dialog', { name: '预约上门服务' })).toBeHidden(),
  },
  'hours': {
    async open(phone) {
      await phone.open('/pages/subPack/venue/reservation?type=venue&id=1007&equipment=2')
      // Any day of the next month lies ahead, whenever the test runs. The second Tuesday is taken.
      await tap(phone, '下个月')
      await phone.top.getByRole('button', { name: /^周二/ }).nth(1).click()
      await phone.top.getByRole('group').getByRole('button', { name: '10:00 - 11:00' }).click()
      await tap(phone, '去结算')
      await phone.shows('pages/subPack/order/confirmOrder')
    },
    buy: phone => tap(phone, '提交订单'),
    has: phone => phone.shows('pages/subPack/order/orderService'),
    words: '您的预约已支付成功',
  },
  'a recruit': {
    as: '13800000004',
    async open(phone) {
      await phone.open('/pages/subPack/index/details?id=6001')
      await tap(phone, /^立即报名/)
      await phone.top.getByRole('textbox', { name: '手机号码' }).fill('13800000004')
    },
    buy: phone => tap(phone, '确认订单'),
    // This is a passing message and not a lasting state, so it has to be looked for right after
    // the payment is reported.
    has: phone => told(phone, '已为1人报名'),
  },
  'an activity': {
    open: async phone => phone.open(`/pages/subPack/index/activityDetails?id=${await idOf(phone, '环湖慢骑')}&code=1`),
    // Leads through a question and a page of its own for the order. The cashier replaces that
    // page, which is why `open` has to run again before each attempt.
    async buy(phone) {
      await tap(phone, '￥38元/报名')
      await agree(phone)
      await phone.shows('pages/subPack/index/activity/confirmOrder')
      await phone.top.getByRole('checkbox').click()
      await tap(phone, '立即报名')
    },
    instead: true,
    async has(phone) {
      // The payment is reported on top of the activity, so one step back shows its button.
      await backKey(phone)
      await expect(phone.top.getByRole('button', { name: '已报名', exact: true })).toBeVisible()
    },
  },
  'an applicant\'s bonus': {
    as: '13800000002',
    open: async phone => phone.open(`/pages/subPack/index/morePartner?id=${await idOf(phone, '晨跑兔子')}&code=1`),
    async buy(phone) {
      await phone.top.getByRole('button', { name: '同意', exact: true }).last().click()
      await phone.page.getByRole('button', { name: '立即支付' }).last().click()
    },
    instead: true,
    has: phone => expect(phone.top.getByRole('button', { name: '同意', exact: true })).toHaveCount(2),
  },
  'a partner': {
    open: openPartner,
    buy: phone => tap(phone, /预付款 ￥/),
    instead: true,
    async has(phone) {
      await phone.open('/pages/subPack/order/index')
      await expect(phone.top.locator('.card').first()).toContainText('等待对方（搭子）确认')
    },
  },
  'the rest for a partner': {
    open: phone => phone.open('/pages/subPack/order/index'),
    buy: phone => tap(phone, '支付尾款'),
    has: phone => expect(phone.top.getByRole('button', { name: '支付尾款' })).toHaveCount(0),
  },
  'an activity in the list of orders': {
    open: phone => openOrders(phone, '羽毛球拉线'),
    buy: phone => tap(phone, '立即支付'),
    has: phone => expect(phone.top).toContainText('请耐心等待活动发起者确认'),
  },
  'a WeChat number': {
    async open(phone) {
      // The offer travels as text inside the message, marked as unpaid. `open` sends it, and as it
      // runs once here, the chat holds one offer to tap.
      const offer = { pay_status: '0', money: '9.90', wechat: 'ajie-rides' }
      await (await phone.second()).post('/live-chat/casual-chat', { receiver_id: '1001', message: '[微信号]', status: '23', bz: JSON.stringify(offer) })
      await phone.open('/pages/chat/index')
      await phone.top.getByRole('listitem').filter({ hasText: '阿杰' }).first().click()
    },
    buy: phone => tap(phone, '支付金额'),
    // The number itself is what was sold, so seeing it is the proof.
    has: phone => expect(phone.top.getByText('ajie-rides')).toBeVisible(),
  },
  'the stages of a job': {
    open: phone => openOrders(phone, '双打缺个搭档'),
    buy: phone => tap(phone, '立即支付'),
    has: phone => expect(phone.top.getByRole('button', { name: '未开始' }).first()).toBeVisible(),
  },
}

/** An app that says "paid" while the server knows nothing. Gives what tells it, or has it refuse. */
async function payOutside(phone: Phone) {
  const orders = () => phone.page.evaluate(() => window.phone.payment.orders.map(({ order }) => order))
  // Counted before the tap, because earlier attempts leave their orders in the list. Waiting for
  // one more makes sure that the last order is the one just placed.
  const before = (await orders()).length
  await phone.top.getByRole('radio', { name: /支付宝/ }).click()
  // Some cashiers say 确认 and others 确认支付; the anchors keep longer labels out.
  await tap(phone, /^确认(支付)?$/)
  await expect.poll(async () => (await orders()).length).toBe(before + 1)
  // The order is a query string, and among its fields is the address at which the server expects
  // the news.
  const fields = Object.fromEntries(new URLSearchParams((await orders()).at(-1)))
  // Sends the order's own fields back. Without an argument the spread adds nothing and the payment
  // counts as made; with `'refused'` that field is added.
  return (refused?: 'refused') => phone.page.request.post(fields.notify_url!, { form: { ...fields, ...refused && { refused } } })
}

/**
 * Sends the app to the background and back, as a visit to a payment app does. On its return the
 * app asks about payments that are still open.
 */
async function comeBack(phone: Phone) {
  await phone.page.evaluate(() => {
    window.phone.background()
    window.phone.foreground()
  })
}

/**
 * Skips ten seconds of waiting, after which the app gives up for now without calling the payment
 * made or failed.
 */
async function waitInVain(phone: Phone) {
  await expect(phone.page.getByText('正在等待支付结果，请勿重复支付')).toBeVisible()
  await phone.page.clock.fastForward(10_000)
  await told(phone, '付款确认中，请稍后查看')
  // Checked after the wait is over, so a success reported too early would still show up here.
  await expect(phone.page.getByText('支付成功')).toHaveCount(0)
}

for (const [name, { as, open, buy, instead, has, words = '支付成功' }] of Object.entries(sellers)) {
  test(`${name}: another app's word is no payment, neither when the server refuses nor before it has heard`, async ({ phone }) => {
    await phone.page.clock.install()
    await phone.signIn(as)
    // Keeps the page's own report of a payment from the server, so that it hears of one through
    // `payOutside` alone.
    await phone.page.route('**/dev/paid', route => route.fulfill({ json: {} }))
    await open(phone)
    await phone.page.evaluate(() => void (window.phone.payment.answer = 'paid'))
    await buy(phone)
    // Refused at once: the app still says "paid", and the app on the phone must not believe it.
    await (await payOutside(phone))('refused')
    await waitInVain(phone)

    if (instead)
      await open(phone)
    await buy(phone)
    // The first attempt is unsettled, so a question comes first. 仍要支付 goes on to a second payment.
    await agree(phone, '仍要支付')
    const arrives = await payOutside(phone)
    await waitInVain(phone)

    if (instead)
      await open(phone)
    await buy(phone)
    // 稍后再看 turns back without a new order, and leaves the second payment to be found when it
    // arrives.
    await agree(phone, '稍后再看')
    await arrives()
    await comeBack(phone)
    await told(phone, words)
    await has(phone)
    // Three taps on the button, two payments: the third ended at the question.
    expect(await phone.requests('/pay/payment')).toHaveLength(2)
  })
}

test('a payment is remembered when the app ends before the payment app has answered', async ({ phone }) => {
  const { open, buy, has } = sellers['an article']!
  await phone.signIn()
  await open(phone)
  await phone.page.evaluate(() => void (window.phone.payment.answer = 'silent'))
  await buy(phone)
  const arrives = await payOutside(phone)
  // Ends everything the page held in memory. The question after the next `buy` shows that the open
  // payment was kept elsewhere.
  await phone.page.reload()
  await open(phone)
  await buy(phone)
  await agree(phone, '稍后再看')
  await arrives()
  // Here the start of the app, and not a return from the background, finds that the payment has
  // arrived.
  await phone.page.reload()
  await told(phone, '支付成功')
  await open(phone)
  await has(phone)
  expect(await phone.requests('/pay/payment')).toHaveLength(1)
})

test('coins can not be gone: they count at once, and show when the server has heard', async ({ phone }) => {
  await phone.signIn()
  await phone.page.route('**/dev/paid', route => route.fulfill({ json: {} }))
  await phone.open('/pages/subPack/user/wallet/index')
  await phone.page.evaluate(() => void (window.phone.payment.answer = 'paid'))
  await tap(phone, '充值金币')
  await phone.top.getByRole('radio', { name: '100 ￥10' }).click()
  await tap(phone, /^立即充值/)
  const arrives = await payOutside(phone)
  // Unlike the things above, coins are reported as paid on the app's word alone, before the server
  // has been told.
  await told(phone, '支付成功')
  await phone.shows('pages/subPack/user/wallet/index')
  await arrives()
  await comeBack(phone)
  // The number follows the server: 488 and 100 make 588 after it has heard and the app has come
  // back.
  await expect(phone.top.getByText('588', { exact: true })).toBeVisible()
})

test('whoever comes back from a payment app that keeps silent can pay again after a question', async ({ phone }) => {
  const { open, buy, has } = sellers['the rest for a partner']!
  await phone.page.clock.install()
  await phone.signIn()
  await open(phone)
  await phone.page.evaluate(() => void (window.phone.payment.answer = 'silent'))
  await buy(phone)
  await payOutside(phone)
  // A silent app gives no answer to react to; coming back is what starts the wait for the server.
  await comeBack(phone)
  await waitInVain(phone)
  // The report to the server is not held back in this test, so the second attempt can go through
  // without `payOutside`'s function being called.
  await phone.page.evaluate(() => void (window.phone.payment.answer = 'paid'))
  await buy(phone)
  await agree(phone, '仍要支付')
  await payOutside(phone)
  await has(phone)
  expect(await phone.requests('/pay/payment')).toHaveLength(2)
})
