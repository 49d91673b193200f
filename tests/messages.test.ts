/*
 * Checks the conversation list and the contacts beside it: order, unread counts, one-line
 * previews, folders, groups and the swipe between the pages. Some tests let a second phone write
 * through the real server; others replace the next answers with prepared ones to get odd texts,
 * refusals or a very long list. Such answers must be set before the action that asks for them, and
 * they are used up one by one. The expected totals build on the 8 unread messages the account
 * starts with, so a test that adds or removes some counts on from there.
 */
import type { WebSocketRoute } from '@playwright/test'
import type { HistoryItem } from '../contract'
import type { Phone } from './app'
import { expect, test } from './app'
import { backKey, button, contacts, file, fromAlbum, sent, spell, told } from './steps'

const tab = '/pages/chat/index'
/**
 * Holds an element with a handler, a plain tag, entities and quotes. Drawn as markup it would
 * leave a b element or the global hit behind, and the tests look for both.
 */
const hostile = '<img src=x onerror="hit=1"><b>粗</b> &lt; & "你好"'

/**
 * The inner locator starts from the page because it is matched inside each row. The exact name
 * keeps a row out that merely mentions the person in its preview.
 */
const row = (phone: Phone, name: string) => phone.top.getByRole('listitem').filter({ has: phone.page.getByText(name, { exact: true }) })
const names = (phone: Phone) => phone.top.getByRole('listitem').locator('strong')
const badge = (phone: Phone) => phone.top.getByRole('navigation').locator('.badge')

/** The badge says what the rows say together. */
async function unread(phone: Phone, total: number) {
  await expect(badge(phone)).toHaveText(total ? [String(total)] : [])
  const counts = await phone.top.getByRole('listitem').locator('.badge').allTextContents()
  expect(counts.reduce((sum, count) => sum + Number(count), 0)).toBe(total)
}

async function hold(phone: Phone, name: string, choice: string) {
  await row(phone, name).click({ delay: 700 })
  await phone.page.getByText(choice, { exact: true }).click()
}

/** What the server has of the user's lists. */
function lists(history: object[], contacts: object = {}) {
  return { path: '/live-chat/chat', times: 9, reply: { code: 200, msg: '', data: { history, contacts, server: [] } } }
}

/**
 * The name doubles as friend_id, which keeps entries apart and lets a draft be addressed by name.
 * Fields in more win, even when they are undefined.
 */
function entry(name: string, more: Partial<HistoryItem> = {}) {
  return { type: 'friend', friend_id: name, name, picture: '', message: '', message_count: 0, ...more }
}

test('names, texts and counts move while somebody else writes', async ({ phone }) => {
  await phone.signIn()
  await phone.open(tab)
  const jie = await phone.second()
  await jie.open(tab)
  await unread(phone, 8)

  await jie.post('/live-chat/group-chat', { 'receiver_id': '301', 'message': 'unite(1001_小林) 改到九点', 'unite_id[0]': '1001', 'unite_type': '@' })
  await expect(names(phone).first()).toHaveText('周末骑行小队')
  await expect(row(phone, '周末骑行小队')).toContainText('[有人@你]')
  await expect(row(phone, '周末骑行小队')).toContainText('@小林 改到九点')
  await unread(phone, 9)

  await jie.post('/live-chat/casual-chat', { receiver_id: '1001', message: '七点出发' })
  await expect(names(phone).first()).toHaveText('阿杰')
  await expect(row(phone, '阿杰')).toContainText('七点出发')
  await unread(phone, 10)
  await expect(names(jie).first()).toHaveText('小林')
  await expect(row(jie, '小林')).toContainText('七点出发')
  // The writer's own row moves up and shows the text, but counts nothing as unread.
  await expect(row(jie, '小林').locator('.badge')).toHaveCount(0)

  await row(phone, '阿杰').click()
  await phone.shows('pages/subPack/chat/chat')
  await expect(phone.top.getByRole('heading')).toHaveText('阿杰')
  // Written while the chat is open, so it is read at once and must not raise the total.
  await jie.post('/live-chat/casual-chat', { receiver_id: '1001', message: '带上水' })
  // One request for opening the chat and one for the message that came while it was open.
  await expect.poll(() => sent(phone, '/live-chat/empty-messages')).toEqual(Array.from({ length: 2 }).fill({ code: '1', sid: '1002' }))
  await backKey(phone)
  await expect(row(phone, '阿杰')).toContainText('带上水')
  // The total was 10, and 3 of those were in this chat: 2 from the start and 1 from above. Reading
  // them leaves 7.
  await unread(phone, 7)
  await jie.post('/live-chat/casual-chat', { receiver_id: '1001', message: '到了吗' })
  await unread(phone, 8)
  expect(jie.errors).toEqual([])
})

test('pins when the server says so, and deletes one conversation only', async ({ phone }) => {
  await phone.signIn()
  await phone.open(tab)
  const before = await names(phone).allTextContents()

  // The server refuses once. The order must then be the old one, which shows that a row moves only
  // after a yes.
  await phone.next({ path: '/live-chat/top-conversation', reply: { code: 2001, msg: '', data: '' } })
  await hold(phone, '雷子', '会话置顶')
  await told(phone, '操作失败')
  await expect(names(phone)).toHaveText(before)

  await hold(phone, '雷子', '会话置顶')
  await expect(names(phone).first()).toHaveText('雷子')
  await hold(phone, '雷子', '取消置顶')
  // Unpinned, the row returns to its former place and not just below the top.
  await expect(names(phone)).toHaveText(before)

  await hold(phone, '阿杰', '删除会话')
  const left = before.filter(name => name !== '阿杰')
  await expect(names(phone)).toHaveText(left)
  // The deleted conversation had 2 of the 8 unread messages.
  await unread(phone, 6)
  // A fresh start must not bring the conversation back.
  await phone.page.reload()
  await expect(names(phone)).toHaveText(left)
  await unread(phone, 6)
})

test('catches up on what was written while the connection was away', async ({ phone }) => {
  let away = false
  const lines: WebSocketRoute[] = []
  // Set up before signing in, because only sockets opened afterwards are caught. The flag is read
  // anew for each connection, so reconnecting fails for as long as it is set.
  await phone.page.routeWebSocket(/\/socket$/, (line) => {
    if (away)
      return void line.close()
    line.connectToServer()
    lines.push(line)
  })
  await phone.signIn()
  await phone.open(tab)
  await unread(phone, 8)

  const jie = await phone.second()
  for (const message of ['断线一', '断线二']) {
    // The flag goes up before the line is cut, or the app could reconnect before the message is
    // written. It goes down only after the post, so the text cannot have come over a socket and
    // has to be fetched. The second round shows that catching up works more than once.
    away = true
    await lines.at(-1)!.close()
    await jie.post('/live-chat/casual-chat', { receiver_id: '1001', message })
    away = false
    await expect(row(phone, '阿杰')).toContainText(message)
  }
  await unread(phone, 10)
  await expect(names(phone).first()).toHaveText('阿杰')
  // After two breaks, a message over the new line is counted once: 8 and 2 make 10, and this one
  // 11.
  await jie.post('/live-chat/casual-chat', { receiver_id: '1001', message: '又连上了' })
  await expect(row(phone, '阿杰')).toContainText('又连上了')
  await unread(phone, 11)
})

test('a row says in one line what was written or is still to be sent', async ({ phone }) => {
  // What the server holds, what the row shows, and further fields if needed. The index becomes
  // part of the name, so the drafts below depend on the order: entries 9 and 10 are the last two.
  const cases: [message: string, shown: string, more?: Partial<HistoryItem>][] = [
    [hostile, hostile],
    ['第一行\r\n第二行\n第三行', '第一行第二行第三行'],
    ['img[a/b.png]', '[图片]'],
    ['file(a/b.pdf)[12KB]file_name[计划.pdf]', '[文件: 计划.pdf]'],
    ['associate(/a/b.png)[x]', '[反馈联想]'],
    ['unite(7_<i>莉) 来 a(https://a.example)[看这里]', '@<i>莉 来 看这里'],
    ['face[没有这个]', 'face[没有这个]'],
    ['晚上见', '晚上见99', { message_count: 99 }],
    ['晚上见', '晚上见99+', { message_count: 100 }],
    ['旧的', '[草稿]<u>新的</u>'],
    ['还在', '还在'],
  ]
  await phone.next(lists(cases.map(([message,, more], index) => entry(`第${index}人`, { message, ...more }))))
  await phone.signIn()
  // A draft with words takes the place of the last message; an empty one leaves it standing. It is
  // kept before the tab opens, so that the list finds it when first drawn.
  await phone.keep({ chatInputNotSent: { friend_第9人: { content: '<u>新的</u>' }, friend_第10人: { content: '' } } })
  await phone.open(tab)
  // Compares textContent, in which the preview and the badge follow each other without a gap. That
  // is why "晚上见" with 99 unread reads "晚上见99".
  await expect(phone.top.locator('li .line:last-child')).toHaveText(cases.map(([, shown]) => shown), { useInnerText: false })
  expect(await phone.page.evaluate(() => [document.querySelectorAll('li :is(b:not(.badge), i, u)').length, 'hit' in window])).toEqual([0, false])
})

test('names of people and folders stay text, and the search finds them as they are', async ({ phone }) => {
  const person = { friend_id: '7', name: hostile, friend_remark: `备注${hostile}`, picture: '', status: '0' }
  const folder = (list: object[]) => [{ id: '1', name: hostile, list }]
  await phone.next(lists(
    [entry(hostile), entry('小米', { friend_remark: `备注${hostile}` }), entry('阿杰')],
    { friend: folder([person]), system: folder([{ system_id: '8', name: `客服${hostile}`, picture: '' }]), group: folder([]), room: folder([]) },
  ))
  await phone.signIn()
  await phone.open(tab)
  await phone.top.getByRole('searchbox').fill('<b>')
  // One match is by name, the other by remark. The third person has neither and is left out.
  await expect(names(phone)).toHaveText([hostile, `备注${hostile}`])
  const search = phone.top.getByRole('searchbox')
  // The search minds upper and lower case, so the same tag in capitals finds nothing.
  await search.fill('<B>')
  await expect(phone.top).toContainText('暂无数据')
  // The first Enter picks a word, the second ends the search.
  await spell(phone, '找')
  await phone.page.keyboard.press('Enter')
  await expect(search).toBeFocused()
  await phone.page.keyboard.insertText('找')
  await phone.page.keyboard.press('Enter')
  await expect(search).not.toBeFocused()

  // Both folders have the number 1, yet each opens by itself.
  await contacts(phone)
  const folders = phone.top.getByRole('button', { name: hostile, exact: true })
  // The second folder is opened first: if both shared their state, the friend would appear as
  // well.
  await folders.nth(1).click()
  await expect(phone.top.getByRole('listitem')).toHaveText([`客服${hostile}`])
  await folders.nth(0).click()
  // With a remark, a friend is listed under it, with the real name in brackets.
  await expect(phone.top.getByRole('listitem')).toHaveText([`备注${hostile} (${hostile})`, `客服${hostile}`])
  await button(phone, '更多').click()
  await phone.page.getByText('修改分组').click()
  await expect(phone.top.getByPlaceholder('请输入名称')).toHaveValue(hostile)
  expect(await phone.page.evaluate(() => [document.querySelectorAll('[onerror], .messages b:not(.badge)').length, 'hit' in window])).toEqual([0, false])
})

test('adds, renames and deletes folders of friends', async ({ phone }) => {
  await phone.signIn()
  await phone.open(tab)
  await contacts(phone)
  const name = phone.top.getByPlaceholder('请输入名称')

  await button(phone, '新增分组').click()
  await button(phone, '确定').click()
  await told(phone, '请输入名称')
  await name.fill('不要了')
  await button(phone, '取消').click()
  await expect(name).toBeHidden()
  await button(phone, '新增分组').click()
  // What was typed before cancelling must not come back when the dialog is opened again.
  await expect(name).toHaveValue('')
  await name.fill('跑友')
  // After a refusal the dialog stays open with its name, so the next confirmation needs no typing.
  await phone.next({ path: '/live-chat/friends-group', reply: { code: 2001, msg: '', data: '' } })
  await button(phone, '确定').click()
  await told(phone, '操作失败，请稍后再试！')
  // Both clicks happen in one go inside the page, with no time between them for the dialog to
  // close. Playwright's own clicks would wait for the button and miss this case.
  await button(phone, '确定').evaluate((it: HTMLElement) => { it.click(); it.click() })
  await expect(name).toBeHidden()
  const added = { code: 'friend', group_name: '跑友' }
  // The refused request and a single one for the double click; a third entry would mean a second
  // folder.
  expect(await sent(phone, '/live-chat/friends-group')).toEqual([added, added])

  const change = async (choice: string) => {
    await phone.top.locator('.folder', { hasText: '跑友' }).getByRole('button', { name: '更多' }).click()
    await phone.page.getByText(choice).click()
  }
  await change('修改分组')
  await expect(name).toHaveValue('跑友')
  await name.fill('晨跑友')
  await button(phone, '确定').click()
  await expect(button(phone, '晨跑友')).toBeVisible()

  await phone.next({ path: '/live-chat/friends-group-del', reply: { code: 2001, msg: '稍后再试', data: '' } })
  // In the first round the refusal is shown in the server's own words and the folder remains. The
  // second round goes through, and the folder disappears.
  for (const outcome of ['稍后再试', '']) {
    await change('删除分组')
    await phone.page.getByRole('button', { name: '确定' }).last().click()
    await (outcome ? told(phone, outcome) : expect(button(phone, '晨跑友')).toHaveCount(0))
  }
  await expect(button(phone, '我的好友')).toBeVisible()

  await button(phone, '创建圈子').click()
  await phone.shows('pages/subPack/index/circle/edit')
})

test('creates a group with a picture of its own', async ({ phone }) => {
  await phone.signIn()
  await phone.open(tab)
  await contacts(phone)
  await button(phone, '创建群组').click()
  await button(phone, '确认').click()
  await told(phone, '请输入名称')
  await phone.top.getByPlaceholder('请输入名称').fill('周六足球')
  await phone.next({ path: '/live-chat/create-group', reply: { code: 2001, msg: '', data: '' } })
  await button(phone, '确认').click()
  await told(phone, '创建失败')

  await button(phone, '选择群头像').click()
  // A screenshot serves as the content, because the cropper needs a picture that can really be
  // decoded.
  await fromAlbum(phone, { ...file('球场.png'), buffer: await phone.page.screenshot() })
  await phone.shows('pages/util/cropper')
  await button(phone, '确定').click()
  await phone.shows('pages/chat/index')
  await phone.top.getByRole('switch').click()
  // However often a finger taps until the dialog has gone, it is one group.
  const { x, y } = (await button(phone, '确认').boundingBox())!
  while (await button(phone, '确认').isVisible())
    await phone.page.touchscreen.tap(x + 30, y + 10)
  const group = { group_name: '周六足球', code: '1' }
  // The first request was refused and carries no picture, the second has one and the switched
  // setting. However many taps there were, no third may follow.
  expect(await sent(phone, '/live-chat/create-group')).toEqual([{ ...group, verification: '1' }, { ...group, verification: '0', picture: expect.stringMatching(/\w/) }])

  await button(phone, '我创建的群聊').click()
  await button(phone, '周六足球').click()
  await phone.shows('pages/subPack/chat/chat')
})

test('a love circle may lead to its matching page', async ({ phone }) => {
  const reply = (data: string, code = 200) => ({ path: '/circle-love/love-info', reply: { code, msg: '', data } })
  // A room has no friend_id, so the one set by default is taken out and room_id used.
  await phone.next(lists([entry('心动圈', { type: 'room', friend_id: undefined, room_id: '9', circle_type: '1' })]))
  await phone.signIn()
  await phone.open(tab)
  await phone.next(reply('', 2001))
  await row(phone, '心动圈').click()
  await told(phone, '数据获取失败')
  await phone.next(reply('yes'))
  await row(phone, '心动圈').click()
  await phone.shows('pages/subPack/index/indexFind')
  // Just one entry: the failed attempt before it must not have entered the circle.
  expect(await phone.requests('/circle/circle-entry-exit')).toMatchObject([{ fields: { code: '1', circle_id: '9' } }])
  await backKey(phone)
  await phone.next(reply('no'))
  await row(phone, '心动圈').click()
  await phone.shows('pages/subPack/chat/chat')
})

test('a thousand conversations: only those in sight are drawn, and all can be reached', async ({ phone }) => {
  await phone.next(lists(Array.from({ length: 1000 }, (_, index) => entry(`球友${index}`))))
  await phone.signIn()
  await phone.open(tab)
  await expect(names(phone).first()).toHaveText('球友0')
  // Jumps to the end in one step, so the last rows have to be drawn without those between having
  // been passed.
  await phone.top.locator('.scroller').first().evaluate(list => list.scrollTop = list.scrollHeight)
  await expect(names(phone).last()).toBeInViewport()
  await expect(names(phone).last()).toHaveText('球友999')
  expect(await names(phone).count()).toBeLessThan(40)
})

test('lists that could not be loaded come with a tap, or when the tab shows again', async ({ phone }) => {
  // Three failures: two loads happen before anything is tapped, and the third answers the tap. The
  // fourth, when the tab shows again, gets the real lists with their 8 unread messages.
  await phone.next({ path: '/live-chat/chat', times: 3, reply: { code: 2001, msg: '', data: '' } })
  await phone.signIn()
  await phone.open(tab)
  await expect.poll(async () => (await phone.requests('/live-chat/chat')).length).toBe(2)
  const again = button(phone, '重新加载').first()
  await again.click()
  await expect.poll(async () => (await phone.requests('/live-chat/chat')).length).toBe(3)
  await expect(again).toBeVisible()
  await button(phone, '首页').click()
  await phone.shows('pages/index/index')
  await phone.open(tab)
  await unread(phone, 8)
})

test('a finger turns the pages, and never leaves the app', async ({ phone }) => {
  await phone.signIn()
  await phone.open(tab)
  await expect(names(phone).first()).toBeVisible()
  // Playwright's touchscreen can only tap, so the swipe goes through the DevTools protocol, which
  // ties this test to Chromium.
  const fingers = await phone.page.context().newCDPSession(phone.page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number, y: number }[]) => fingers.send('Input.dispatchTouchEvent', { type, touchPoints })
  // The first swipe turns to the contacts, the second back. The third pulls the same way on the
  // first page, where there is nothing further, and must leave everything as it is.
  for (const [from, to, shown] of [[350, 50, '通讯录'], [50, 350, '会话'], [50, 350, '会话']] as const) {
    await touch('touchStart', { x: from, y: 500 })
    // Ten moves of 30 pixels each, so that the page sees a finger travelling and not a leap.
    for (let step = 1; step <= 10; step++)
      await touch('touchMove', { x: from + (to - from) * step / 10, y: 500 })
    await touch('touchEnd')
    await expect(button(phone, shown)).toHaveAttribute('aria-current', 'page')
    await phone.page.waitForTimeout(500)
  }
  await phone.shows('pages/chat/index')
})
