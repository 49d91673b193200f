/*
 * Follows people who already offer something: a coach with lessons and courses, a broker with a
 * team, and a venue with equipment. Most actions are taken on one phone and checked on the card
 * they change, on a second phone or directly at the server. Several answers are dropped after the
 * server has done its work, and the page must then show the true state without repeating the
 * change. Where such failures are provoked, the collected errors are emptied at the end of the
 * test.
 */
import type { Phone } from './app'
import { expect, test } from './app'
import { barriers } from './barriers'
import { balance, payFrom } from './cashier'
import { button, file, fromAlbum, told } from './steps'

const user = '/pages/subPack/user'
/**
 * Matches any record that contains the text, so the text has to be particular enough to leave one
 * card wherever a single one is needed.
 */
const card = (phone: Phone, text: string) => phone.top.locator('.record', { hasText: text })
/**
 * Looks for the button inside the dialog with this question, then waits until the dialog is gone
 * so that it cannot cover the next tap.
 */
async function agree(phone: Phone, question: string) {
  const dialog = phone.page.getByRole('dialog').filter({ hasText: question })
  await dialog.getByRole('button', { name: '确定' }).click()
  await expect(dialog).toBeHidden()
}

/**
 * The tap is passed as a function because each caller opens the album from a different button, and
 * it has to happen before a file can be chosen.
 */
async function upload(phone: Phone, tap: () => Promise<unknown>) {
  await tap()
  await fromAlbum(phone, file())
}

test('a coach begins and ends a lesson; the broker gets a share', async ({ phone }) => {
  await phone.signIn('13800000003')
  const han = await phone.second('13800000013')
  // Taken before anything happens, since the test compares differences and does not depend on what
  // the accounts hold at the start.
  const before = [await balance(phone), await balance(han)] as const
  await phone.open(`${user}/student/index`)
  const lesson = card(phone, '佳佳')
  await expect(lesson).toContainText('联系电话：13800000008')
  expect(await barriers(phone)).toEqual([])
  // The lesson begins, the answer is lost.
  await phone.next({ path: '/coach-home/confirm-order-start', drop: true, done: true })
  await lesson.getByRole('button', { name: '确认订单开始' }).click()
  await agree(phone, '是否确认开始完成此订单？')
  // The card moves on although the answer was lost, so the page has to fetch the state of the
  // order afresh.
  await expect(lesson).toContainText('进行中')
  await phone.next({ path: '/coach-home/confirm-order', reply: { code: 2001, msg: '请稍后再试', data: '' } })
  await lesson.getByRole('button', { name: '确认订单完成' }).click()
  await agree(phone, '是否确认此订单已完成？')
  await told(phone, '请稍后再试')
  // The refusal must leave the order open and its button usable, or this second try could not
  // succeed.
  await lesson.getByRole('button', { name: '确认订单完成' }).click()
  await agree(phone, '是否确认此订单已完成？')
  await expect(lesson).toContainText('已完成')
  await expect(lesson.getByRole('button')).toHaveCount(0)
  // The two amounts add up to 120.00, of which the broker gets a tenth. They are rounded to two
  // decimals because subtracting floating-point balances can leave a tiny remainder.
  expect([await balance(phone) - before[0], await balance(han) - before[1]].map(yuan => yuan.toFixed(2))).toEqual(['108.00', '12.00'])

  await han.open(`${user}/team/index?type=broker`)
  await card(han, '陈教练').getByRole('button', { name: '查看订单流水' }).click()
  await expect(card(han, '是否分成：是').first()).toContainText('实际分成金额：￥12.00')
  phone.errors.length = 0
})

test('a broker invites a coach, who alone can answer', async ({ phone }) => {
  await phone.signIn('13800000013')
  await phone.open(`${user}/team/index?type=broker`)
  await expect(card(phone, '陈教练')).toBeVisible()
  expect(await barriers(phone)).toEqual([])
  await button(phone, '添加教练').click()
  await button(phone, '绑定').click()
  await told(phone, '请先选择教练！')
  const search = phone.top.getByPlaceholder('输入教练账号进行添加')
  await search.fill('陈教练')
  await search.press('Enter')
  // A coach who is bound elsewhere is still found, but cannot be ticked.
  await expect(phone.top.getByRole('checkbox', { name: /该教练已被其他账号绑定/ })).toBeDisabled()
  await search.fill('13800000009')
  await search.press('Enter')
  await phone.top.getByRole('checkbox', { name: /大鹏/ }).click()
  expect(await barriers(phone)).toEqual([])
  await phone.next({ path: '/agent-home/team-add-coach', drop: true, done: true })
  await button(phone, '绑定').click()
  await phone.shows('pages/subPack/user/team/index')
  // The invitation was stored and its answer lost. A second request would mean that the app had
  // simply tried again.
  expect(await phone.requests('/agent-home/team-add-coach')).toHaveLength(1)
  phone.errors.length = 0
  await phone.top.getByPlaceholder('输入教练姓名进行搜索').fill('大鹏')
  await phone.top.getByPlaceholder('输入教练姓名进行搜索').press('Enter')
  await expect(card(phone, '大鹏')).toContainText('等待教练同意')
  // The broker sees the pending invitation without a button to accept it; that button appears on
  // the coach's phone below.
  await expect(phone.top.getByRole('button', { name: '同意' })).toHaveCount(0)

  const peng = await phone.second('13800000009')
  await peng.open(`${user}/team/index?type=coach`)
  await button(peng, '同意').click()
  await agree(peng, '是否确认加入该团队？')
  await expect(button(peng, '同意')).toHaveCount(0)
  await expect(card(peng, '韩队')).toContainText(/已同意.*每单抽成：10%/)
})

test('a venue adds a table for two periods, which can be booked; undo brings everything back', async ({ phone }) => {
  await phone.signIn('13800000007')
  await phone.next({ path: '/home/equipment-list', status: 500 })
  await phone.open(`${user}/venue/manage`)
  await expect(button(phone, '重新加载')).toBeVisible()
  // With the list unknown, nothing may be added to it, so the button has to wait for a successful
  // reload.
  await expect(button(phone, '新增设备')).toHaveCount(0)
  await button(phone, '重新加载').click()

  await button(phone, '编辑').click()
  const cover = phone.top.locator('[data-line="cover"] img').first()
  const old = await cover.getAttribute('src')
  await phone.top.getByLabel('设备名称').first().fill('一号场')
  await upload(phone, () => phone.top.getByRole('button', { name: '设备封面图' }).first().click())
  // Waits for the new picture to appear. Without this the check after the undo could pass although
  // the picture had not changed at all.
  await expect(cover).not.toHaveAttribute('src', old!)
  await button(phone, '撤销').click()
  await expect(card(phone, '羽毛球场').locator('img')).toHaveAttribute('src', old!)

  await button(phone, '新增设备').click()
  await button(phone, '保存').click()
  // Items are counted over the whole list: two exist already, so the empty one is the third.
  await told(phone, '请先完善第3项的设备名称')
  expect(await barriers(phone)).toEqual([])
  await phone.top.getByLabel('设备名称').fill('台球桌')
  await upload(phone, () => phone.top.getByRole('button', { name: '设备封面图' }).click())
  await phone.top.getByLabel('详情介绍').fill('新台，球杆免费')
  // Typed key by key, because the field corrects itself while it is written in: '20.505' stops at
  // '20.50', cut and not rounded.
  await phone.top.getByLabel('单价').pressSequentially('20.505')
  await expect(phone.top.getByLabel('单价')).toHaveValue('20.50')
  await phone.top.getByLabel('数量').fill('2')
  await button(phone, '可预约时间').click()
  const sheet = phone.page.getByRole('dialog', { name: '可预约时间' })
  // These taps take hours away: 14 is not among them and is still on the card afterwards. '09' is
  // a string because the number 9 would give '9:00-', which is also part of '19:00-'.
  for (const hour of ['09', 10, 11, 12, 13, 15, 16, 17, 18, 19, 21])
    await sheet.getByRole('button', { name: `${hour}:00-` }).click()
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(sheet).toBeHidden()
  // It is stored, the answer is lost.
  await phone.next({ path: '/home/equipment-operate', drop: true, done: true })
  await button(phone, '保存').click()
  await expect(card(phone, '台球桌')).toContainText('14:00-15:00 (+2)')
  // Asks the server itself. Three entries mean that the table was stored once, even though the
  // answer to saving it was lost.
  const { list } = await phone.get('/home/equipment-list', {})
  expect(list).toHaveLength(3)

  const lin = await phone.second('13800000001')
  await lin.open(`/pages/subPack/venue/reservation?type=venue&id=1007&equipment=${list[2].id}`)
  // The days of the next month lie ahead whenever the test is run, so none of them can be past.
  await button(lin, '下个月').click()
  await lin.top.getByRole('button', { name: /^周二/ }).nth(1).click()
  const hours = lin.top.getByRole('group').getByRole('button', { name: /\d+:00 - / })
  await expect(hours).toHaveCount(2)
  await hours.first().click()
  // Raises the quantity to two, which the venue later reads as '× 2' on the order.
  await lin.top.getByRole('button', { name: '增加' }).click()
  await button(lin, '去结算').click()
  await button(lin, '提交订单').click()
  await payFrom(lin, '82.00')
  await lin.shows('pages/subPack/order/orderService')

  await phone.open(`${user}/venue/customer`)
  await expect(card(phone, '台球桌')).toContainText(/14:00-15:00 × 2/)
  await card(phone, '台球桌').getByRole('button', { name: '确认' }).click()
  await agree(phone, '是否确认开始此订单？')
  await expect(card(phone, '台球桌')).toContainText('进行中')
  await expect(card(phone, '台球桌').getByRole('button')).toHaveCount(0)
  expect(await barriers(phone)).toEqual([])
  await button(phone, '返回').click()

  // The first tap on this button starts the selection, and the second one, after ticking, asks for
  // the deletion.
  await button(phone, '删除').click()
  await phone.top.getByRole('checkbox', { name: '羽毛球场' }).click()
  await button(phone, '删除').click()
  await agree(phone, '是否删除该数据，删除后将无法恢复！')
  // Equipment with an open booking is kept, and the message names the piece that stands in the
  // way.
  await told(phone, '羽毛球场还有未完成的预约，暂时不能删除')
  phone.errors.length = 0
})

test('a coach tells what they are good at and when they teach', async ({ phone }) => {
  await phone.signIn('13800000003')
  await phone.open(`${user}/goodAt/index`)
  await button(phone, '周教学时间').click()
  await phone.page.getByRole('button', { name: '周天' }).click()
  await phone.page.getByRole('button', { name: '确认' }).click()
  // Sunday is the one day tapped here; the other three were chosen before and must survive the
  // change.
  await expect(phone.top.locator('[data-line="days"]')).toContainText('周二、周四、周六、周天')

  await button(phone, '新增').click()
  await button(phone, '保存').click()
  await told(phone, '请先完善第2项的擅长名称')
  expect(await barriers(phone)).toEqual([])
  const wheel = phone.page.getByRole('dialog', { name: '擅长名称' })
  await button(phone, '擅长名称').last().click()
  // Confirming without turning the wheel picks a speciality the coach already has, which is
  // refused. Turning to another one is needed to go on.
  await wheel.getByRole('button', { name: '确认' }).click()
  await told(phone, '该擅长标签已存在，请重新选择！')
  await button(phone, '擅长名称').last().click()
  await wheel.getByText('步伐').click()
  await wheel.getByRole('button', { name: '确认' }).click()
  await phone.top.getByLabel('擅长介绍').last().fill('从米字步开始')
  await button(phone, '删除第1项').click()
  await button(phone, '保存').click()
  await phone.shows('pages/user/user')
  // The new course and the removal of the old one go out together in one request. It is also the
  // first request to this path, so the incomplete attempt above sent nothing.
  expect((await phone.requests('/coach-home/course-operate'))[0]!.fields).toEqual({ insert_data: [{ name: '步伐', content: '从米字步开始', img: '', price: '', label_id: '103' }], delete_data: [{ id: '1' }] })

  const nian = await phone.second('13800000014')
  await nian.open(`${user}/goodAt/index`)
  await button(nian, '新增').click()
  await button(nian, '擅长名称').click()
  // This person is not settled as a coach yet, so the choice of specialities is closed and the
  // message says what comes first.
  await told(nian, '请先完成教练入驻')
})

test('a lesson that may have begun is not told as failed', async ({ phone }) => {
  await phone.signIn('13800000003')
  await phone.open(`${user}/student/index`)
  const lesson = card(phone, '佳佳')
  // Called twice below, which works only if the button is still on the card after the first
  // attempt.
  const begin = async () => {
    await lesson.getByRole('button', { name: '确认订单开始' }).click()
    await agree(phone, '是否确认开始完成此订单？')
  }
  await expect(lesson).toBeVisible()
  // The lesson begins, but neither that answer nor the next one comes.
  await phone.next({ path: '/coach-home/confirm-order-start', drop: true, done: true })
  // Dropping the list as well takes away the means to find out whether the lesson began.
  await phone.next({ path: '/coach-home/student-list', drop: true })
  await begin()
  // With both answers missing the app cannot know the outcome, so it says that the change may have
  // taken effect and does not report a failure.
  await told(phone, '网络异常，操作可能已经生效，请刷新后查看')
  // The lesson has already begun on the server. Confirming again must end in the true state and
  // not in an error.
  await begin()
  await expect(lesson).toContainText('进行中')
  phone.errors.length = 0
})

test('a lost answer counts although the coach has changed something else on another phone', async ({ phone }) => {
  await phone.signIn('13800000003')
  await phone.open(`${user}/goodAt/index`)
  await button(phone, '新增').click()
  await button(phone, '擅长名称').last().click()
  const wheel = phone.page.getByRole('dialog', { name: '擅长名称' })
  await wheel.getByText('步伐').click()
  await wheel.getByRole('button', { name: '确认' }).click()
  await phone.top.getByLabel('擅长介绍').last().fill('从米字步开始')
  const course = { id: '1', label_id: '101', name: '单打', content: '只教单打', img: '', price: '60' }
  // Sends the change past the form that is still open, as another phone would. The object is
  // flattened into names such as `update_data[0][content]`, one for each property.
  await phone.post('/coach-home/course-operate', Object.fromEntries(Object.entries(course).map(([name, value]) => [`update_data[0][${name}]`, value])))
  await phone.next({ path: '/coach-home/course-operate', drop: true, done: true })
  await button(phone, '保存').click()
  // The stored list now differs from the one the form was opened with in two ways, the new course
  // and the changed one. The app must still recognise its own change and treat the save as done.
  await phone.shows('pages/user/user')
  phone.errors.length = 0
})

test('equipment is added once although an answer is lost and another phone of the venue adds some, too', async ({ phone }) => {
  await phone.signIn('13800000007')
  await phone.open(`${user}/venue/manage`)
  await button(phone, '新增设备').click()
  await phone.top.getByLabel('设备名称').fill('台球桌')
  await upload(phone, () => phone.top.getByRole('button', { name: '设备封面图' }).click())
  await phone.top.getByLabel('详情介绍').fill('新台，球杆免费')
  await phone.top.getByLabel('单价').fill('20')
  await phone.top.getByLabel('数量').fill('2')
  // Belongs to the other phone and carries an empty id, as a piece that does not exist yet. It is
  // stored while the form here is still open.
  const item = { id: '', name: '飞镖机', path: 'a.png', details: '两台', money: '10', quantity: '2' }
  await phone.post('/home/equipment-operate', { code: '1', ...Object.fromEntries(Object.entries(item).map(([name, value]) => [`device_information[0][${name}]`, value])) })
  await phone.next({ path: '/home/equipment-operate', drop: true, done: true })
  await button(phone, '保存').click()
  await expect(card(phone, '飞镖机')).toBeVisible()
  // The list has grown by two, not by one, so its length cannot tell whether the save arrived. The
  // table must be recognised by itself, or it would be added a second time.
  await expect(card(phone, '台球桌')).toHaveCount(1)
  phone.errors.length = 0
})
