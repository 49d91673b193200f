/*
 * Follows the owner of a circle through founding it, choosing which posts visitors see, setting
 * fees and a cover, and reviewing the fees of others. Server answers are set beforehand with
 * phone.next, and sent shows what was really submitted. Much of it is about what must not happen:
 * a form saved over data that never loaded, a picture deleted too early, words lost on the way to
 * another page. The tests share only the three helpers at the top.
 */
import type { Phone } from './app'
import { expect, test } from './app'
import { backKey, button, confirmFiles, file, fromAlbum, sent, told } from './steps'

/**
 * These questions have the role alertdialog, which keeps them apart from the sheets and forms,
 * whose role is dialog.
 */
const answer = (phone: Phone, choice: string) => phone.page.getByRole('alertdialog').getByRole('button', { name: choice }).click()
const operate = '/circle/operate'
/**
 * A refusal by the server itself: an answer does arrive, with a code and words that the app has to
 * show.
 */
const failure = { code: 2001, msg: '服务器开小差了', data: '' }

test('somebody opens a circle: what is written survives the city picker, and home and the circle tab show it first', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/subPack/index/circle/edit')
  await phone.top.getByLabel('圈子名称').fill('江边飞盘')
  await phone.top.getByLabel('圈子标签').fill('#飞盘#新手友好')
  // A slip of the thumb costs no words.
  await backKey(phone)
  await phone.page.getByRole('button', { name: '取消' }).click()
  await phone.shows('pages/subPack/index/circle/edit')
  await button(phone, '杭州市').click()
  await phone.shows('pages/subPack/select/city')
  // The city is picked on another page, and the form must come back with the city changed and
  // everything else as it was.
  await phone.top.getByText('上海市', { exact: true }).first().click()
  await phone.shows('pages/subPack/index/circle/edit')
  await expect(phone.top.getByLabel('圈子名称')).toHaveValue('江边飞盘')
  await button(phone, '圈主同意').click()
  await button(phone, '付费进入').click()
  await button(phone, '按时段收费').click()
  // Choosing posts by hand belongs to the other way of charging and is closed off while fees go by
  // period.
  await expect(button(phone, '手动设置')).toBeDisabled()
  await phone.top.getByLabel('每月价格').pressSequentially('30.5')
  // The monthly price takes whole amounts, so 30.5 has become 30, and 40 for the renewing month is
  // above it. The form refuses before anything is sent.
  await phone.top.getByLabel('连续包月单价').fill('40')
  await phone.top.getByLabel('圈子简介').fill('每周日江边见')
  await button(phone, '足球').click()
  await button(phone, '立即创建').click()
  await told(phone, '连续包月单价不能大于每月单价')
  expect(await sent(phone, operate)).toEqual([])

  await phone.top.getByLabel('连续包月单价').fill('25')
  // The server refuses the first attempt, and the form must stay filled for the next one.
  await phone.next({ path: operate, reply: failure })
  await button(phone, '立即创建').click()
  await told(phone, failure.msg)
  // The answer is lost, the circle is there.
  await phone.next({ path: operate, drop: true, done: true })
  await button(phone, '立即创建').click()
  // Although no answer came, the app finds the new circle and goes home instead of offering to
  // create it again.
  await phone.shows('pages/index/index')
  // Only the last request counts here, after the refused one. The labels written as #飞盘#新手友好 are
  // sent as a list with commas.
  expect((await sent(phone, operate)).at(-1)).toMatchObject({ code: '1', name: '江边飞盘', type_str: '飞盘,新手友好', address: '上海市', zv_currency: '30', verification: '1' })
  await expect(phone.top.getByRole('article').first()).toContainText('江边飞盘')
  await phone.open('/pages/index/circle')
  await expect(phone.top.getByRole('heading').first()).toHaveText('江边飞盘')
  phone.errors.length = 0
})

test('a circle that could not be loaded cannot be overwritten', async ({ phone }) => {
  await phone.signIn()
  for (const [address, path, save] of [
    ['/pages/subPack/index/circle/edit?id=201', operate, '保存'],
    ['/pages/subPack/chat/room/circleFees?id=201', '/circle/circle-fees', '保存'],
    ['/pages/subPack/chat/room/exhibitionChart?sid=201', '/live-chat/room-members', '确认'],
  ] as const) {
    // The same path serves for reading and for saving. The refusal is set before the page opens,
    // so it meets the reading.
    await phone.next({ path, reply: failure })
    await phone.open(address)
    await expect(button(phone, '重新加载')).toBeVisible()
    // A save button over an empty form would let somebody replace the real settings with blanks,
    // so it appears only after a successful load.
    await expect(button(phone, save)).toHaveCount(0)
    await button(phone, '重新加载').click()
    await expect(button(phone, save)).toBeVisible()
  }
})

test('posts that visitors see stay chosen on pages that nobody has opened', async ({ phone }) => {
  await phone.signIn()
  const list = '/circle/circle-content-list'
  // The flag visible_tourists decides whether a post is already ticked when the list opens.
  const row = (id: number, visible = '0') => ({ id, label_id: 4, visible_tourists: visible, bz: { title: `帖子${id}`, content: '很长的话'.repeat(40) } })
  const page = (rows: object[]) => phone.next({ path: list, reply: { code: 200, msg: '', data: { list: rows } } })
  await phone.open('/pages/subPack/index/circle/edit?id=201')
  await button(phone, '付费进入').click()
  await button(phone, '一次性收费').click()
  const sheet = phone.page.getByRole('dialog')
  const confirm = sheet.getByRole('button', { name: '确认选择' })
  // On a slow line somebody confirms before there is anything to choose.
  await phone.next({ path: list, delay: 1500, reply: { code: 200, msg: '', data: { list: [row(1)] } } })
  await button(phone, '手动设置').click()
  // The list is still on its way, so nothing is chosen and the sheet must refuse.
  await confirm.click()
  await told(phone, '请至少选择一个内容')
  await sheet.getByRole('button', { name: '关闭' }).click()

  // Three answers wait in line: ten posts of which the first is ticked, then two more of which
  // number 11 is ticked, then nothing further.
  await page(Array.from({ length: 10 }, (_, index) => row(index + 1, index ? '0' : '1')))
  await page([row(11, '1'), row(12)])
  await phone.next({ path: list, reply: { code: 200, msg: '', data: '' } })
  await button(phone, '点击查看手动设置的列表').click()
  // The exact title matters, as 帖子1 is also the beginning of 帖子10.
  const post = (title: string) => sheet.getByRole('checkbox').filter({ has: phone.page.getByText(title, { exact: true }) })
  await expect(post('帖子1')).toBeChecked()
  await post('帖子2').click()
  // One read came from each opening of the sheet. The second page has not been asked for, so post
  // 11 is still unknown to the sheet.
  expect(await phone.requests(list)).toHaveLength(2)
  await confirm.click()
  await expect(sheet).toBeHidden()
  // Confirming reads the remaining pages first and then saves 1, which was ticked, 2, which was
  // tapped, and 11, which nobody has seen. Sending only the loaded ones would hide post 11 from
  // visitors.
  expect(await sent(phone, list)).toEqual([{ room_id: '201', value: ['1', '2', '11'].map(id => ({ id, label_id: '4' })) }])
})

test('fees are checked, saved and shown as the server has them', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/subPack/chat/room/circleFees?id=201')
  await phone.top.getByRole('button', { name: '付费会员可见' }).click()
  // Making the circle a paid one without saying how to charge is refused.
  await button(phone, '保存').click()
  await told(phone, '请选择收费设置')
  await button(phone, '按时段收费').click()
  await phone.top.getByLabel('每月价格').fill('30')
  await phone.top.getByLabel('连续包月单价').fill('20')
  await button(phone, '保存').click()
  await expect(phone.top.getByText('当前审状态：审核中')).toBeVisible()
  // The comparison covers the whole list, so the refused attempt must not have been sent either.
  expect(await sent(phone, '/circle/circle-fees')).toMatchObject([{ id: '201', circle_charges: '2', charging_method: '2', circle_vip: '1', money: '30', zv_currency_coiled: '20' }])
  await button(phone, '一次性收费').click()
  // The review concerns the fees that were saved; under the other way of charging its state is not
  // shown.
  await expect(phone.top.getByText('当前审状态')).toHaveCount(0)
})

test('pictures that leave the cover are deleted once the sheet is confirmed, not before', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/subPack/chat/room/exhibitionChart?sid=201')
  await phone.top.getByRole('button', { name: '展示图类型' }).click()
  await phone.page.getByText('固定内容图').click()
  await phone.page.getByRole('button', { name: '确认' }).last().click()
  // With the fixed picture as its type, the cover cannot be saved while there is no picture.
  await button(phone, '确认').click()
  await told(phone, '请上传内容图')

  await button(phone, '上传内容图').click()
  const sheet = phone.page.getByRole('dialog')
  await sheet.getByRole('button', { name: '图片上传' }).click()
  await fromAlbum(phone, file('a.png'), file('b.png'))
  await confirmFiles(sheet)
  const deleted = () => phone.requests('/public/delete')

  await button(phone, '内容图1').click()
  await sheet.getByRole('button', { name: '删除图片1' }).click()
  // Closing throws the removal away, so both pictures stay and nothing may be deleted on the
  // server.
  await sheet.getByRole('button', { name: '关闭' }).click()
  await expect(button(phone, '内容图2')).toBeVisible()
  expect(await deleted()).toEqual([])
  await button(phone, '内容图1').click()
  await sheet.getByRole('button', { name: '删除图片1' }).click()
  await confirmFiles(sheet)
  // The same removal, now confirmed, deletes exactly one file.
  await expect.poll(async () => (await deleted()).length).toBe(1)

  await button(phone, '确认').click()
  // Several pictures would be joined by commas; a value without one shows that a single picture is
  // left.
  await expect.poll(() => sent(phone, '/live-chat/room-cover')).toMatchObject([{ sid: '201', exhibition_chart_type: '3', exhibition_chart: expect.stringMatching(/^[^,]+$/) }])
})

test('customer service leads to the review of fees and to the circles to publish in', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/subPack/chat/history?id=901&type=system')
  await phone.top.getByRole('button', { name: '圈子付费审核' }).click()
  await phone.shows('pages/subPack/user/review/circleFee')
  const names = phone.top.getByRole('heading', { level: 2 })
  await expect(names).toHaveText(['小米', '大鹏', '苏苏'])
  // The second of the three is approved. Its entry leaves the list, while the other two keep their
  // order.
  await button(phone, '通过').nth(1).click()
  await answer(phone, '确定')
  await expect(names).toHaveText(['小米', '苏苏'])

  await button(phone, '不通过').first().click()
  const dialog = phone.page.getByRole('dialog')
  // A refusal needs a reason, and it is asked for before the final question appears.
  await dialog.getByRole('button', { name: '确认' }).click()
  await told(phone, '请输入原因')
  await dialog.getByLabel('拒绝原因').fill('价格太高')
  await dialog.getByRole('button', { name: '确认' }).click()
  await answer(phone, '确定')
  await expect(names).toHaveText(['苏苏'])
  await button(phone, '不通过').click()
  // The reason given last is filled in for the next refusal, so it need not be typed again.
  await expect(dialog.getByLabel('拒绝原因')).toHaveValue('价格太高')
  // Two decisions were sent: code 1 for the approval, code 2 with its reason for the refusal. The
  // dialog opened last was not confirmed and sent nothing.
  expect(await sent(phone, '/review/circle-fee')).toMatchObject([{ code: '1' }, { code: '2', reason: '价格太高' }])

  await phone.open('/pages/release/circleRelease')
  await phone.top.getByRole('heading', { name: '周三羽毛球夜场' }).click()
  await phone.shows('pages/subPack/chat/chat')
})
