/*
 * Plays a recruit through from its details page to questions, answers, sign-up, payment and
 * appraisal, with up to three phones looking at the same data. The helpers follow the order of the
 * screens: signUp has to start on a details page and ends at the cashier, where pay takes over.
 * phone.next settles beforehand how a coming request is answered, so it stands before the step
 * that sends the request. What the screens say is checked against the balance and the fields that
 * were sent. Tests that cause failures on purpose empty phone.errors afterwards.
 */
import type { Phone } from './app'
import { expect, test } from './app'
import { balance, enterPassword } from './cashier'
import { backKey, button, told } from './steps'

const page = '/pages/subPack/index'

/** From the recruit's page to the cashier. */
async function signUp(phone: Phone, people = 1) {
  await button(phone, /^立即报名/).click()
  await phone.shows('pages/subPack/index/recruit/enlist-recruit')
  // Typed with dashes and one digit too many: of the twelve digits the request carries the first
  // eleven, as the tel field in the first test shows.
  await phone.top.getByRole('textbox', { name: '手机号码' }).fill('138-0000-0004-9')
  // The form begins with one person, so two people take one press and a single one takes none.
  for (let more = 1; more < people; more++)
    await button(phone, '增加').click()
  await button(phone, '确认订单').click()
  await phone.shows('pages/subPack/order/payOrder')
}

/**
 * Needs the cashier's page to be showing. The password dialog must be there before enterPassword
 * starts, hence the wait.
 */
async function pay(phone: Phone) {
  await phone.top.getByRole('radio', { name: /余额支付/ }).click()
  await button(phone, '确认支付').click()
  await phone.top.getByRole('dialog', { name: '支付密码' }).waitFor()
  await enterPassword(phone)
}

test('one asks, the organiser answers, a third reads both and signs up two', async ({ phone: an }) => {
  await an.signIn('13800000004')
  const [jie, lin] = [await an.second('13800000002'), await an.second('13800000001')]

  await an.open(`${page}/details?id=6001`)
  // The clock runs on during the test, so anything from 50 minutes to 59 minutes 59 seconds is
  // accepted.
  await expect(an.top.getByRole('timer')).toContainText(/还剩00天00：5\d：\d\d截止报名/)
  await button(an, '提问').click()
  await an.shows('pages/subPack/index/comment')
  await expect(an.top.getByText('新手能跟上吗')).toBeVisible()
  await expect(an.top.getByRole('radiogroup')).toHaveCount(0)
  await button(an, '提问').click()
  // insertText writes into whatever has the focus, so this also proves that pressing 提问 puts the
  // cursor into the field.
  await an.page.keyboard.insertText('山上冷不冷？')
  await button(an, '发送').click()
  await told(an, '提问成功')
  // A new question further down the list would count as visible too; it has to be scrolled to.
  await expect(an.top.getByText('山上冷不冷？')).toBeInViewport()

  await jie.open(`${page}/details?id=6001`)
  // The organiser can neither join nor contact on a recruit of their own.
  await expect(button(jie, /^(立即报名|联系TA)/)).toHaveCount(0)
  await button(jie, '提问').click()
  const asked = (phone: Phone) => phone.top.getByRole('listitem').filter({ hasText: '山上冷不冷？' })
  // The list grows as it is scrolled, and the question may not be loaded yet. Each round scrolls
  // to the present end and looks for half a second, until the question turns up.
  await expect(async () => {
    await jie.top.getByRole('listitem').last().scrollIntoViewIfNeeded()
    await expect(asked(jie)).toHaveCount(1, { timeout: 500 })
  }).toPass()
  await expect(asked(jie).getByRole('button', { name: '删除' })).toHaveCount(0)
  // The first answer is refused. After the dialog is closed 发送 is pressed again with nothing typed
  // in between, so the words must have survived the refusal.
  await jie.next({ path: '/recruit/recruit-comment-reply', reply: { code: 2001, msg: '说得太快了，请稍后再试', data: '' } })
  await asked(jie).getByRole('button', { name: '回复' }).click()
  await jie.page.keyboard.insertText('带件风衣就好')
  await button(jie, '发送').click()
  const refusal = jie.page.getByRole('dialog').filter({ hasText: '说得太快了' })
  await refusal.getByRole('button').last().click()
  await button(jie, '发送').click()
  await expect(asked(jie)).toContainText('带件风衣就好')

  await lin.open(`${page}/details?id=6001`)
  await button(lin, '提问').click()
  // More answers come ten at a time.
  await button(lin, '加载更多（13）').click()
  await expect(lin.top.getByText('太周到了')).toBeVisible()
  await expect(button(lin, /加载更多/)).toHaveCount(0)
  await expect(async () => {
    await lin.top.getByRole('listitem').last().scrollIntoViewIfNeeded()
    await expect(asked(lin)).toContainText('带件风衣就好', { timeout: 500 })
  }).toPass()
  await backKey(lin)

  // Two people at 38.50 make 77.00. The balance is read before and after, and compared with
  // toBeCloseTo because subtracting decimals can leave a tiny remainder.
  const before = await balance(lin)
  await signUp(lin, 2)
  await expect(lin.top).toContainText('77.00')
  await pay(lin)
  await told(lin, '已为2人报名')
  expect(before - await balance(lin)).toBeCloseTo(77, 5)
  expect((await lin.requests('/recruit/recruit-apply'))[0]?.fields).toEqual({ id: '6001', tel: '13800000004', number: '2', money: '77.00' })
  await backKey(lin)
  // The other two phones still show the questions. Going back must bring them the new number of
  // places, though neither of them signed up.
  for (const phone of [an, jie])
    await backKey(phone)
  await expect(button(lin, '立即报名（剩余名额：5）')).toBeVisible()
  await expect(button(an, '立即报名（剩余名额：5）')).toBeVisible()
  await expect(jie.top.getByText('剩余名额：5')).toBeVisible()
})

test('a sign-up waits for its own number, early or late, and is paid once', async ({ phone }) => {
  await phone.signIn('13800000004')
  await phone.open(`${page}/details?id=6001`)
  // Its number is there before the answer, which is lost.
  await phone.next({ path: '/recruit/recruit-apply', delay: 900, drop: true, done: true })
  await signUp(phone)
  await expect(phone.top).toContainText('38.50')
  await pay(phone)
  await told(phone, '已为1人报名')
  phone.errors.length = 0

  // It comes when the person has gone back already, and signs up three.
  await phone.line('1004', { lose: 1 })
  // The line to 1004 now loses messages, so this sign-up gets no order number and the cashier can
  // only ask for patience.
  await button(phone, '确认订单').click()
  await phone.shows('pages/subPack/order/payOrder')
  await phone.top.getByRole('radio', { name: '支付宝支付' }).click()
  await button(phone, '确认支付').click()
  await told(phone, '订单创建中，请稍后！')
  await backKey(phone)
  await phone.shows('pages/subPack/index/recruit/enlist-recruit')
  // The form still stands at one person, so two presses make three: 3 × 38.50 = 115.50.
  await button(phone, '增加').click()
  await button(phone, '增加').click()
  await button(phone, '确认订单').click()
  await phone.shows('pages/subPack/order/payOrder')
  await expect(phone.top).toContainText('115.50')
  await phone.line('1004', {})
  // Counts the sign-ups sent so far, the abandoned one included, since each of them has used up an
  // order number.
  const orders = (await phone.requests('/recruit/recruit-apply')).length
  // Delivers by hand the message that gives a sign-up its order number, or an error code in its
  // place.
  const number = (order_id: number, money: string, code = '') => phone.push('1004', { type: 'recruitOrderCreate', order_id: String(order_id), money, code })
  // Three people were there in the beginning, so their orders have the first numbers.
  const last = Number((await phone.requests('/pay/payment'))[0]!.fields.s_id) + orders - 1
  // Numbers run on from the first paid order: if that was 4 and three sign-ups were sent, the last
  // is 4 + 3 - 1 = 6 and the abandoned one 5. The abandoned one arrives first, and the cashier
  // must not take it for the order it is waiting for.
  await number(last - 1, '38.50')
  await number(last, '115.50')
  const before = await balance(phone)
  await pay(phone)
  await told(phone, '已为4人报名')
  // A fall of 38.50 here would mean that the abandoned order was paid. The four people are the one
  // from the first payment and these three.
  expect(before - await balance(phone)).toBeCloseTo(115.5, 5)
  // One payment for each paid order: the press that was told to wait must not have sent any.
  expect(await phone.requests('/pay/payment')).toHaveLength(2)

  // The server takes the sign-up, but can make no order of it.
  await phone.next({ path: '/recruit/recruit-apply', reply: { code: 200, msg: '', data: null } })
  await button(phone, '确认订单').click()
  await phone.shows('pages/subPack/order/payOrder')
  await number(0, '', 'error')
  await phone.top.getByRole('radio', { name: '支付宝支付' }).click()
  await button(phone, '确认支付').click()
  await told(phone, '订单生成失败，请稍后再试！')
  expect(await phone.requests('/pay/payment')).toHaveLength(2)
})

test('guests read; what they cannot see yet they cannot touch', async ({ phone }) => {
  await phone.next({ path: '/recruit/recruit-detail', status: 500 })
  await phone.open(`${page}/details?id=6002`)
  await told(phone, '获取数据失败，请稍后再试！')
  await expect(button(phone, /报名|提问|分享/)).toHaveCount(0)
  phone.errors.length = 0
  await button(phone, '重新加载').click()
  // The deadline of this recruit has passed, so the timer stands at zero and can be compared
  // exactly.
  await expect(phone.top.getByRole('timer')).toHaveText('还剩00天00：00：00截止报名')
  for (const name of ['提问', '联系TA']) {
    await button(phone, name).click()
    await phone.shows('pages/login/login')
    await backKey(phone)
  }

  await phone.signIn('13800000004')
  await phone.open(`${page}/details?id=6002`)
  await button(phone, /^立即报名/).click()
  await told(phone, '报名已截至！')
  await button(phone, '分享').click()
  await button(phone, '链接分享').click()
  expect(await phone.page.evaluate(() => window.phone.clipboard)).toMatch(/\/#\/pages\/subPack\/index\/details\?id=6002$/)
  await backKey(phone)

  // It has gone while somebody was asking.
  await button(phone, '提问').click()
  await phone.shows('pages/subPack/index/comment')
  // Set after the question page has opened, so that it meets the request the details page makes on
  // the way back.
  await phone.next({ path: '/recruit/recruit-detail', reply: { code: 2001, msg: '招募不存在或已删除', data: '' } })
  await backKey(phone)
  await expect(phone.top.getByText('招募不存在或已删除')).toBeVisible()
  await expect(button(phone, /报名|提问|分享/)).toHaveCount(0)

  // What was about to be joined is another recruit.
  await phone.open(`${page}/details?id=6001`)
  await button(phone, /^立即报名/).click()
  await phone.shows('pages/subPack/index/recruit/enlist-recruit')
  // The sum has to outlast a reload, but it belongs to recruit 6001. For 6003, whose details fail
  // to load, the page must show 0.00 and send no sign-up.
  const sum = await phone.top.getByText('小计').textContent()
  await phone.page.reload()
  await expect(phone.top.getByText('小计')).toHaveText(sum!)
  await phone.next({ path: '/recruit/recruit-detail', status: 500 })
  await phone.open(`${page}/recruit/enlist-recruit?id=6003`)
  await expect(phone.top.getByText('小计')).toHaveText('小计￥0.00')
  await button(phone, '确认订单').click()
  await told(phone, '订单生成失败，请稍后再试！')
  expect(await phone.requests('/recruit/recruit-apply')).toEqual([])
  phone.errors.length = 0
})

test('a slow or broken line takes no words away, and writes none twice', async ({ phone }) => {
  await phone.signIn('13800000008')
  await phone.open(`${page}/comment?id=6001`)
  const reply = button(phone, /回复/)
  // The first answer takes one and a half seconds, long enough to begin a second one. Its success
  // must not clear or close the field that now holds other words.
  await phone.next({ path: '/recruit/recruit-comment-reply', delay: 1500, done: true })
  await reply.nth(1).click()
  await phone.page.keyboard.insertText('我也想借')
  await button(phone, '发送').click()
  await reply.nth(2).click()
  await phone.page.keyboard.insertText('中午前')
  await told(phone, '回复成功')
  await expect(phone.top.getByRole('textbox')).toHaveText('中午前')
  await button(phone, '发送').click()
  await expect(phone.top.getByRole('listitem').nth(2)).toContainText('中午前')

  // Whoever has seen all questions is not asked whether theirs is a new one.
  await expect(async () => {
    await phone.top.getByRole('listitem').last().scrollIntoViewIfNeeded()
    await expect(phone.top.getByText('一个人来会不会尴尬')).toBeVisible({ timeout: 200 })
  }).toPass()
  // The server writes the question but its reply is lost. The phone has to find it in the list,
  // and sending it again would show as two items.
  await phone.next({ path: '/recruit/recruit-comment', drop: true, done: true })
  await button(phone, '提问').click()
  await phone.page.keyboard.insertText('有补给站吗？')
  await button(phone, '发送').click()
  await expect(phone.top.getByRole('listitem').filter({ hasText: '有补给站吗？' })).toHaveCount(1)
  await expect(button(phone, '提问')).toBeVisible()

  const own = phone.top.getByRole('listitem').filter({ hasText: '可以借车吗？' })
  await phone.next({ path: '/recruit/recruit-comment-del', drop: true, done: true })
  await own.getByRole('button', { name: '删除' }).first().click()
  await expect(own).toHaveCount(0)
  phone.errors.length = 0
})

test('whoever has copied a share text sees its recruit; who was there says how it was', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/index/index')
  await phone.page.evaluate(() => {
    window.phone.clipboard = `【长按复制此消息，打开Zolvan即可查看该分享】\n 分享来源：招募分享 \n SHARE：（${btoa('wheels-up-6001')}）`
    // The app looks at the clipboard when it comes back to the front, so it has to leave first.
    // The encoded part ends in 6001, the recruit that opens.
    window.phone.background()
    window.phone.foreground()
  })
  await phone.shows('pages/subPack/index/details')
  await expect(phone.top.getByRole('heading', { name: '龙井骑行' }).first()).toBeAttached()

  await phone.open('/pages/subPack/comment/evaluate-recruit?id=6002')
  await button(phone, '提交').click()
  await told(phone, '请先输入评价')
  await phone.top.getByRole('textbox').fill('跑得开心')
  await button(phone, '提交').click()
  await told(phone, '评价成功')
  // The empty attempt has sent nothing, so there is one request. The rating was not touched and
  // goes out as 0.
  expect((await phone.requests('/recruit/recruit-appraise')).map(({ fields }) => fields)).toEqual([{ rating: '0', content: '跑得开心', id: '6002' }])
})
