/*
 * Follows people without a finished account from the point where the app stops them, through
 * login, profile and real name, and back to what they wanted to do. The login goes through the
 * visible form, since the pages that follow it are what is tested. Prepared replies from
 * `phone.next` stand for a login that has ended or a server that wants more details. Text typed
 * earlier is looked for again after each detour, so the order of the steps matters.
 */
import type { Phone } from './app'
import { expect, test } from './app'
import { idOf } from './cashier'
import { post } from './signIn'
import { backKey, button } from './steps'

/**
 * `shows` takes routes without a leading slash, `open` takes them with one.
 */
const login = 'pages/login/login'
const profile = 'pages/subPack/util/account/personalInfo'
const realName = 'pages/subPack/user/coach/realName'
const details = 'pages/subPack/dynamic/dynamicDetails'

/**
 * Needs the login page in front with its agreement not yet ticked: the click on the checkbox
 * toggles it.
 */
async function signIn(phone: Phone, number: string) {
  await phone.top.getByRole('checkbox').click()
  await phone.top.getByPlaceholder('请输入手机号').fill(number)
  await phone.top.getByPlaceholder('请输入验证码').fill('246810')
  await button(phone, '登录').click()
}

/** Unsaved words are asked about: first kept, then given up. */
async function skip(phone: Phone, isWritten: () => Promise<void>) {
  // Remembered before the first tap, to prove that '取消' stays on the same page. `isWritten` then
  // checks that the words are still there, before the second round gives them up.
  const route = (await phone.route())!
  await button(phone, '跳过').click()
  await expect(phone.top).toContainText('您的数据还未保存')
  await button(phone, '取消').click()
  await phone.shows(route)
  await isWritten()
  await button(phone, '跳过').click()
  await button(phone, '确认').click()
}

test('a newcomer comes back to the comment for which they signed in', async ({ phone }) => {
  await phone.open('/pages/dynamic/index')
  await phone.top.locator('article').filter({ hasText: '阿杰' }).first().getByRole('button', { name: '评论' }).click()
  await phone.shows(details)
  const comment = phone.top.getByRole('textbox', { name: '评论' })
  await comment.fill('算我一个')
  await button(phone, '发送').click()
  await phone.shows(login)
  // Out again without a login, and in once more.
  await backKey(phone)
  await expect(comment).toHaveText('算我一个')
  await button(phone, '发送').click()
  await signIn(phone, '13912345678')

  await phone.shows(profile)
  await phone.top.getByRole('button', { name: /昵称$/ }).click()
  await phone.top.getByPlaceholder('请输入昵称').fill('林晓')
  await button(phone, '确认').click()
  await skip(phone, () => expect(phone.top.getByText('林晓', { exact: true })).toBeVisible())

  await phone.shows(realName)
  const name = phone.top.getByLabel('姓名')
  await name.fill('林晓')
  await backKey(phone)
  await button(phone, '取消').click()
  // The login ends: the profile asks once more, above what was written here.
  await phone.next({ path: '/real-auth/person-face-recognition', reply: { code: 530, msg: '', data: '' } })
  // The form is filled completely, because '下一步' has to reach the server for the prepared 530 to
  // be answered.
  await phone.top.getByRole('checkbox').click()
  await phone.top.getByRole('button', { name: '证件号类型' }).click()
  await phone.page.getByText('外国人永久居留证').click()
  await phone.page.getByText('确认').click()
  await phone.top.getByLabel('证件号', { exact: true }).fill('H12345678')
  await button(phone, '下一步').click()
  await phone.page.getByRole('button', { name: '去登录' }).click()
  await phone.shows(login)
  await signIn(phone, '13912345678')
  await phone.shows(profile)
  // Nothing was changed on the profile this time, so it lets go without a question and `skip`
  // would wait in vain. The name on the next page is still unsaved and does need it.
  await button(phone, '跳过').click()
  await phone.shows(realName)
  await skip(phone, () => expect(name).toHaveValue('林晓'))
  await phone.shows(details)
  // The server first wants to know more of them.
  for (const [code, answer] of [[531, '取消'], [533, '立即完善']] as const) {
    // Each reply is prepared for one attempt. After 531 the person declines and stays, so the
    // comment can be sent again; after 533 they agree and are led to the real name page. The last
    // attempt, after the loop, has no prepared reply and gets through.
    await phone.next({ path: '/dynamic/write-dynamic-comments', reply: { code, msg: '请先完善', data: '' } })
    await button(phone, '发送').click()
    await button(phone, answer).click()
  }
  await phone.shows(realName)
  await backKey(phone)
  await phone.shows(details)
  await button(phone, '发送').click()
  await expect(phone.top.getByRole('listitem').filter({ hasText: '算我一个' })).toBeVisible()
})

/** Somebody who has proven their name, whose photo is being looked at, and who has told nothing else. */
async function underReview({ origin }: Phone, username: string) {
  // The calls build on each other: the login gives the token, the name check comes before the face
  // check, whose address the server hands out, and the photo comes last.
  const { token } = await post(origin, '/logreg/sign', { username, code: '246810', app: '1', agreement: '1' })
  const send = (path: string, fields: Record<string, string>) => post(origin, `/real-auth/${path}`, fields, token)
  await send('person-face-recognition', { name: '林晓', identityType: '0', identity: '110105199003072316' })
  await fetch((await send('create-face-url', {})).face_recognition_url, { method: 'POST' })
  await send('real-person', { picture: 'uploads/me.png' })
}

test('whoever waits for their photo to be looked at gets past both questions, from each way in', async ({ phone }) => {
  const number = '13912345678'
  async function signInPastProfile() {
    await phone.shows(login)
    await signIn(phone, number)
    await phone.shows(profile)
    await button(phone, '跳过').click()
    await phone.shows(realName)
  }
  await underReview(phone, number)
  await phone.open()
  await phone.top.getByText('我的', { exact: true }).click()
  await button(phone, '取消').click()
  await button(phone, '登录 / 注册').click()
  await signInPastProfile()
  // The first way in leaves by the button on the page, the second by the back key. Both have to
  // end on the same page.
  await button(phone, '返回').click()
  await phone.shows('pages/user/user')

  await button(phone, '系统设置').click()
  await button(phone, '退出登录').click()
  await button(phone, '取消').click()
  await phone.top.getByText('消息', { exact: true }).click()
  await button(phone, '去登录').click()
  await signInPastProfile()
  await backKey(phone)
  await phone.shows('pages/user/user')
})

test('a guest who follows a card to buy something does so once they are signed in', async ({ phone }) => {
  // Looked up on a second, signed-in phone, so that the first one is still a guest when it opens
  // the card.
  const id = await idOf(await phone.second('13800000001'), '训练用尼龙球')
  await phone.open(`/pages/subPack/chat/room/wares?id=${id}&code=7&openPopType=pay`)
  await button(phone, '去登录').click()
  await phone.shows(login)
  await signIn(phone, '13800000002')
  await expect(phone.top.getByRole('dialog', { name: '商品购买' })).toBeVisible()
})
