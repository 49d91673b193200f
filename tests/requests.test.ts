/*
 * Follows requests between people and groups from the search to the message box and the answer.
 * Some tests use two phones on live data, others put made-up replies in front of the server to
 * reach rare rows and failures. Besides the screen, most tests compare the exact list of requests
 * sent, because a double press, a retry or a lost reply shows there and not in the page. Helpers
 * find rows and dialogs by their text, so names have to stay distinct within a test.
 */
import type { Phone } from './app'
import { expect, test } from './app'
import { backKey, button, contacts, sent, told } from './steps'

/**
 * Holds markup, an ampersand and quotes. Were it read as HTML, the tag would vanish from the text
 * and the comparisons below would fail.
 */
const hostile = '<img src=x onerror=alert(1)> & "你好"'

const row = (phone: Phone, text: string) => phone.top.locator('li', { hasText: text })
/**
 * The name of the tab begins with the unread number when there is one, so both forms must match.
 */
const badge = (phone: Phone) => phone.top.getByRole('button', { name: /^(\d+ )?消息$/ }).locator('.badge')

async function search(phone: Phone, keyword: string) {
  await phone.top.getByRole('searchbox').fill(keyword)
  await phone.page.keyboard.press('Enter')
}

/**
 * The row's button only opens a question; then says which button closes it, so 取消 can be tried as
 * well.
 */
async function answer(phone: Phone, text: string, choice: '同意' | '拒绝', question: string, then = '确定') {
  await row(phone, text).getByRole('button', { name: choice }).click()
  await phone.page.getByRole('dialog').filter({ hasText: question }).getByRole('button', { name: then }).click()
}

test('two people become friends while both look on', async ({ phone }) => {
  await phone.signIn()
  const han = await phone.second('13800000013')
  // Opened while still empty, so the request has to appear without a reload.
  await han.open('/pages/subPack/chat/messageBox')
  await expect(han.top).toContainText('空空如也')

  await phone.open('/pages/chat/index')
  await button(phone, '查找好友').click()
  await expect(phone.top.getByRole('searchbox')).toBeFocused()
  await search(phone, '韩')
  await button(phone, '添加').click()
  await phone.shows('pages/subPack/chat/add/verify')
  await expect(phone.top).toContainText('韩队')
  await expect(phone.top).toContainText('我的好友')
  await phone.top.getByText('设置分组').click()
  await phone.top.getByRole('radio', { name: '球友' }).click()
  await button(phone, '确认').click()
  await phone.top.getByPlaceholder('请填写验证信息').fill(hostile)

  await phone.next({ path: '/live-chat/add', reply: { code: 2001, msg: '', data: '' } })
  await button(phone, '申请').click()
  await told(phone, '申请失败')
  // Both clicks happen in one go, before the page can react to a reply. Two requests in all, the
  // refused one and this, prove that the second click sent nothing.
  await button(phone, '申请').evaluate((it: HTMLElement) => { it.click(); it.click() })
  await told(phone, '提交成功！')
  await phone.shows('pages/subPack/chat/add/add')
  const request = { type: '0', content: { type: '0', from_group: '31', from: '1013', remark: hostile, content: '申请添加你为好友' }, receiver_id: '1013' }
  expect(await sent(phone, '/live-chat/add')).toEqual([request, request])

  await expect(row(han, '小林')).toContainText(hostile)
  // Cancelling must leave the request unanswered, or the next line would find no button to press.
  await answer(han, '小林', '同意', '确认同意', '取消')
  await answer(han, '小林', '同意', '确认同意')
  await expect(row(han, '小林')).toContainText('已同意')
  await han.shows('pages/subPack/chat/messageBox')
  await han.open('/pages/chat/index')
  await expect(han.top).toContainText('小林')

  // The search result is still the old one, yet it must have learned that the request was
  // accepted.
  await expect(button(phone, '已添加')).toBeDisabled()
  await backKey(phone)
  await expect(phone.top).toContainText('韩队')
  expect(han.errors).toEqual([])
})

test('opening the message box reads it, once, and a refusal stays', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/chat/index')
  // One request is unread, so a badge of 5 would become 4 after the visit.
  const before = Number(await badge(phone).textContent())
  await phone.top.getByText('验证消息').click()
  await phone.shows('pages/subPack/chat/messageBox')
  await expect(row(phone, '周舟')).toBeVisible()
  await backKey(phone)
  await expect(badge(phone)).toHaveText(String(before - 1))
  expect(await sent(phone, '/live-chat/empty-messages')).toEqual([{ code: '4', sid: '1' }])

  await phone.open('/pages/subPack/chat/messageBox')
  await answer(phone, '周舟', '拒绝', '确认拒绝')
  await expect(row(phone, '周舟')).toContainText('已拒绝')
  // The refusal has to come back from the server, not just from what the page remembers.
  await phone.page.reload()
  await expect(row(phone, '周舟')).toContainText('已拒绝')
})

test('answers requests of every kind, and keeps those that failed', async ({ phone }) => {
  // The defaults describe an unanswered friend request; more comes last and so overrides them.
  const item = (name: string, more: object) => ({ id: name, type: '0', name, picture: '', reply: '0', read: '1', ...more })
  // The types and replies are strings in some rows and numbers in others, and some have no content
  // at all. The page has to cope with all of these.
  const sql = [
    item('交接', { type: '4', content: { content: hostile } }),
    item('通知', { type: 9 }),
    item('过期', { reply: 3 }),
    item('好友', { content: { type: 'friend', friend_id: '1002' } }),
    item('长信', { type: 9, content: { remark: '说来话长'.repeat(1250) } }),
  ]
  await phone.next({ path: '/live-chat/message', times: 2, reply: { code: 200, msg: '', data: { sql, message_box_count: 0 } } })
  // Replies for the same path are used in the order they were set: first a refusal, then success.
  await phone.next({ path: '/live-chat/message-operation', reply: { code: 2001, msg: '', data: '' } })
  await phone.next({ path: '/live-chat/message-operation', reply: { code: 200, msg: '', data: '' } })
  await phone.signIn()
  await phone.open('/pages/subPack/chat/messageBox')
  await expect(row(phone, '交接')).toContainText(hostile)
  await expect(row(phone, '通知')).toHaveText('通知')
  await expect(row(phone, '过期')).toHaveText('过期已失效')

  // The long message has 4 × 1250 = 5000 characters, so folded and unfolded heights lie far apart.
  const height = async () => (await row(phone, '长信').boundingBox())!.height
  expect(await height()).toBeLessThan(200)
  await button(phone, '展开').click()
  expect(await height()).toBeGreaterThan(1000)
  await button(phone, '收起').click()

  // After the failure the row must keep its buttons, otherwise the second round could not answer
  // it.
  for (const outcome of ['操作失败', '已拒绝']) {
    await answer(phone, '交接', '拒绝', '拒绝转让')
    await expect(phone.page.getByText(outcome)).toBeVisible()
  }
  const refusal = { id: '交接', type: 'refuse', type_: '4' }
  expect(await sent(phone, '/live-chat/message-operation')).toEqual([refusal, refusal])

  await phone.top.getByRole('button', { name: '好友' }).click()
  await phone.shows('pages/subPack/chat/chat')
})

test('a search that fails is not one without results', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/subPack/chat/add/add')
  await phone.next({ path: '/live-chat/search-user', reply: { code: 2001, msg: '', data: '' } })
  await search(phone, '小')
  await told(phone, '搜索失败')
  await expect(phone.top).toContainText('加载失败')
  await expect(phone.top).not.toContainText('没有找到')
  // A failed search is not repeated by itself.
  expect(await phone.requests('/live-chat/search-user')).toHaveLength(1)

  // The rows keep their kind: of the two found, one is the user and one a friend.
  await search(phone, '小')
  // Changing the tab changes what will be searched for, but the people already found stay people:
  // the friend is marked as added, and the user's own row has no button.
  await phone.top.getByRole('tab', { name: '找群' }).click()
  await expect(phone.top.getByPlaceholder('请输入群号')).toBeVisible()
  await expect(row(phone, '小米')).toContainText('已添加')
  await expect(row(phone, '小林').getByRole('button')).toHaveCount(0)
  await search(phone, '小小')
  await expect(phone.top).toContainText('抱歉，没有找到符合查找条件的用户')
})

test('joins an open group at once, whatever its name', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/subPack/chat/add/add')
  // The added characters separate parts of an address. If the name were put into one unencoded,
  // the heading on the next page would be cut short.
  const name = `${hostile}&type=friend#100%`
  await phone.next({ path: '/live-chat/search-user', reply: { code: 200, msg: '', data: [{ id: '303', name, picture: '', verification: '0', master_id: '1007' }] } })
  await phone.top.getByRole('tab', { name: '找群' }).click()
  await search(phone, '303')
  await button(phone, '添加').click()
  await expect(phone.top.getByRole('heading', { name })).toBeVisible()
  await button(phone, '申请').click()
  await told(phone, '已加入群聊')
  // from is the group's master, not the group or the sender, and the name stands in the text
  // unchanged.
  expect(await sent(phone, '/live-chat/add')).toEqual([{ type: '2', group_id: '303', content: { type: '2', content: `申请加入群[${name}]`, from: '1007', remark: '' } }])
  await phone.shows('pages/subPack/chat/add/add')
  await expect(button(phone, '已添加')).toBeVisible()
})

test('what the server did although its answer was lost is done once, and never undone', async ({ phone }) => {
  // The server does its work, but the phone never gets the reply and has to find out for itself.
  const lose = (path: string) => phone.next({ path, drop: true, done: true })
  await phone.signIn()
  await phone.open('/pages/subPack/chat/messageBox')
  await lose('/live-chat/message-operation')
  await answer(phone, '周舟', '同意', '确认同意')
  await expect(row(phone, '周舟')).toContainText('已同意')

  await phone.open('/pages/chat/index')
  await contacts(phone)
  await button(phone, '创建群组').click()
  await phone.page.getByPlaceholder('请输入名称').fill('夜跑三人组')
  await lose('/live-chat/create-group')
  await phone.page.getByRole('button', { name: '确认' }).click()
  await told(phone, '创建成功')

  await lose('/home/block')
  // The first round loses its reply. In the second the friend is already blocked, which must be
  // noticed without another request, as a repeat might lift the block.
  for (let time = 0; time < 2; time++) {
    await phone.open('/pages/subPack/chat/friend/set-up?id=1002&type=friend')
    await button(phone, '拉黑').click()
    await phone.page.getByRole('button', { name: '确定' }).click()
    await told(phone, '已加入黑名单')
    await phone.shows('pages/chat/index')
  }
  expect(await sent(phone, '/home/block')).toHaveLength(1)
  phone.errors.length = 0
})
