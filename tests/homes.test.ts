/*
 * Follows people through venue pages, their reviews and the homes of merchants, as guest, member
 * and owner. The helpers work on the page on top, so a test has to wait for the new route before
 * it taps on. Choices and drafts are carried from page to page, and the tests compare them with
 * the recorded requests or with what the server returns afterwards. Comments are also sent with
 * lost, refused and failed answers, to show that the text is kept and not posted twice.
 */
import type { Phone } from './app'
import { expect, test } from './app'
import { barriers } from './barriers'
import { told } from './steps'

/**
 * Exact by default, so 关注 would not match 已关注. With a pattern as the name, Playwright ignores this
 * setting.
 */
const button = (phone: Phone, name: string | RegExp, exact = true) => phone.top.getByRole('button', { name, exact })
/**
 * Puts each request into one short string of type, label and page: 1 4 1 is type 1 with label 4,
 * first page.
 */
const asked = async (phone: Phone) => (await phone.requests('/venue/venue-appraise-list')).map(({ fields: { type, label, page } }) => `${type} ${label} ${page}`)
/**
 * Direct children only, so the answers nested under a comment are not counted as comments.
 */
const comments = (phone: Phone) => phone.top.locator('.replies > .comment')

/**
 * Uses the page's own button and waits for the route, since the next tap would otherwise land on
 * the page being left.
 */
async function back(phone: Phone, route: string) {
  await button(phone, '返回').click()
  await phone.shows(route)
}

test('a guest finds a venue in the feed and reads what people say; taking part needs a login', async ({ phone }) => {
  await phone.open('/pages/dynamic/index')
  await phone.top.getByRole('article').filter({ hasText: '九张图讲完' }).getByRole('button', { name: '老王' }).first().click()
  await phone.shows('pages/user/venueDetails')
  await expect(phone.top.getByRole('heading', { name: '老王羽毛球馆' })).toBeVisible()
  expect(await barriers(phone)).toEqual([])
  await button(phone, '联系客服').click()
  await told(phone, '请先登录！')
  await button(phone, '拨打电话').click()
  // Leaves the phone with no app to take the call, so the second tap has to end in a message. The
  // void keeps the call from returning a value.
  await phone.page.evaluate(() => void (window.phone.apps = []))
  await button(phone, '拨打电话').click()
  await told(phone, '请检查是否插入SIM卡')
  expect(await phone.page.evaluate(() => window.phone.opened)).toContain('tel:13800000007')

  // The bar stays over the longest reviews.
  await phone.top.getByText('周末见').scrollIntoViewIfNeeded()
  await expect(button(phone, '返回')).toBeInViewport()

  // What was chosen here goes along, also what is chosen later.
  await phone.top.getByRole('tab', { name: '最新' }).click()
  await phone.shows('pages/subPack/venue/allComment')
  await expect(phone.top.getByRole('tab', { name: '最新' })).toHaveAttribute('aria-selected', 'true')
  await back(phone, 'pages/user/venueDetails')
  await button(phone, '停车方便 3').click()
  await phone.shows('pages/subPack/venue/allComment')
  await expect(phone.top.getByRole('listitem')).toHaveCount(3)
  expect(await barriers(phone)).toEqual([])
  await phone.top.getByRole('tab', { name: '最新' }).click()
  // A second tap on the chosen label drops it again.
  await button(phone, '停车方便 3').click()
  await expect(phone.top.getByText('早场安静')).toBeAttached()
  await phone.top.getByRole('tab', { name: '全部' }).click()
  await expect(phone.top.getByText('一口气看完了')).toBeVisible()
  // Keeps first pages; the space before the 1 shuts out page 11. 最新 alone gives 1 0 1, the label 1
  // 4 1, dropping it 1 0 1, and 全部 0 0 1. The tap on 最新 in between adds nothing, because that
  // order had come along from the venue.
  expect((await asked(phone)).filter(wish => wish.endsWith(' 1'))).toEqual(['1 0 1', '1 4 1', '1 0 1', '0 0 1'])

  await phone.top.getByText('一口气看完了').click()
  await phone.shows('pages/subPack/comment/details')
  await button(phone, /^喜欢/).click()
  await expect(phone.page.getByText('您需要登录后才能操作')).toBeVisible()
  await phone.page.getByText('取消', { exact: true }).click()

  // Who signs in comes back to what they wrote.
  await phone.top.getByRole('textbox').fill('我也去')
  await button(phone, '发送').click()
  await phone.page.getByText('去登录').click()
  await phone.shows('pages/login/login')
  await button(phone, '密码登录').click()
  await phone.top.getByPlaceholder('请输入用户名/手机号').fill('13800000005')
  await phone.top.getByPlaceholder('请输入密码').fill('zolvan123')
  await button(phone, '登录').click()
  await phone.shows('pages/subPack/comment/details')
  // The draft has outlived the way to the login and back. The field is checked by its text and not
  // by a value, so it is no plain input.
  await expect(phone.top.getByRole('textbox')).toHaveText('我也去')
  await button(phone, '发送').click()
  await expect(comments(phone).first()).toContainText('我也去')
})

test('people talk about a review: nothing is lost, and nothing said twice', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/subPack/comment/details?id=12')
  await expect(comments(phone)).toHaveCount(10)
  // Bringing the last of the ten into view loads the other two.
  await comments(phone).last().scrollIntoViewIfNeeded()
  await expect(comments(phone)).toHaveCount(12)

  expect(await barriers(phone)).toEqual([])

  const field = phone.top.getByRole('textbox')
  const send = async (text: string) => {
    await field.fill(text)
    await button(phone, '发送').click()
  }
  // It arrives, its answer does not.
  await phone.next({ path: '/coach/appraise-comment', drop: true, done: true })
  await send('周六一起')
  await expect(comments(phone).first()).toContainText('周六一起')
  // The 12 from before and the new one. It has to show although its answer was lost, and must not
  // show twice.
  await expect(comments(phone)).toHaveCount(13)
  await phone.next({ path: '/coach/appraise-comment', reply: { code: 2001, msg: '说得太快了', data: '' } })
  await send('周六一起')
  await told(phone, '说得太快了')
  // A refusal is a clear answer, so nothing was posted and the text goes back into the field,
  // ready for the next tap on 发送.
  await expect(field).toHaveText('周六一起')
  // A server error leaves open whether the comment was taken, so the app asks before it goes on.
  // The same text already stands there from the first time, and the count has to stay at 13.
  await phone.next({ path: '/coach/appraise-comment', status: 500 })
  await button(phone, '发送').click()
  await phone.page.getByRole('dialog').filter({ hasText: '可能已经发出' }).getByRole('button').last().click()
  await expect(comments(phone)).toHaveCount(13)
  phone.errors.length = 0

  await phone.open('/pages/subPack/comment/details?id=999')
  await expect(phone.top.getByText('评价不存在或已删除')).toBeVisible()

  // Whoever is answered stays so.
  await phone.open('/pages/subPack/comment/details?id=14')
  const wang = comments(phone).first()
  // The second 回复 belongs to an answer under the comment, not to the comment itself. That is why
  // the new one reads 小林回复安安.
  await wang.getByRole('button', { name: '回复' }).nth(1).click()
  await send('我也想知道')
  await expect(wang).toContainText('小林回复安安')
  await send('东门呢')
  await expect(wang.getByText('东门呢')).toBeInViewport()
  await button(phone, '加载更多（6）').click()
  await expect(wang.locator('.comment')).toHaveCount(6)
  // The answer just sent was on screen before the others were loaded. Now it must stand once, in
  // its place at the end, and not a second time.
  await expect(wang.locator('.comment').last()).toContainText('东门呢')
  await wang.getByRole('button', { name: '删除' }).last().click()
  await phone.page.getByRole('dialog').filter({ hasText: '是否确认删除该评论？' }).getByRole('button').last().click()
  await expect(wang.locator('.comment')).toHaveCount(5)
  await button(phone, /^喜欢/).click()
  await expect(button(phone, /^喜欢/)).toHaveText('7')
  // Asks the server as well, for a screen could be right by itself: 7 likes, and 5 answers after
  // one of the 6 was deleted.
  const { comment_list, like } = await phone.get('/coach/appraise-details', { id: '14', page: '1' })
  expect([like, comment_list.list[0].more]).toEqual([7, 5])
})

test('a merchant has a home that others follow and its owner leads on from', async ({ phone }) => {
  await phone.open('/pages/subPack/user/clubs/clubsDetails?user_id=1010')
  await expect(phone.top.getByText('山里的瑜伽和咖啡')).toBeVisible()
  await expect(phone.top.getByText('资质认证')).toBeVisible()
  expect(await barriers(phone)).toEqual([])
  await expect(phone.top.getByText('看这么久不关注我一下吗？')).toBeVisible()

  // Another phone with its own account, so the guest, the follower and the owner look at the same
  // home side by side.
  const lin = await phone.second('13800000001')
  await lin.open('/pages/subPack/user/clubs/clubsDetails?user_id=1010')
  await button(lin, '+ 关注').click()
  await told(lin, '关注成功')
  await expect(button(lin, '已关注')).toBeVisible()

  const susu = await phone.second('13800000010')
  await susu.open('/pages/subPack/user/clubs/clubsDetails?user_id=1010')
  await expect(button(susu, '编辑背景图')).toBeVisible()
  // The owner edits here instead of getting in touch with themselves. The check follows the one
  // for 编辑背景图, so the page already knows whose home it is.
  await expect(button(susu, '联系TA')).toHaveCount(0)
  await button(susu, '修改个人资料').click()
  await susu.shows('pages/subPack/user/clubs/settled')
  // This user has no merchant's home, which must be said in words instead of leaving an empty
  // page.
  await lin.open('/pages/subPack/user/clubs/clubsDetails?user_id=1002')
  await expect(lin.top.getByText('该商家不存在或已下架')).toBeVisible()
})

test('customer service leads from a venue to what can be booked there', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/user/venueDetails?user_id=1007')
  await button(phone, '联系客服').click()
  await expect(phone.top.getByText('想去「老王羽毛球馆」？')).toBeVisible()
  // The answer in the chat names the venue the visitor came from, and its button goes straight to
  // the booking page.
  await button(phone, '订乒乓球台').click()
  await phone.shows('pages/subPack/venue/reservation')
  await expect(phone.top.getByText('乒乓球台')).toBeVisible()
})
