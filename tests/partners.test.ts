/*
 * Plays the ways to find company: swiped cards, matches by wish or distance, paid and unpaid
 * invitations, and the page for business partners. The card tests share one notion of the current
 * card, which card() finds and onCard() and flick() work on. Replies are prepared with phone.next
 * before the page or tap that asks for them, and phone.requests afterwards tells what was really
 * sent. partner() and list() build such replies for the later tests.
 */
import type { Phone } from './app'
import { expect, test } from './app'
import { button, told } from './steps'

/** The card in the hand; its neighbours lie beside the screen. */
const card = (phone: Phone) => phone.top.locator('.deck-card[aria-current=true]')
/**
 * Takes the headings of the neighbours too, so it tells which cards are loaded and not just which
 * one is in the hand.
 */
const names = (phone: Phone) => phone.top.locator('.one h2').allTextContents()

/** A button of that card. Whoever taps while something moves would scroll the cards away: all stands still first. */
async function onCard(phone: Phone, name: string) {
  // Gives back the button without tapping it, hence the double await where it is used. The ratio
  // stays a little below 1, so that a fraction of a pixel outside the screen does not hold up the
  // test.
  await expect(phone.page.locator('.van-overlay').filter({ visible: true })).toHaveCount(0)
  await expect(card(phone)).toBeInViewport({ ratio: 0.99 })
  return card(phone).getByRole('button', { name })
}

/** A finger that flicks up to the next card, or down to the one before. */
async function flick(phone: Phone, up = true) {
  // Raw touch events need the DevTools protocol, so this works in Chromium alone.
  const devtools = await phone.page.context().newCDPSession(phone.page)
  let timestamp = Date.now() / 1000
  // Each event is stamped 20 ms after the one before, however long sending takes, so the speed of
  // the finger is the same in every run. The protocol wants seconds here, and no touch points at
  // the end of a touch.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', way = 0) => devtools.send('Input.dispatchTouchEvent', { type, timestamp: timestamp += 0.02, touchPoints: type === 'touchEnd' ? [] : [{ x: 150, y: 420 + (up ? -way : way) }] })
  await touch('touchStart')
  // Seven moves of 40 pixels: upwards y goes from 420 to 140, downwards to 700. That is 280 pixels
  // in 0.14 seconds, or 2000 pixels a second.
  for (let way = 40; way <= 280; way += 40)
    await touch('touchMove', way)
  await touch('touchEnd')
}

test('people near by are swiped, followed and written to', async ({ phone }) => {
  await phone.signIn()
  // One person has an empty mark for following and the other a '0', one has a picture and a video
  // and the other no cover at all.
  await phone.next({ path: '/zv/lug-matching-init', reply: { code: 200, msg: '', data: { list: [
    { user_id: '1010', name: '苏苏', sex: '2', age: '30', constellation: '天秤座', cover: [{ code: '1', url: 'cover/yoga-window.png' }, { code: '2', url: 'cover/tea-field.mp4' }], collect: '' },
    { user_id: '1005', name: '雷子', sex: '1', age: '33', cover: [], collect: '0' },
  ] } } })
  await phone.open('/pages/find/index')
  await expect(card(phone)).toContainText('苏苏')
  // The next one is there before the finger lifts.
  expect(await names(phone)).toEqual(['苏苏', '雷子'])

  // Nothing said about following means not followed.
  await button(phone, '关注').first().click()
  await told(phone, '关注成功')
  await expect(card(phone).getByRole('button', { name: '已关注' })).toBeVisible()

  // Asking for the path also yields the first load, whose path merely goes on with -init; it is
  // left out, so that the number counts what was fetched afterwards.
  const asked = async () => (await phone.requests('/zv/lug-matching')).filter(({ path }) => !path.endsWith('-init')).length
  await flick(phone)
  await expect(card(phone)).toContainText('雷子')
  await expect.poll(asked).toBe(1)
  await flick(phone, false)
  await expect(card(phone)).toContainText('苏苏')
  // Going back must fetch nothing. A check right away would pass before a needless request could
  // show up, so it gets some time first.
  await phone.page.waitForTimeout(400)
  expect(await asked()).toBe(1)
  for (const _ of ['back to the furthest one', 'and on', 'and on']) {
    // The text has to change before the next flick, otherwise two flicks could fall on the same
    // card.
    const before = await card(phone).textContent()
    await flick(phone)
    await expect(card(phone)).not.toHaveText(before!)
  }
  // Three flicks forward take the count from 1 to 4. The page still holds just three names,
  // however many cards have gone by.
  await expect.poll(asked).toBe(4)
  expect(await names(phone)).toHaveLength(3)

  // Members only.
  await (await onCard(phone, '聊天')).click()
  await phone.page.getByRole('button', { name: '取消' }).click()
  await phone.shows('pages/find/index')
  // Remembered to prove that the same person is still in the hand after the gifts have been looked
  // at and left.
  const name = await card(phone).getByRole('heading').textContent()
  await (await onCard(phone, '送礼物')).click()
  await expect(phone.top.getByRole('option', { name: '热咖啡' })).toBeVisible()
  await button(phone, '关闭').click()
  await button(phone, '返回').click()
  await expect(card(phone).getByRole('heading')).toHaveText(name!)
  await (await onCard(phone, '查看资料')).click()
  await phone.shows('pages/user/details')
  // The first tap leaves the person's page for the cards, the second leaves the cards.
  await button(phone, '返回').click()
  await button(phone, '返回').click()
  await phone.shows('pages/index/index')
})

test('love cards of a circle are liked, and lead to their own page', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/subPack/index/indexFind?room_id=211')
  await expect(card(phone)).toContainText('莫莉')
  // A list of texts is compared in number and order, so an extra or missing item fails as well.
  await expect(card(phone).getByRole('listitem')).toHaveText(['杭州市', '10-20万', '165cm', '50kg'])
  await (await onCard(phone, '喜欢')).click()
  await expect(card(phone).getByRole('button', { name: '喜欢' })).toHaveAttribute('aria-pressed', 'true')
  expect((await phone.requests('/circle-love/collection'))[0]!.fields).toMatchObject({ label_id: '8' })
  await card(phone).getByRole('heading').click()
  await phone.shows('pages/subPack/chat/room/love')
  await phone.page.goBack()
  // After a reload nothing of the page's own memory is left, so the mark must have been stored
  // elsewhere.
  await phone.page.reload()
  await expect(card(phone).getByRole('button', { name: '喜欢' })).toHaveAttribute('aria-pressed', 'true')
})

test('without cards a tap tries again, and what is missing is offered', async ({ phone }) => {
  await phone.signIn()
  // Two answers wait for the same path and are used in this order: the first load meets the
  // missing coins, the first tap a reply without any list. Nothing is prepared for the second tap,
  // which finds somebody.
  await phone.next({ path: '/zv/lug-matching-init', reply: { code: 2001, msg: '金币不足，请先充值', data: { code: 'no_balance' } } })
  await phone.next({ path: '/zv/lug-matching-init', reply: { code: 200, msg: '', data: {} } })
  await phone.open('/pages/find/index')
  await expect(phone.page.getByText('金币不足，请先充值')).toBeVisible()
  await phone.page.getByRole('button', { name: '取消' }).click()
  for (const _ of ['nobody is there', 'somebody is'])
    await phone.top.getByRole('button', { name: '轻触屏幕重新加载' }).click()
  await expect(card(phone)).toContainText('阿杰')
})

test('guests are asked to sign in, and get out', async ({ phone }) => {
  await phone.open('/pages/find/index')
  await expect(phone.page.getByText('您需要登录后才能操作')).toBeVisible()
  await phone.page.getByRole('button', { name: '取消' }).click()
  await button(phone, '返回').click()
  await phone.shows('pages/index/index')
  // Signing in is asked for before anything is fetched: not a single request for cards may have
  // gone out.
  expect(await phone.requests('/zv/lug-matching')).toEqual([])
})

/**
 * Whatever is given in more comes last and so replaces a default, or adds a field such as
 * distance.
 */
const partner = (user_id: string, name: string, more: object = {}) => ({ user_id, name, picture: '', sex: '0', type_list: [{ type_id: '6', type: '跑步' }], ...more })
/**
 * Wraps any data in a successful reply, ready for phone.next; the data need not hold a list.
 */
const list = (path: string, data: object) => ({ path, reply: { code: 200, msg: '', data } })

test('a match begins with a wish, and goes on with another', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/subPack/index/match/match?id=1')
  await expect(phone.top.getByRole('heading', { name: '阿杰' })).toBeVisible()
  await expect(phone.top.getByRole('tab')).toHaveCount(0)

  await phone.open('/pages/subPack/index/match/match?id=2')
  await phone.top.getByRole('radio', { name: '同一星座' }).click()
  await expect(phone.top.getByRole('tab', { name: '同一星座', selected: true })).toBeVisible()
  await phone.top.getByRole('tab', { name: '互补性格' }).click()
  // One entry for each load, in order: the page with id 1, the page with id 2 before a wish is
  // made, then the wish, then the other tab. Without a position the latitude goes out empty.
  await expect.poll(async () => (await phone.requests('/lug/matching')).map(({ fields }) => [fields.id, fields.quick_filtering, fields.lat])).toEqual([['1', '', ''], ['2', '', ''], ['2', '2', ''], ['2', '3', '']])
  // The card has to work from the keyboard too, so it is focused and entered instead of tapped.
  await phone.top.getByRole('button', { name: '陈教练' }).focus()
  await phone.page.keyboard.press('Enter')
  await phone.shows('pages/user/details')

  // Whoever wishes for nothing can only leave.
  await phone.open('/pages/subPack/index/match/match?id=3')
  await phone.top.getByRole('dialog').getByRole('button', { name: '返回' }).click()
  await phone.shows('pages/user/details')
})

test('people of a circle match by distance or by a wish', async ({ phone }) => {
  await phone.signIn()
  const near = partner('1010', '苏苏', { distance: '1.2' })
  // Each row holds the query, the people in the reply, texts that must be there and one that must
  // not. The distance 0 is a number on purpose: it has to read 0km and not count as missing. A
  // person without an introduction gets 暂无简介.
  for (const [query, rows, shown, hidden] of [
    ['matching=1', [near, partner('1011', '韩队', { distance: 0, introduction: '就在这儿' })], ['这里是与您有距离相近的人，你可以私信联系', '1.2km', '0km', '暂无简介'], '没有'],
    ['matching=2&matching_value=1&matching_value_str=同城', [], ['很抱歉暂时没有和您同城的人，你可以等等再来'], 'km'],
    ['matching=3&matching_value=1&matching_value_str=露营&year_month=2027-05&name=晨跑团', [near], ['2027-05', '露营', '这里都是想要在晨跑团与您有相同想法的人，你可以私信联系'], 'km'],
    ['', [near], ['苏苏'], '私信'],
  ] as const) {
    await phone.next(list('/lug/list', { list: rows }))
    await phone.open(`/pages/subPack/chat/room/tacit?room_id=201&${query}`)
    for (const text of shown)
      await expect(phone.top.getByText(text, { exact: true })).toBeVisible()
    // Without exact this finds the text inside longer ones, so 'km' also rules out '1.2km'.
    await expect(phone.top.getByText(hidden)).toHaveCount(0)
  }
  // The month is sent as time, and just where the query has one; a missing field is read as ''.
  // The last row names no kind of matching and is sent as 3.
  expect((await phone.requests('/lug/list')).map(({ fields }) => [fields.matching, fields.time ?? ''])).toEqual([['1', ''], ['2', ''], ['3', '2027-05'], ['3', '']])
})

test('whoever comes back from the people who match writes to the circle again', async ({ phone }) => {
  await phone.signIn()
  await phone.keep({ RoomLeftSlideGuidance: '1' })
  await phone.open('/pages/chat/index')
  await phone.top.getByRole('listitem').filter({ hasText: '周三羽毛球夜场' }).first().click()
  await phone.shows('pages/subPack/chat/chat')
  await phone.open('/pages/subPack/chat/room/tacit?room_id=201&matching=1')
  await phone.top.getByRole('heading', { name: '阿杰' }).click()
  await button(phone, '联系TA').click()
  await phone.shows('pages/subPack/chat/chat')
  // The person's conversation lay on top of the circle's, and both have the same route. Going back
  // step by step is what leads to the lower one.
  for (const below of ['pages/user/details', 'pages/subPack/chat/room/tacit', 'pages/subPack/chat/chat']) {
    await button(phone, '返回').click()
    await phone.shows(below)
  }
  await phone.top.getByRole('textbox', { name: '消息' }).fill('又有新搭子了')
  await button(phone, '发送').click()
  // The message must go to the circle, 201, and not to the person whose conversation was open
  // last. All requests are searched here, and some may carry no fields.
  await expect.poll(async () => (await phone.requests()).findLast(({ fields }) => fields?.message === '又有新搭子了')?.fields.receiver_id).toBe('201')
})

test('an organiser finds guests, decides who pays, and invites them', async ({ phone }) => {
  await phone.signIn()
  // Customer service knows the way after an activity has been published.
  const { sid } = await phone.post('/circle/release', { code: '1', label: '1', room_id: '201', title: '周末江边慢跑', content: '边跑边聊', cover: 'cover/river-run.png', type_str: '晨跑', channel: '2', frequency: '4', number: '0', sex: '0', payment_method: '4', money: '25', SignUrl: '' })
  await phone.open(`/pages/subPack/index/invite/partner?id=${sid}&type_id=6&invite_user=1013`)
  // Looks the row up at each use, since the filter exchanges the list.
  const row = (name: string) => phone.top.locator('.partner').filter({ hasText: name })
  await button(phone, '立即邀请').click()
  await told(phone, '您还未选中任何数据！')
  await row('韩队').click()
  await expect(row('韩队')).toContainText('已选择')

  // Without a position nobody is said to be far away.
  await expect(row('韩队')).not.toContainText('km')

  // The filter leads back to the partners, who are others now.
  await button(phone, '筛选').click()
  await phone.shows('pages/subPack/index/indexFilter')
  await button(phone, '女').click()
  await button(phone, '确定').click()
  await phone.shows('pages/subPack/index/invite/partner')
  await expect(phone.top.locator('.partner')).toHaveCount(1)
  await row('莫莉').click()

  // Asks and agrees in one go. It is used four times below: with the payment undecided, without
  // enough coins, with a lost answer, and after that.
  const confirm = async () => {
    await button(phone, '立即邀请').click()
    await phone.page.getByRole('button', { name: '确认邀请' }).click()
  }
  await confirm()
  await told(phone, '第1项的是否需要支付活动费还未完善！')
  expect(await phone.requests('/lug-activity/invite')).toEqual([])
  // This choice is what goes out as money '1' further down.
  await row('莫莉').getByRole('button', { name: '无需支付' }).click()
  await phone.next({ path: '/lug-activity/invite', reply: { code: 2001, msg: '金币不足，请先充值', data: { code: 'no_balance' } } })
  await confirm()
  await expect(phone.page.getByText('金币不足，请先充值')).toBeVisible()
  // The question before it still fades.
  await phone.page.getByRole('alertdialog').getByRole('button', { name: '取消' }).click()
  // Each guest costs: nobody is asked twice.
  await phone.next({ path: '/lug-activity/invite', drop: true, done: true })
  // The look at the activity fails as well, so the page cannot tell whether the invitation arrived
  // and may only say that it possibly did.
  await phone.next({ path: '/lug-activity/details', drop: true })
  await confirm()
  await told(phone, '邀请可能已经发出')
  await confirm()
  await told(phone, '刚才已经邀请成功')
  phone.errors.length = 0
  // The first request was the one refused for lack of coins. After it exactly one may follow,
  // although the question was confirmed twice more. It names one guest: 韩队, chosen before the
  // filter, is not among them.
  expect((await phone.requests('/lug-activity/invite')).slice(1).map(({ fields }) => fields)).toEqual([{ activity_id: sid, value: [{ user_id: '1012', money: '1' }] }])
  // The page is left without a tap, at a moment the test does not know, so the route is polled.
  await expect.poll(() => phone.route()).not.toBe('pages/subPack/index/invite/partner')

  const guest = await phone.second('13800000012')
  await guest.open('/pages/chat/index')
  await guest.top.getByRole('listitem').filter({ hasText: '周末江边慢跑' }).click()
  await guest.shows('pages/subPack/chat/chat')
  await guest.top.getByText('活动邀请').click()
  await guest.shows('pages/subPack/index/activityDetails')
})

test('who wants to be paid is visited, once', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/subPack/index/invite/partner?id=1&type_id=6')
  await button(phone, '筛选').click()
  await button(phone, '付费').click()
  await button(phone, '确定').click()
  const coach = phone.top.locator('.partner').filter({ hasText: '陈教练' })
  await coach.click()
  // A second tap before the page changes must not open the person's page twice: a single step back
  // has to reach the list again.
  await coach.click()
  await told(phone, '该搭子属于付费类型，需前往主页进行自主预约！即将进入主页')
  await phone.shows('pages/user/details')
  await button(phone, '返回').click()
  // Somebody who wants to be paid is not chosen by the tap, so the row must not offer to undo a
  // choice.
  await expect(coach).not.toContainText('取消')
})

test('partners in business read the offer, call, and are greeted by the assistant alone', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/subPack/util/cooperation/index')
  // The phone in window belongs to the page and is not the one this test holds; evaluate runs its
  // function over there.
  await phone.page.evaluate(() => window.phone.quiet = true)
  await button(phone, '电话联系').click()
  expect(await phone.page.evaluate(() => window.phone.opened)).toEqual(['tel:400-820-1688'])
  await button(phone, 'Zolvan小助手').click()
  await expect(phone.top.getByText(/我是Zolvan小助手/)).toBeVisible()

  // The account is not among those that this person knows: another conversation opens, and stays as it is.
  await phone.next(list('/home/business-cooperation', { img: '', content: '', tel: '1', text: '您好呀', system: { user_id: '999', name: '小助手', picture: '' } }))
  await phone.open('/pages/subPack/util/cooperation/index')
  await button(phone, 'Zolvan小助手').click()
  await phone.shows('pages/subPack/chat/chat')
  // The absence of a greeting would be confirmed at once, even if one were still to come, so the
  // page gets time to send it first.
  await phone.page.waitForTimeout(1200)
  await expect(phone.top.getByText('您好呀')).toHaveCount(0)
})
