/*
 * Drives the profile pages end to end, once for a person who has just registered and must fill in
 * everything, and once for a signed-in person who edits a little and then leaves. Input goes in
 * through the visible rows, dialogs and wheels; the results are checked on the request bodies and
 * on the screen of a second phone. The steps build on each other, because the form does not go on
 * while an earlier field is missing.
 */
import type { Phone } from './app'
import { expect, test } from './app'
import { backKey, button, file, fromAlbum, sent, told } from './steps'

/**
 * The pattern is anchored at the end alone, so a row is found by the label its accessible name
 * ends with, whatever stands before it. The label goes into the expression unescaped, so it must
 * hold no special characters.
 */
const row = (phone: Phone, label: string) => phone.top.getByRole('button', { name: new RegExp(`${label}$`) })

/**
 * Starts after the caller has tapped whatever opens the album, and returns once the profile page
 * is on top again, so the next row can be tapped at once.
 */
async function cropped(phone: Phone) {
  await fromAlbum(phone, file())
  await phone.shows('pages/util/cropper')
  await expect(button(phone, '确定')).toBeEnabled()
  await button(phone, '确定').click()
  await phone.shows('pages/subPack/util/account/personalInfo')
}

/** The app's own dialog is a page above the others. */
async function answer(phone: Phone, words: string, choice: string) {
  await expect(phone.top.getByText(words)).toBeVisible()
  await button(phone, choice).click()
}

const wheel = (phone: Phone, title: string) => phone.page.getByRole('dialog', { name: title })

test('a new person completes their profile, and others see it', async ({ phone }) => {
  await phone.open('/pages/login/register')
  await phone.top.getByRole('checkbox').click()
  await phone.top.getByPlaceholder('请输入手机号').fill('13912345678')
  await phone.top.getByPlaceholder('请输入验证码').fill('246810')
  await button(phone, '验证并登录').click()
  await phone.shows('pages/subPack/util/account/personalInfo')

  // There is no way back before it is done.
  await button(phone, '返回').click()
  await answer(phone, '请先完善个人信息以便于更多用户了解并发现你。', '确认')
  await phone.shows('pages/subPack/util/account/personalInfo')

  await row(phone, '头像').click()
  await cropped(phone)
  await row(phone, '昵称').click()
  await phone.top.getByPlaceholder('请输入昵称').fill('晨风')
  await button(phone, '确认').click()
  await button(phone, '下一步').click()
  await told(phone, '请先完善性别')
  await row(phone, '性别').click()
  await phone.top.getByRole('radio', { name: '女' }).click()
  await button(phone, '确认').click()
  // Each wheel is confirmed without being turned, which accepts its preset. Those presets are what
  // the request is compared with below: 2000-01-01, 165 and 50.
  for (const title of ['生日', '身高', '体重']) {
    await row(phone, title).click()
    await wheel(phone, title).getByText('确认').click()
    await expect(wheel(phone, title)).toBeHidden()
  }
  await row(phone, '常住地址').click()
  await phone.top.getByText('杭州市', { exact: true }).first().click()
  await phone.shows('pages/subPack/util/account/personalInfo')
  await button(phone, '下一步').click()
  await told(phone, '请先完善标签')
  await row(phone, '标签').click()
  const labels = phone.top.getByRole('group', { name: '标签' }).getByRole('button')
  // Ten taps against a limit of nine: indexes 9 to 1 fill it, and the tap on index 0 brings the
  // message. Nine entries then reach the request in `type`.
  for (let index = 9; index >= 0; index--)
    await labels.nth(index).click()
  await told(phone, '您最多只能选择9个类型')
  await button(phone, '确认').click()
  await button(phone, '下一步').click()

  await row(phone, '主页背景').click()
  await phone.top.getByRole('button', { name: '添加图片' }).click()
  await cropped(phone)
  await button(phone, '添加视频').click()
  await button(phone, '确认').click()
  await told(phone, '请先完善主页背景视频中的第1项')
  await phone.top.getByRole('button', { name: '视频封面' }).click()
  await cropped(phone)
  // A video that cannot be stored leaves the page usable.
  await phone.top.getByRole('button', { name: '视频文件' }).click()
  await fromAlbum(phone, file('clip.avi'))
  await told(phone, '上传失败')
  // The cover is not chosen again after this, yet the request carries a `pic`, so the deletion
  // takes away the failed film and leaves its cover.
  await phone.top.getByRole('button', { name: '删除视频1' }).click()
  await phone.top.getByRole('button', { name: '视频文件' }).click()
  await fromAlbum(phone, file('clip.mp4'))
  await expect.poll(() => phone.requests('/public/oss-configuration')).not.toHaveLength(0)
  await button(phone, '确认').click()
  // Saved is saved, also when the phone learns nothing new afterwards.
  await phone.next({ path: '/home/info', status: 500 })
  // Each attempt presses the button only while no request has gone out, so a swallowed press is
  // repeated and a successful one is not. If the first attempt presses but still counts 0
  // requests, the next one finds 1, skips the press and passes.
  await expect(async () => {
    if (!(await phone.requests('/home/user-info-modify')).length)
      await button(phone, '保存').click({ timeout: 1000 })
    expect(await phone.requests('/home/user-info-modify')).toHaveLength(1)
  }).toPass()
  await told(phone, '保存成功')

  const [request] = await sent(phone, '/home/user-info-modify')
  expect(request).toMatchObject({ name: '晨风', sex: '2', age: '2000-01-01', height: '165', weight: '50', address: '杭州市', oss: '1', type: ['1', '2', '3', '4', '5', '6', '7', '8', '9'] })
  expect(request.picture).toMatch(/^uploads\//)
  expect(request.background_image).toMatch(/^uploads\/\w+\.png$/)
  expect(request.background_video).toEqual([{ pic: expect.stringMatching(/^uploads\//), video: expect.stringMatching(/Upload\/.*\.mp4$/) }])

  const other = await phone.second()
  await other.open('/pages/subPack/chat/add/add')
  await other.top.getByPlaceholder(/搜索|昵称|输入/).first().fill('晨风')
  await other.top.getByRole('button', { name: '搜索' }).click()
  await expect(other.top.getByText('晨风', { exact: true })).toBeVisible()
  // Compares with the path from the request, so the picture others see is the one uploaded here.
  await expect(other.top.locator(`img[src*="${request.picture}"]`)).toBeVisible()

  // Nobody has verified this person yet.
  await phone.shows('pages/subPack/user/coach/realName')
  phone.errors.length = 0
})

test('changes that are not saved are asked about, and what was refused stays', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/util/setUp')
  await phone.top.getByText('个人信息设置').click()
  await phone.shows('pages/subPack/util/account/personalInfo')
  await row(phone, '昵称').click()
  await phone.top.getByPlaceholder('请输入昵称').fill('林晓')
  await button(phone, '确认').click()
  await backKey(phone)
  await answer(phone, '您的数据还未保存', '取消')
  await phone.shows('pages/subPack/util/account/personalInfo')
  await button(phone, '下一步').click()
  await row(phone, '简介').click()
  const introduction = phone.top.getByRole('dialog').getByRole('textbox')
  await introduction.fill('周末常在江边')
  // Taps beside the sheet instead of on a button. That must ask first, and declining must keep the
  // typed text.
  await phone.page.mouse.click(200, 80)
  await answer(phone, '您的数据还未保存', '取消')
  await expect(introduction).toHaveValue('周末常在江边')
  await button(phone, '确认').click()
  // The refusal comes as a code in an ordinary answer, with the server's own words for the person
  // to read.
  await phone.next({ path: '/home/user-info-modify', reply: { code: 2001, msg: '昵称含有违规内容', data: '' } })
  await button(phone, '保存').click()
  await told(phone, '昵称含有违规内容')
  await button(phone, '上一步').click()
  await expect(phone.top.getByText('林晓', { exact: true })).toBeVisible()
  await button(phone, '返回').click()
  // A refused save still counts as unsaved, so leaving asks again.
  await answer(phone, '您的数据还未保存', '确认')
  await phone.shows('pages/util/setUp')
})
