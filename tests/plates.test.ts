/*
 * Walks through the home plates with their feed and filter, the lists of one type, a word quiz and
 * the choice of home layout, partly as a guest and partly signed in. The helpers look at visible
 * elements of the top page, and last gives the fields of the newest request to a path, so the
 * screen can be compared with what was asked for. Server replies are queued with phone.next and
 * used up in order. A loop at the end opens a set of addresses and expects barriers to find
 * nothing on them.
 */
import type { Phone } from './app'
import { expect, test } from './app'
import { barriers } from './barriers'
import { backKey, told } from './steps'

const plates = '/pages/index/vertical-swiper'
/**
 * A hidden element of the same name would make the match ambiguous and a click fail, hence the
 * filter. exact counts for strings only; a pattern matches as it is written.
 */
const button = (phone: Phone, name: string | RegExp) => phone.top.getByRole('button', { name, exact: true }).filter({ visible: true })
const tab = (phone: Phone, name: string) => phone.top.getByRole('tab', { name, exact: true }).filter({ visible: true })
/** All of a card can be tapped. */
const card = (phone: Phone, name: string) => phone.top.getByRole('heading', { name, exact: true }).filter({ visible: true })
/**
 * Gives undefined while no request to the path has gone out, so expect.poll can keep trying
 * instead of failing on a missing entry.
 */
const last = async (phone: Phone, path: string) => (await phone.requests(path)).at(-1)?.fields

test('a guest looks around; what is between people asks for a login', async ({ phone }) => {
  await phone.open(plates)
  await button(phone, /^不约而同/).click()
  await expect(phone.page.getByText('您需要登录后才能操作')).toBeVisible()
  await phone.page.getByText('取消').click()

  await button(phone, '更多').first().click()
  await expect(tab(phone, '活动')).toHaveAttribute('aria-selected', 'true')
  await expect(button(phone, '环湖慢骑 42 公里')).toBeVisible()
  // Back to where they came from, then away.
  await button(phone, '返回').click()
  await expect(tab(phone, '首页')).toHaveAttribute('aria-selected', 'true')
  await phone.shows('pages/index/vertical-swiper')
})

test('the feed keeps its circles when the login ends above it', async ({ phone }) => {
  await phone.signIn()
  await phone.open(plates)
  await expect(phone.top.getByText('推荐圈子')).toBeVisible()
  await phone.open('/pages/util/setUp')
  await phone.next({ path: '/home/info', reply: { code: 530, msg: '', data: '' } })
  // Sent through the app's own global, so that the app itself meets the reply that ends the login.
  // The rejection is swallowed, because otherwise evaluate would fail the test.
  await phone.page.evaluate(() => (globalThis as any).$qel.$http.get('/home/info', { code: 1 }).catch(() => {}))
  await phone.page.getByRole('button', { name: '取消' }).click()
  await button(phone, '返回').click()
  await phone.shows('pages/index/vertical-swiper')
  await expect(phone.top.getByText('推荐圈子')).toBeVisible()
})

test('a month and a wish find people, and both are asked for', async ({ phone }) => {
  await phone.signIn()
  await phone.open(plates)
  await button(phone, /^不约而同/).click()
  await phone.top.getByRole('radio', { name: '爬山' }).click()
  await told(phone, '请选择预计时间！')
  // Half a choice is none.
  await button(phone, '关闭').click()
  await expect(phone.top.getByRole('radio')).toHaveCount(0)
  await button(phone, /^不约而同/).click()
  await expect(phone.top.getByRole('radio', { checked: true })).toHaveCount(0)

  await phone.top.getByRole('radio', { name: '爬山' }).click()
  await phone.top.getByText('预计时间').click()
  await phone.page.getByRole('button', { name: '确认' }).click()
  await expect(button(phone, '进入群聊')).toBeVisible()
  // The month is whatever the picker offers on the day of the run, so only its form is checked:
  // year and month, without a day.
  expect(await last(phone, '/lug/list')).toMatchObject({ matching: '3', matching_value: '24', time: expect.stringMatching(/^\d{4}-\d\d$/), page: '1' })
  // Choosing the wish without a month, which happened twice above, must not have asked for people:
  // one complete choice makes one request.
  expect(await phone.requests('/lug/list')).toHaveLength(1)

  await card(phone, '陈教练').click()
  await phone.shows('pages/subPack/chat/chat')
  await backKey(phone)
  // The first back key leaves the chat, the second the people who were found, and the feed is
  // there again.
  await backKey(phone)
  await expect(button(phone, /^不约而同/)).toBeVisible()
})

test('a failed page of the feed is asked for again; circles of the first page keep their place', async ({ phone }) => {
  const circle = (id: number) => ({ id: `c${id}`, name: `第${id}个圈子`, is_member: '0', member: [], type: [], content_last: 'face[强]' })
  // page(1) holds circles 1 to 10 and page(11, 2) holds 11 and 12.
  const page = (first: number, count = 10) => ({ code: 200, msg: '', data: { recommended_circles: Array.from({ length: count }, (_, index) => circle(first + index)) } })
  await phone.next({ path: '/zv/index', reply: page(1) })
  await phone.next({ path: '/zv/index', reply: { code: 2001, msg: '服务器忙', data: '' } })
  await phone.next({ path: '/zv/index', reply: page(11, 2) })
  await phone.open(plates)
  // Reaching the tenth circle, the last of the first page, makes the feed ask for the next one,
  // which gets the refusal.
  await button(phone, '第10个圈子').scrollIntoViewIfNeeded()
  await told(phone, '服务器忙')
  await button(phone, '加载失败，点击重试').click()
  await expect(button(phone, '第12个圈子')).toBeVisible()
  // The retry has to repeat page 2. Had the feed counted on after the failure, it would have asked
  // for 3.
  expect((await phone.requests('/zv/index')).map(({ fields }) => fields.page)).toEqual(['1', '2', '2'])
})

test('the filter leads back to the plate that opened it, and home finds its own', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/index/index')
  await phone.top.getByRole('tab', { name: '关注' }).click()
  await expect.poll(async () => (await last(phone, '/circle/circle-card-mode'))?.suggest).toBe('0')
  // Counted only after the tab's own request has been seen. The last line of the test compares
  // with this number, so coming back to home must not load the list again.
  const asked = (await phone.requests('/circle/circle-card-mode')).length

  await phone.open(`${plates}?code=1`)
  await button(phone, '创建').click()
  await expect(phone.page.getByText('立即开通')).toBeVisible()
  await phone.page.getByText('取消', { exact: true }).click()
  await tab(phone, '骑行').click()
  await expect(button(phone, '环湖慢骑 42 公里')).toBeVisible()
  await button(phone, '搜索和筛选').click()
  await phone.top.getByPlaceholder('请输入活动名称进行搜索').fill('慢骑')
  await button(phone, '付费').click()
  await button(phone, '确定').click()
  await phone.shows('pages/index/vertical-swiper')
  await expect(button(phone, '去掉慢骑')).toBeVisible()
  await expect.poll(() => last(phone, '/lug-activity/list')).toMatchObject({ keyword: '慢骑', cost: '2', quick_filtering: '9', city: '不限' })
  await button(phone, '去掉慢骑').click()
  // Dropping the keyword has to ask again with an empty one, not merely take the label off the
  // screen.
  await expect.poll(async () => (await last(phone, '/lug-activity/list'))?.keyword).toBe('')

  // A kind without a tab shows, too, and can be dropped.
  await button(phone, '搜索和筛选').click()
  await button(phone, '滑板').click()
  await button(phone, '确定').click()
  await button(phone, '去掉圈子类型').click()
  await expect(tab(phone, '推荐')).toHaveAttribute('aria-selected', 'true')

  // Who only looks at the filter changes nothing.
  await tab(phone, '俱乐部').click()
  await expect(button(phone, '岩点攀岩馆')).toBeVisible()
  await button(phone, '搜索和筛选').click()
  await phone.top.getByPlaceholder('请输入俱乐部名称进行搜索').fill('攀岩')
  await backKey(phone)
  await phone.shows('pages/index/vertical-swiper')
  await button(phone, '搜索和筛选').click()
  // The first visit to the filter was left by the back key and this one is confirmed, so the same
  // word is typed both times and only the second may take effect.
  await phone.top.getByPlaceholder('请输入俱乐部名称进行搜索').fill('攀岩')
  await button(phone, '确定').click()
  // This club's name does not contain 攀岩, so it has to go, while 岩点攀岩馆 stays and is opened next.
  await expect(button(phone, '西溪桨板俱乐部')).toHaveCount(0)
  await card(phone, '岩点攀岩馆').click()
  await phone.shows('pages/subPack/user/clubs/clubsDetails')

  // Leads from the club's page back through the plates to home, which must still have its own tab
  // chosen and show none of the filter's labels.
  for (let step = 0; step < 3; step++)
    await backKey(phone)
  await phone.shows('pages/index/index')
  await expect(phone.top.getByRole('tab', { name: '关注' })).toHaveAttribute('aria-selected', 'true')
  await expect(phone.top.getByRole('button', { name: /^去掉/ })).toHaveCount(0)
  expect(await phone.requests('/circle/circle-card-mode')).toHaveLength(asked)
})

test('a list of one type stays until somebody chooses another', async ({ phone }) => {
  await phone.open('/pages/subPack/index/indexSpecificType?plateType=1&typeId=3&title=跑步活动')
  await expect(button(phone, '晨跑兔子招募，跑完有奖金')).toBeVisible()
  await expect(button(phone, '环湖慢骑 42 公里')).toHaveCount(0)
  // Choosing 推荐 lifts the type that came with the address, so the ride that was missing above
  // appears.
  await tab(phone, '推荐').click()
  await expect(button(phone, '环湖慢骑 42 公里')).toBeVisible()
  await phone.open('/pages/subPack/index/indexSpecificType?plateType=2&typeId=1')
  await card(phone, '陈教练').click()
  await phone.shows('pages/user/details')
})

test('every word needs an answer; a score that did not arrive is sent again', async ({ phone }) => {
  await phone.signIn()
  // The meaning of each word is its own index, so the right answers are 0, 1 and 2, and all three
  // words offer the same four options.
  const words = ['serve', 'net', 'court'].map((word, index) => ({ word, meaning: `${index}`, options: ['0', '1', '2', '3'] }))
  await phone.next({ path: '/small-tools/word-practice', reply: { code: 200, msg: '', data: { url: words } } })
  await phone.open('/pages/subPack/smallTools/answerQuestions/index?room_id=201')
  // Each option appears once for every word, so the nth button with that label belongs to the nth
  // word.
  const choose = (word: number, option: string) => phone.top.getByRole('button', { name: option, exact: true }).nth(word).click()
  await choose(0, '0')
  // A wrong answer on purpose: the third word means 2. With the other two right the score is 20,
  // ten for each.
  await choose(2, '1')
  await button(phone, '提交').click()
  await told(phone, '请先完成所有题目')
  await choose(1, '1')
  await phone.next({ path: '/small-tools/word-practice', reply: { code: 2001, msg: '服务器忙', data: '' } })
  await button(phone, '提交').click()
  await told(phone, '服务器忙')
  // The score may not show before the server has taken it, and the answers have to stay so that
  // the next press can send them again.
  await expect(phone.top.getByText(/得分/)).toHaveCount(0)
  await button(phone, '提交').click()
  await expect(phone.top.getByText('得分: 20')).toBeVisible()
  await expect(phone.top.getByText('正确答案:2')).toBeVisible()
  expect(await last(phone, '/small-tools/word-practice')).toEqual({ code: '2', score: '20', room_id: '201' })
  await button(phone, '换一批').click()
  await expect(phone.top.getByText(/得分/)).toHaveCount(0)
  // The prepared words were used up by the first load, so a new batch must not contain them.
  await expect(phone.top.getByText('serve')).toHaveCount(0)
})

test('the look of home is chosen by its picture', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/index/indexSwitch')
  await button(phone, '横排模式').click()
  await phone.shows('pages/index/index')
  await expect(phone.top.getByRole('tab', { name: '推荐' })).toHaveAttribute('aria-selected', 'true')
  // [^,]* cannot cross a comma, so the 2 has to belong to the indexSwitch entry and not to a later
  // one.
  expect(await phone.page.evaluate(() => JSON.stringify({ ...localStorage }))).toMatch(/indexSwitch[^,]*2/)
})

// Each address becomes a test of its own, so one page with barriers does not hide the state of the
// next.
for (const address of [plates, `${plates}?code=1`, `${plates}?code=4`, '/pages/index/indexSwitch', '/pages/index/index2', '/pages/subPack/index/bannerDetails?bg=poster/activity-run.png', '/pages/subPack/smallTools/answerQuestions/index?room_id=201']) {
  test(`${address} can be read aloud`, async ({ phone }) => {
    await phone.signIn()
    await phone.open(address)
    // The check waits until no loading sign is left, or it would judge a page that is still being
    // filled.
    await expect(phone.top.getByRole('status', { name: '加载中' })).toHaveCount(0)
    expect(await barriers(phone)).toEqual([])
  })
}
