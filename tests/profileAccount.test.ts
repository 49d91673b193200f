/*
 * Covers the account pages reached from the settings page: password, phone number, e-mail,
 * deletion of the account and the address book. Each test begins signed in on the settings page,
 * and several check that a finished change leads back there. Taps are doubled and answers delayed,
 * refused or dropped, after which the number and content of requests show that a change was made
 * once.
 */
import type { Phone } from './app'
import { expect, test } from './app'
import { button, sent, told } from './steps'

/**
 * The exact match matters because '新密码' is also contained in '确认新密码'.
 */
const field = (phone: Phone, label: string) => phone.top.getByLabel(label, { exact: true }).first()
/**
 * Both clicks happen inside one call in the browser, with no round trip between them, so the page
 * has to hold back the second by itself.
 */
const tapTwice = (phone: Phone, name: string) => button(phone, name).evaluate((it: HTMLElement) => { it.click(); it.click() })
const account = '/pages/subPack/util/account'

test.beforeEach(async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/util/setUp')
})

test('a new password is proven by the old one', async ({ phone }) => {
  await phone.top.getByText('修改密码').click()
  // The rows run in order and the fields keep their text, so each row breaks a single rule:
  // 'abcdef' has no digit, 'abc123' is fine but unconfirmed, 'abc124' differs from it, and then
  // the old password is first missing and then wrong.
  const steps = [
    ['新密码', 'abcdef', '密码格式有误'],
    ['新密码', 'abc123', '请先输入确认新密码'],
    ['确认新密码', 'abc124', '两次密码不一致'],
    ['确认新密码', 'abc123', '请先输入原密码'],
    ['原密码', 'wrong1', '原密码错误，请重新输入！'],
  ]
  for (const [label, text, problem] of steps) {
    await field(phone, label!).fill(text!)
    await button(phone, '提交').click()
    await told(phone, problem!)
  }
  await field(phone, '原密码').fill('zolvan123')
  // Keeps the first request pending while the second tap arrives.
  await phone.next({ path: '/home/pwd-modify', delay: 300 })
  await tapTwice(phone, '提交')
  await phone.shows('pages/util/setUp')
  // The first request came from the wrong old password in the last row above and is cut off. What
  // remains must be one request, although the button was tapped twice.
  expect((await sent(phone, '/home/pwd-modify')).slice(1)).toEqual([{ type: '0', verify: '1', pwd: 'zolvan123', new_pwd: 'abc123' }])
})

test('a late answer to a change closes its own page only', async ({ phone }) => {
  await phone.top.getByText('修改绑定手机号').click()
  await phone.top.getByPlaceholder('请输入验证码').first().fill('246810')
  await field(phone, '新手机号').fill('13700000001')
  await phone.top.getByText('发送验证码').last().click()
  await told(phone, '验证码已发送')
  await phone.top.getByPlaceholder('请输入验证码').last().fill('246810')
  await phone.next({ path: '/home/tel-mod', delay: 800 })
  // Listening begins before the tap, so the answer cannot slip by; it is awaited after the page
  // has changed.
  const answer = phone.heard('/home/tel-mod')
  await button(phone, '提交').click()
  // Changing the hash moves to another page without reloading the document, which keeps the
  // pending request alive.
  await phone.page.evaluate((url) => { location.hash = url }, `${account}/modifyEmail`)
  await told(phone, '手机号修改成功')
  await answer
  await phone.shows('pages/subPack/util/account/modifyEmail')
  // Going back reaches the settings page directly, so the page of the phone number was taken out
  // from underneath this one.
  await button(phone, '返回').click()
  await phone.shows('pages/util/setUp')
})

test('a first e-mail address is bound, the next one replaces it', async ({ phone }) => {
  // The second round relies on the first: once an address is bound, the proof asked for changes
  // from the phone code to a code from the old address, and the request goes to another path.
  for (const [proof, address, path] of [['手机验证码', 'lin@example.com', '/home/email-bind'], ['原邮箱验证码', 'xiao@example.com', '/home/email-mod']] as const) {
    await phone.open(`${account}/modifyEmail`)
    await expect(phone.top.getByText(proof)).toBeVisible()
    await phone.top.getByPlaceholder('请输入验证码').first().fill('246810')
    await phone.top.getByPlaceholder('请输入邮箱号码').fill('lin@example')
    await phone.top.getByText('发送验证码').last().click()
    await told(phone, '请正确输入邮箱地址')
    await phone.top.getByPlaceholder('请输入邮箱号码').fill(address)
    await phone.top.getByPlaceholder('请输入验证码').last().fill('246810')
    await button(phone, '提交').click()
    await phone.shows('pages/util/setUp')
    expect(await phone.requests(path)).toHaveLength(1)
  }
})

test('an account can be deleted only when the server has said so, and is signed out then', async ({ phone }) => {
  // The first question to the server is refused, so the button for deletion must stay away until a
  // reload gets a better answer.
  await phone.next({ path: '/home/cancellation-application', reply: { code: 2001, msg: '系统繁忙', data: '' } })
  await phone.top.getByText('注销账号').click()
  await expect(button(phone, '立即注销')).toBeHidden()
  await button(phone, '重新加载').click()
  await button(phone, '立即注销').click()
  await button(phone, '确认').click()
  await told(phone, '请先输入验证码！')
  await phone.top.getByPlaceholder('请输入验证码').fill('246810')
  await button(phone, '确认').click()
  await told(phone, '请先输入注销原因！')
  await phone.top.getByPlaceholder('请输入注销原因').fill('换号了')
  // The login is dead from here on, whatever is asked with it.
  await tapTwice(phone, '确认')
  await told(phone, '注销成功！')
  await phone.shows('pages/index/index')
  expect(await sent(phone, '/home/account-number-logout')).toEqual([{ code: '246810', reason: '换号了' }])
  expect(await phone.page.evaluate(() => localStorage.getItem('token'))).toBeNull()

  const coach = await phone.second('13800000003')
  await coach.open(`${account}/logOff`)
  await expect(coach.top.getByText('暂无法注销账户')).toBeVisible()
  await expect(button(coach, '立即注销')).toBeHidden()
})

for (const lost of ['', 'lost']) {
  test(`addresses are kept, changed and taken back${lost && ', also when no answer comes'}`, async ({ phone }) => {
    // In this variant each change is carried out but its answer is dropped, and all expectations
    // below stay the same.
    if (lost)
      await Promise.all(['add', 'mod', 'del'].map(step => phone.next({ path: `/home/address-${step}`, done: true, drop: true })))
    await phone.top.getByText('我的常用地址').click()
    await button(phone, '新建常用地址').click()
    await field(phone, '收件人').fill('陈安')
    await field(phone, '联系方式').fill('12800000001')
    await button(phone, '保存').click()
    await told(phone, '请正确输入电话号码')
    await field(phone, '联系方式').fill('13800000009')
    await field(phone, '详细地址').fill(' ')
    await button(phone, '保存').click()
    await told(phone, '请填写详细地址')
    await field(phone, '详细地址').fill('湖滨路9号')
    await phone.top.getByRole('switch').click()
    await tapTwice(phone, '保存')
    await phone.shows('pages/subPack/util/account/commonAddresses')
    const rows = phone.top.locator('.address')
    await expect(rows).toHaveCount(3)
    // The text check accepts a single match, so this also proves that no other row is marked as
    // default.
    await expect(rows.filter({ hasText: '默认地址' })).toHaveText(/湖滨路9号/)

    await rows.first().getByRole('button', { name: '编辑' }).click()
    await expect(phone.top.getByText('编辑地址')).toBeVisible()
    await field(phone, '详细地址').fill('湖滨路10号')
    await button(phone, '保存').click()
    // Whoever does not wait for the form to close finds the change as well.
    await expect(button(phone, '保存')).toBeDisabled()
    await button(phone, '返回').click()
    await expect(rows.first()).toHaveText(/湖滨路10号/)
    await rows.first().getByRole('button', { name: '删除' }).click()
    await phone.page.getByRole('button', { name: '确定' }).click()
    await expect(rows).toHaveCount(2)
    // Neither the doubled tap nor a lost answer may send the new address again.
    expect(await phone.requests('/home/address-add')).toHaveLength(1)
    if (lost)
      phone.errors.length = 0
  })
}
