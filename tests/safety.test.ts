/*
 * Plays a user's way through the teenage mode, health, complaint and message pages, finding
 * controls by their accessible names and judging by what is shown and what was requested. A
 * failing or late answer is queued with `phone.next` before the step that asks for it, and it
 * serves one request, so the retry after it gets the usual one. `phone.requests` then tells what
 * reached the server, including that nothing did. Where a failure was staged, `phone.errors` is
 * emptied in place, which keeps the same array for whoever else holds it.
 */
import type { Phone } from './app'
import { expect, test } from './app'
import { button, file, fromAlbum, told } from './steps'

// A stored complaint comes from its store.
test.use({ sources: true })

test.describe('teenage mode', () => {
  const address = '/pages/subPack/util/other/teenageMode'

  // Types into one password field. The name is anchored at its start because 家长密码 is also part of
  // 确认家长密码, 原家长密码 and 新家长密码. The label goes into the expression unescaped, so it must hold no
  // special characters.
  async function enter(phone: Phone, label: string, digits: string) {
    await phone.top.getByRole('button', { name: new RegExp(`^${label}`) }).click()
    for (const digit of digits)
      await button(phone, digit).click()
    // The sixth digit closes the keypad by itself. A shorter password leaves it open, and a tap
    // near the top of the screen puts it away.
    if (digits.length < 6)
      await phone.page.mouse.click(195, 20)
    // Waits until the delete key is gone, or the next tap could meet a keypad that is still
    // closing.
    await expect(button(phone, '删除')).toHaveCount(0)
  }

  test('parents choose a password, turn the mode on and change the password', async ({ phone }) => {
    await phone.signIn()
    await phone.open('/pages/util/setUp')
    await phone.top.getByText('青少年模式').click()
    await button(phone, '下一步').click()
    await told(phone, '请先输入家长密码')
    await enter(phone, '家长密码', '123')
    await enter(phone, '确认家长密码', '1234')
    await button(phone, '下一步').click()
    await told(phone, '两次输入密码不一致')
    // Taking one digit off 1234 leaves 123, which equals the first field, so the same button now
    // goes through.
    await phone.top.getByRole('button', { name: '确认家长密码' }).click()
    await button(phone, '删除').click()
    await phone.page.mouse.click(195, 20)
    // The answer is lost, but the password stands.
    await phone.next({ path: '/home/teenage-mode-pwd', done: true, drop: true })
    await button(phone, '下一步').click()
    await told(phone, '操作成功')
    // A single request shows that the success was not reached by posting the password a second
    // time.
    expect(await phone.requests('/home/teenage-mode-pwd')).toHaveLength(1)
    phone.errors.length = 0

    await enter(phone, '家长密码', '999999')
    await button(phone, '开启青少年模式').click()
    await told(phone, '家长密码错误')
    // The six wrong digits stay in the field after the refusal, and the deleting below counts on
    // that.
    await expect(phone.top.getByLabel('已输入6位')).toBeVisible()
    // Who turns the mode on is not told of another password.
    await phone.next({ path: '/home/teenage-mode-switch', drop: true })
    await button(phone, '开启青少年模式').click()
    await told(phone, '网络异常，操作可能没有生效，请稍后再试')
    phone.errors.length = 0
    // `enter` would add to the six digits already there, so the field is first emptied with six
    // deletions.
    await phone.top.getByRole('button', { name: /^家长密码/ }).click()
    for (let digit = 0; digit < 6; digit++)
      await button(phone, '删除').click()
    for (const digit of '123')
      await button(phone, digit).click()
    await phone.page.mouse.click(195, 20)
    await button(phone, '开启青少年模式').click()
    await expect(button(phone, '关闭青少年模式')).toBeVisible()
    await expect(phone.top.getByLabel('已输入0位')).toBeVisible()

    await button(phone, '修改密码').click()
    await enter(phone, '原家长密码', '123')
    await enter(phone, '新家长密码', '654321')
    await enter(phone, '确认家长密码', '654321')
    await button(phone, '保存').click()
    await told(phone, '家长密码已修改')
    // Three fields at zero: the old password, the new one and its confirmation are cleared once
    // the change is through.
    await expect(phone.top.getByLabel('已输入0位')).toHaveCount(3)
    await button(phone, '取消修改').click()
    await button(phone, '忘记密码？联系客服').click()
    await phone.shows('pages/subPack/chat/chat')
  })

  test('the finger that types the last digit presses nothing that lay below the keypad', async ({ phone }) => {
    await phone.signIn()
    // Sets the password by a direct request, which spares the test the pages that the first one
    // walks through.
    await phone.post('/home/teenage-mode-pwd', { pwd: '123450', confirmPassword: '123450' })
    await phone.open(address)
    await phone.top.getByRole('button', { name: /^家长密码/ }).click()
    for (const digit of '12345')
      await button(phone, digit).click()
    // Measured before the last digit, since the keypad closes with it and a hidden key has no box.
    const { x, y } = (await button(phone, '0').boundingBox())!
    // Start and end of the touch are sent apart through the browser's debugging protocol, so the
    // keypad has time to react while the finger is still down. An ordinary click leaves no such
    // gap.
    const finger = await phone.page.context().newCDPSession(phone.page)
    await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: x + 20, y: y + 20 }] })
    await phone.page.waitForTimeout(100)
    await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
    await expect(phone.top.getByLabel('已输入6位')).toBeVisible()
    // An absence proves nothing if checked at once. A click that falls through late gets this time
    // to send its request.
    await phone.page.waitForTimeout(300)
    expect(await phone.requests('/home/teenage-mode-switch')).toEqual([])
  })

  test('a mode that cannot be loaded never asks for a first password', async ({ phone }) => {
    await phone.signIn()
    // There has to be a password already, or asking for a first one would be right.
    await phone.post('/home/teenage-mode-pwd', { pwd: '1', confirmPassword: '1' })
    await phone.next({ path: '/home/teenage-mode-state', status: 500 })
    await phone.open(address)
    await expect(phone.top.getByText('加载失败')).toBeVisible()
    await expect(phone.top.getByText('请先设置密码')).toHaveCount(0)
    phone.errors.length = 0
    await button(phone, '重新加载').click()
    await expect(button(phone, '开启青少年模式')).toBeVisible()
  })
})

test('the health questionnaire wants every answer, and keeps them', async ({ phone }) => {
  // Taps the answers in the order given and hands back the sheet still open, so a caller can also
  // test a confirmation that is refused. Without answers it merely opens the sheet again.
  const choose = async (question: string, ...answers: string[]) => {
    await phone.top.getByRole('button', { name: question, exact: true }).click()
    const sheet = phone.page.getByRole('dialog', { name: `请选择${question}` })
    for (const answer of answers)
      await sheet.getByRole('button', { name: answer, exact: true }).click()
    return sheet
  }
  const confirm = async (sheet: Awaited<ReturnType<typeof choose>>) => {
    await sheet.getByRole('button', { name: '确认' }).click()
    await expect(sheet).toBeHidden()
  }

  await phone.signIn()
  await phone.next({ path: '/home/my-health-info', status: 500 })
  await phone.open('/pages/subPack/util/other/health')
  await button(phone, '重新加载').click()
  phone.errors.length = 0
  // The text is cut at the first character that does not fit: 6x5.55 becomes 6, not 65.55.
  await phone.top.getByLabel('体重').fill('6x5.55')
  await expect(phone.top.getByLabel('体重')).toHaveValue('6')
  await button(phone, '保存').click()
  await told(phone, '请选择训练目的')
  // Tapped in one order and shown in the other, so the order of tapping does not decide. The
  // request below carries 1,2.
  await confirm(await choose('训练目的', '增肌增重', '减脂塑形'))
  await expect(phone.top.getByText('减脂塑形、增肌增重')).toBeVisible()
  // "None" tapped after running replaces it, and 0 is what gets sent. The injuries below go the
  // other way: "none" comes first and gives way to 6,9.
  await confirm(await choose('运动史', '跑步', '无运动史'))

  const injuries = await choose('伤病史', '无伤病史', '膝盖', '其他')
  await injuries.getByRole('button', { name: '确认' }).click()
  await told(phone, '请先请输入其他选项')
  await injuries.getByRole('button', { name: '关闭' }).click()
  // Closing the sheet did not drop the choice of 其他, so saving still asks for its text.
  await button(phone, '保存').click()
  await told(phone, '请输入伤病史其他选项')
  await choose('伤病史')
  // `injuries` is a locator and is looked up anew at each use, so it also fits the reopened sheet.
  await injuries.getByPlaceholder('请输入其他选项').fill('足弓')
  await confirm(injuries)
  // Sleep quality takes one answer: the second tap replaces the first.
  await confirm(await choose('睡眠质量', '一般', '较好'))
  await confirm(await choose('训练频率', '每周1至2次'))
  await button(phone, '保存').click()
  await told(phone, '健康信息已保存')
  const { fields } = (await phone.requests('/home/my-health-info-mod')).at(-1)!
  expect(fields).toMatchObject({ age: expect.stringMatching(/^\d{4}-\d\d-\d\d$/), purpose: '1,2', sports_experience: '0', injury_experience: '6,9', injury_experience_other: '足弓', sleep_quality: '2' })
  // Checked apart, because `toMatchObject` lets additional fields pass.
  expect(fields).not.toHaveProperty('confirm')

  // The reload drops what the page held in memory, so the answers seen next were stored.
  await phone.page.reload()
  for (const answer of ['无运动史', '膝盖、其他', '较好'])
    await expect(phone.top.getByText(answer)).toBeVisible()
})

test('a complaint goes out with all of its pictures, and its end comes as a message', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/user/user')
  await phone.top.getByText('我的投诉').click()
  const target = phone.top.getByLabel('投诉对象')
  const add = async (...names: string[]) => {
    await button(phone, '添加图片').click()
    await fromAlbum(phone, ...names.map(file))
  }
  await target.fill('1')
  await phone.top.getByLabel('投诉事由').fill('约好了没有来')
  // The delay keeps a picture in progress long enough for the first submit to be turned away.
  await phone.next({ path: '/public/dow', delay: 1500 })
  await add('a.png', 'b.png')
  await button(phone, '提交').click()
  await told(phone, '图片解析中，请耐心等待')
  await expect(phone.top.getByRole('progressbar')).toHaveCount(0)
  await button(phone, '提交').click()
  await told(phone, '没有找到该用户或圈子')
  // A refused complaint keeps its pictures. The second attempt sends both without adding them
  // again.
  expect(await phone.requests('/public/delete')).toEqual([])

  await target.fill('602318')
  await button(phone, '提交').click()
  await told(phone, '我们已收到您的投诉反馈')
  await expect(target).toHaveValue('')
  await expect(phone.top.getByRole('button', { name: /^图片/ })).toHaveCount(0)
  const sent = (await phone.requests('/live-chat/chat-complaint')).at(-1)!
  expect(sent.fields.file).toHaveLength(2)
  // They are evidence now.
  expect(await phone.requests('/public/delete')).toEqual([])

  await phone.review({ subject: 'complaint' })
  await phone.open('/pages/chat/index')
  await expect(phone.top.getByText('已核实处理')).toBeVisible()
})

test('a complaint about an order is edited with what was filed, and keeps the stored pictures', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/user/user')
  // Nothing has been put in the store yet, so there is no complaint to edit.
  await phone.open('/pages/subPack/user/complaint/complaint?type=edit&id=1')
  await expect(phone.top.getByText('没有找到要修改的投诉')).toBeVisible()
  // The function runs in the browser and cannot see variables of the test, hence the path as an
  // argument.
  await phone.page.evaluate(async (module) => {
    (await import(module)).useReportStore().SET_COMPLAINT({ content: '教练迟到', path: ['static/chat/friend-default.png', 'static/chat/group-default.png'], contact: { email: 'lin@example.com' } })
  }, '/src/store/modules/report.js')
  await phone.open('/pages/subPack/user/complaint/complaint?type=edit&id=2')
  await expect(phone.top.getByPlaceholder('请输入联系方式')).toHaveValue('lin@example.com')
  await button(phone, '删除图片1').click()
  await button(phone, 'QQ').click()
  await expect(phone.top.getByRole('alert')).toHaveText('请输入正确的联系方式')
  // The address does not pass as a QQ contact, so this tap sends nothing: the list compared below
  // holds one request.
  await button(phone, '提交').click()
  await button(phone, 'email').click()
  await phone.next({ path: '/report/complaint-mod', reply: { code: 200, msg: '', data: '' } })
  await button(phone, '提交').click()
  await told(phone, '提交成功，我们将尽快与你联系！')
  const sent = await phone.requests('/report/complaint-mod')
  expect(sent.map(({ fields }) => fields)).toEqual([{ id: '2', content: '教练迟到', path: ['static/chat/group-default.png'], coo: '3', contact_info: 'lin@example.com' }])
  // The first picture left the form, yet no deletion of the stored file was requested.
  expect(await phone.requests('/public/delete')).toEqual([])
})

test('the other messages tab marks what is unread', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/chatOptimize/index')
  await expect(button(phone, '会话，有未读')).toBeVisible()
  await expect(phone.top.getByRole('region', { name: '会话' })).toContainText('暂无数据')
  await phone.top.getByRole('button', { name: '消息' }).first().click()
  await expect(phone.top.getByRole('navigation').first().getByRole('button', { name: /消息/ })).toHaveAttribute('aria-current', 'page')
  await button(phone, '查找好友').click()
  await phone.shows('pages/subPack/chat/add/add')
})
