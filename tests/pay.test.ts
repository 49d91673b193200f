/*
 * Drives the wallet, the cashier, the membership page, withdrawals and subscriptions through the
 * `phone` fixture, with the server and the payment apps made to misbehave on purpose. A test
 * queues what the server does to a coming request with `phone.next`, sets the payment app's answer
 * with `answers`, and then taps as a person would. The outcome is read from the screen through
 * `told` and `owns`, and from the recorded requests through `sent`, which shows whether anything
 * was paid twice. A fault has to be queued before the tap that sends its request. In these faults
 * `drop` loses the answer, and `done` with it means that the server has carried out the request
 * all the same.
 */
import type { Phone } from './app'
import { expect, test } from './app'
import { backKey, button, sent, told } from './steps'

const wallet = '/pages/subPack/user/wallet/index'
const sheet = (phone: Phone, name: string) => phone.top.getByRole('dialog', { name })
/**
 * The callback runs in the page and can't see the test's variables, so the answer is handed over
 * as an argument. It stays in force until it is set again.
 */
const answers = (phone: Phone, answer: typeof window.phone.payment.answer) => phone.page.evaluate(answer => void (window.phone.payment.answer = answer), answer)

/**
 * Taps the keys one after another, each awaited, so the digits arrive in order. Names match in
 * part by default; `exact` keeps "1" from also finding a button such as "100 ￥10".
 */
async function type(phone: Phone, digits: string) {
  for (const digit of digits)
    await phone.top.getByRole('button', { name: digit, exact: true }).click()
}

/** Money and coins, as the wallet shows them and as their statements add up. */
async function owns(phone: Phone, money: string, coins: string) {
  // Waiting for the wallet first keeps the amounts from being looked for on the page that is just
  // closing.
  await phone.shows('pages/subPack/user/wallet/index')
  // The money may be part of a longer label, so pass the full amount: "36.50" would also be found
  // in "236.50". The coins must be the whole text of an element.
  await expect(phone.top.getByRole('button', { name: '我的余额' })).toContainText(money)
  await expect(phone.top.getByText(coins, { exact: true })).toBeVisible()
}

/**
 * Goes from the wallet to the cashier. The default tier gives 100 coins for ￥10, which is where
 * the sums below come from: 488 coins become 588, and a balance of 236.50 becomes 226.50 if it
 * pays.
 */
async function openCashier(phone: Phone, tier = '100 ￥10') {
  await button(phone, '充值金币').click()
  await sheet(phone, '充值').getByRole('radio', { name: tier }).click()
  await button(phone, /^立即充值/).click()
  await phone.shows('pages/subPack/order/payOrder')
}

/**
 * Picks a method and confirms. Paying by balance then still needs the password from `type`. A
 * pattern serves where the label carries the balance, as in "余额支付（￥236.50）".
 */
async function choose(phone: Phone, method: string | RegExp) {
  await phone.top.getByRole('radio', { name: method }).click()
  await button(phone, '确认支付').click()
}

// The tests below rely on this account's starting amounts, 236.50 and 488 coins.
test.beforeEach(async ({ phone }) => {
  await phone.signIn()
})

test('pays by balance: one password, one payment', async ({ phone }) => {
  // Whoever it is has been known since the sign-in.
  await phone.next({ path: '/home/info', status: 500 })
  await phone.open(wallet)
  await owns(phone, '236.50', '488')
  await openCashier(phone)
  await expect(phone.top).toContainText('￥10.00')
  // No method has been picked yet, so the tap must end in a message and not in a payment.
  await button(phone, '确认支付').click()
  await told(phone, '请先选择支付方式！')
  await choose(phone, '余额支付（￥236.50）')
  // A wrong password leaves the sheet open: the next digits go in without choosing the method
  // again.
  await type(phone, '111111')
  await told(phone, '密码错误')

  // The delay keeps the check of the password under way while further digits arrive.
  await phone.next({ path: '/home/pay-pwd-verify', delay: 300 })
  // Somebody who types on.
  await sheet(phone, '支付密码').evaluate(async (sheet) => {
    // Events sent from inside the page skip Playwright's wait for a button that can be clicked, so
    // the second six digits hit the keys even while the first six are being checked.
    const keys = [...sheet.querySelectorAll('button')]
    for (const digit of '123456123456') {
      keys.find(key => key.textContent?.trim() === digit)!.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }))
      // Gives the page a turn between two digits, so that it can react to each before the next one
      // comes.
      await new Promise(resolve => setTimeout(resolve))
    }
  })
  await told(phone, '验证成功')
  await owns(phone, '226.50', '588')
  // Fourteen, eighteen or more digits would prove nothing by themselves; the count does. The wrong
  // password and the first "123456" were sent, the six digits typed on top were not.
  expect(await sent(phone, '/home/pay-pwd-verify')).toEqual([{ pay_pwd: '111111' }, { pay_pwd: '123456' }])
  expect(await sent(phone, '/pay/payment')).toEqual([{ WIDtotal_amount: '10', s_id: '1001', purpose: '5', beiz: '', pay_code: '0', pwd: '123456', app: '1' }])

  await phone.top.getByRole('button', { name: '我的余额' }).click()
  // In the statement the title, two numbers around a colon and the amount follow each other
  // without a space.
  await expect(phone.top).toContainText(/充值金币\d+:\d+-10\.00/)
  // The password was nobody else's business.
  expect(await phone.page.evaluate(() => JSON.stringify({ ...localStorage, ...sessionStorage }))).not.toContain('123456')
  phone.errors.length = 0
})

test('pays through other apps, which may refuse, or never answer', async ({ phone }) => {
  await phone.open(wallet)
  await openCashier(phone)
  // Takes the first two apps off the phone and keeps them, so that they can be put back for the
  // rest of the test.
  const apps = await phone.page.evaluate(() => window.phone.apps.splice(0, 2))
  await choose(phone, '支付宝支付')
  await told(phone, '您还未安装支付宝！试试其他支付方式吧')
  await phone.page.evaluate(apps => void window.phone.apps.push(...apps), apps)
  for (const answer of ['cancelled', 'failed'] as const) {
    await answers(phone, answer)
    await choose(phone, '微信支付')
    await told(phone, '支付失败！')
    // The message of the first round has to go before the second starts, or it would pass for the
    // answer to the second.
    await expect(phone.page.getByText('支付失败！')).toBeHidden()
  }
  // The answer is lost: the balance may have paid all the same.
  await phone.next({ path: '/pay/payment', drop: true })
  // Nothing was done here, so the balance is unchanged and the app can't tell that it was paid. It
  // asks the person to check before paying again.
  await choose(phone, /余额支付/)
  await type(phone, '123456')
  await told(phone, '确认未扣款再支付')
  phone.errors.length = 0

  await answers(phone, 'paid')
  await phone.next({ path: '/pay/payment', delay: 300 })
  await phone.top.getByRole('radio', { name: '微信支付' }).click()
  // Both clicks happen in one go inside the page, before it can draw the button as disabled. Two
  // clicks by Playwright would each wait for a button that is enabled.
  await button(phone, '确认支付').evaluate((it: HTMLElement) => { it.click(); it.click() })
  await owns(phone, '236.50', '588')
  // Cancelled, failed, lost and paid make four. The double click added one, and the attempt
  // without the app added none.
  expect(await sent(phone, '/pay/payment')).toHaveLength(4)

  // The person goes back while WeChat keeps silent.
  await answers(phone, 'silent')
  await openCashier(phone)
  await choose(phone, '微信支付')
  // One less than the payments sent by now: the one from the balance did not go to a payment app.
  // Waiting for it makes sure that the silent app has the order before the person goes back.
  await expect.poll(() => phone.page.evaluate(() => window.phone.payment.orders.length)).toBe(4)
  await expect(button(phone, '确认支付')).toBeDisabled()
  await backKey(phone)
  await owns(phone, '236.50', '588')
  expect(await sent(phone, '/pay/payment')).toHaveLength(5)
  await answers(phone, 'paid')
  await button(phone, /^立即充值/).click()
  // The silent payment is still open, so the app asks before it starts another one for the same
  // thing.
  await phone.page.getByRole('button', { name: '仍要支付' }).click()
  await choose(phone, '支付宝支付')
  await owns(phone, '236.50', '688')
})

test('finds out by what is left that a payment went through, and takes it once', async ({ phone }) => {
  await phone.open(wallet)
  await openCashier(phone)
  // The server takes the money and the answer is lost. The balance, down from 236.50 to 226.50, is
  // what gives the payment away.
  await phone.next({ path: '/pay/payment', drop: true, done: true })
  await choose(phone, /余额支付/)
  await type(phone, '123456')
  await owns(phone, '226.50', '588')

  // The line is down for longer: whoever tries again, in whatever way, has paid already.
  await openCashier(phone)
  await phone.next({ path: '/pay/payment', drop: true, done: true })
  await choose(phone, /余额支付/)
  // Queued after the cashier has opened and the method is chosen, so that these faults meet the
  // look at the balance that follows the payment, and not an earlier one.
  for (const path of ['/home/user-balance', '/home/user-balance-log'])
    await phone.next({ path, drop: true })
  await type(phone, '123456')
  await told(phone, '确认未扣款再支付')
  // Another method is tapped, yet the earlier payment is found first: 226.50 goes down to 216.50
  // by that one alone, and the coins rise from 588 to 688 once.
  await choose(phone, '支付宝支付')
  await owns(phone, '216.50', '688')
  // One for each visit to the cashier; the tap on 支付宝支付 sent none.
  expect(await sent(phone, '/pay/payment')).toHaveLength(2)
  phone.errors.length = 0
})

test('shows no account the amounts of another', async ({ phone }) => {
  // The month may be an hour old, and hold nothing else.
  await phone.post('/pay/payment', { WIDtotal_amount: '10', s_id: '1001', purpose: '5', beiz: '', pay_code: '0', pwd: '123456', app: '1' })
  await phone.open('/pages/subPack/user/wallet/detailed')
  await expect(phone.top).toContainText('-10.00')
  // With the coins failing to load, rows of the money account left on the screen would stand under
  // the wrong tab.
  await phone.next({ path: '/home/user-balance-log', status: 500 })
  await phone.top.getByRole('tab', { name: '金币' }).click()
  await expect(button(phone, '重新加载')).toBeVisible()
  await expect(phone.top).not.toContainText('-10.00')
  await button(phone, '重新加载').click()
  await expect(phone.top).toContainText('+100')
  phone.errors.length = 0
})

test('ends after a quarter of an hour; a late payment still counts', async ({ phone }) => {
  // The clock has to be in place before the page opens, so that the cashier's timers run on it.
  await phone.page.clock.install()
  await phone.open(wallet)
  await openCashier(phone)
  await choose(phone, '支付宝支付')
  // The payment app's own sheet. It is held here because it outlives the cashier and is confirmed
  // after that has closed.
  const alipay = phone.page.locator('.van-action-sheet')
  await expect(alipay).toBeVisible()
  // 900,000 milliseconds are 15 minutes.
  await phone.page.clock.fastForward(900_000)
  await phone.shows('pages/index/index')
  await alipay.getByText('确认支付').click()
  // Gives the late answer time to arrive. It must not take the person away from the page they are
  // on.
  await phone.page.clock.fastForward(1000)
  await phone.shows('pages/index/index')
  // The server takes no request from the future.
  await phone.page.clock.setSystemTime(Date.now())
  await phone.open(wallet)
  await owns(phone, '236.50', '588')
})

test('a cashier that does not know any more what was to be paid closes', async ({ phone }) => {
  await phone.open(wallet)
  await openCashier(phone)
  // A reload drops what the page held in memory, the order among it.
  await phone.page.reload()
  await phone.shows('pages/index/index')
})

test('sells a membership, and asks for a pay password first', async ({ phone }) => {
  const applied = { audit_status: 'not_settleIn' }
  // `pay_pwd: '0'` is the account without a pay password: the cashier then offers 立即设置 in place of
  // the keys.
  const status = { user_id: '1001', name: '小林', complete_information: '1', audit_status_coach: applied, audit_status_venue: applied, audit_status_agent: applied, pay_pwd: '0' }
  await phone.next({ path: '/home/info', reply: { code: 200, msg: '', data: status } })
  await phone.open()
  await phone.open('/pages/subPack/user/member/memberPage')
  await expect(phone.top.getByRole('radio', { checked: true })).toContainText('1个月')
  await phone.top.getByRole('radio', { name: '3个月' }).click()
  await button(phone, '立即开通').click()
  await told(phone, '请先阅读并同意协议！')
  await phone.top.getByRole('checkbox').click()
  await button(phone, '立即开通').click()
  // The price of the three months that were picked, not of the one month that was marked at first.
  await expect(phone.top).toContainText('￥98.00')
  await choose(phone, /余额支付/)
  await phone.page.getByRole('button', { name: '立即设置' }).click()

  await phone.shows('pages/subPack/util/account/payPassword')
  await button(phone, '提交').click()
  await told(phone, '请先获取手机验证码')
  await phone.top.getByPlaceholder('请输入验证码').fill('246810')
  // The `^` matters: without it the pattern would also match the button 确认支付密码, and two matches
  // are an error.
  await button(phone, /^支付密码/).click()
  await type(phone, '888888')
  // The second field is still empty, which counts as a password that differs.
  await button(phone, '提交').click()
  await expect(phone.page.getByText('两次输入密码不一致')).toBeVisible()
  await button(phone, /^确认支付密码/).click()
  await type(phone, '888888')
  // The password is set although the answer is lost, and the page must find that out and lead back
  // to the cashier.
  await phone.next({ path: '/home/set-pay-pwd', drop: true, done: true })
  await button(phone, '提交').click()

  await phone.shows('pages/subPack/order/payOrder')
  phone.errors.length = 0
  // The method chosen before the detour is still marked, so it is not picked again here.
  await button(phone, '确认支付').click()
  await type(phone, '888888')
  await phone.shows('pages/index/index')
  // Comparing lists this way also fixes their length: one payment in all, with the number of
  // months in `beiz`.
  expect(await sent(phone, '/pay/payment')).toMatchObject([{ WIDtotal_amount: '98', purpose: '10', beiz: { num: '3' }, pwd: '888888' }])
  await phone.open('/pages/subPack/user/member/memberPage')
  await expect(phone.top).toContainText('有效期：')
})

test('shows no price bar without a price, and marks no plan that is not on offer', async ({ phone }) => {
  const plans = [{ id: 'a', money: '98', money_time: 3, title: '3个月', money_str: '' }]
  // `data` is spread last, so a test can add to these fields or replace them. `money` is left out
  // of the defaults, because its absence is the second case.
  const answer = (data: object) => phone.next({ path: '/member/get-info', reply: { code: 200, msg: '', data: { state: '0', list: [], car_money: plans, state_button: '1', ...data } } })
  await answer({ money: '98' })
  await phone.open('/pages/subPack/user/member/memberPage')
  await expect(button(phone, '立即开通')).toBeVisible()
  await expect(phone.top.getByRole('radio', { checked: true })).toHaveCount(0)
  await answer({})
  await phone.page.reload()
  // Waits until the plans are there. Before that the button would be missing anyway, and the next
  // check would prove nothing.
  await expect(phone.top.getByRole('radio')).toBeVisible()
  await expect(button(phone, '立即开通')).toHaveCount(0)
})

test('withdraws no more than there is', async ({ phone }) => {
  await phone.open(wallet)
  await button(phone, '提现').click()
  const form = sheet(phone, '提现')
  const confirm = form.getByRole('button', { name: '确认' })
  const amount = form.getByPlaceholder('请输入金额')
  await confirm.click()
  await told(phone, '请先输入金额')
  // Typed key by key, so that the field can correct itself on the way: 20001 is held at 20000.
  await amount.pressSequentially('20001')
  await expect(amount).toHaveValue('20000')
  await confirm.click()
  // 20000 is within what the field allows but above the balance of 236.50. The income from circles
  // does not cover it either.
  await told(phone, '提现余额不足！')
  await form.getByRole('radio', { name: '提现圈主收益' }).click()
  await confirm.click()
  await told(phone, '提现圈主收益金额不足！')
  await form.getByRole('radio', { name: '提现余额' }).click()
  await amount.fill('100.109')
  // The third decimal is cut off, not rounded: 100.109 would otherwise become 100.11.
  await expect(amount).toHaveValue('100.10')
  await form.getByPlaceholder('请输入支付宝账号').fill('lin@example.com')
  await confirm.click()
  // The back key closes the password alone, which lies on top.
  await expect(sheet(phone, '支付密码')).toBeVisible()
  await backKey(phone)
  await expect(sheet(phone, '支付密码')).toBeHidden()
  await confirm.click()
  // Queued with the password sheet open, so the first attempt is refused and nothing is taken.
  await phone.next({ path: '/home/user-withdraw', reply: { code: 2001, msg: '系统繁忙', data: '' } })
  await type(phone, '123456')
  await told(phone, '系统繁忙')
  // The password is still good for a second try.
  await confirm.click()
  // 236.50 less 100.10 leaves 136.40, taken once although two requests were sent.
  await owns(phone, '136.40', '488')
  expect(await sent(phone, '/home/user-withdraw')).toEqual(Array.from({ length: 2 }).fill({ money: '100.10', pay_code: '1', bank_number: 'lin@example.com', pay_pwd: '123456' }))
  // The answer is lost, the sum has gone.
  await button(phone, '提现').click()
  // After a withdrawal the form opens empty, so the account number has to be filled in again as
  // well.
  await expect(amount).toHaveValue('')
  await amount.fill('36.4')
  await form.getByPlaceholder('请输入支付宝账号').fill('lin@example.com')
  await confirm.click()
  await phone.next({ path: '/home/user-withdraw', drop: true, done: true })
  await type(phone, '123456')
  // The app looks at the balance, finds 136.40 down to 100.00, and reports success in spite of the
  // lost answer.
  await told(phone, '操作成功！')
  await owns(phone, '100.00', '488')
  // Nor can anybody look whether it has: the next tap does, before more is withdrawn.
  await button(phone, '提现').click()
  await amount.fill('60')
  await form.getByPlaceholder('请输入支付宝账号').fill('lin@example.com')
  await confirm.click()
  // The second of delay leaves time to cut off the balance after the request has gone out and
  // before it ends.
  await phone.next({ path: '/home/user-withdraw', drop: true, done: true, delay: 1000 })
  // The wait begins before the digits are typed; begun afterwards it could miss the request.
  const leaves = phone.page.waitForRequest('**/user-withdraw')
  await type(phone, '123456')
  await leaves
  const balance = '**/user-balance*'
  await phone.page.route(balance, route => route.abort())
  await told(phone, '网络异常，请先查看余额，确认未提现再试')
  await phone.page.unroute(balance)
  // With the balance within reach again, this tap finds 100.00 down to 40.00 and sends nothing.
  await confirm.click()
  await told(phone, '上次的提现已经成功，这次没有重复提现')
  await owns(phone, '40.00', '488')
  // One refused, then 100.10, 36.40 and 60.
  expect(await sent(phone, '/home/user-withdraw')).toHaveLength(4)
  phone.errors.length = 0
})

test('refuses a withdrawal only when nothing at all is there', async ({ phone }) => {
  // An account with nothing in it, of which a test changes single fields. Each call serves one
  // request, so it has to come before the page is loaded.
  const has = (data: object) => phone.next({ path: '/home/user-balance', reply: { code: 200, msg: '', data: { currency: '0.00', circle: '0.00', limit: '100', real_name: '1', ...data } } })
  await has({})
  await phone.open(wallet)
  await button(phone, '提现').click()
  await told(phone, '当前暂无余额，不能提现！')
  // Five in the circle account are enough to get past the first refusal, and the limit of 0 is
  // what stops it then.
  await has({ circle: '5', limit: 0 })
  await phone.page.reload()
  // Shows that the new amounts have arrived; a tap before that could be judged by none.
  await expect(phone.top).toContainText('圈主账户')
  await button(phone, '提现').click()
  await told(phone, '今日提现金额已达上限！')
})

test('stops a subscription, and asks again for a page that failed', async ({ phone }) => {
  await phone.next({ path: '/home/continuous-payment', status: 500 })
  await phone.open('/pages/subPack/util/other/continuousPayment')
  await button(phone, '重新加载').click()
  await expect(button(phone, '关闭')).toHaveCount(3)
  // Refused, then done without an answer.
  for (const [said, rule] of [['今天不行', { reply: { code: 2001, msg: '今天不行', data: '' } }], ['关闭成功！', { drop: true, done: true }]] as const) {
    await phone.next({ path: '/home/continuous-payment', ...rule })
    await button(phone, '关闭').nth(1).click()
    await button(phone, '立即关闭').click()
    await told(phone, said)
  }
  await expect(phone.top).not.toContainText('周末露营搭子')
  await expect(button(phone, '关闭')).toHaveCount(2)

  // Of more than a page, the next rows move up when one goes.
  const list = Array.from({ length: 20 }, (_, index) => ({ id: `${index}`, text: `圈子${index}` }))
  // Listing and closing use the same path, so the order counts: the 20 rows answer the reload, and
  // the empty reply answers the closing.
  for (const data of [{ list }, ''])
    await phone.next({ path: '/home/continuous-payment', reply: { code: 200, msg: '', data } })
  await phone.page.reload()
  await button(phone, '关闭').first().click()
  await button(phone, '立即关闭').click()
  await expect(phone.top.getByText('圈子0', { exact: true })).toBeHidden()
  await phone.top.getByText('圈子19').scrollIntoViewIfNeeded()
  // The queued replies are used up by now, so this row comes from the server's own list: the
  // scrolling has made the page ask for more.
  await expect(phone.top).toContainText('西湖晨跑团')
  phone.errors.length = 0
})

test('hands a stored payment form to the provider once', async ({ phone }) => {
  // Answers in the provider's place, so that no request leaves the test.
  await phone.page.route('https://pay.example/**', route => route.fulfill({ body: '收银台' }))
  await phone.keep({ orderFrom: '<script>hit = 1</script><form action="https://pay.example/gateway" method="post"><input name="sign" value="a+b"></form>' })
  const request = phone.page.waitForRequest('https://pay.example/gateway')
  await phone.open('/pages/subPack/util/H5Pay')
  // The plus sign must be encoded in the form's body; sent as it is, it would be read as a space.
  expect((await request).postData()).toBe('sign=a%2Bb')
  await phone.page.waitForURL('https://pay.example/gateway')
  await phone.page.goBack()
  // The form was used up by the first visit, so going back can't send it again.
  await expect(phone.top.getByText('没有需要支付的订单')).toBeVisible()
})

test.describe('on an iPhone', () => {
  test.use({ os: 'ios' })

  test('buys from Apple, and gets what was charged even when the server was away', async ({ phone }) => {
    await phone.open(wallet)
    // Opens the sheet anew and picks 21 coins for ￥3. After a cancelled purchase the sheet is
    // still open, and the last button alone is enough.
    const buy = async () => {
      await button(phone, '充值金币').click()
      await sheet(phone, '充值').getByRole('radio', { name: '21 ￥3' }).click()
      await button(phone, /^立即充值/).click()
    }
    await answers(phone, 'cancelled')
    await buy()
    await told(phone, '支付失败，请稍后再试！')
    await answers(phone, 'paid')
    await button(phone, /^立即充值/).click()
    // 488 and 21 make 509. Apple is paid, so the balance keeps its 236.50.
    await owns(phone, '236.50', '509')
    const { pay_code, productid, username, purpose } = (await sent(phone, '/pay/payment'))[0]
    expect([pay_code, productid, username, purpose]).toEqual(['5', 'zv_coin_3', '1001', '5'])

    // Apple has charged, but the server can't confirm it. The purchase must survive the reload
    // below and be delivered then.
    await phone.next({ path: '/pay/ios-verify', status: 500 })
    await buy()
    await phone.page.getByText('苹果已扣款').waitFor()
    await phone.page.getByRole('button', { name: '知道了' }).click()
    expect(await phone.page.evaluate(() => JSON.stringify({ ...localStorage }))).not.toContain('order_num')
    await phone.page.reload()
    await told(phone, '您之前的购买已到账')
    // A second start must not deliver again: 509 and 21 stay 530.
    await phone.page.reload()
    await owns(phone, '236.50', '530')
    expect(await phone.page.evaluate(() => window.phone.payment.transactions.filter(({ transactionState }) => transactionState === '1'))).toEqual([])
    phone.errors.length = 0
  })

  test('buys a membership in place', async ({ phone }) => {
    // A price without plans, for which no product is found at Apple. The reply serves one load, so
    // the reload below brings the plans.
    await phone.next({ path: '/member/get-info', reply: { code: 200, msg: '', data: { state: '0', money: '38', state_button: '1' } } })
    await phone.open('/pages/subPack/user/member/memberPage')
    await phone.top.getByRole('checkbox').click()
    await button(phone, '立即开通').click()
    await told(phone, '未查询到该商品，请稍后再试！')
    await phone.page.reload()
    await answers(phone, 'paid')
    await phone.top.getByRole('radio', { name: '12个月' }).click()
    // The reload has cleared the consent, so it is given again.
    await phone.top.getByRole('checkbox').click()
    await button(phone, '立即开通').click()
    await expect(phone.top).toContainText('有效期：')
    // One entry: the attempt without a product sent no payment.
    expect(await sent(phone, '/pay/payment')).toMatchObject([{ WIDtotal_amount: '298', productid: 'zv_member_12', beiz: { num: '12' } }])
  })
})
