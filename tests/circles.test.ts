/*
 * Circles are followed, pinned, opened and searched the way a member does it, with the screen
 * checked for each result. Most tests wait for the page to come up, act through `row` or a tab,
 * and then look at the order of `names` or at the page that opened. Prepared answers stand in for
 * what is hard to bring about: a full pin list, a vanished circle, an answer that comes late.
 * Where the screen shows too little, the request or the address is read.
 */
import type { Phone } from './app'
import { expect, test } from './app'

/**
 * The heading has to fit exactly, so a circle whose name merely contains this one is not taken for
 * it.
 */
const row = (phone: Phone, name: string) => phone.top.locator('.circle').filter({ has: phone.page.getByRole('heading', { name, exact: true }) })
const names = (phone: Phone) => phone.top.locator('.circle h2')
/**
 * Expects a single message with this text: two at the same time would make the check fail.
 */
const told = (phone: Phone, text: string) => expect(phone.page.getByRole('status').filter({ hasText: text })).toBeVisible()
/**
 * The phone's own key, not a button drawn on the page.
 */
const back = (phone: Phone) => phone.page.evaluate(() => window.phone.backKey())

test('a newcomer finds a circle by its picture, joins it, writes in it and finds it again', async ({ phone }) => {
  await phone.signIn('13800000014')
  await phone.keep({ CircleLongPress: '1' })
  await phone.open('/pages/index/circle')
  await phone.shows('pages/index/circle')
  await phone.top.getByRole('tab', { name: '关注' }).click()
  await expect(phone.top.getByText('关注的圈子会在这里')).toBeVisible()
  await phone.top.getByRole('button', { name: '首页' }).click()
  await phone.shows('pages/index/index')
  const found = phone.top.getByRole('article').filter({ has: phone.page.getByText('环湖骑行', { exact: true }) })
  // Two quick taps, of which only one may become a request; this is counted below.
  await found.getByRole('button', { name: '+ 关注' }).dblclick()
  await found.getByRole('button', { name: '进入' }).click()
  await phone.shows('pages/subPack/chat/chat')
  expect(await phone.requests('/circle/follow-circle')).toHaveLength(1)
  await phone.top.getByRole('textbox').fill('大家好，周日算我一个')
  await phone.top.getByRole('button', { name: '发送' }).click()
  await expect(phone.top.getByText('大家好，周日算我一个')).toBeVisible()

  await back(phone)
  // The list underneath has to know of the new membership and must not offer to follow again.
  await expect(found.getByRole('button', { name: '进入' })).toBeVisible()
  await phone.top.getByRole('button', { name: '圈子', exact: true }).click()
  await phone.shows('pages/index/circle')
  // The whole list, not just its beginning: this newcomer follows nothing else.
  await expect(names(phone)).toHaveText(['环湖骑行'])
  await expect(row(phone, '环湖骑行')).toContainText('大家好，周日算我一个')
})

test('the circle tab is that of whoever is signed in', async ({ phone }) => {
  await phone.open('/pages/index/circle')
  await phone.top.getByRole('tab', { name: '关注' }).click()
  // Seen empty before anybody signs in, so what appears later cannot have been there already.
  await expect(phone.top.getByText('关注的圈子会在这里')).toBeVisible()
  await phone.open('/pages/login/login')
  await phone.top.getByRole('button', { name: '密码登录' }).click()
  await phone.top.getByPlaceholder('请输入用户名/手机号').fill('13800000001')
  await phone.top.getByPlaceholder('请输入密码').fill('zolvan123')
  await phone.top.getByRole('button', { name: '登录', exact: true }).click()
  // The login leads back to this page by itself. The list has to be that of the account just used,
  // not the empty one from before.
  await phone.shows('pages/index/circle')
  await expect(names(phone).first()).toHaveText('周三羽毛球夜场')
})

test('a long press pins, and does not open', async ({ phone }) => {
  await phone.signIn()
  await phone.keep({ CircleLongPress: '1' })
  await phone.open('/pages/index/circle')
  await phone.shows('pages/index/circle')
  await phone.top.getByRole('tab', { name: '关注' }).click()
  await expect(names(phone)).toHaveText(['周三羽毛球夜场', '西湖晨跑团', '周末露营搭子'])
  // Held down for 700 ms, which counts as a long press. Were the release taken for a tap too, the
  // circle would open, and the last line of this test would fail.
  await row(phone, '周末露营搭子').locator('h2').click({ delay: 700 })
  // Queued before the tap on the menu, so that the pinning is what gets refused.
  await phone.next({ path: '/circle/top-up', reply: { code: 2001, msg: '置顶已满', data: '' } })
  await phone.page.getByText('置顶圈子', { exact: true }).click()
  await told(phone, '置顶已满')
  // Read after the message, when the answer has been dealt with: a refused pin must not have moved
  // the row.
  await expect(names(phone).first()).toHaveText('周三羽毛球夜场')

  await row(phone, '周末露营搭子').locator('h2').click({ delay: 700 })
  await phone.page.getByText('置顶圈子', { exact: true }).click()
  await expect(names(phone).first()).toHaveText('周末露营搭子')
  await row(phone, '周末露营搭子').locator('h2').click({ delay: 700 })
  await phone.page.getByText('取消圈子置顶', { exact: true }).click()
  // Unpinned, the circle goes back to its old third place, not just one place down.
  await expect(names(phone)).toHaveText(['周三羽毛球夜场', '西湖晨跑团', '周末露营搭子'])
  await phone.shows('pages/index/circle')
})

test('a love circle that matches people opens there, another one its room', async ({ phone }) => {
  await phone.signIn()
  // The two circles differ in id and name alone, so nothing else in this answer can decide which
  // page opens.
  const love = (id: string, name: string) => ({ id, name, picture: '', circle_type: '1', is_member: '0' })
  await phone.next({ path: '/circle/list', reply: { code: 200, msg: '', data: { list: [love('211', '运动单身局'), love('212', '周末不宅家')] } } })
  await phone.open('/pages/index/circle')
  await phone.shows('pages/index/circle')
  await row(phone, '运动单身局').locator('h2').click()
  await phone.shows('pages/subPack/index/indexFind')
  await back(phone)
  await row(phone, '周末不宅家').locator('h2').click()
  await phone.shows('pages/subPack/chat/chat')
})

test('a circle\'s home shows each kind of content, and nothing that comes too late', async ({ phone }) => {
  await phone.signIn()
  const info = '/circle/circles-more-info'
  await phone.open('/pages/subPack/chat/room/set-up?id=201')
  await expect(phone.top.getByText('圈子号:602318')).toBeVisible()
  const tabs = phone.top.getByRole('tab')
  // Also makes sure that the tabs are there, because reading their titles in the next line does
  // not wait for any.
  await expect(tabs).toHaveCount(19)
  for (const title of await tabs.allTextContents()) {
    await phone.top.getByRole('tab', { name: title, exact: true }).click()
    // The title is handed on as the message, so a failure names the tab that stayed empty.
    await expect.poll(() => phone.top.locator('.content .thing, .content .voice, .content .grid button').count(), title).toBeGreaterThan(2)
  }

  // Holds back the answer for the next tab, while the test has already gone on to another tab and
  // a filter.
  await phone.next({ path: info, delay: 1200 })
  await phone.top.getByRole('tab', { name: '商品', exact: true }).click()
  await phone.top.getByRole('tab', { name: '活动', exact: true }).click()
  await phone.top.getByRole('button', { name: '#双打' }).click()
  await expect(phone.top.getByRole('heading', { level: 3 })).toHaveText(['周六双打交流赛'])
  // Longer than the 1200 ms of delay: by now the late answer has come in, and the same heading has
  // to stand alone as before.
  await phone.page.waitForTimeout(1300)
  await expect(phone.top.getByRole('heading', { level: 3 })).toHaveText(['周六双打交流赛'])
  // The last request is the one behind what is shown. The # of the button is not part of the
  // filter.
  const { fields } = (await phone.requests(info)).at(-1)!
  expect(fields).toMatchObject({ id: '201', type: '1', page: '1', type_str: '双打' })
  expect(fields).not.toHaveProperty('lat')

  await phone.top.getByText('周六双打交流赛').click()
  await phone.shows('pages/subPack/index/activityDetails')
})

test('a circle that has vanished offers nothing to do', async ({ phone }) => {
  await phone.signIn()
  await phone.next({ path: '/circle/circles-more-info', reply: { code: 2001, msg: '圈子已解散', data: '' } })
  await phone.open('/pages/subPack/chat/room/set-up?id=201')
  await expect(phone.top.getByRole('button', { name: '重新加载' })).toBeVisible()
  // Loading again is offered, but nothing that needs the circle itself.
  await expect(phone.top.getByRole('button', { name: '成员' })).toBeHidden()
})

test('a love circle switches its notifications, and searches by its own filter', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/subPack/chat/room/set-up?id=211')
  await phone.top.getByRole('switch', { name: '开启通知' }).click()
  await told(phone, '已关闭通知')
  // The name of this switch tells its state, not what a tap would do: it was 开启通知 while on and is
  // 关闭通知 now that it is off.
  await expect(phone.top.getByRole('switch', { name: '关闭通知' })).toHaveAttribute('aria-checked', 'false')

  await phone.top.getByRole('button', { name: '搜索' }).click()
  await phone.shows('pages/subPack/chat/room/loveFilter')
  await phone.top.getByRole('button', { name: '45以上' }).click()
  // Exact, because other buttons may contain a 10 as well.
  await phone.top.getByRole('button', { name: '10', exact: true }).click()
  await phone.top.getByRole('button', { name: '确定' }).click()
  await phone.shows('pages/subPack/chat/history')
  // 45以上 goes out as age 46, and what was not chosen is handed on empty instead of being left out.
  expect(new URL(phone.page.url()).hash).toContain('?id=211&type=room&label_id=8&age=46&height=&weight=&city=&salary=30')
})

test('the search in a circle needs a word or a kind, and hands both on whole', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/subPack/chat/room/search?id=201')
  await phone.top.getByRole('button', { name: '确定' }).click()
  await told(phone, '请输入您要搜索的关键词后再操作')
  // Each of these signs means something in an address: unencoded, & would end the keyword and ?
  // would cut the part that is read below.
  await phone.top.getByRole('searchbox').fill('a&b=1?')
  await phone.top.getByRole('button', { name: '确定' }).click()
  await phone.shows('pages/subPack/chat/history')
  // Without a chosen kind, 不限 is handed on as the label, so the history page gets each field
  // either way.
  expect(new URLSearchParams(new URL(phone.page.url()).hash.split('?')[1])).toEqual(new URLSearchParams({ id: '201', type: 'room', label_id: '不限', keyword: 'a&b=1?', timeStar: '', timeEnd: '', city: '' }))
})
