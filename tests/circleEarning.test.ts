/*
 * The pages of somebody who runs circles, or wants to, are tried with failures first and real
 * input afterwards. A failure is queued with `phone.next` before the page opens, because the page
 * loads as it opens; then the test recovers by 重新加载 or by another tab and goes on with the
 * server's own answers. Limits are tried from both sides, and after saving the page itself has to
 * show the result, as do the requests in the last test.
 */
import { expect, test } from './app'
import { backKey, told } from './steps'

/**
 * Answers one request only, so the next attempt gets through to the server.
 */
const broken = { status: 500, times: 1 }

test('figures of a circle come for any days, also after a failure, and lead into its room', async ({ phone }) => {
  await phone.signIn()
  await phone.next({ path: '/home/circle-data', ...broken })
  await phone.open('/pages/subPack/user/circle/circleData')
  await phone.top.getByRole('button', { name: '重新加载' }).waitFor()
  phone.errors.length = 0
  // Choosing other days loads again by itself, without a tap on 重新加载.
  await phone.top.getByRole('tab', { name: '近7天' }).click()
  // Looked up anew at each use, so it still fits after the list has been loaded again.
  const circle = phone.top.locator('.card', { hasText: '周三羽毛球夜场' })
  await expect(circle).toContainText('¥0.00')
  await phone.top.getByRole('tab', { name: '近30天' }).click()
  // The same circle with another sum: 0.00 for seven days, 42.50 for thirty. Figures left over
  // from the first choice would fail here.
  await expect(circle).toContainText('¥42.50')

  // A new beginning waits for its end, and an end before it makes one day.
  await phone.top.getByRole('tab', { name: '自定义' }).click()
  // A chosen date begins with a digit, and the first such button is the beginning.
  await phone.top.getByRole('button', { name: /^\d/ }).first().click()
  await phone.page.getByRole('button', { name: '确认' }).click()
  await expect(phone.top.getByRole('button', { name: '结束日期' })).toBeVisible()
  await expect(circle).toBeVisible()
  // Counted after the beginning was chosen, so the one request more belongs to the end.
  const before = (await phone.requests('/home/circle-data')).length
  await phone.top.getByRole('button', { name: '结束日期' }).click()
  await phone.page.getByRole('button', { name: '确认' }).click()
  await expect.poll(() => phone.requests('/home/circle-data')).toHaveLength(before + 1)

  await circle.getByRole('button', { name: '活跃用户说明' }).click()
  await told(phone, '时间段内至少进入过一次圈子的用户')
  await circle.getByRole('heading').click()
  await phone.shows('pages/subPack/chat/chat')

  // The first circle is there when its owner comes back from creating it.
  await phone.next({ path: '/home/circle-data', times: 1, reply: { code: 200, msg: '', data: { list: [] } } })
  await phone.open('/pages/subPack/user/circle/circleData?again')
  await expect(phone.top.getByText('您还没有创建任何圈子')).toBeVisible()
  await expect(phone.top.getByRole('tab')).toHaveCount(0)
  await phone.top.getByRole('button', { name: '立即创建' }).click()
  await phone.shows('pages/subPack/index/circle/edit')
  await backKey(phone)
  await expect(circle).toBeVisible()
})

test('content joins the cycle and leaves it again; what was not loaded is not saved', async ({ phone }) => {
  await phone.signIn()
  // A refusal by code, not a broken connection. The page has to treat it as not loaded all the
  // same and keep the button shut.
  await phone.next({ path: '/circle/content-cycle', reply: { code: 2001, msg: '', data: '' } })
  await phone.open('/pages/subPack/chat/room/contentCycle?id=201')
  const save = phone.top.getByRole('button', { name: '保存' })
  await expect(save).toBeDisabled()
  await phone.top.getByRole('button', { name: '重新加载' }).click()

  // Joined with a label by `and`, this finds the checkbox itself and not some other element that
  // bears the same text.
  const items = phone.top.getByRole('checkbox')
  const names = ['反手总是下网？先看脚', '找固定混双搭子']
  for (const name of names)
    await items.and(phone.page.getByLabel(name)).click()
  await save.click()
  await told(phone, '请先设置时间！')
  const hours = phone.top.getByPlaceholder('请输入循环间隔的小时数')
  // Two hours are refused and three are taken, so three is the smallest interval.
  await hours.fill('2')
  await save.click()
  await told(phone, '时间不能小于3个小时！')
  await hours.fill('3')
  await save.click()
  await told(phone, '操作成功！')
  // What has joined the cycle is gone from the list of what can still be chosen.
  await expect(items.and(phone.page.getByLabel(names[0]!))).toHaveCount(0)

  await phone.top.getByRole('button', { name: '已选择' }).click()
  await expect(items).toHaveCount(2)
  // Both are looked up anew at each use. Here there are two items, both ticked: one tap clears the
  // first, two taps leave the second as it was.
  const [first, second] = [items.first(), items.last()]
  await first.click()
  await second.click()
  await second.click()
  await expect(second).toBeChecked()
  await save.click()
  // Saving drops the item without its tick, and the one tapped twice stays.
  await expect(items).toHaveCount(1)
  await expect(items).toBeChecked()
})

test('the owner sets shares for all and for one member, within what there is', async ({ phone }) => {
  await phone.signIn()
  await phone.next({ path: '/circle/sharing-ration', ...broken })
  await phone.open('/pages/subPack/chat/room/sharingRatio?id=201')
  await told(phone, '数据获取失败')
  // Without the loaded shares there is no button at all, so nothing can be saved over them.
  await expect(phone.top.getByRole('button', { name: '保存' })).toHaveCount(0)
  await phone.top.getByRole('button', { name: '重新加载' }).click()
  phone.errors.length = 0

  const leader = phone.top.getByLabel('圈主')
  await leader.first().fill('12.5')
  // The two shares make 80 together: 80 - 12.5 = 67.5.
  await expect(phone.top.getByText('67.5%')).toBeVisible()
  await leader.first().fill('77')
  await told(phone, '知识付费比例不能大于50%')
  // Too much is not merely refused but set back to the limit, and these 50 are what gets saved.
  await expect(leader.first()).toHaveValue('50')
  await phone.top.getByRole('button', { name: '保存' }).click()
  await told(phone, '操作成功！')

  await phone.top.getByRole('button', { name: '按成员设置' }).click()
  await phone.top.getByPlaceholder('您可以通过昵称或Zolvan号进行搜索').fill('佳佳')
  await phone.top.getByRole('button', { name: '搜索' }).click()
  const rows = phone.top.getByRole('button', { name: /知识/ })
  // Exactly one row may be left by the search. Its 30% is what a leader's 50 leaves of the 80.
  await expect(rows).toHaveText([/佳佳.*知识30%/])
  await rows.click()
  await phone.page.getByRole('dialog').getByLabel('圈主').first().fill('20')
  // Edits stay while the list does.
  await phone.page.getByRole('button', { name: '关闭' }).click()
  await rows.click()
  await expect(phone.page.getByRole('dialog').getByLabel('圈主').first()).toHaveValue('20')
  await phone.page.getByRole('dialog').getByRole('button', { name: '保存' }).click()
  // 80 - 20 = 60: the row follows once the member's own share is saved.
  await expect(rows).toHaveText([/佳佳.*知识60%/])
})

test('somebody applies to lead circles of a city', async ({ phone }) => {
  await phone.signIn('13800000014')
  await phone.open('/pages/user/user')
  await phone.top.getByRole('button', { name: '成为圈主' }).click()
  await phone.shows('pages/subPack/user/circle/circleLeaderEnroll')
  // Taps a point inside `main`, measured from its upper left corner, not a button by its name. A
  // form that grows or shrinks can move the target away from it.
  const send = () => phone.top.locator('main').click({ position: { x: 195, y: 1020 } })
  await send()
  await told(phone, '请输入年龄')
  await phone.top.getByLabel('年龄').fill('30')
  await phone.top.getByLabel('学历').fill('本科')
  const circles = phone.top.getByRole('button', { name: '选择已有圈子' })
  await circles.click()
  await told(phone, '请先选择常驻地')
  await phone.top.getByRole('button', { name: '常驻地' }).click()
  await phone.shows('pages/subPack/select/city')
  await phone.top.getByText('杭州市').first().click()

  const sheet = phone.page.getByRole('dialog')
  // Opens the sheet and taps the first boxes. A tap turns a tick over, so the count is right only
  // if none is ticked yet.
  const tick = async (count: number) => {
    await circles.click()
    for (let index = 0; index < count; index++)
      await sheet.getByRole('checkbox').nth(index).click()
  }
  // The sixth tap has to be refused, with the first five still ticked.
  await tick(6)
  await told(phone, '您最多只能选择5个圈子')
  await expect(sheet.getByRole('checkbox', { checked: true })).toHaveCount(5)
  await sheet.getByRole('button', { name: '关闭' }).click()
  await expect(circles).toContainText('请选择圈子')
  // Closing the sheet must have dropped the five. Had they stayed, these two taps would take two
  // away and leave three.
  await tick(2)
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(circles).toContainText('周三羽毛球夜场,西湖晨跑团')

  for (const [label, text] of [['圈子的社会资源', '场地'], ['圈子的管理方案', '每周一聚'], ['现金保底', '2000'], ['联系电话', '13800000014']] as const)
    await phone.top.getByLabel(label).fill(text)
  await send()
  await told(phone, '报名成功！请等待工作人员筛选')
  // Sending again only repeats the news; below, no second application may be among the requests.
  await send()
  await told(phone, '已经报名成功，请等待工作人员筛选')
  const [application, ...others] = await phone.requests('/circle/circle-leader-enroll')
  expect(others).toEqual([])
  // Ids and names go out separately, in the same order. Fields that are not named here are not
  // compared.
  expect(application!.fields.params).toMatchObject({ city: '杭州市', circle_id: ['201', '202'], circle_str: '周三羽毛球夜场,西湖晨跑团', reward: '' })
})
