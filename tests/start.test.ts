/*
 * Drives the app in a browser through its start, its way from page to page, its dialogs and its
 * failures, and checks which page ends up on top. Each test gets a `phone`: `open` starts the app
 * or goes to an address, `shows` waits for a route, `requests` tells what was sent, and
 * `window.phone` plays the device with its back key, clipboard and notifications. Logins and
 * planted replies come before the `open` that is to meet them. Tests that provoke failed loads
 * empty `phone.errors` as their last step.
 */
import { expect, test } from './app'
import { backKey } from './steps'

test.describe('first start', () => {
  // Tests outside this group reach their pages without answering the question, so the consent is
  // withheld just here.
  test.use({ consent: false })

  test('nothing leaves the phone before the consent, and it is asked for once', async ({ phone }) => {
    await phone.open()
    await phone.shows('pages/util/agreements-modal')

    // Neither the browser's way back nor the phone's key may dismiss the question: the link tapped
    // next is still found in it.
    await phone.page.goBack()
    await backKey(phone)
    await phone.top.getByText('《隐私政策》').click()
    await phone.shows('pages/util/agreement')
    await backKey(phone)
    await phone.shows('pages/util/agreements-modal')
    // The whole list is compared, not one path: the text of the agreement may be fetched before
    // the consent, and any other request fails the test.
    expect((await phone.requests()).map(({ path }) => path)).toEqual(['/public/get-user-agreement'])

    // Without `exact`, 同意 would also match the button 不同意, which contains it.
    await phone.top.getByText('同意', { exact: true }).click()
    await phone.shows('pages/index/index')
    // Polled, because the request may go out after the page is already visible. Its arrival shows
    // that the start goes on once the consent is given; the reload then has to reach the start
    // page without the question.
    await expect.poll(async () => (await phone.requests('/home/get-version')).length).toBe(1)
    await phone.page.reload()
    await phone.shows('pages/index/index')
  })

  test('an asked page waits for the consent, and so does the connection of a stored login', async ({ phone }) => {
    await phone.signIn()
    await phone.open('/pages/chat/index')
    await phone.shows('pages/util/agreements-modal')
    // The one path belongs to the sign-in itself. Opening the chat page with a stored login has
    // added nothing to it.
    expect((await phone.requests()).map(({ path }) => path)).toEqual(['/logreg/sign'])
    await phone.top.getByText('同意', { exact: true }).click()
    await phone.shows('pages/chat/index')
    await expect.poll(async () => (await phone.requests('/live-chat/bin-user')).length).toBe(1)
  })

  test('a friend\'s link in the clipboard does not take the place of the question', async ({ phone }) => {
    await phone.open()
    await phone.shows('pages/util/agreements-modal')
    await phone.page.evaluate(() => {
      // The token goes in as base64 of `a&b=1` and has to come out as `a%26b%3D1`. Put into the
      // address unescaped, it would be cut to `token=a`, with a second value `b=1` beside it.
      window.phone.clipboard = `【长按复制此消息，打开Zolvan即可查看该分享】\n 分享来源：招募分享 \n SHARE：（${btoa('a&b=1')}）`
      // The app looks away and comes back while the question is open. The tap on 同意 below works
      // only if the question is still on top.
      window.phone.background()
      window.phone.foreground()
    })
    await phone.top.getByText('同意', { exact: true }).click()
    await phone.shows('pages/subPack/index/details')
    expect(new URL(phone.page.url()).hash).toBe('#/pages/subPack/index/details?type=share&token=a%26b%3D1')
    // The link is used up: a later return to the app finds no message to follow again.
    expect(await phone.page.evaluate(() => window.phone.clipboard)).toBe('')
  })

  test('a tapped notification waits for the answer', async ({ phone }) => {
    await phone.open()
    await phone.shows('pages/util/agreements-modal')
    await phone.page.evaluate(() => window.phone.notification({ url: '/pages/util/agreement?code=2' }))
    await phone.top.getByText('同意', { exact: true }).click()
    await phone.shows('pages/util/agreement')
  })

  test('a refusal ends the app, and the next start asks again', async ({ phone }) => {
    await phone.open()
    await phone.top.getByText('不同意').click()
    // After the refusal the app is started anew from here. The question has to come back, so a
    // refusal must not be stored as an answer.
    await phone.page.getByRole('button', { name: '重新打开' }).click()
    await phone.shows('pages/util/agreements-modal')
  })
})

test('the browser and the phone lead back page by page, and out of the app at its tabs', async ({ phone }) => {
  await phone.open()
  await phone.open('/pages/util/agreement?code=1')
  await phone.shows('pages/util/agreement')
  await phone.open('/pages/util/setUp')
  await phone.shows('pages/util/setUp')

  await phone.page.goBack()
  await phone.shows('pages/util/agreement')
  // What was left is gone: there is nothing ahead.
  await phone.page.evaluate(() => history.forward())
  await phone.open('/pages/util/setUp')
  await phone.shows('pages/util/setUp')
  // The second tap of an impatient finger means the same page.
  await phone.top.getByLabel('返回').dblclick()
  // The pages lie as start, agreement, setUp. One step back gives the agreement; if both taps
  // counted, the start page would show instead.
  await phone.shows('pages/util/agreement')
  await backKey(phone)
  await phone.shows('pages/index/index')
  // The start page is a tab with nothing beneath it, so this press leaves the app instead of
  // changing the page.
  await backKey(phone)
  await expect(phone.page.getByText('应用已退出')).toBeVisible()
})

test.describe('on an iPhone', () => {
  test.use({ os: 'ios' })

  test('a finger from the left edge draws the page aside', async ({ phone }) => {
    const { mouse } = phone.page
    // Presses 5 pixels from the left edge and lets go at `x`. The move is split into five steps so
    // that the page sees a drag and not a single jump.
    const drawTo = async (x: number) => {
      await mouse.move(5, 400)
      await mouse.down()
      await mouse.move(x, 400, { steps: 5 })
      await mouse.up()
    }
    await phone.open('/pages/util/setUp')
    // What a finger would uncover.
    await expect(phone.page.locator('[data-route="pages/index/index"] .tab-bar')).toBeAttached()
    await phone.open('/pages/util/agreement')
    await phone.shows('pages/util/agreement')
    // Not far enough: it comes back.
    await drawTo(100)
    // Polled, since the page may still be sliding; a left edge of 0 means that it lies in its
    // place again. The drags of 95 and 295 pixels enclose the distance from which a page gives
    // way.
    await expect.poll(() => phone.top.evaluate(page => page.getBoundingClientRect().left)).toBe(0)
    await phone.shows('pages/util/agreement')
    await drawTo(300)
    await phone.shows('pages/util/setUp')
  })
})

test('the app knows the size of the phone that it stands on, also in a wide window', async ({ phone }) => {
  await phone.page.setViewportSize({ width: 1200, height: 900 })
  await phone.open()
  // Vue keeps the mounted app on its container element, which gives the test the store of the
  // running app. The size in it has to be the phone's 390 by 844, not the window's 1200 by 900.
  const system = await phone.page.evaluate(() => (document.getElementById('app') as any).__vue_app__.config.globalProperties.$store.root.device_system)
  expect(system).toMatchObject({ windowWidth: 390, windowHeight: 844, statusBarHeight: 44 })
})

test('a dialog takes the focus and gives it back', async ({ phone }) => {
  await phone.open()
  // A locator is looked up anew at each use, so this one can be asked again at the end, when the
  // start page is back on top.
  const messages = phone.top.getByRole('button', { name: '消息' })
  await messages.click()
  await phone.shows('pages/subPack/util/modal')
  // A single Tab reaches the dialog's button only if the focus has moved into the dialog when it
  // opened.
  await phone.page.keyboard.press('Tab')
  await expect(phone.top.getByRole('button', { name: '暂不登录' })).toBeFocused()
  await phone.page.keyboard.press('Enter')
  await phone.shows('pages/index/index')
  await expect(messages).toBeFocused()
})

test('a reload opens the page on top with its values, above the start page', async ({ phone }) => {
  // The name stands for `a&code=1%`. Decoded once too often, it would bring a second `code` and a
  // bare `%` that cannot be decoded, so the address must survive the reload letter for letter.
  const address = '/pages/util/agreement?code=2&name=a%26code%3D1%25'
  await phone.open('/pages/util/setUp')
  await phone.open(address)
  await phone.shows('pages/util/agreement')
  await phone.page.reload()
  await phone.shows('pages/util/agreement')
  expect(new URL(phone.page.url()).hash).toBe(`#${address}`)
  // The page setUp lay between the two before the reload. Only the top page is restored, so the
  // way back leads straight to the start page.
  await phone.page.goBack()
  await phone.shows('pages/index/index')
})

test('an address that leads nowhere gives way to the page that stays', async ({ phone }) => {
  const hash = () => new URL(phone.page.url()).hash
  await phone.open('/pages/util/setUp')
  // A dialog means nothing without the page that asked.
  for (const address of ['/pages/nowhere', '/pages/util/agreements-modal', '/pages/subPack/util/modal?content=x', '/pages/subPack/user/wallet/index']) {
    await phone.open(address)
    // The address is read anew at each poll, because the app first takes the wrong one and then
    // puts back that of the page that stays.
    await expect.poll(hash).toBe('#/pages/util/setUp')
  }
  // The last address belongs to a page for members. It leaves the question for the login over
  // setUp, and the reload then drops that question.
  await expect(phone.top).toContainText('请登录后再操作')
  await phone.page.reload()
  await phone.shows('pages/util/setUp')
})

test('a page that cannot be fetched says so, and opens once it can', async ({ phone }) => {
  // Each file is blocked on its own, so the lack of either one has to bring up the message.
  for (const file of ['**/assets/files-*.js', '**/assets/agreement-*.js']) {
    await phone.page.route(file, route => route.abort())
    await phone.open()
    const said = phone.page.getByText('页面打开失败')
    // Both run together, so the message is looked for while the page is still being opened.
    await Promise.all([phone.open('/pages/util/agreement'), expect(said).toBeVisible()])
    await phone.page.unroute(file)
    // The message has to be gone before the next lap, which could otherwise pass on the old one.
    await expect(said).toBeHidden()
  }
  await phone.open('/pages/util/agreement')
  await phone.shows('pages/util/agreement')
  // The failed loads were wanted here. Setting the length empties the same array that the fixture
  // holds, instead of replacing it.
  phone.errors.length = 0
})

test('a server that fails at the start takes nothing away for long', async ({ phone }) => {
  await phone.signIn()
  const calls = '**/api/**'
  // The sign-in is done before this, as every call to the back end now fails, with a body that is
  // not JSON.
  await phone.page.route(calls, route => route.fulfill({ status: 502, body: 'Bad Gateway' }))
  await phone.open()
  await expect(phone.top.getByText('加载失败')).toBeVisible()
  await phone.page.unroute(calls)
  // Nothing is tapped or reloaded in between: the app has to try again by itself.
  await expect(phone.top.getByText('第一次在浪上站稳')).toBeVisible()
  await phone.open('/pages/user/user')
  await phone.top.getByText('钱包').click()
  await expect(phone.top.getByRole('button', { name: '提现' })).toBeVisible()
  phone.errors.length = 0
})

test('the phone makes room for a keyboard that lies over the page', async ({ phone }) => {
  await phone.page.addInitScript(() => Object.defineProperty(window, 'visualViewport', { value: Object.assign(new EventTarget(), { height: 844, scale: 1 }) }))
  await phone.open()
  const heightWith = (height: number) => phone.page.evaluate((height) => {
    // The height is set before the event, since listeners read it when called. They run within
    // `dispatchEvent`, so the new height of the phone can be measured on the next line.
    Object.assign(visualViewport!, { height }).dispatchEvent(new Event('resize'))
    return document.getElementById('phone')!.clientHeight
  }, height)
  expect([await heightWith(500), await heightWith(844)]).toEqual([500, 844])
})

test('a tapped notification leads to what it speaks of', async ({ phone }) => {
  await phone.signIn()
  await phone.open()
  // The payload may be JSON text or an object, and may name an address or a type with an id. An
  // empty one falls back to the conversations.
  for (const [payload, route] of [
    ['{"type":"userDetails","user_id":"1002"}', 'pages/user/details'],
    [{ url: '/pages/util/agreement?code=2' }, 'pages/util/agreement'],
    [{ type: 'room', room_id: '201' }, 'pages/subPack/chat/chat'],
    [{}, 'pages/chat/index'],
  ] as const) {
    await phone.page.evaluate(payload => window.phone.notification(payload), payload)
    await phone.shows(route)
  }
})

test('a page for members asks for the login', async ({ phone }) => {
  await phone.open()
  await phone.open('/pages/subPack/user/wallet/index')
  await expect(phone.top).toContainText('请登录后再操作')
  await phone.top.getByText('去登录').click()
  await phone.shows('pages/login/login')

  // Declining leaves the member where the question came up, which is now the login page.
  await phone.open('/pages/subPack/user/wallet/index')
  await phone.top.getByText('暂不登录').click()
  await phone.shows('pages/login/login')
})

test.describe('what the back end refuses', () => {
  // The back end sends the same message for each code. For 531 the app shows words of its own
  // instead; the others show the message, and the code decides the button and where it leads.
  const cases = [
    { code: 531, text: '您还未完善个人信息', button: '立即完善', leadsTo: 'pages/subPack/util/account/personalInfo' },
    { code: 532, text: '发言过于频繁', button: '我已知晓', leadsTo: 'pages/util/agreement' },
    { code: 533, text: '发言过于频繁', button: '立即完善', leadsTo: 'pages/subPack/user/coach/realName' },
    { code: 534, text: '发言过于频繁', button: '立即开通', leadsTo: 'pages/subPack/user/member/memberPage' },
  ]
  for (const { code, text, button, leadsTo } of cases) {
    test(`${code} leads to ${leadsTo}`, async ({ phone }) => {
      await phone.signIn()
      await phone.next({ path: '/home/info', reply: { code, msg: '发言过于频繁', data: '' } })
      await phone.open('/pages/util/agreement')
      await expect(phone.top).toContainText(text)
      await phone.top.getByText(button).click()
      await phone.shows(leadsTo)
    })
  }

  test('530 ends the login', async ({ phone }) => {
    await phone.signIn()
    // The code comes as text here and as a number in the cases above; both have to be understood.
    await phone.next({ path: '/home/info', reply: { code: '530', msg: '', data: '' } })
    await phone.open()
    await expect(phone.page.getByText('登录过期，您需要登录后才能操作')).toBeVisible()
    expect(await phone.page.evaluate(() => localStorage.getItem('token'))).toBeNull()
    await phone.page.getByRole('button', { name: '去登录' }).click()
    await phone.shows('pages/login/login')
  })
})

test('the app asks one thing at a time, and asks again after a question was dropped', async ({ phone }) => {
  await phone.open()
  // The promise of the dialog is not returned, so `ask` is done once the question is put and does
  // not wait for its answer.
  const ask = (content: string) => phone.page.evaluate((content) => {
    const { customModal } = window as any
    // Where the answer finds the app.
    const note = (answer: string) => () => document.title = `${answer} ${location.hash} ${document.querySelector('.page:not([inert])')!.getAttribute('data-route')}`
    customModal.showModal({ content }).then(note('是'), note('否'))
  }, content)
  await ask('第一问')
  await ask('第二问')
  await expect(phone.top).toContainText('第一问')
  // The notification drops the open questions. The third one shows that they no longer block the
  // queue.
  await phone.page.evaluate(() => window.phone.notification({ url: '/pages/dynamic/index' }))
  await phone.shows('pages/dynamic/index')

  await ask('第三问<a href="/pages/util/agreement?code=2">看看</a>')
  await phone.top.getByText('看看').click()
  await phone.shows('pages/util/agreement')
  await phone.page.goBack()
  // The question was kept while its link was read. The double tap has to give one answer and must
  // not also go back a page.
  await phone.top.getByText('确定').dblclick()
  // The title was written when the answer arrived: by then the address and the active page both
  // had to be those beneath the dialog.
  await expect(phone.page).toHaveTitle('是 #/pages/dynamic/index pages/dynamic/index')
})

test('a hostile message in a dialog stays text', async ({ phone }) => {
  // The script, the failing image and the link would each set `hit`. The link needs the tap below
  // to have its chance.
  const msg = `<b>注意</b><script>hit = 1</script><img src="/x" onerror="hit = 1"><a href="javascript:hit = 1">详情</a>`
  await phone.signIn()
  await phone.next({ path: '/home/info', reply: { code: 532, msg, data: '' } })
  await phone.open()
  await phone.top.getByText('详情').click()
  await phone.shows('pages/subPack/util/modal')
  await expect(phone.top).toContainText('注意')
  expect(await phone.page.evaluate(() => 'hit' in window)).toBe(false)
})
