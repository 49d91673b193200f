/*
 * Covers signing out, the location permission, and the pickers for places, cities and keywords.
 * Stores and pickers are imported inside the page, by paths handed over as arguments because page
 * functions cannot see variables of the test. A picker's promise settles when the user is done, so
 * it is started without waiting, operated on screen and awaited last.
 */
import { expect, test } from './app'

// Pickers are called the way pages call them, straight from their module.
test.use({ sources: true })
// Runs the tests of this file in order in one worker, even if the configuration asks for full
// parallelism. Unlike serial mode, a failure does not skip the tests after it.
test.describe.configure({ mode: 'default' })
const pickers = '/src/services/pickers.js'
const places = '/src/services/places.js'
const userStore = '/src/store/modules/user.js'

// The store is made to name account 1001 while 1002 is the one signed in. Signing out has to go by
// the real login: password "two" disappears and "one" stays.
test('signing out forgets the password of whoever is signed in, and no other', async ({ phone }) => {
  await phone.signIn('13800000002')
  await phone.open('/pages/user/user')
  await phone.page.evaluate(async (module) => {
    const user = (await import(module)).useUserStore()
    await user.SET_BIND_ACCOUNT({ username: '13800000001', user_id: '1001', name: '小林', picture: '', pwd: 'one' })
    await user.SET_BIND_ACCOUNT({ username: '13800000002', user_id: '1002', name: '阿杰', picture: '', pwd: 'two' })
    // As after a change of accounts whose status could not be fetched.
    user.SET_LOGIN_STATUS({ user_id: '1001' })
  }, userStore)

  await phone.top.getByText('系统设置').click()
  await phone.top.getByText('退出登录').click()
  // Now a guest, the user is asked for the login. Declining keeps the page in view.
  await phone.top.getByRole('button', { name: '取消' }).click()
  await phone.shows('pages/user/user')
  await expect(phone.top).toContainText('登录 / 注册')
  expect(await phone.requests('/logreg/logout')).toHaveLength(1)
  // The list of accounts is read from storage and still has both. What is gone is one password,
  // which reads as an empty string.
  const kept = await phone.page.evaluate(async (module) => {
    const user = (await import(module)).useUserStore()
    const { bindAccount } = JSON.parse(localStorage.getItem('frontOption')!)
    return Promise.all(bindAccount.map(async ({ name, username }: Record<string, string>) => [name, await user.savedPassword(username!)]))
  }, userStore)
  expect(kept).toEqual([['小林', 'one'], ['阿杰', '']])
})

test('whoever signs out leaves nothing of their own on the way back', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/index/index')
  // Wallet, own details and settings all belong to the account, so signing out has to pass over
  // them and end on the index page.
  for (const page of ['subPack/user/wallet/index', 'user/details?user_id=1001', 'util/setUp'])
    await phone.open(`/pages/${page}`)
  await phone.top.getByText('退出登录').click()
  await phone.shows('pages/index/index')
})

test('a refused sign-out says so and changes nothing', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/util/setUp')
  // The server's own words are shown if it sent some. An empty message falls back to the general
  // text.
  for (const [msg, told] of [['系统繁忙', '系统繁忙'], ['', '操作失败，请稍后再试！']] as const) {
    await phone.next({ path: '/logreg/logout', reply: { code: 2001, msg, data: '' } })
    await phone.top.getByText('退出登录').click()
    await expect(phone.page.getByText(told)).toBeVisible()
  }
  // After a reload the settings page still opens, so the refusals did not end the login on the
  // phone.
  await phone.page.reload()
  await phone.shows('pages/util/setUp')
  // What the server has ended already needs no leave.
  await phone.next({ path: '/logreg/logout', reply: { code: 530, msg: '登录已过期', data: '' } })
  await phone.top.getByText('退出登录').click()
  await phone.shows('pages/index/index')
})

for (const os of ['android', 'ios'] as const) {
  test.describe(os, () => {
    test.use({ os })

    test('a refused permission leads to the settings, and from there on to the place', async ({ phone }) => {
      // Changes the permission while the app is in the background, as happens when a user visits
      // the system settings and returns.
      const allow = (state: 'refused' | 'granted') => phone.page.evaluate((state) => {
        window.phone.background()
        window.phone.permissions.location = state
        window.phone.foreground()
      }, state)
      // Gives the name of the chosen place, or undefined if `success` was not called before
      // `openLocation` finished.
      const pick = () => phone.page.evaluate(async (module) => {
        const { openLocation } = await import(module)
        let place: { name?: string } | undefined
        await openLocation({ success: (picked: object) => place = picked })
        return place?.name
      }, places)

      await phone.open()
      await allow('refused')
      // Not awaited here: the call waits for the dialog, which is answered two steps further on.
      const refused = pick()
      await expect(phone.page.getByText('权限，请前往设置打开')).toBeVisible()
      await phone.page.getByRole('button', { name: '确定' }).click()
      await expect.poll(() => phone.page.evaluate(() => window.phone.opened)).toEqual(['settings'])
      expect(await refused).toBeUndefined()

      // The same page asks again without a restart, so the earlier refusal must not be remembered.
      await allow('granted')
      const picked = pick()
      await phone.page.getByPlaceholder('搜索地点').fill('断桥')
      await phone.page.getByRole('button', { name: /断桥残雪/ }).click()
      await phone.page.getByRole('button', { name: '确定' }).click()
      expect(await picked).toBe('断桥残雪')
    })
  })
}

test('the city picked reaches its caller, with its place if the map knows it', async ({ phone }) => {
  await phone.open()
  const cases = [
    { taps: ['杭州市'], city: { name: '杭州市', longitude: '120.161400', latitude: '30.254600' } },
    { taps: ['L', '丽江市'], city: { name: '丽江市' } },
    // Where the user is can be chosen without the list.
    { taps: ['成都市'], listFails: true, city: { name: '成都市', longitude: '104.065800', latitude: '30.657400' } },
  ]
  for (const { taps, listFails, city } of cases) {
    // Queued before the picker opens, because the list is requested on the way in.
    if (listFails)
      await phone.next({ path: '/public/provincial-and-urban-areas', reply: { code: 2001, msg: '', data: '' } })
    const picked = phone.page.evaluate(async (module) => {
      const { selectLocation } = await import(module)
      return new Promise(success => selectLocation({ isNeedAuthority: false, success }))
    }, pickers)
    await phone.shows('pages/subPack/select/city')
    for (const text of taps)
      await phone.top.getByText(text, { exact: true }).first().click()
    // The identifier and index letter are left out of the comparison. `toEqual` also treats an
    // undefined coordinate as absent, which suits the city without a place.
    const { id, itemLetter, ...rest } = await picked as Record<string, string>
    expect(rest).toEqual(city)
    // Back on the index page, the next case starts from where this one did.
    await phone.shows('pages/index/index')
  }
})

test('a keyword reaches its caller as typed, by the button only', async ({ phone }) => {
  await phone.open()
  const searched = phone.page.evaluate(async (module) => {
    const { mixinsSearch } = await import(module)
    return new Promise(confirm => mixinsSearch({ confirm }))
  }, pickers)
  await phone.top.getByPlaceholder('请输入关键字搜索').fill(' 羽毛球 ')
  await phone.page.keyboard.press('Enter')
  // Enter leaves the search page open. The keyword goes out with the button, and its surrounding
  // spaces are kept.
  await phone.shows('pages/system/search')
  await phone.top.getByRole('button', { name: '搜索' }).click()
  expect(await searched).toEqual({ value: ' 羽毛球 ' })
  await phone.shows('pages/index/index')
})
