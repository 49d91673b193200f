/*
 * Plays whole gift stories in the browser: giving to a friend or a group, claiming envelopes,
 * losing answers, buying coins and looking at past gifts. The helpers open the picker and fill it
 * in, while the tap on 赠送 stays with the tests, because that tap is what most of them vary. What
 * the screen shows is then held against the recorded requests, and where money matters against the
 * balance. Answers set with phone.next wait for a coming request to that path, so they must be set
 * before the tap that sends it.
 */
import type { Phone } from './app'
import { expect, test } from './app'
import { backKey, talkTo } from './steps'

const picker = (phone: Phone) => phone.top.getByRole('dialog', { name: '礼物' })
const openGifts = (phone: Phone) => phone.top.locator('.tools').getByRole('button', { name: '礼物' }).click()
/**
 * Refused gifts and those whose answer was dropped are listed too, so the length counts attempts,
 * not successes. Field values are strings.
 */
const sent = async (phone: Phone) => (await phone.requests('/live-chat/giving-gifts')).map(({ fields }) => fields)
/**
 * Asks for the balance afresh on each call, so a test reads it before and after giving and
 * compares the difference.
 */
const coins = async (phone: Phone) => Number((await phone.get('/live-chat/gift-list', {})).kv_currency)

/** Taps as fast as nobody can. */
function tapTwice(phone: Phone, name: string) {
  // Both clicks run in one call inside the page, with no round trip between them. A guard that
  // needs the test to wait, or the button to be redrawn first, would let the second click through.
  return phone.top.getByRole('button', { name, exact: true }).evaluate((button: HTMLElement) => {
    button.click()
    button.click()
  })
}

/**
 * Leaves the picker open with gift and number set, and sends nothing. Callers tap 赠送 themselves,
 * after queuing an answer or choosing a receiver.
 */
async function pick(phone: Phone, gift: string, num = '1') {
  await openGifts(phone)
  await picker(phone).getByRole('option', { name: gift }).click()
  await picker(phone).getByRole('textbox', { name: '数量' }).fill(num)
}

for (const os of ['android', 'ios'] as const) {
  test.describe(os, () => {
    test.use({ os })

    test('a gift arrives with its animation, once, and is thanked for', async ({ phone }) => {
      await phone.signIn()
      const friend = await phone.second()
      // Listening starts before the page opens, as the array is evaluated in order. The other way
      // round, the request could pass before anyone waits for it, and the gift might be sent to a
      // friend not yet connected.
      await Promise.all([friend.heard('/live-chat/bin-user'), friend.open('/pages/index/index')])
      await talkTo(phone, '阿杰')
      const before = await coins(phone)
      await pick(phone, '小红花', '3')
      await tapTwice(phone, '赠送')
      await expect(picker(phone)).toBeHidden()
      await expect(phone.top.getByText('小红花 X3')).toHaveCount(1)
      // Matching an array also compares its length, so a second request from the double tap would
      // fail here. In a chat between two the group_id is empty.
      expect(await sent(phone)).toMatchObject([{ id: '2', num: '3', receiver_id: '1002', group_id: '' }])
      // Three 小红花 at 10 coins make 30. Had both taps been paid for, the difference would be 60.
      expect(before - await coins(phone)).toBe(30)

      await friend.shows('pages/subPack/util/gift/showGift')
      await expect(friend.top.getByRole('heading', { name: '收到礼物小红花 X3' })).toBeVisible()
      // The back key must not leave the animation: the same route is expected after it. The way on
      // is 回复答谢, which leads to the chat.
      await backKey(friend)
      await friend.shows('pages/subPack/util/gift/showGift')
      await friend.top.getByRole('button', { name: '回复答谢' }).click()
      await friend.shows('pages/subPack/chat/chat')
      await friend.top.getByRole('button', { name: '立即回礼', exact: true }).click()
      await expect(picker(friend)).toBeVisible()
    })
  })
}

test('a gift in a group calls its receiver, unless it was refused', async ({ phone }) => {
  await phone.signIn()
  await talkTo(phone, '周末骑行小队')
  // Meant for the first tap on 赠送 below. The second tap finds no prepared answer left and goes
  // through as usual.
  await phone.next({ path: '/live-chat/giving-gifts', reply: { code: 2001, msg: '该礼物已下架', data: '' } })
  await pick(phone, '热咖啡')
  await picker(phone).getByText('选择送礼对象').click()
  await phone.top.getByRole('dialog', { name: '选择赠送对象' }).getByRole('button', { name: '大鹏' }).click()
  const give = picker(phone).getByRole('button', { name: '赠送', exact: true })
  await give.click()
  await expect(phone.page.getByText('该礼物已下架')).toBeVisible()
  // Looked at after the refusal is on screen, so the app has already dealt with the answer. A
  // message to the group at this point would announce a gift nobody got.
  expect(await phone.requests('/live-chat/group-chat')).toEqual([])
  await give.click()
  await expect(picker(phone)).toBeHidden()
  await expect(phone.top.getByText('@大鹏')).toBeVisible()
  // Two entries, the refused attempt and the repeated one. Both carry the same receiver, so the
  // choice of 大鹏 survives the refusal.
  expect(await sent(phone)).toMatchObject(Array.from({ length: 2 }).fill({ receiver_id: '1009', group_id: '301' }))
})

test('envelopes go to who comes first', async ({ phone }) => {
  test.slow()
  await phone.signIn()
  // Quick without a screen.
  const first = await phone.second('13800000002')
  // This one opens the chat and taps, while the other one claims by a bare request and needs no
  // page.
  const friend = await phone.second('13800000005')
  await talkTo(phone, '周末骑行小队')
  await talkTo(friend, '周末骑行小队')
  const claims = (phone: Phone) => phone.top.getByRole('dialog', { name: '领取详情' })

  await pick(phone, '热咖啡')
  const give = picker(phone).getByRole('button', { name: '赠送', exact: true })
  // Without a receiver the tap ends in a hint. That it sent nothing is proven further down, where
  // the list of sent gifts holds a single entry.
  await give.click()
  await expect(phone.page.getByText('请先选择送礼对象！')).toBeVisible()
  await picker(phone).getByText('选择送礼对象').click()
  await phone.top.getByRole('radio', { name: /随机赠送/ }).click()
  await give.click()
  await expect(picker(phone)).toBeHidden()
  // A random receiver goes out as receiver_id 0, together with the group's id.
  expect(await sent(phone)).toMatchObject([{ num: '1', receiver_id: '0', group_id: '301', status: '12' }])

  // The answer is lost, the gift is theirs.
  await phone.next({ path: '/live-chat/gift-receive', drop: true, done: true })
  await friend.top.getByText('立即领取').click()
  await expect(claims(friend).getByRole('listitem')).toHaveText(/雷子.*已领取/)
  await expect(claims(friend)).toContainText('1个礼物，已被领完')
  await backKey(friend)
  await expect(phone.top.getByText('0/1')).toBeVisible()
  await phone.top.getByText('领取详情').click()
  await expect(claims(phone).getByRole('listitem')).toHaveText(/雷子.*已领取/)
  await backKey(phone)

  await openGifts(phone)
  // Neither gift nor receiver is chosen again: the reopened picker still holds 热咖啡 and the random
  // choice from before.
  await give.click()
  await expect(friend.top.getByText('立即领取')).toBeVisible()
  // Takes the one gift after the friend already sees 立即领取 and before the friend taps it. The tap
  // then comes too late and must end in 已领完 instead of 已领取.
  await first.post('/live-chat/gift-receive', { id: '3', message_id: '', type: '1', sid: '301' })
  await friend.top.getByText('立即领取').click()
  await expect(claims(friend).getByRole('listitem')).toHaveText(/雷子.*已领完/)
  // Shortening the array empties it in place, so whoever else holds it also sees no errors from
  // the answer dropped on purpose.
  phone.errors.length = 0
})

test('a gift whose answer is lost is paid for once; one that never arrived can be given again', async ({ phone }) => {
  await phone.signIn()
  await talkTo(phone, '阿杰')
  const before = await coins(phone)
  await pick(phone, '小红花')
  // With done the server carries the request out, with drop its answer gets lost: the coins are
  // gone, yet the app hears nothing. It has to find out by itself, and show one bubble and no
  // failure.
  await phone.next({ path: '/live-chat/giving-gifts', done: true, drop: true })
  await picker(phone).getByRole('button', { name: '赠送', exact: true }).click()
  await expect(picker(phone)).toBeHidden()
  await expect(phone.top.locator('.bubble').getByText('小红花')).toHaveCount(1)
  await expect(phone.top.getByText('发送失败')).toHaveCount(0)
  expect(before - await coins(phone)).toBe(10)

  // Nobody can look either: the same is looked for before it goes out again, another one is not held up.
  await openGifts(phone)
  const give = picker(phone).getByRole('button', { name: '赠送', exact: true })
  await phone.next({ path: '/live-chat/giving-gifts', done: true, drop: true })
  // The chat record is where the app looks for a gift without an answer. With this request lost as
  // well it cannot know, and may say no more than 可能已经送出.
  await phone.next({ path: '/live-chat/chat-record', drop: true })
  await give.click()
  await expect(phone.page.getByText('礼物可能已经送出')).toBeVisible()
  await picker(phone).getByRole('option', { name: '热咖啡' }).click()
  await give.click()
  await expect(phone.top.locator('.bubble').getByText('热咖啡')).toHaveCount(1)
  // The same gift again while the earlier one is still unsettled. This time the record can be
  // read, so the app finds the gift there instead of sending it once more.
  await pick(phone, '小红花')
  await give.click()
  await expect(phone.page.getByText('刚才的礼物已经送出')).toBeVisible()
  await expect(phone.top.locator('.bubble').getByText('小红花')).toHaveCount(2)
  // In order: the first 小红花, the second with both answers lost, then 热咖啡. The last tap on 小红花 adds
  // no third 2.
  expect((await sent(phone)).map(({ id }) => id)).toEqual(['2', '2', '3'])

  await phone.next({ path: '/live-chat/giving-gifts', reply: { code: 2001, msg: '该礼物已下架', data: '' } })
  await openGifts(phone)
  await picker(phone).getByRole('button', { name: '赠送', exact: true }).click()
  await expect(phone.page.getByText('该礼物已下架')).toBeVisible()
  await picker(phone).getByRole('button', { name: '关闭' }).click()
  // A tap on the failed message opens the picker again and takes the mark away, so the old failure
  // does not stay beside a new attempt.
  await phone.top.getByText('发送失败，点击重新发送').click()
  await expect(picker(phone)).toBeVisible()
  await expect(phone.top.getByText('发送失败')).toHaveCount(0)
  phone.errors.length = 0
})

test('who has too few coins buys some and goes on giving', async ({ phone }) => {
  await phone.signIn()
  await talkTo(phone, '阿杰')
  // More than the field allows: 1234 is cut to 999. Emptied afterwards, the field counts as 1,
  // which is the num found in the request at the end.
  await pick(phone, '皇冠', '1234')
  await expect(picker(phone).getByRole('textbox', { name: '数量' })).toHaveValue('999')
  await picker(phone).getByRole('textbox', { name: '数量' }).fill('')
  await picker(phone).getByRole('button', { name: '赠送', exact: true }).click()
  await phone.top.getByText('立即充值').click()
  // Decides how the payment will end, so it has to be set before the last tap on 支付.
  await phone.page.evaluate(() => (window as any).phone.payment.answer = 'paid')
  await phone.top.getByRole('radio', { name: /500 ￥50/ }).click()
  await phone.top.getByRole('button', { name: /立即充值/ }).click()
  await phone.top.getByText('支付宝').click()
  await phone.top.getByRole('button', { name: /支付/ }).last().click()
  await expect(phone.top.getByText('充值成功，是否继续赠送 皇冠？')).toBeVisible()
  await phone.top.getByRole('button', { name: '继续赠送' }).click()
  await expect(picker(phone)).toBeHidden()
  // One entry means that the tap made with too few coins sent nothing, and that the gift went out
  // after 继续赠送.
  expect(await sent(phone)).toMatchObject([{ id: '15', num: '1' }])
})

test('a paid chat opens with its gift', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/chat/index')
  await phone.post('/live-chat/casual-chat', { receiver_id: '1012', message: '你好' })
  await phone.page.reload()
  await talkTo(phone, '莫莉')
  await phone.top.getByRole('textbox', { name: '消息' }).fill('在吗')
  await phone.top.getByRole('button', { name: '发送', exact: true }).click()
  await phone.page.getByText('立即赠送').click()
  await expect(picker(phone).getByRole('option', { name: '火箭' })).toBeDisabled()
  await picker(phone).getByRole('button', { name: '赠送', exact: true }).click()
  await expect(picker(phone)).toBeHidden()
  expect(await sent(phone)).toMatchObject([{ id: '2' }])
  // Taps before it counts, in every round, so a tap that comes too early is made up for by the
  // next. It has to meet exactly 2: with a third request it could not pass any more.
  await expect.poll(async () => {
    await phone.top.getByRole('button', { name: '发送', exact: true }).click()
    return (await phone.requests('/live-chat/casual-chat')).length
  }).toBe(2)
})

test('each envelope of coins shows and opens its own', async ({ phone }) => {
  await phone.signIn()
  await phone.open()
  const envelope = (sid: string, zv_money: string) => phone.push('1001', { type: 'GoldCoinsRedEnvelope', sid, zv_money })
  // Covers two openings, one for each sid. The third push repeats sid 8 and must add no page,
  // hence two pages for three pushes.
  await phone.next({ path: '/live-chat/gold-coins-red-envelope', times: 2, reply: { code: 200, msg: '', data: '' } })
  await envelope('7', '18')
  await envelope('8', '66')
  await envelope('8', '66')
  await expect(phone.page.locator('[data-route="pages/subPack/util/redEnvelope/index"]')).toHaveCount(2)
  // The later envelope lies on top, so 8 with 66 is opened before 7 with 18.
  for (const [sid, amount] of [['8', '66'], ['7', '18']]) {
    const cover = phone.top.getByRole('button', { name: '打开红包' })
    await expect(phone.top).toHaveAttribute('data-route', 'pages/subPack/util/redEnvelope/index')
    await cover.evaluate((cover: HTMLElement) => [1, 2, 3].forEach(() => cover.click()))
    await expect(phone.top.getByText(amount!, { exact: true })).toBeVisible()
    // Back must leave the opened envelope where it is. If it closed 8, the tap on 关闭 would close
    // 7, and the next round would find no envelope.
    await backKey(phone)
    expect((await phone.requests('/live-chat/gold-coins-red-envelope')).map(({ fields }) => fields.sid).at(-1)).toBe(sid)
    await phone.top.getByRole('button', { name: '关闭' }).click()
  }
  await phone.shows('pages/index/index')
  expect(await phone.requests('/live-chat/gold-coins-red-envelope')).toHaveLength(2)
})

test('past gifts are filtered by days up to today', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/subPack/user/gift/myGift')
  // The second page comes by itself.
  await expect(phone.top.getByText('为您送出了')).toHaveCount(12)
  await phone.top.getByRole('button', { name: '选择日期' }).click()
  // Days to come are disabled and blank cells hold no digit, so the last one left is today.
  const today = phone.top.locator('.van-calendar__day:not(.van-calendar__day--disabled)').filter({ hasText: /\d/ }).last()
  // One tap makes today both ends of the range: on the 7th the cell reads 7开始/结束.
  await expect(today).toHaveText(`${new Date().getDate()}开始/结束`)
  await phone.top.getByText('确认', { exact: true }).click()
  await expect(phone.top.getByText('还没有礼物')).toBeVisible()
  await phone.top.getByRole('tab', { name: '我送出的' }).click()
  const last = async () => (await phone.requests('/home/received-gifts')).at(-1)!.fields
  // Polled because the request follows the tap on the tab. The chosen day must go along to the
  // other tab, which begins again at page 1.
  await expect.poll(last).toMatchObject({ code: '2', page: '1', start_time: expect.stringMatching(/^\d{4}-\d\d-\d\d$/) })
  expect((await last()).end_time).toBe((await last()).start_time)
})
