/*
 * Follows money and points through the pages: tasks published, taken, judged and paid, points
 * exchanged, inviters bound, and the pages that lead there. Tasks are set up by requests and then
 * worked on through the pages of several phones, so one phone's decision has to show on another.
 * In several places the answer is thrown away after the server has done the work, and the page
 * must still find out what happened. Balances are read before and after to check the sums.
 */
import type { Phone } from './app'
import { expect, test } from './app'
import { barriers } from './barriers'
import { balance, idOf } from './cashier'
import { backKey, button, file, fromAlbum, told } from './steps'

/**
 * Looks through the whole document, not just the top page, and takes the last match, so a
 * confirmation that comes after a page button of the same name is the one tapped.
 */
const ours = (phone: Phone, name: string) => phone.page.getByRole('button', { name, exact: true }).last()
/**
 * The server carries the request out but its answer never arrives, so the page has to learn the
 * result in another way.
 */
const lost = (phone: Phone, path: string) => phone.next({ path, drop: true, done: true })

/** Somebody publishes a task in the badminton circle and pays for it. Gives its page. */
async function publishTask(phone: Phone, txt: string, reward: string, limit: string) {
  // The whole reward is paid in advance: 3.35 for each of 2 takers makes 6.7.
  const money = String(Number(reward) * Number(limit))
  // The order is fixed: release gives the sid that the payment names and the mess_param that
  // release-mess passes on.
  const { sid, mess_param } = await phone.post('/circle/release', { 'code': '1', 'label': '14', 'room_id': '201', 'title': '', 'content': '', 'file': 'cover/picnic.png', 'SignUrl': '', money, 'taskTemplate[0][id]': 'task_0', 'taskTemplate[0][txt]': txt, 'taskTemplate[0][gold_coins]': reward, 'taskTemplate[0][upper_limit]': limit })
  await phone.post('/pay/payment', { WIDtotal_amount: money, s_id: sid, purpose: '17', pay_code: '0', pwd: '123456', app: '1' })
  await phone.post('/circle/release-mess', { mess_param, SignUrl: '' })
  return `/pages/subPack/chat/room/makeOrder?id=${sid}&code=14`
}

async function choosePicture(phone: Phone) {
  await button(phone, '图片上传').click()
  await fromAlbum(phone, file())
}

test('a task is taken, shown, refused, shown again, passed and paid; what is left of it goes back', async ({ phone: lin }) => {
  await lin.signIn()
  const jie = await lin.second()
  const had = { lin: await balance(lin), jie: await balance(jie) }
  // A second task in hand lets the test check below that a picture chosen for one task does not
  // turn up in the sheet of the other.
  await jie.post('/release-custom/collecting-tasks', { 'sid': await idOf(jie, '拍一张夜场合影'), 'subscript[0]': '0', 'template_id[0]': '0' })
  const page = await publishTask(lin, '拍一张合影', '3.35', '2')

  await jie.open(page)
  await button(jie, '领取任务').click()
  await jie.top.getByRole('button', { name: /拍一张合影/ }).click()
  await button(jie, '确认').click()
  await told(jie, '领取成功')
  await button(jie, '我的-我的任务').click()
  await jie.shows('pages/subPack/benefits/index')
  // 拍一张夜场合影 does not contain 拍一张合影, so the other task is not matched. Locators look again at each
  // use and so stay good when the list is redrawn.
  const taken = jie.top.locator('.task', { hasText: '拍一张合影' })
  const upload = taken.getByRole('button', { name: '上传结果' })
  await upload.click()
  await button(jie, '确定').click()
  await told(jie, '请上传图片或视频')
  // Nothing leaves while a file is missing, and nothing of one task goes out with another.
  await jie.next({ path: '/public/dow', delay: 2500 })
  await choosePicture(jie)
  await button(jie, '确定').click()
  await told(jie, '图片解析中，请耐心等待')
  await button(jie, '取消').click()
  await expect(jie.top.getByRole('dialog')).toBeHidden()
  await jie.top.locator('.task', { hasText: '拍一张夜场合影' }).getByRole('button', { name: '上传结果' }).click()
  await expect(button(jie, '图片上传')).toBeVisible()
  await expect(button(jie, '图片1')).toHaveCount(0)
  await button(jie, '取消').click()
  await expect(jie.top.getByRole('dialog')).toBeHidden()
  await upload.click()
  // The picture chosen before the sheet was closed belongs to this task and must be back. The veil
  // has to go before 确定 is pressed, which was turned away while the upload ran.
  await expect(button(jie, '图片1')).toBeVisible()
  await expect(jie.top.locator('.veil')).toHaveCount(0)
  await lost(jie, '/release-custom/upload-results')
  await button(jie, '确定').click()
  await expect(taken).toContainText('等待确认')
  await expect(upload).toBeHidden()

  await lin.open('/pages/subPack/benefits/index')
  await lin.top.getByRole('tab', { name: '我发布的' }).click()
  const offered = lin.top.locator('.task', { hasText: '拍一张合影' })
  await offered.getByRole('button', { name: '不通过' }).click()
  await button(lin, '确认').click()
  await told(lin, '请输入原因')
  await lin.top.getByRole('textbox', { name: '不通过原因' }).fill('人没到齐')
  await button(lin, '确认').click()
  await expect(offered).toContainText('原因：人没到齐')
  // Only who has taken it has something to show.
  await expect(button(lin, '上传结果')).toHaveCount(0)

  // The refusal was made on the other phone, and is looked for only after leaving this tab and
  // coming back.
  await jie.top.getByRole('tab', { name: '我发布的' }).click()
  await jie.top.getByRole('tab', { name: '我承接的' }).click()
  await expect(taken).toContainText('原因：人没到齐')
  await upload.click()
  // A refused result does not keep its picture, so a new one has to be chosen before sending
  // again.
  await expect(button(jie, '图片1')).toBeHidden()
  await choosePicture(jie)
  await expect(jie.top.locator('.veil')).toHaveCount(0)
  await button(jie, '确定').click()
  await expect(taken).toContainText('等待确认')

  await lin.top.getByRole('tab', { name: '我承接的' }).click()
  await lin.top.getByRole('tab', { name: '我发布的' }).click()
  await lost(lin, '/release-custom/task-pass')
  // exact keeps 不通过 from matching as well.
  await offered.getByRole('button', { name: '通过', exact: true }).click()
  await told(lin, '是否确认通过？通过后对方将会获得相应奖励')
  await ours(lin, '确定').click()
  await expect(offered).toContainText('当前已支付奖励3.35元')
  await expect(offered).toContainText('已通过')
  // One reward of 3.35 has reached jie, while lin is still 6.7 down, since both places were paid
  // for in advance.
  expect(await balance(jie)).toBeCloseTo(had.jie + 3.35, 5)
  expect(await balance(lin)).toBeCloseTo(had.lin - 6.7, 5)

  await offered.getByRole('heading', { name: '拍一张合影' }).click()
  await lin.shows('pages/subPack/chat/room/makeOrder')
  await button(lin, '删除').click()
  await ours(lin, '确定').click()
  await lin.shows('pages/subPack/benefits/index')
  await expect(offered).toHaveCount(0)
  // Deleting gives back the place nobody took: 6.7 - 3.35 leaves lin 3.35 down.
  expect(await balance(lin)).toBeCloseTo(had.lin - 3.35, 5)

  await jie.top.getByRole('tab', { name: '我发布的' }).click()
  await jie.top.getByRole('tab', { name: '我承接的' }).click()
  await taken.getByRole('button', { name: '查看奖励' }).click()
  await jie.shows('pages/subPack/user/wallet/detailed')
  await expect(jie.top).toContainText('任务奖励')
  lin.errors.length = 0
})

test('a task that ends while somebody uploads takes its sheet along; what another phone has decided stays decided', async ({ phone: lin }) => {
  await lin.signIn()
  const [jie, other] = [await lin.second(), await lin.second('13800000001')]
  // The task's id is cut out of the page path: one that ends in id=57&code=14 gives 57.
  await jie.post('/release-custom/collecting-tasks', { 'sid': (await publishTask(lin, '拍落叶', '1', '2')).match(/id=(\d+)/)![1]!, 'subscript[0]': '0', 'template_id[0]': '0' })
  for (const phone of [jie, lin, other])
    await phone.open('/pages/subPack/benefits/index')
  const task = (phone: Phone) => phone.top.locator('.task', { hasText: '拍落叶' })
  await task(jie).getByRole('button', { name: '上传结果' }).click()
  await choosePicture(jie)
  await expect(jie.top.locator('.veil')).toHaveCount(0)

  for (const phone of [lin, other])
    await phone.top.getByRole('tab', { name: '我发布的' }).click()
  // Checks nothing itself, because its two callers expect different outcomes.
  const refuse = async (phone: Phone, reason: string) => {
    await phone.top.getByRole('button', { name: '不通过' }).click()
    await phone.top.getByRole('textbox', { name: '不通过原因' }).fill(reason)
    await button(phone, '确认').click()
  }
  // The other phone must still offer the decision before the first one makes it; otherwise the
  // late refusal below could not be tried.
  await expect(other.top.getByRole('button', { name: '不通过' })).toBeVisible()
  await refuse(lin, '少数了三个人')
  await expect(lin.top).toContainText('原因：少数了三个人')
  await refuse(other, '看不清')
  await told(other, '该结果已处理')
  await expect(other.top).toContainText('原因：少数了三个人')

  await task(lin).getByRole('heading').click()
  await button(lin, '删除').click()
  await ours(lin, '确定').click()
  await expect(task(lin)).toHaveCount(0)
  // The sheet has stood open since before the deletion, with its picture ready, so this sends a
  // result for a task that is gone.
  await button(jie, '确定').click()
  await told(jie, '该任务已结束')
  await expect(jie.top.getByRole('dialog')).toBeHidden()
  await expect(task(jie)).toHaveCount(0)
  lin.errors.length = 0
})

test('home leads to the tasks until they have been seen; a list that fails says so', async ({ phone }) => {
  await phone.signIn()
  await phone.open()
  // Queued after home has opened, so the failure meets a request made from then on. It is a code
  // in the body rather than an HTTP status, so the page has to look inside the reply.
  await phone.next({ path: '/release-custom/my-tasks-list', reply: { code: 2001, msg: '', data: '' } })
  await button(phone, '有奖任务').click()
  await phone.top.getByRole('button', { name: '重新加载' }).click()
  await expect(phone.top).toContainText('再热情一点')
  expect(await barriers(phone)).toEqual([])
  await button(phone, '返回').click()
  await phone.shows('pages/index/index')
  await expect(button(phone, '有奖任务')).toHaveCount(0)
})

test('points become coins and money, once for each yes; the wallet knows', async ({ phone }) => {
  // What has yet to come is taller than a small phone.
  await phone.page.setViewportSize({ width: 320, height: 568 })
  await phone.signIn()
  await phone.open('/pages/subPack/user/wallet/index')
  await phone.top.getByRole('button', { name: '积分' }).click()
  await phone.shows('pages/subPack/user/wallet/integral')
  const choose = (name: string) => phone.top.getByRole('button', { name }).click()
  // The balance can be worked out from the checks below: 140 left after spending 100 means 240 at
  // the start, too few for 480. The 80 for coins then leave 60.
  await choose('5元，480积分')
  await button(phone, '提现').click()
  await told(phone, '您的积分不足，无法提现！')
  await choose('1元，100积分')
  await button(phone, '提现').click()
  await phone.top.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await told(phone, '请填写支付宝账号！')
  await phone.top.getByRole('textbox', { name: '支付宝账号' }).fill('lin@example.com')
  await phone.top.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await told(phone, '兑换金额：1元，消耗100积分')
  // No answer comes: the points tell that it worked.
  await lost(phone, '/home/points-redemption')
  await button(phone, '确认').click()
  await told(phone, '操作成功！')
  await expect(phone.top).toContainText('积分余额140')
  // The single request shows that the page did not ask for the exchange again when no answer came,
  // which could have cost another 100 points.
  expect(await phone.requests('/home/points-redemption')).toHaveLength(1)

  // What was chosen in one list names nothing in the other.
  await phone.top.getByRole('tab', { name: '兑换金币' }).click()
  await expect(button(phone, '兑换')).toBeDisabled()
  await choose('10金币，80积分')
  expect(await barriers(phone)).toEqual([])
  await button(phone, '兑换').click()
  await button(phone, '确认').click()
  await expect(phone.top).toContainText('积分余额60')
  await button(phone, '返回').click()
  await phone.shows('pages/subPack/user/wallet/index')
  await expect(phone.top.getByRole('button', { name: '积分' }).locator('xpath=..')).toContainText('60')
  phone.errors.length = 0
})

test('somebody asks for an inviter, who agrees in a message; the poster is saved', async ({ phone: lin }) => {
  await lin.signIn()
  const chen = await lin.second('13800000003')
  await chen.open('/pages/chat/index')
  await lin.next({ path: '/home/my-invitation-code', status: 500 })
  await lin.open('/pages/subPack/user/invite/index')
  await button(lin, '重新加载').click()
  await button(lin, '保存相册').click()
  await told(lin, '保存成功！')
  expect(await lin.page.evaluate(() => window.phone.album)).toEqual([expect.stringContaining('poster/invite/')])
  expect(await barriers(lin)).toEqual([])

  await lin.top.getByRole('tab', { name: '绑定关系' }).click()
  const { zv_number } = await chen.get('/home/user-info', {})
  await lin.top.getByRole('searchbox').fill(zv_number)
  await button(lin, '搜索').click()
  await button(lin, '绑定关系').click()
  await told(lin, '您是否确认绑定该用户?')
  await ours(lin, '确定').click()
  await told(lin, '已申请，请等待对方同意')
  await ours(lin, '确定').click()

  await chen.top.getByRole('listitem').filter({ hasText: 'Zolvan客服' }).click()
  await chen.top.getByRole('button', { name: '同意' }).last().click()
  await told(chen, '绑定成功')
  await lin.top.getByRole('tab', { name: '推广码' }).click()
  await lin.top.getByRole('tab', { name: '绑定关系' }).click()
  await expect(lin.top).toContainText('邀请了您注册Zolvan')
  await expect(lin.top.getByRole('searchbox')).toHaveCount(0)

  await lin.top.getByRole('tab', { name: '我邀请的用户' }).click()
  // Searching narrows the list to one person, so the button for ending the tie can be tapped
  // without saying whose it is.
  await lin.top.getByRole('searchbox').fill('阿杰')
  await button(lin, '搜索').click()
  await expect(button(lin, '解除关系')).toHaveCount(1)
  await button(lin, '解除关系').click()
  await ours(lin, '确定').click()
  await told(lin, '已申请解除绑定，请等待对方同意，若对方超过7个工作日未操作将自动解除')
  lin.errors.length = 0
})

test('lists of people and dividends belong to what was asked for last', async ({ phone }) => {
  await phone.signIn()
  const people = Array.from({ length: 30 }, (_, index) => ({ user_id: `${index + 1}`, name: `球友${index + 1}`, picture: '', creation_time: '2026-01-01', relationship: '0' }))
  await phone.next({ path: '/agent-home/subordinate-list', reply: { code: 200, msg: '', data: { count: 2, list: people } } })
  await phone.open('/pages/subPack/user/invite/index?code=2')
  // Typed but not searched: the scroll below must still fetch page 2 with the empty search that
  // page 1 had, or two different lists would be mixed.
  await phone.top.getByRole('searchbox').fill('阿')
  await phone.top.getByText('球友30').scrollIntoViewIfNeeded()
  await expect(phone.top).toContainText('没有更多了')
  expect((await phone.requests('/agent-home/subordinate-list')).map(({ fields }) => [fields.page, fields.search])).toEqual([['1', ''], ['2', '']])

  await phone.next({ path: '/home/my-invitation-code', delay: 4000 })
  // Listening starts before the page opens, so the answer cannot be missed; it is awaited only
  // after a range has been chosen.
  const answer = phone.heard('/home/my-invitation-code')
  await phone.open('/pages/subPack/user/invite/index?subsectionCode=5')
  await button(phone, '选择日期').click()
  const today = phone.top.locator('.van-calendar__day:not(.van-calendar__day--disabled)').last()
  await today.click()
  await today.click()
  await phone.top.locator('.van-calendar__confirm').click()
  await expect(phone.top).toContainText('￥0.00分红金额')
  // The late answer was asked for before the range was chosen. The sum is checked before and after
  // it arrives, to show that it does not overwrite the newer one.
  await answer
  await expect(phone.top).toContainText('￥0.00分红金额')
})

test('every button of the picture that shows how to earn leads where it says', async ({ phone }) => {
  await phone.signIn()
  await phone.next({ path: '/home/get-img', status: 500 })
  const ways: [name: string, page: string, words: string][] = [
    ['赚钱方式1', 'pages/subPack/chat/room/makeOrder', '周六晨跑，跟拍一小时'],
    ['赚钱方式6', 'pages/subPack/chat/room/makeOrder', '周末帮忙遛狗'],
    ['联系客服', 'pages/subPack/chat/chat', 'Zolvan客服'],
    ['报名成为圈主', 'pages/subPack/user/circle/circleLeaderEnroll', '年龄'],
  ]
  await phone.open('/pages/subPack/user/makeMoney/makeMoney')
  await button(phone, '重新加载').click()
  await expect(button(phone, '赚钱方式2')).toBeVisible()
  expect(await barriers(phone)).toEqual([])
  for (const [name, page, words] of ways) {
    // Each way starts from a freshly opened page, and the back key must return to it, so one way
    // cannot depend on where the last one ended.
    await phone.open('/pages/subPack/user/makeMoney/makeMoney')
    await button(phone, name).click()
    await phone.shows(page)
    await expect(phone.top).toContainText(words)
    await backKey(phone)
    await phone.shows('pages/subPack/user/makeMoney/makeMoney')
  }
  phone.errors.length = 0
})
