/*
 * Follows people through signing in by code or password, registering, replacing a password and
 * coming back after a login has expired. The helpers fill forms and submit them without waiting
 * for the outcome, so each test states which page or message has to follow. Refusals are staged by
 * queuing an answer before the tap that needs it, code 530 standing for a login that has ended.
 * The requests sent are then compared whole, which also reveals a second one caused by a double
 * tap.
 */
import type { Phone } from './app'
import { expect, test } from './app'
import { backKey, button, sent, told } from './steps'

/** Two taps before the app can have drawn anything. */
const tapTwice = (phone: Phone, name: string) => button(phone, name).evaluate((it: HTMLElement) => { it.click(); it.click() })

/**
 * Fills the fields in the order they are written. Filling replaces the old text and leaves other
 * fields alone, so a test can correct one entry and submit again.
 */
async function fill(phone: Phone, fields: Record<string, string>) {
  for (const [placeholder, text] of Object.entries(fields))
    await phone.top.getByPlaceholder(placeholder, { exact: true }).fill(text)
}

/**
 * Expects the login page in its code form and switches to the password first. The terms are not
 * ticked, since this way gets its answer without them, unlike the code form. The default password
 * also serves the second account.
 */
async function signInByPassword(phone: Phone, account = '13800000001', password = 'zolvan123') {
  await button(phone, '密码登录').click()
  await fill(phone, { '请输入用户名/手机号': account, '请输入密码': password })
  await button(phone, '登录').click()
}

/** The names of the accounts whose passwords the phone protects, and whatever lies about readable. */
function kept(phone: Phone) {
  // Runs in the page, since both storages belong to it. It returns plain data, as results have to
  // be serialisable to get back to the test.
  return phone.page.evaluate(async () => {
    const database = await new Promise<IDBDatabase>((resolve) => {
      const request = indexedDB.open('phone')
      request.onsuccess = () => resolve(request.result)
    })
    // Reads the keys and not the protected values, which is enough to tell whose password is kept.
    const keys = await new Promise<IDBValidKey[]>((resolve) => {
      const request = database.transaction('secrets').objectStore('secrets').getAllKeys()
      request.onsuccess = () => resolve(request.result)
    })
    // A connection left open could hold up a later upgrade or deletion of the database.
    database.close()
    return {
      passwords: keys.map(String).filter(key => key.includes('password')),
      accounts: JSON.parse(localStorage.getItem('frontOption') ?? '{}').bindAccount,
      readable: JSON.stringify({ ...localStorage, ...sessionStorage }),
    }
  })
}

test('signs in with a code and stays signed in', async ({ phone }) => {
  await phone.open('/pages/login/login')
  await button(phone, '登录').click()
  await told(phone, '请先勾选用户协议')
  await phone.top.getByRole('checkbox').click()
  // Number and code are both wrong here. The number is complained of first, and the code gets its
  // turn once the number is right.
  await fill(phone, { 请输入手机号: '12800000001', 请输入验证码: '2468' })
  await button(phone, '登录').click()
  await told(phone, '请正确输入电话号码')
  const number = phone.top.getByPlaceholder('请输入手机号')
  // Nine digits, then 38 typed after the leading 1: 1 + 38 + 00000001 gives 13800000001. Spaces
  // are inserted while typing, and a caret that jumped to the end would put the 8 in the wrong
  // place.
  await number.fill('100000001')
  await number.press('Home')
  await number.press('ArrowRight')
  await number.pressSequentially('38')
  await expect(number).toHaveValue('138 0000 0001')
  await button(phone, '登录').click()
  await told(phone, '请输入6位验证码')
  expect(await phone.requests('/logreg/sign')).toEqual([])

  // Code 200 with a complaint as its message counts as not sent. The button works again at once,
  // so the refusal started no waiting time.
  await phone.next({ path: '/public/short-message', reply: { code: 200, msg: '发送太频繁', data: '' } })
  await button(phone, '发送验证码').click()
  await told(phone, '发送太频繁')
  await button(phone, '发送验证码').click()
  await told(phone, '验证码已发送')
  const request = { tel: '13800000001', pke: 'Ret_pas', area_code: '86' }
  expect(await sent(phone, '/public/short-message')).toEqual([request, request])

  await phone.top.getByPlaceholder('请输入验证码').fill('000000')
  await button(phone, '登录').click()
  await told(phone, '验证码错误')
  await phone.top.getByPlaceholder('请输入验证码').fill('246810')
  // Holds the answer back so that the second tap arrives while the first request is still under
  // way.
  await phone.next({ path: '/logreg/sign', delay: 200 })
  await tapTwice(phone, '登录')
  await phone.shows('pages/index/index')
  // The first request, with the wrong code 000000, is skipped. One is left despite two taps, and
  // its number carries no spaces.
  expect((await sent(phone, '/logreg/sign')).slice(1)).toEqual([{ username: '13800000001', code: '246810', state: '86', agreement: '0', app: '1' }])

  await phone.page.reload()
  await phone.shows('pages/index/index')
  // Somebody already signed in is led away from the login page.
  await phone.open('/pages/login/login')
  await phone.shows('pages/index/index')
  await phone.open('/pages/subPack/user/wallet/index')
  await phone.shows('pages/subPack/user/wallet/index')
})

for (const os of ['android', 'ios'] as const) {
  test.describe(os, () => {
    // Without consent given beforehand, the app begins with its question about the terms.
    test.use({ os, consent: false })

    test('leads from the first start to a signed-in tab and out again', async ({ phone }) => {
      await phone.open()
      await phone.top.getByText('同意', { exact: true }).click()
      await phone.top.getByText('我的', { exact: true }).click()
      // A guest is asked for the login here, and may look around first.
      await button(phone, '取消').click()
      await button(phone, '登录 / 注册').click()
      await signInByPassword(phone)
      await phone.shows('pages/user/user')
      // The reload shows that the login was stored and not just held in memory.
      await phone.page.reload()
      await expect(phone.top).toContainText('小林')
      await button(phone, '系统设置').click()
      await button(phone, '退出登录').click()
      // Again a guest, again the question.
      await button(phone, '取消').click()
      await phone.shows('pages/user/user')
      await phone.page.reload()
      await button(phone, '取消').click()
      await expect(phone.top).toContainText('登录 / 注册')
    })
  })
}

const editor = 'pages/subPack/util/account/personalInfo'
// The same interrupted edit is resumed by two accounts. An empty name means that the new nickname
// must not be seen.
for (const [who, account, route, name] of [
  ['whoever was here goes on with what they wrote', '13800000001', editor, '林晓'],
  ['somebody else finds nothing of it', '13800000002', 'pages/index/index', ''],
] as const) {
  test(`after an expired login ${who}`, async ({ phone }) => {
    await phone.signIn()
    await phone.open(`/${editor}`)
    await phone.top.getByRole('button', { name: /昵称$/ }).click()
    await phone.top.getByPlaceholder('请输入昵称').fill('林晓')
    await button(phone, '确认').click()
    // The login ends on saving, when the nickname has been entered but not accepted by the server.
    await phone.next({ path: '/home/user-info-modify', reply: { code: 530, msg: '', data: '' } })
    await button(phone, '下一步').click()
    await button(phone, '保存').click()
    await phone.page.getByRole('button', { name: '去登录' }).click()
    await phone.shows('pages/login/login')
    // What lies below may go on calling: nobody is asked for the login in front of it.
    await phone.page.evaluate(() => (globalThis as any).$qel.$http.get('/home/info', { code: 1 }).catch(() => {}))
    await signInByPassword(phone, account)
    await phone.shows(route)
    // The form comes back at the step where it was left. The nickname is one step earlier.
    if (name)
      await button(phone, '上一步').click()
    await expect(phone.page.getByText('林晓', { exact: true })).toHaveCount(name ? 1 : 0)
  })
}

// Two accounts return to the same unsent words. The empty text marks the case in which nothing may
// be left of them.
for (const [who, account, words] of [['their author', '13800000001', '别告诉阿杰'], ['nobody else', '13800000002', '']] as const) {
  test(`words that were not sent when the login ended wait for ${who}`, async ({ phone }) => {
    await phone.signIn()
    await phone.open('/pages/chat/index')
    const field = phone.top.getByRole('textbox', { name: '消息' })
    // Opens the conversation from the list and waits for its page before typing, because the field
    // belongs to that page.
    const write = async (name: string, text: string) => {
      await phone.top.getByRole('listitem').filter({ hasText: name }).first().click()
      await phone.shows('pages/subPack/chat/chat')
      await field.fill(text)
    }
    await write('小米', '周六见')
    // The first draft is left with the back key, the second stays open when the login ends. Both
    // ways of leaving words behind are covered.
    await backKey(phone)
    await write('陈教练', '别告诉阿杰')
    await phone.next({ path: '/live-chat/get-expression', reply: { code: 530, msg: '', data: '' } })
    // An unrelated call meets the expired login while the words are in the field. The catch keeps
    // the expected rejection from failing the test.
    await phone.page.evaluate(() => (globalThis as any).$qel.$http.get('/live-chat/get-expression', {}).catch(() => {}))
    // Declining the login leaves the words where they are. Sending them then raises the question
    // again.
    await phone.page.getByRole('dialog').getByRole('button', { name: '取消' }).click()
    await button(phone, '发送').click()
    await button(phone, '去登录').click()
    await phone.shows('pages/login/login')
    await signInByPassword(phone, account)
    await phone.shows(words ? 'pages/subPack/chat/chat' : 'pages/chat/index')
    if (words)
      await expect(field).toHaveText(words)
    await phone.open('/pages/chat/index')
    // Waits for the list to appear, since a count of zero drafts would also be met by a list that
    // has not loaded.
    await expect(phone.top.getByRole('listitem').filter({ hasText: '陈教练' }).first()).toBeVisible()
    await expect(phone.top.getByText('[草稿]')).toHaveCount(words ? 2 : 0)
  })
}

test('what a guest saw is that of whoever signs in, and what they wrote stays', async ({ phone }) => {
  await phone.open('/pages/dynamic/index')
  // Looked up anew at each use, so it finds the post again after the sign-in and the way back.
  const post = phone.top.locator('article').filter({ hasText: '阿杰' }).first()
  await expect(post.getByRole('button', { name: '关注' })).toHaveText('关注')
  await post.getByRole('button', { name: '评论' }).click()
  await phone.shows('pages/subPack/dynamic/dynamicDetails')
  const comment = phone.top.getByRole('textbox', { name: '评论' })
  await comment.fill('算我一个')
  await button(phone, '发送').click()
  await phone.shows('pages/login/login')
  await signInByPassword(phone)
  await phone.shows('pages/subPack/dynamic/dynamicDetails')
  // The short limit demands that the page already knows the new account's state when it appears,
  // without a visible moment as a guest.
  await expect(button(phone, '已关注')).toBeVisible({ timeout: 100 })
  await expect(comment).toHaveText('算我一个')
  await backKey(phone)
  // The name 关注 also matches 已关注, as names are compared by part. The text tells the two states
  // apart.
  await expect(post.getByRole('button', { name: '关注' })).toHaveText('已关注')
})

test('keeps the accounts of this phone, their passwords out of reach', async ({ phone }) => {
  await phone.open('/pages/login/login')
  await signInByPassword(phone, '13800000001', 'wrong1')
  await told(phone, '账号或密码错误')
  await fill(phone, { 请输入密码: 'zolvan123' })
  await button(phone, '登录').click()
  await phone.shows('pages/index/index')
  // The password may be stored shortly after the page has changed, hence the polling.
  await expect.poll(async () => (await kept(phone)).passwords).toEqual(['secret:password:13800000001'])
  const { accounts, readable } = await kept(phone)
  // The expected list has one entry, so the failed attempt before it added no second account.
  expect(accounts).toMatchObject([{ username: '13800000001', user_id: '1001', name: '小林' }])
  expect(readable).not.toContain('zolvan123')

  // A code proves the person, not the password that was kept.
  await phone.page.evaluate(() => ['token', 'userInfo'].forEach(key => localStorage.removeItem(key)))
  await phone.page.reload()
  await phone.open('/pages/login/login')
  await phone.top.getByRole('checkbox').click()
  await fill(phone, { 请输入手机号: '13800000001', 请输入验证码: '246810' })
  await button(phone, '登录').click()
  await phone.shows('pages/index/index')
  // Signing in by code removes the password kept for this number, while the account stays in the
  // list.
  await expect.poll(async () => (await kept(phone)).passwords).toEqual([])
  expect((await kept(phone)).accounts).toHaveLength(1)
})

test('a new number agrees to the terms, then fills in its profile', async ({ phone }) => {
  await phone.open('/pages/login/login')
  await phone.top.getByRole('checkbox').click()
  await fill(phone, { 请输入手机号: '13900000000', 请输入验证码: '246810' })
  await button(phone, '登录').click()
  await phone.top.getByRole('button', { name: '取消' }).click()
  await button(phone, '登录').click()
  await expect(phone.top).toContainText('欢迎加入Zolvan')
  const visited: string[] = []
  // Changes of the hash count as navigations too. Listening starts before the tap so that the
  // first step is not missed.
  phone.page.on('framenavigated', frame => visited.push(new URL(frame.url()).hash))
  await phone.top.getByRole('dialog').getByRole('button', { name: '我已阅读并同意' }).click()
  await phone.shows('pages/subPack/util/account/personalInfo')
  // No dialog comes and goes on the way.
  expect(visited).toEqual(['#/pages/index/index', '#/pages/subPack/util/account/personalInfo'])
  // The three attempts in order: terms declined, terms asked for again, terms accepted.
  expect((await sent(phone, '/logreg/sign')).map(({ agreement }) => agreement)).toEqual(['0', '0', '1'])
})

test('registers a number that has no account', async ({ phone }) => {
  await phone.open('/pages/login/register')
  await fill(phone, { 请输入手机号: '13800000001' })
  // Entering the code field is what has the number checked.
  await phone.top.getByPlaceholder('请输入验证码').click()
  await expect(phone.top.getByRole('alert')).toHaveText('该手机号已注册，请直接登录')
  // Neither this tap nor an attempt to register makes the number a good one.
  await phone.top.getByRole('checkbox').click()
  await button(phone, '验证并登录').click()
  await button(phone, '发送验证码').click()
  await fill(phone, { 请输入手机号: '13912345678' })
  await phone.top.getByPlaceholder('请输入验证码').fill('246810')
  await expect(phone.top.getByRole('alert')).toBeHidden()
  await button(phone, '发送验证码').click()
  await told(phone, '验证码已发送')
  // One message in total, for the second number. The tap made with the registered number sent
  // nothing.
  expect(await sent(phone, '/public/short-message')).toEqual([{ tel: '13912345678', pke: 'Register', area_code: '86' }])

  await tapTwice(phone, '验证并登录')
  await phone.shows('pages/subPack/util/account/personalInfo')
  expect(phone.page.url()).toContain('api=register')
  // The delay-free double tap still registers the number once.
  expect(await sent(phone, '/logreg/register-tel')).toEqual([{ tel: '13912345678', area_code: '86', nationality: '38', code: '246810' }])

  // Asked for the profile while they are at it, people stay there.
  await phone.page.reload()
  await button(phone, '立即完善').click()
  await phone.shows('pages/subPack/util/account/personalInfo')
  // Accepting the invitation while already on the profile page must not put a second copy on top.
  await expect(phone.page.locator('[data-route="pages/subPack/util/account/personalInfo"]')).toHaveCount(1)
})

// Registration itself succeeds in both cases, and the sign-in that follows it fails: once by
// refusal, once by a success that carries no token.
for (const [why, reply, words] of [
  ['is refused', { code: 2001, msg: '系统繁忙', data: '' }, '系统繁忙'],
  ['gets no token', { code: 200, msg: '操作成功！', data: { res: 'success' } }, '恭喜您注册成功！自动登录中...'],
] as const) {
  test(`a new account that ${why} goes on to the login page`, async ({ phone }) => {
    await phone.next({ path: '/logreg/sign', reply })
    await phone.open('/pages/login/register')
    await phone.top.getByRole('checkbox').click()
    await fill(phone, { 请输入手机号: '13912345678', 请输入验证码: '246810' })
    await button(phone, '验证并登录').click()
    await phone.shows('pages/login/login')
    await told(phone, words)
  })
}

test('only the server calls a password wrong', async ({ phone }) => {
  await phone.open('/pages/login/login')
  await phone.top.getByRole('checkbox').click()
  await button(phone, '密码登录').click()
  await fill(phone, { '请输入用户名/手机号': '13800000001', '请输入密码': 'zolvan124' })
  // A gateway error and a body that is not the expected format give the general failure text. The
  // proper refusal, even with an empty message, is what gets the words about a wrong password.
  for (const [answer, words] of [[{ status: 502, reply: 'Bad Gateway' }, '登录失败，请稍后再试！'], [{ reply: '<html>' }, '登录失败，请稍后再试！'], [{ reply: { code: 2001, msg: '', data: '' } }, '账号密码错误']] as const) {
    await phone.next({ path: '/logreg/sign', ...answer })
    await button(phone, '登录').click()
    await told(phone, words)
  }
  phone.errors.length = 0
})

test('a forgotten password is replaced', async ({ phone }) => {
  await phone.open('/pages/login/login')
  await button(phone, '忘记密码').click()
  await phone.shows('pages/login/findPwd')
  // Each row fills one field and names the next problem. The rows build on each other: abcdef
  // lacks a digit, abc123 passes and asks for the repetition, abc124 does not match it.
  const steps = [
    ['请输入手机号', '13800000002', '请输入验证码'],
    ['请输入验证码', '246810', '请输入密码'],
    ['请输入密码', 'abcdef', '密码格式有误，请输入6-16位字母加数字组合'],
    ['请输入密码', 'abc123', '请再次输入密码'],
    ['再次输入密码', 'abc124', '两次密码不一致，请重新输入'],
  ]
  for (const [field, text, problem] of steps) {
    await fill(phone, { [field!]: text! })
    await button(phone, '保存').click()
    await told(phone, problem!)
  }
  // Every problem above was found on the phone, before a request went out.
  expect(await phone.requests('/logreg/pwd-find')).toEqual([])
  await fill(phone, { 再次输入密码: 'abc123' })
  await tapTwice(phone, '保存')
  await phone.shows('pages/login/login')
  expect(await sent(phone, '/logreg/pwd-find')).toEqual([{ code: '246810', area_code: '86', tel: '13800000002', pwd: 'abc123', coo: '1' }])
  // The new password is proved by a real sign-in, this time with the user name in place of the
  // number.
  await signInByPassword(phone, '阿杰', 'abc123')
  await phone.shows('pages/index/index')
})

test('a late answer closes no page but its own', async ({ phone }) => {
  await phone.open('/pages/login/login')
  await button(phone, '忘记密码').click()
  await phone.shows('pages/login/findPwd')
  await fill(phone, { 请输入手机号: '13800000002', 请输入验证码: '246810', 请输入密码: 'abc123', 再次输入密码: 'abc123' })
  await phone.next({ path: '/logreg/pwd-find', delay: 500 })
  // Listening begins before the tap, so the answer cannot slip by unheard.
  const answer = phone.heard('/logreg/pwd-find')
  await button(phone, '保存').click()
  // Leaves the page while its request is still under way.
  await backKey(phone)
  await phone.shows('pages/login/login')
  await told(phone, '密码已重置')
  await answer
  // Checked again once the answer is in: a step back made for the page already left would have
  // closed the login page instead.
  await phone.shows('pages/login/login')
})
