/*
 * Plays a signed-in person through whole errands and checks that what is done on one page, or by
 * one person, shows on the other pages and for the others. Tests open pages by address, press what
 * is visible, then read the outcome from the screen, from the recorded requests or from a second
 * phone. Late, lost and refused answers are arranged with phone.next, which has to come before the
 * action that sends the request. Tests that drop an answer or return status 500 end by emptying
 * phone.errors.
 */
import type { Phone } from './app'
import { expect, test } from './app'
import { button, file, fromAlbum, told } from './steps'

/**
 * A question may come as an alertdialog or as a plain dialog, and a role query for one does not
 * find the other, so either is accepted.
 */
const answer = (phone: Phone, choice: string) => phone.page.getByRole('alertdialog').or(phone.page.getByRole('dialog')).getByRole('button', { name: choice }).click()
const profile = (user_id: string) => `/pages/user/details?user_id=${user_id}`

test('somebody visits, follows and writes, and the other sees it', async ({ phone }) => {
  await phone.signIn()
  await phone.open(profile('1010'))
  // Two quick presses must end in one follow. If the second undid the first, the button would not
  // read 已关注 below.
  await button(phone, '+ 关注').dblclick()
  await told(phone, '关注成功')
  await expect(button(phone, '已关注')).toBeVisible()
  await button(phone, '联系TA').click()
  await phone.shows('pages/subPack/chat/chat')

  // The second phone is signed in as the person whose profile was just opened, so their own page
  // has to show one follower and one new visit.
  const other = await phone.second('13800000010')
  await other.open('/pages/user/user')
  await expect(other.top.getByRole('button', { name: /粉丝/ })).toContainText('1')
  await expect(other.top.getByRole('button', { name: /看过我/ })).toContainText('+1')
  // Who it was, members learn.
  await other.top.getByRole('button', { name: /看过我/ }).click()
  await expect(other.top.getByText('一位男生看过你')).toBeVisible()
  // A count of zero also holds on a page that has not loaded, so the wait for the visitor's line
  // has to come first.
  await expect(other.top.getByText('小林')).toHaveCount(0)
})

test('a gift from a profile shows on every page of the person, and their chat is closed again', async ({ phone }) => {
  await phone.signIn()
  await phone.open(profile('1010'))
  // The extra parameter opens the same person a second time, giving two pages of them on the
  // stack. The gift must later change both.
  await phone.open(`${profile('1010')}&admin=1`)
  await expect(phone.page.locator('[data-route="pages/user/details"]')).toHaveCount(2)
  await expect(phone.top.getByText('热咖啡 X9')).toBeVisible()
  // The wish for the gifts outlives a slow line.
  await phone.next({ path: '/chat/contactarr', delay: 2000 })
  await button(phone, '送礼物').click()
  await phone.top.getByRole('option', { name: '热咖啡' }).click()
  await button(phone, '赠送').click()
  await expect(button(phone, '继续赠送')).toBeVisible()
  // The array only sets the number of rounds. Each goes back one page, first to the upper profile
  // and then to the lower, and both must have gone from X9 to X10.
  for (const _ of ['the profile', 'and the one below']) {
    await button(phone, '返回').click()
    await phone.shows('pages/user/details')
    await expect(phone.top.getByText('热咖啡 X10')).toBeVisible()
  }
  const other = await phone.second('13800000010')
  await other.post('/live-chat/casual-chat', { receiver_id: '1001', message: '谢谢你的咖啡' })
  await phone.open('/pages/chat/index')
  // The row's text ends in the count of unread messages, so one new message gives 1. Were the chat
  // from the gift page still taken as open, this one would not stand as unread.
  await expect(phone.top.getByRole('listitem').filter({ hasText: '谢谢你的咖啡' })).toContainText(/1$/)
})

test('whom somebody follows is the same everywhere, whatever the line does', async ({ phone }) => {
  await phone.signIn()
  await phone.open(profile('1010'))
  // The server knows before the phone hears of it, and another page has asked meanwhile.
  await phone.next({ path: '/coach/collection', delay: 2000, done: true })
  await button(phone, '+ 关注').click()
  await phone.open(`${profile('1010')}&admin=1`)
  await expect(button(phone, '已关注')).toBeVisible()
  await told(phone, '关注成功')
  // Looked at again after the message, because only then has the held answer arrived. A page that
  // merely toggled on it would have gone from 已关注 back to + 关注.
  await expect(button(phone, '已关注')).toBeVisible()

  await phone.open('/pages/subPack/user/collect/index?type=2')
  await phone.top.getByRole('button', { name: /阿杰/ }).click()
  await button(phone, '已关注').click()
  await expect(button(phone, '+ 关注')).toBeVisible()
  await button(phone, '返回').click()
  // The follow was ended on the person's own page, and the list beneath has to know it when it
  // comes back into sight: two people are left to unfollow.
  await expect(button(phone, '取消关注')).toHaveCount(2)
  await phone.next({ path: '/coach/collection', delay: 1000, times: 2 })
  await button(phone, '取消关注').first().click()
  // Both answers are held for a second, so the two requests overlap and neither may get lost. If
  // the first row has already gone, last() finds the one that remains.
  await button(phone, '取消关注').last().click()
  await expect(phone.top.getByText('还没有关注任何人')).toBeVisible()

  // A second try after a lost answer takes nothing back, when nobody could look how things stand.
  await phone.open(profile('1005'))
  // The page has to be there before the failures are set, or loading it could use up the dropped
  // answer meant for the look after the press.
  await expect(button(phone, '+ 关注')).toBeVisible()
  await phone.next({ path: '/coach/collection', done: true, drop: true })
  await phone.next({ path: '/lug/details', drop: true })
  await button(phone, '+ 关注').click()
  await told(phone, '操作失败')
  await button(phone, '+ 关注').click()
  await expect(button(phone, '已关注')).toBeVisible()
  // The server is asked directly, since the button could read 已关注 although the second press had
  // undone the first.
  expect((await phone.get('/lug/details', { user_id: '1005' })).details.collect).toBe('1')
  // The lost answers were provoked, so the errors collected on the way are dropped. Setting the
  // length empties the array itself, for everyone who holds it.
  phone.errors.length = 0
})

test('a report leaves with its evidence, which the server keeps', async ({ phone }) => {
  await phone.signIn()
  await phone.open(profile('1010'))
  await button(phone, '更多').click()
  await phone.page.getByRole('button', { name: '举报' }).click()
  await phone.shows('pages/subPack/util/report/user')
  await button(phone, '提交').click()
  await told(phone, '请先选择举报理由！')
  await button(phone, '广告营销').click()
  await phone.top.getByLabel('举报描述').fill('一直发广告')
  // Evidence that has not arrived is none.
  await phone.next({ path: '/public/dow', delay: 1500 })
  await phone.top.getByText('0/9').click()
  await fromAlbum(phone, file())
  await button(phone, '提交').click()
  await told(phone, '图片解析中')
  // The upload is still held back here, so no report may have left; one sent now would lack its
  // picture.
  expect(await phone.requests('/report/report')).toEqual([])
  // Presses again until the upload is through and one report has gone. Looking before each press
  // keeps a retry from sending a second one, after which the length could no longer be 1.
  await expect(async () => {
    if (!(await phone.requests('/report/report')).length)
      await button(phone, '提交').click()
    expect(await phone.requests('/report/report')).toHaveLength(1)
  }).toPass()
  await phone.shows('pages/user/details')
  const { fields } = (await phone.requests('/report/report'))[0]!
  // The path only has to be non-empty, which shows that the picture went along with the report.
  expect(fields).toMatchObject({ user_id: '1010', type: '5', content: '一直发广告', path: expect.stringMatching(/./) })
  // Leaving the report page must not clear away its upload: no request with del in its path may
  // have gone out.
  expect((await phone.requests()).filter(({ path }) => /del/.test(path))).toEqual([])
})

test('a saved account is switched to, and nothing of the other is left', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/subPack/user/account/bind')
  await phone.top.getByLabel('用户名/手机号').fill('13800000002')
  await phone.top.getByLabel('密码', { exact: true }).fill('wrong')
  await button(phone, '立即绑定').click()
  await told(phone, '账号或密码错误')
  // Only the password is filled in again, so the number typed above has to survive the refusal.
  await phone.top.getByLabel('密码', { exact: true }).fill('zolvan123')
  await button(phone, '立即绑定').click()
  await phone.shows('pages/index/index')
  await phone.open('/pages/subPack/user/account/bind')
  await phone.top.getByLabel('用户名/手机号').fill('13800000001')
  await phone.top.getByLabel('密码', { exact: true }).fill('zolvan123')
  await button(phone, '立即绑定').click()
  await phone.shows('pages/index/index')
  await phone.open('/pages/user/user')
  // Both accounts can be chosen below without typing a password, yet the typed one must not stand
  // readable in localStorage.
  expect(await phone.page.evaluate(() => JSON.stringify(localStorage))).not.toContain('zolvan123')

  const row = (name: string) => phone.page.getByRole('dialog').getByRole('button', { name }).first()
  await button(phone, /切换账号/).click()
  // A refused login leaves nobody signed in, and everybody can be chosen, the last one too.
  await phone.next({ path: '/logreg/sign', reply: { code: 2001, msg: '服务器繁忙', data: '' } })
  await row('阿杰').click()
  await told(phone, '服务器繁忙')
  // The refusal was set for one sign-in, so this choice goes through. Nothing opens the dialog
  // again, so it must have stayed open after the failure.
  await row('小林').click()
  await expect(phone.top.getByRole('heading', { name: '小林' })).toBeVisible()

  // The first account's figures come when the second one has signed in.
  await phone.next({ path: '/home/user-info', delay: 2500, done: true })
  // The wait is set up before the reload that causes the request, so the answer cannot slip past.
  // Inside this test the name hides the helper answer from the top.
  const answer = phone.heard('/home/user-info')
  await phone.page.reload()
  await button(phone, /切换账号/).click()
  await row('阿杰').click()
  await expect(phone.top.getByRole('heading', { name: '阿杰' })).toBeVisible()
  await answer
  // The same check as before the wait, now with the late answer in: figures of the first account
  // must not replace the heading.
  await expect(phone.top.getByRole('heading', { name: '阿杰' })).toBeVisible()
  await expect(phone.top.getByText('88620905')).toBeVisible()
})

test('a match goes from one candidate to the next, and asks for coins when there are none', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/user/details?match=partner')
  // A locator is looked up anew at each use, so this gives the heading of whichever candidate is
  // on show at that moment.
  const name = phone.top.getByRole('heading', { level: 1 }).last()
  await expect(button(phone, '下一个')).toBeVisible()
  const first = await name.textContent()
  await button(phone, '下一个').dblclick()
  await expect(name).not.toHaveText(first!)
  // Opening the page asks for page 1 and the double press for page 2. Had both presses counted, a
  // '3' would follow.
  expect((await phone.requests('/zv/lug-matching')).map(({ fields }) => fields.page)).toEqual(['1', '2'])

  // Members only.
  await button(phone, '联系TA').click()
  await phone.shows('pages/subPack/user/member/memberPage')
  await button(phone, '返回').click()
  await phone.next({ path: '/zv/lug-matching', reply: { code: 2001, msg: '金币不足，请先充值', data: { code: 'no_balance' } } })
  const second = await name.textContent()
  await button(phone, '下一个').click()
  await expect(phone.top.getByText('金币不足，请先充值')).toBeVisible()
  await button(phone, '取消').click()
  // The name was read before the press, because a refused match has to leave the same candidate on
  // show.
  await expect(name).toHaveText(second!)
})

test('prices are saved only once they are known, and hold for others', async ({ phone }) => {
  await phone.signIn()
  await phone.next({ path: '/home/fee-setting', status: 500 })
  await phone.open('/pages/subPack/chat/chargeSet')
  await expect(phone.top.getByRole('switch')).toHaveCount(0)
  // The failure was set for one request, so asking again through the alert's button brings the
  // switches.
  await phone.top.getByRole('alert').getByRole('button').click()
  await phone.top.getByRole('switch', { name: '视频接听' }).click()
  await told(phone, '操作成功！')
  await button(phone, '语音设置').click()
  await phone.page.getByText('10金币/分钟').click()
  await phone.page.getByText('确认', { exact: true }).click()
  await expect(phone.top.getByText('10金币/分钟')).toBeVisible()
  // The newest save carries both prices: 10 for audio as just chosen, and an empty one for video,
  // whose switch was pressed before. It is polled because the request may leave after the sheet
  // has closed.
  await expect.poll(async () => (await phone.requests('/home/fee-setting')).at(-1)!.fields).toMatchObject({ chat_money_audio: '10', chat_money_video: '' })

  await button(phone, '聊天设置').click()
  await phone.page.getByRole('button', { name: '聊天礼物门槛' }).click()
  await phone.page.getByRole('button', { name: '确定' }).click()
  await told(phone, '请选择礼物聊天门槛')
  await phone.page.getByRole('button', { name: /热咖啡/ }).click()
  await phone.page.getByRole('button', { name: '确定' }).click()
  await expect(phone.top.getByText('赠送礼物：热咖啡')).toBeVisible()
  phone.errors.length = 0
})

test('who is blocked stands on the blacklist until they are let off', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/subPack/util/other/blackList')
  await expect(phone.top.getByText('黑名单里没有人')).toBeVisible()
  await phone.open(profile('1011'))
  // The sheet takes the focus on its way up: what lies under it stays where it is.
  const moved = phone.page.evaluate(() => new Promise((resolve) => {
    // Scroll events of inner elements do not bubble up to the window. Without the capturing flag,
    // true, a scrolled page inside the app would go unnoticed.
    addEventListener('scroll', () => resolve(true), true)
    // A promise settles once, so a scroll within 1.5 seconds wins with true, and otherwise this
    // gives false.
    setTimeout(resolve, 1500, false)
  }))
  await button(phone, '更多').click()
  expect(await moved).toBe(false)
  await phone.page.getByRole('button', { name: '拉黑' }).click()
  // A second time would let them off again.
  await phone.next({ path: '/home/block', done: true, drop: true })
  await answer(phone, '确定')
  // The profile closes by itself.
  await phone.shows('pages/subPack/util/other/blackList')
  // After a reload the page has to build its list afresh, so the person's name there shows that
  // the block was kept although its answer was lost.
  await phone.page.reload()
  await button(phone, '移除周舟').click()
  await answer(phone, '确定')
  await expect(phone.top.getByText('黑名单里没有人')).toBeVisible()
  phone.errors.length = 0
})

test('what was read or deleted elsewhere is so on one\'s own pages', async ({ phone }) => {
  await phone.signIn()
  await phone.open(profile('1001'))
  const circle = phone.top.getByRole('button', { name: /周三羽毛球夜场/ }).first()
  await expect(circle).toContainText(/3$/)
  await circle.click()
  await phone.shows('pages/subPack/chat/chat')
  await button(phone, '返回').click()
  await phone.shows('pages/user/details')
  // The profile was not opened anew but uncovered by going back, and the 3 unread messages must
  // have gone from it once the chat was read.
  await expect(circle).not.toContainText(/3$/)

  await phone.open('/pages/subPack/user/release/index')
  await phone.top.getByRole('button', { name: '从只会捡球到赢第一局' }).click()
  await button(phone, '删除').click()
  await answer(phone, '确定')
  await phone.shows('pages/subPack/user/release/index')
  // The post was deleted on its own page, and the list that lay beneath must no longer offer it.
  await expect(phone.top.getByText('从只会捡球到赢第一局')).toHaveCount(0)
})
