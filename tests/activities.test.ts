/*
 * Plays what people do with activities: signing up with and without payment, talking, sharing,
 * reporting, and entering a contest. The tests look up an activity's id by its title, open its
 * details page and go on by tapping. Rules laid with `next` make the server lose, delay or fail
 * answers, so each has to be in place before the tap that sends the request. The app logs errors
 * when that happens, and the `phone` fixture ends by expecting an empty list, so tests empty
 * `errors` once the trouble is over.
 */
import type { Phone } from './app'
import { expect, test } from './app'
import { balance, idOf, payFrom } from './cashier'
import { backKey, confirmFiles, file, fromAlbum } from './steps'

const details = '/pages/subPack/index/activityDetails'

/**
 * The first tap on 立即报名 comes with the box unticked and must bring only the notice; the second one
 * submits. Nothing is awaited after it, so callers check for themselves which page follows.
 */
async function signUp(phone: Phone, button: string) {
  await phone.top.getByRole('button', { name: button }).click()
  await phone.page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await phone.shows('pages/subPack/index/activity/confirmOrder')
  await phone.top.getByRole('button', { name: '立即报名' }).click()
  await expect(phone.page.getByText('请先阅读并同意《参与活动事件处理规则》')).toBeVisible()
  await phone.top.getByRole('checkbox').click()
  await phone.top.getByRole('button', { name: '立即报名' }).click()
}

test('somebody signs up and pays once, though the answer is lost, is accepted and enters the group', async ({ phone }) => {
  await phone.signIn()
  const id = await idOf(phone, '环湖慢骑')
  const before = await balance(phone)
  await phone.open(`${details}?id=${id}&code=1`)
  await expect(phone.top).toContainText('断桥东侧停车场')
  await signUp(phone, '￥38元/报名')

  // The payment goes through but its answer is lost, so the app has to find out by itself that it
  // has paid.
  await phone.next({ path: '/pay/payment', drop: true, done: true })
  await payFrom(phone, '38.00')
  await phone.shows('pages/subPack/user/recruit/allRecruit')
  // Emptied in place: the fixture and any second phone hold this same array.
  phone.errors.length = 0
  // Paying twice would make the difference 76. The tolerance only absorbs rounding in the
  // subtraction of decimals.
  expect(before - await balance(phone)).toBeCloseTo(38, 5)

  await phone.top.getByRole('button', { name: '返回' }).click()
  await phone.shows('pages/subPack/index/activityDetails')
  await phone.top.getByRole('button', { name: '已报名', exact: true }).click()
  await expect(phone.page.getByText('您已参与本次活动')).toBeVisible()

  // The coach needs no open page: the application is found and answered by plain requests under
  // the coach's own login.
  const coach = await phone.second('13800000003')
  const { user_list } = await coach.get('/lug-activity/application-more', { id, code: '1' })
  const application = user_list.find(({ name }: { name: string }) => name === '小林').id
  await coach.post('/lug-activity/agree-or-refuse', { id: application, active_id: id, code: '4' })
  await phone.top.getByRole('button', { name: /已报名（/ }).click()
  await phone.shows('pages/subPack/index/morePartner')
  // Asks the server anew at each call. The count is taken with the applicants on top, so if it is
  // 3 there, it must be 4 after going back: neither no reload nor two would pass.
  const loads = async () => (await phone.requests('/lug-activity/details')).length
  const loaded = await loads()
  await backKey(phone)
  // The numbers are new after a look at the applicants.
  await phone.top.getByRole('button', { name: '进入群聊' }).click()
  expect(await loads()).toBe(loaded + 1)
  await phone.shows('pages/subPack/chat/chat')
  await expect(phone.top).toContainText('环湖慢骑 42 公里')
  await expect(phone.top.locator('.first-words img')).toHaveAttribute('src', /lakeside-cycling/)
})

test('what is free is signed up for at once; guests read all of it and are asked to sign in', async ({ phone }) => {
  // Only the second phone is signed in. The fixture's own phone stays a guest, for the latter half
  // of the test.
  const lin = await phone.second('13800000001')
  const id = await idOf(lin, '草坪音乐会')
  await lin.open(`${details}?id=${id}`)
  await lin.next({ path: '/lug-activity/application', drop: true, done: true })
  await signUp(lin, '免费报名')
  await lin.shows('pages/subPack/user/recruit/allRecruit')
  phone.errors.length = 0

  // One failed load leaves the guest with 重新加载, and the repeated request gets the real answer.
  await phone.next({ path: '/lug-activity/details', status: 500 })
  await phone.open(`${details}?id=${id}`)
  await phone.top.getByRole('button', { name: '重新加载' }).click()
  await expect(phone.top.getByRole('heading', { name: '评论列表' })).toBeVisible()
  phone.errors.length = 0
  // The names are matched from their start, as a label may go on with a number. Each question must
  // be gone before the next tap, or the old one would pass for the new.
  for (const name of ['免费报名', '举报', '评论', '分享']) {
    await phone.top.getByRole('button', { name: new RegExp(`^${name}`) }).click()
    const question = phone.page.getByText('您需要登录后才能操作')
    await expect(question).toBeVisible()
    await phone.page.getByRole('button', { name: '取消' }).click()
    await expect(question).toHaveCount(0)
    await phone.shows('pages/subPack/index/activityDetails')
  }
})

test('people talk about an activity, pass it on, and report it', async ({ phone }) => {
  await phone.signIn()
  const id = await idOf(phone, '环湖慢骑')
  await phone.open(`${details}?id=${id}`)
  // A locator is looked up at each use, so this one reads 2 now and 3 after the remark.
  const counter = phone.top.getByRole('button', { name: /^评论/ })
  await expect(counter).toHaveText('2')
  await counter.click()
  const remark = phone.top.getByRole('dialog', { name: '评论' })
  await remark.getByRole('textbox').fill('可以带狗吗？')
  // The remark is stored but its answer is lost, and so is the list that could show it. The app
  // can then only say that it may be published.
  await phone.next({ path: '/lug-activity/lug-activity-evaluate', drop: true, done: true })
  await phone.next({ path: '/lug-activity/details-comment-list', drop: true })
  await remark.getByRole('button', { name: '确认' }).click()
  await expect(phone.page.getByText('可能已经发布')).toBeVisible()
  // Confirming again must not publish a twin: one article, and a counter that rises from 2 to 3,
  // not 4.
  await remark.getByRole('button', { name: '确认' }).click()
  await expect(phone.top.locator('article', { hasText: '可以带狗吗？' })).toHaveCount(1)
  await expect(counter).toHaveText('3')
  phone.errors.length = 0

  await phone.top.getByRole('button', { name: '分享' }).click()
  const sheet = phone.page.getByRole('dialog', { name: '分享' })
  await sheet.getByText('分享至好友/群聊').click()
  await sheet.getByRole('checkbox', { name: '阿杰' }).first().click()
  await sheet.getByRole('button', { name: /确认/ }).click()
  // Polled, because the tap returns before the request has reached the server. Comparing the whole
  // list also catches a message sent twice or to somebody else.
  await expect.poll(async () => (await phone.requests('/live-chat/casual-chat')).map(({ fields }) => [fields.receiver_id, fields.status, JSON.parse(fields.bz).title])).toEqual([['1002', '7', '环湖慢骑 42 公里']])

  await phone.top.getByRole('button', { name: '举报' }).click()
  await phone.page.getByRole('textbox', { name: '举报理由' }).fill('虚假活动')
  await phone.page.getByRole('dialog', { name: '举报' }).getByRole('button', { name: '确认' }).click()
  await expect.poll(async () => (await phone.requests('/resource/report')).map(({ fields }) => [fields.id, fields.describe])).toEqual([[id, '虚假活动']])
})

test('a work goes to a contest, where others like it, discuss it and thank for it', async ({ phone }) => {
  await phone.signIn()
  const id = await idOf(phone, '夜跑手机摄影赛')
  await phone.open(`${details}?id=${id}`)
  await phone.top.getByRole('button', { name: '上传参赛作品' }).click()
  const sheet = phone.top.getByRole('dialog', { name: '上传参赛作品' })
  // With no file chosen, confirming only brings the request for a picture or video.
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(phone.page.getByText('请上传图片或视频')).toBeVisible()
  // Holds back the calls for both pictures by 2.5 seconds, so that the tap on 确定 below still meets
  // them in progress.
  await phone.next({ path: '/public/dow', times: 2, delay: 2500 })
  await sheet.getByRole('button', { name: '图片上传' }).click()
  await fromAlbum(phone, file('a.png'), file('b.png'))
  // The digit tells the chosen pictures, such as 图片1, from the button 图片上传.
  await expect(sheet.getByRole('button', { name: /^图片\d/ })).toHaveCount(2)
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(phone.page.getByText('图片解析中，请耐心等待')).toBeVisible()
  // The answer is lost; the work is there.
  await phone.next({ path: '/lug-activity/upload-compete-works', times: 1, drop: true, done: true })
  await confirmFiles(sheet)
  phone.errors.length = 0
  // An exact count, so a work entered twice after the lost answer would fail here.
  await expect(phone.top.locator('article')).toHaveCount(4)

  // Both phones talk to the same server, so the work just entered is there for the second person.
  const jie = await phone.second()
  await jie.open(`${details}?id=${id}`)
  const work = jie.top.locator('article', { hasText: '小林' })
  await work.getByRole('button', { name: '喜欢' }).click()
  await expect(work.getByRole('button', { name: '喜欢' })).toHaveText('1')
  await work.getByRole('button', { name: '评论' }).click()
  const thread = jie.top.getByRole('dialog', { name: '评论列表' })
  await thread.getByRole('textbox').fill('这张好看')
  await thread.getByRole('button', { name: '发送' }).click()
  await expect(thread).toContainText('这张好看')
  await jie.page.keyboard.press('Escape')
  await thread.getByRole('button', { name: '关闭' }).click()
  await expect(work.getByRole('button', { name: '评论' })).toHaveText('1')
  await work.getByRole('button', { name: '送礼物' }).click()
  await jie.shows('pages/subPack/chat/chat')
  // It is enough that the gift can be given; the test ends without giving it.
  await jie.page.getByRole('button', { name: '赠送' }).waitFor()
})
