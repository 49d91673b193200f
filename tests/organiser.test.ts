/*
 * Plays an organiser's work through the browser: one activity is published, paid for and at last
 * deleted while its guests look at it, another is changed in two different forms. Most steps go
 * through go(), which taps or fills what screen() finds on top; add(), addCover() and signUp()
 * string such steps together. A reply prepared with phone.next has to be in place before the tap
 * or page load that asks for it. In the first test three phones share one activity, so the order
 * of their steps matters.
 */
import type { Phone } from './app'
import { expect, test } from './app'
import { balance, idOf, payFrom } from './cashier'
import { backKey, file, fromAlbum, told } from './steps'

const form = '/pages/subPack/release/editActivity'
const details = '/pages/subPack/index/activityDetails'

/** The page, or what lies over it: a sheet, a wheel, a question. */
const screen = (phone: Phone) => phone.top.or(phone.page.getByRole('dialog')).filter({ visible: true }).last()

/** Buttons to tap, by how they begin, or a field with what is written into it. */
async function go(phone: Phone, ...steps: (string | [field: string, text: string])[]) {
  for (const step of steps) {
    // Vue keeps a class with "-active" on a popup while it enters or leaves. Until that is gone,
    // screen() could still pick the sheet that is leaving. The wait comes before a step, not after
    // the last one.
    await expect(phone.page.locator('.van-popup[class*="-active"], .overlay[class*="-active"]')).toHaveCount(0)
    // The step goes into the pattern unescaped, so a caller may end it with $ to ask for the whole
    // name. Where several buttons match, the last one in the page is tapped.
    if (typeof step === 'string')
      await screen(phone).getByRole('button', { name: new RegExp(`^${step}`) }).last().click()
    else
      await screen(phone).getByPlaceholder(step[0]).fill(step[1])
  }
}

async function add(phone: Phone, button: string) {
  await go(phone, button)
  await fromAlbum(phone, file())
}

async function addCover(phone: Phone) {
  await add(phone, '添加图片')
  await phone.shows('pages/util/cropper')
  await go(phone, '确定')
  await phone.shows('pages/subPack/release/editActivity')
}

/**
 * Fits only an activity that costs 25 yuan, since the price is part of the button's name. It
 * begins and ends on the details page, which the first test relies on when it returns to both
 * guests at the end.
 */
async function signUp(phone: Phone, id: string) {
  await phone.open(`${details}?id=${id}&code=1`)
  await go(phone, '￥25元/报名', '确定')
  await phone.shows('pages/subPack/index/activity/confirmOrder')
  await phone.top.getByRole('checkbox').click()
  await go(phone, '立即报名')
  await payFrom(phone, '25.00')
  await phone.shows('pages/subPack/user/recruit/allRecruit')
  await backKey(phone)
  await phone.shows('pages/subPack/index/activityDetails')
}

const applicant = (phone: Phone, name: string) => phone.top.getByRole('listitem').filter({ hasText: name })

test('somebody publishes an activity, accepts one with a bonus and refuses another, who is paid back', async ({ phone }) => {
  await phone.signIn()
  await phone.next({ path: '/lug-activity/operate', status: 500 })
  await phone.open(form)
  await go(phone, '一键发布')
  await told(phone, '请先选择活动类型')
  phone.errors.length = 0
  // Its kinds did not come with the form, and are asked for once more.
  await go(phone, '点击选择', '骑行', '确定')
  await addCover(phone)
  await go(phone, ['请输入活动标题', '江边夜骑'], ['请输入活动详情', '带上车灯'])
  // More than the form allows: 150 is written, and 100 is what it must show afterwards.
  await go(phone, '未填写', ['请输入参与人数', '150'], '确定')
  await expect(phone.top.getByRole('button', { name: '参与人数' })).toContainText('100人')
  // What was chosen stays, also when the sheet is left.
  await go(phone, '未选', '收取活动费', ['活动费', '25'], '取消')
  await go(phone, '时间', '确认', '至', '确认', '报名截止', '确认')
  // The third decimal is cut off, not rounded up: 12.345 has to turn up as ￥12.34 when the guest
  // is accepted.
  await go(phone, ['您出钱奖励', '12.345'])
  await go(phone, '一键发布')
  await told(phone, '请先选择奖励范围')
  // The answer is lost, and the look that follows it: what is written on belongs to the same activity.
  await phone.next({ path: '/lug-activity/operate', drop: true, done: true })
  await phone.next({ path: '/home/get-release', drop: true })
  await go(phone, '所有选中的人', '一键发布')
  await expect(screen(phone)).toContainText('网络异常，活动可能已经发布')
  await go(phone, '确定', ['请输入活动详情', '带上车灯和水'], '一键发布')
  phone.errors.length = 0
  await phone.shows('pages/index/index')
  await expect(phone.top).toContainText('江边夜骑')

  const id = await idOf(phone, '江边夜骑')
  // The path also serves other requests of the form, hence the last two alone. Code 1 followed by
  // code 2 shows that the second tap changed the activity that the lost answer had left behind,
  // instead of publishing another.
  expect((await phone.requests('/lug-activity/operate')).map(({ fields }) => [fields.code, fields.content]).slice(-2)).toEqual([['1', '带上车灯'], ['2', '带上车灯和水']])
  const [jie, coach] = [await phone.second(), await phone.second('13800000003')]
  // Taken before anybody signs up, so that a fee which is paid and given back adds up to nothing.
  const before = [await balance(phone), await balance(jie), await balance(coach)]
  await signUp(jie, id)
  await signUp(coach, id)

  await phone.open(`${details}?id=${id}&code=1`)
  await phone.next({ path: '/lug-activity/application-more', reply: { code: 2001, msg: '', data: '' } })
  await go(phone, '已报名（2）', '重新加载', '联系阿杰')
  await phone.shows('pages/subPack/chat/chat')
  await phone.page.goBack()

  // Both applicants have such a button, so it is looked for within the row; go() would take the
  // last one on the screen.
  await applicant(phone, '陈教练').getByRole('button', { name: '拒绝' }).click()
  await go(phone, '确定')
  await told(phone, '请先输入拒绝理由！')
  // It is done, though the answer is lost.
  await phone.next({ path: '/lug-activity/agree-or-refuse', drop: true, done: true })
  await go(phone, ['请输入拒绝理由', '人数已满'], '确定')
  await told(phone, '操作成功')
  await expect(phone.top.getByRole('dialog', { name: '拒绝理由' })).toBeHidden()
  await expect(applicant(phone, '陈教练')).toContainText('已拒绝')
  phone.errors.length = 0

  await applicant(phone, '阿杰').getByRole('button', { name: '同意' }).click()
  await expect(phone.top).toContainText('￥12.34（共计：￥12.34）')
  await go(phone, '立即支付')
  await phone.next({ path: '/pay/payment', drop: true, done: true })
  await payFrom(phone, '12.34')
  // The page that led here knows by now.
  await go(phone, '已选中（1/100）')
  phone.errors.length = 0
  await expect(applicant(phone, '阿杰')).toContainText('已同意')

  const after = [await balance(phone), await balance(jie), await balance(coach)]
  // Differences of decimal yuan are inexact, so they are rounded to whole cents. The organiser is
  // 12.34 poorer by the bonus (-1234), the accepted guest by the fee (-2500), and the refused one
  // has the 25 yuan back (0).
  expect(after.map((yuan, index) => Math.round((yuan - before[index]!) * 100))).toEqual([-1234, -2500, 0])

  // Their pages have been open all the time.
  await go(jie, '进入群聊')
  await jie.shows('pages/subPack/chat/chat')
  await expect(jie.top).toContainText('江边夜骑')

  // The $ keeps out names that go on, such as the organiser's 已报名（2）.
  await go(coach, '已报名$')
  await expect(coach.top.getByRole('button', { name: '￥25元/报名' })).toBeVisible()
  // Deleted behind the backs of both guests: one page learns of it by signing up again, the other
  // by going back to it.
  await phone.post('/circle/release', { code: '3', id, label: '1' })
  await go(coach, '￥25元/报名', '确定')
  await told(coach, '活动不存在或已删除')
  await backKey(jie)
  await expect(jie.top).toContainText('活动不存在或已删除')
})

test('an activity of a circle is edited in both forms and loses nothing', async ({ phone }) => {
  await phone.signIn()
  // Several covers with a video among them, two types and an open address: values that a form
  // could drop or flatten when it saves.
  await phone.post('/circle/release', { code: '1', label: '1', room_id: '201', title: '夜场双打', content: '来就打', cover: 'cover/shuttlecock.png,cover/badminton-racket.png,cover/badminton-hall.mp4', type_str: '双打,新手', channel: '2', frequency: '4', number: '2', sex: '0', payment_method: '4', money: '25', address: '待定', SignUrl: '' })
  const id = await idOf(phone, '夜场双打')
  // Asks the server at each call, so what comes back is what was saved and not what a form still
  // shows.
  const stored = async () => (await phone.get('/circle/release', { code: '0', circle_type: '', id })).details

  await phone.next({ path: '/lug-activity/operate', status: 500 })
  await phone.open(`${form}?id=${id}`)
  await go(phone, '重新加载')
  phone.errors.length = 0
  await expect(phone.top.getByRole('button', { name: /^图片\d$/ })).toHaveCount(3)
  await expect(phone.top.locator('[data-line="place"]')).toContainText('待定')
  await go(phone, '点击选择', '羽毛球', '确定', '时间', '确认', '至', '确认', '报名截止', '确认')
  // Refuses the upload of the next picture. Publishing has to stop at it until the picture is
  // removed.
  await phone.next({ path: '/public/dow', reply: { code: 2001, msg: '', data: '' } })
  await go(phone, '活动详情图')
  await add(phone, '活动详情图')
  await go(phone, '确定', '一键发布')
  await told(phone, '有文件上传失败，请点击重试或删除')
  await go(phone, '活动详情图', '删除图片1', '确定', '一键发布')
  await phone.shows('pages/index/index')
  const edited = await stored()
  expect(edited).toMatchObject({ title: '夜场双打', type_str: '双打,新手', channel: '2', money: '25', cover: ['cover/shuttlecock.png', 'cover/badminton-racket.png', 'cover/badminton-hall.mp4'] })

  await phone.open('/pages/chat/index')
  await phone.top.getByRole('listitem').filter({ hasText: '周三羽毛球夜场' }).first().click()
  await phone.shows('pages/subPack/chat/chat')
  await phone.top.getByLabel('聊天记录').getByRole('button', { name: '编辑' }).last().click()
  await go(phone, ['请输入标题', '夜场混双'], '发布')
  await told(phone, '修改成功')
  // The second form changes the title alone; cover and start time are compared with what the first
  // form had saved.
  const { details: own } = await phone.get('/lug-activity/operate', { code: '0', id })
  expect(own).toMatchObject({ title: '夜场混双', type: '1', cover: edited.cover, start_time: edited.start_time, deadline: '0', address: '待定' })
})
