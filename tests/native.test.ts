/*
 * Runs the app on top of an imitated Android or iOS and checks what passes between the two. A test
 * drives the page through `phone` and its surroundings through `system`, which answers the plugin
 * calls, keeps them in `calls`, notes permission requests in `questions` and tells the app when it
 * is left or returned to. `permissions` and `isLost` are read when a call arrives, so they are set
 * before the tap that causes it. Calls often follow a tap with some delay, hence the polling.
 */
import type { Phone } from './app'
import type { System } from './native'
import { expect, test } from './native'
import { button, file, talkTo } from './steps'

/**
 * The styles in the order in which the app set them, across page loads, until `endBehind` empties
 * the list. `at(-1)` is the latest one, and undefined while there is none, so a poll just goes on.
 * A Set of the whole list tells whether the style ever changed.
 */
const barStyles = (system: System) => system.calls.filter(({ methodName }) => methodName === 'setStyle').map(({ options }) => options.style)

// The questions differ because the permissions start differently: Android has photos and
// notifications granted from the outset, so `ask` notes the camera alone, while on iOS both are
// still open. The lists are compared whole, so order counts and one question more would fail.
for (const [os, questions] of [['android', ['camera']], ['ios', ['display', 'photos']]] as const) {
  test.describe(os, () => {
    test.use({ os })

    test.describe('on the first day', () => {
      test.use({ consent: false })

      test('the phone does not say which it is before the consent', async ({ phone, system }) => {
        const isKnown = () => system.calls.some(({ methodName }) => methodName === 'getInfo')
        await phone.open()
        await phone.shows('pages/util/agreements-modal')
        // Checked once the agreement is on screen: before that, a missing call would prove
        // nothing.
        expect(isKnown()).toBe(false)
        await phone.top.getByText('同意', { exact: true }).click()
        await expect.poll(isKnown).toBe(true)
      })
    })

    test('starts, with time and battery in sight above every cover, and sends a picture', async ({ phone, system }) => {
      await phone.signIn()
      await phone.open('/pages/find/index')
      await expect.poll(() => barStyles(system).at(-1)).toBe('DARK')
      await phone.open('/pages/subPack/dynamic/release')
      await expect.poll(() => barStyles(system).at(-1)).toBe('LIGHT')
      await button(phone, '添加图片').click()
      // `pick` does the tap itself, because the wait for the file chooser has to begin before the
      // tap opens it. On Android it also sends the app away and back around the choice.
      await system.pick(phone.page.getByText('从手机相册选择'), file())
      await expect(phone.top.getByRole('button', { name: /删除图片/ })).toBeVisible()
      expect(system.questions).toEqual(questions)
    })
  })
}

test.describe('on the way to an appointment', () => {
  const here = (phone: Phone) => phone.top.getByRole('button', { name: /当前位置/ })
  test.beforeEach(async ({ phone }) => {
    await phone.signIn()
    await phone.open('/pages/subPack/order/confirmArrival?id=1&lat=30.657&lng=104.066')
  })

  test('a phone without Google\'s answer finds its place', async ({ phone, system, context }) => {
    // The plugin still asks for its permission and then fails with a code, so the place has to
    // come from the browser. Its position below is the one the plugin would have given.
    system.isLost = true
    await context.grantPermissions(['geolocation', 'local-network-access'])
    await context.setGeolocation({ latitude: 30.6595, longitude: 104.0633 })
    await here(phone).click()
    await expect(here(phone)).toContainText('成都市')
  })

  test('who tells only roughly where they are is not asked for more', async ({ phone, system }) => {
    // `ask` notes whatever is not granted, so a request for the exact place would leave 'location'
    // in the list although it is denied. The empty list below shows that the rough place was
    // enough.
    system.permissions.location = 'denied'
    system.permissions.coarseLocation = 'granted'
    await here(phone).click()
    await expect(here(phone)).toContainText('成都市')
    expect(system.questions).toEqual([])
  })
})

test('a talk goes on under the system\'s questions and the gallery, and ends with the app', async ({ phone, system }) => {
  const jie = await phone.second()
  await jie.open('/pages/chat/index')
  await phone.signIn()
  await talkTo(phone, '阿杰')
  await button(phone, '通话').click()
  await phone.page.getByRole('dialog').getByRole('button', { name: '语音通话' }).click()
  await button(jie, '接听').click()
  await expect(jie.top.locator('time')).toHaveText(/00: 00: \d\d/)

  await system.question()
  await button(phone, '知道了').click()
  await button(phone, '收起').click()
  await button(phone, '图片').click()
  await system.pick(phone.page.getByText('从手机相册选择'), file())
  await phone.top.getByRole('button', { name: '通话中' }).click()
  // On Android `pick` has just sent the same events as `leave` does below, followed by a return.
  // The call has to outlive the first absence and end with the second.
  await jie.shows('pages/subPack/chat/phoneCall')

  await system.leave()
  await jie.shows('pages/chat/index')
})

test.describe('an app that Android ends behind the gallery leads back', () => {
  const pick = (phone: Phone) => phone.page.getByText('从手机相册选择')

  test('to a post, with its words and the pictures that had arrived', async ({ phone, system }) => {
    await phone.signIn()
    await phone.open('/pages/subPack/dynamic/release')
    await phone.top.getByLabel('动态内容').fill('夜场第一局')
    await button(phone, '添加图片').click()
    // Begun before the pick and awaited after it, so that a quick upload is not missed.
    const sent = phone.heard('/public/dow')
    await system.pick(pick(phone), file())
    await sent
    // What was written down for this time is forgotten.
    await expect.poll(() => system.calls.some(({ methodName }) => methodName === 'internalRemoveItem')).toBe(true)
    await button(phone, '添加图片').click()
    // `endBehind` waits until exactly one secret is stored. An entry left over from the first pick
    // would end that wait before the new state is written, which is why its removal is awaited
    // above.
    await system.endBehind(pick(phone))
    // `start` opens the bare address of the app, so it is the app that finds the way back to the
    // post.
    await system.start()

    await phone.shows('pages/subPack/dynamic/release')
    await expect(phone.page.getByText('请重新拍摄或选择')).toBeVisible()
    await expect(phone.top.getByLabel('动态内容')).toHaveValue('夜场第一局')
    await expect(phone.top.getByRole('button', { name: /删除图片/ })).toHaveCount(1)

    // The stored state serves one start. This one ends on the first page, and the post is empty
    // when opened again.
    await system.start()
    await phone.shows('pages/index/index')
    await phone.open('/pages/subPack/dynamic/release')
    await expect(phone.top.getByLabel('动态内容'), 'only once').toHaveValue('')
  })

  test('nobody else', async ({ phone, system }) => {
    await phone.signIn()
    await phone.open('/pages/subPack/dynamic/release')
    await phone.top.getByLabel('动态内容').fill('夜场第一局')
    await button(phone, '添加图片').click()
    await system.endBehind(pick(phone))
    // The account changes between the end and the next start, while the first person's state is
    // still stored. It has to be dropped, not shown.
    await phone.signIn('13800000002')
    await system.start()
    await expect.poll(() => system.secrets.size).toBe(0)
    await phone.open('/pages/subPack/dynamic/release')
    await expect(phone.top.getByLabel('动态内容')).toHaveValue('')
  })

  test('to a list that is being written, which goes on', async ({ phone, system }) => {
    await phone.signIn('13800000007')
    await phone.open('/pages/subPack/user/venue/manage')
    await button(phone, '新增设备').click()
    await phone.top.getByLabel('设备名称').fill('台球桌')
    await phone.top.getByRole('button', { name: '设备封面图' }).click()
    await system.endBehind(pick(phone))
    await system.start()

    await phone.shows('pages/subPack/user/venue/manage')
    await expect(phone.top.getByLabel('设备名称')).toHaveValue('台球桌')
    // A row is added and the last one removed. `toHaveValue` fails when its locator finds two
    // fields, so this also shows that one row is left and that it is the restored one.
    await button(phone, '新增').click()
    await phone.top.getByRole('button', { name: /^删除/ }).last().click()
    await expect(phone.top.getByLabel('设备名称')).toHaveValue('台球桌')
  })

  test('to a circle, with its open form and what was not sent', async ({ phone, system }) => {
    await phone.signIn()
    await talkTo(phone, '周三羽毛球夜场')
    await phone.top.getByRole('textbox').fill('等我一下')
    await button(phone, '发布').click()
    // A locator is looked up anew at each use, so `form` also finds the dialog that the restarted
    // app opens.
    const form = phone.top.getByRole('dialog', { name: '创建' })
    await form.getByRole('button', { name: '分享' }).click()
    await form.getByPlaceholder('标题').fill('双打交流')
    await form.getByRole('button', { name: '上传图片/视频' }).click()
    await phone.page.getByRole('button', { name: '图片上传' }).click()
    await system.endBehind(pick(phone))
    await system.start()

    await phone.shows('pages/subPack/chat/chat')
    await expect(form.getByPlaceholder('标题')).toHaveValue('双打交流')
    await expect(phone.top.getByText('等我一下')).toBeVisible()
  })
})

test('the oldest web view shows a page of full height, what is said there, and time and battery on the light ground above', async ({ phone, system }) => {
  // Comes before the app is opened, because the script that removes the newer calls takes effect
  // with the next page load. With insets of 0 the page gets the whole 844 of height.
  await system.growOld()
  await phone.signIn()
  await talkTo(phone, '阿杰')
  await phone.top.getByRole('textbox').fill('八点见')
  await button(phone, '发送').click()
  await expect(phone.top.getByText('八点见')).toBeVisible()
  expect(await phone.top.boundingBox()).toMatchObject({ width: 390, height: 844 })
  await phone.open('/pages/find/index')
  await phone.rests()
  expect(new Set(barStyles(system))).toEqual(new Set(['LIGHT']))
})

test('on a tablet the page stands upright in the middle, between the bars', async ({ phone, system, page }) => {
  await page.setViewportSize({ width: 1280, height: 800 })
  await system.cover(24, 32)
  await phone.signIn()
  await phone.open('/pages/find/index')
  // The page keeps its 390 of width: (1280 - 390) / 2 = 445 on each side. Between the bars remain
  // 800 - 24 - 32 = 744.
  expect(await phone.top.boundingBox()).toEqual({ x: 445, y: 24, width: 390, height: 744 })
  await phone.rests()
  expect(new Set(barStyles(system))).toEqual(new Set(['LIGHT']))
})

test('time and battery stay in sight when a phone is unfolded', async ({ phone, system, page }) => {
  await phone.signIn()
  await phone.open('/pages/find/index')
  await expect.poll(() => barStyles(system).at(-1)).toBe('DARK')
  await page.setViewportSize({ width: 760, height: 844 })
  // Each width expects another style than the one before, so a poll can not be content with the
  // old value.
  await expect.poll(() => barStyles(system).at(-1)).toBe('LIGHT')
  await page.setViewportSize({ width: 390, height: 844 })
  await expect.poll(() => barStyles(system).at(-1)).toBe('DARK')
})

test('a web view that cannot run the app says what to update', async ({ page, home }) => {
  // Runs ahead of the page's own scripts, so the app finds the method missing from its first line
  // on.
  await page.addInitScript(() => Reflect.deleteProperty(Array.prototype, 'findLast'))
  await page.goto(home!)
  await expect(page.getByText('这台手机的网页组件太旧了')).toBeVisible()
})

test('an update is fetched, laid ready and started', async ({ phone, system }) => {
  // As long as a real checksum in hex. Nothing is downloaded: the plugin's answer only hands the
  // checksum back.
  const sha256 = 'a'.repeat(64)
  await phone.signIn()
  await phone.next({ path: '/chat/version-control', reply: { code: 200, msg: '', data: { status: 2, note: '新的一版', url: 'https://a.example/1.zip', sha256 } } })
  await phone.open()
  await phone.page.getByRole('button', { name: '升级' }).click()
  await expect(phone.page.getByText('应用资源更新完成！')).toBeVisible()
  await phone.page.getByRole('dialog').getByRole('button').click()
  const steps = () => system.calls.filter(({ pluginId }) => pluginId === 'CapacitorUpdater').map(({ methodName }) => methodName)
  // The answer to 'reload' reloads nothing, so the page stays and the whole sequence can be read
  // from one list.
  await expect.poll(steps).toEqual(['notifyAppReady', 'download', 'next', 'reload'])
})
