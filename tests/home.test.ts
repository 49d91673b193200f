/*
 * Checks the home feed and what hangs on it: likes, paging, search, filter, place and invitations.
 * Cards are found by their title on whichever page is on top, so the same helper reads a like on
 * home, in the search results and in one's own list. Many tests queue answers with phone.next to
 * fix the order in which lists arrive, then compare the cards with the list requests recorded so
 * far. These answers must be queued before the page opens or the list is pulled, or the request
 * they are meant for has already gone.
 */
import type { Phone } from './app'
import { expect, test } from './app'
import { backKey, told } from './steps'

const home = '/pages/index/index'
const cards = '/circle/circle-card-mode'

/**
 * The inner locator starts from phone.page because Playwright looks for it inside the article.
 * Started from phone.top, it would look for a whole page within the card. The exact title keeps
 * 第1张 from also matching 第11张.
 */
const card = (phone: Phone, title: string) => phone.top.getByRole('article').filter({ has: phone.page.getByText(title, { exact: true }) })
const like = (phone: Phone, title: string) => card(phone, title).getByRole('button', { name: '喜欢' })
const asked = async (phone: Phone) => (await phone.requests(cards)).map(({ fields }) => fields)
/**
 * Reads the cards that are in the document right now, which in a long list are fewer than those
 * loaded.
 */
const titles = (phone: Phone) => phone.top.getByRole('article').locator('strong').allTextContents()
const scroll = (phone: Phone, top: number) => phone.top.locator('.cards').evaluate((box, top) => box.scrollTo(0, top), top)

/** A finger draws the list down. */
async function pull(phone: Phone) {
  // Touch objects need a target element, so they are built inside the page. Type and height are
  // handed over as an argument, because the function cannot see the test's variables there.
  const touch = (type: string, y: number) => phone.top.locator('.cards').evaluate((target, { type, y }) => {
    const touches = [new Touch({ identifier: 1, target, clientX: 200, clientY: y })]
    target.dispatchEvent(new TouchEvent(type, { touches, changedTouches: touches, bubbles: true, cancelable: true }))
  }, { type, y })
  await touch('touchstart', 200)
  // The finger moves on in steps, 20, 80, 160 and at last 240 pixels below its start, so the list
  // sees a growing pull and not one jump.
  for (const y of [220, 280, 360, 440])
    await touch('touchmove', y)
  await touch('touchend', 440)
}

/**
 * Ids and titles run on from the first number: posts(11, 10) makes 第11张 to 第20张. Two calls that do
 * not overlap therefore give no duplicates.
 */
function posts(from: number, count: number) {
  return Array.from({ length: count }, (_, index) => ({ id: String(from + index), label_id: '6', room_id: '201', file: 'cover/kayak.png', url: '', title: `第${from + index}张`, picture: '', name: '安安', is_like: '0', like_num: 0 }))
}
/**
 * The end is the mark that the next request has to send back. Left empty, it gives no place to go
 * on from.
 */
const reply = (list: object[], end = '') => ({ code: 200, msg: '', data: { list, end } })

test('a like in one place shows in all, and a refused one is taken back', async ({ phone }) => {
  await phone.signIn()
  await phone.open(home)
  const title = '穿过龙井茶山，九公里刚刚好'
  await like(phone, title).click()
  await expect(like(phone, title)).toHaveText('87')

  await phone.open(`/pages/index/indexSearch?keyword=${encodeURIComponent('龙井')}`)
  await phone.shows('pages/index/indexSearch')
  await expect(like(phone, title)).toHaveAttribute('aria-pressed', 'true')
  // The second tap on the same post, now from the results, so it takes the like back. Home has to
  // follow from 87 to 86 without being loaded anew.
  await like(phone, title).click()
  await backKey(phone)
  await phone.shows('pages/index/index')
  await expect(like(phone, title)).toHaveText('86')

  // Refuses the coming like. The count may rise for a moment, but once the message is shown it
  // must be 86 again.
  await phone.next({ path: '/circle-love/collection', reply: { code: 2001, msg: '内容已删除', data: '' } })
  await like(phone, title).click()
  await told(phone, '内容已删除')
  await expect(like(phone, title)).toHaveText('86')

  // A double tap leaves the server with what the card shows.
  await like(phone, title).dblclick()
  await expect.poll(async () => (await phone.requests('/circle-love/collection')).length % 2).toBe(1)
  await expect(like(phone, title)).toHaveAttribute('aria-pressed', 'false')
})

test('a like given in a chat shows on home and in one\'s own list, and a tap there takes it back, once', async ({ phone }) => {
  await phone.signIn()
  await phone.open(home)
  const title = '穿过龙井茶山，九公里刚刚好'
  const back = () => backKey(phone)
  await card(phone, title).getByRole('button', { name: '进入圈子' }).click()
  await phone.shows('pages/subPack/chat/chat')
  // In the chat the post is no article but a .card, so the helper for the feed does not find it.
  const inChat = phone.top.locator('.card').filter({ hasText: title }).getByRole('button', { name: '喜欢' })
  await expect(inChat).toHaveText('86')
  await inChat.click()
  await expect(inChat).toHaveText('87')

  await back()
  await expect(like(phone, title)).toHaveText('87')
  await phone.open('/pages/subPack/user/love/index')
  await like(phone, title).click()
  // The card stays in the list after its like is gone, with the button no longer pressed, and so
  // can still be looked at.
  await expect(like(phone, title)).toHaveAttribute('aria-pressed', 'false')
  await back()
  await expect(like(phone, title)).toHaveText('86')
  // One request for the like and one for taking it back. A third would mean that some page had
  // sent the change again while following it.
  expect(await phone.requests('/circle-love/collection')).toHaveLength(2)
})

test('a list that comes late takes no like back', async ({ phone }) => {
  await phone.signIn()
  await phone.open(home)
  const title = '穿过龙井茶山，九公里刚刚好'
  // Waits for the first list, so that the late answer queued below goes to the pull and not to the
  // opening of the page.
  await expect(like(phone, title)).toHaveText('86')
  // Its answer is made before the tap, and arrives after it.
  const { list, end } = await phone.get(cards, { suggest: '2', page: '1', num: '10', end: '' })
  // Replays the list as it was at 86, held back for 1500 ms. The tap below falls into that gap.
  await phone.next({ path: cards, delay: 1500, reply: reply(list, end) })
  const answer = phone.heard(cards)
  await pull(phone)
  await like(phone, title).click()
  await expect(like(phone, title)).toHaveText('87')
  await answer
  // Looks the same as the check before, but runs after the old list has come. Taking over its
  // numbers would bring 86 back.
  await expect(like(phone, title)).toHaveText('87')
})

test('goes on where the last page has ended, also past an empty one', async ({ phone }) => {
  // Three pages in the order they will be asked for, the middle one empty yet with a mark. An
  // empty page is not the end of the list: the next request has to carry b.
  await phone.next({ path: cards, reply: reply(posts(1, 10), 'a') })
  await phone.next({ path: cards, reply: reply([], 'b') })
  await phone.next({ path: cards, reply: reply(posts(11, 10), 'c') })
  await phone.open(home)
  await expect(card(phone, '第1张')).toBeVisible()
  await scroll(phone, 9999)
  await expect.poll(async () => (await asked(phone)).length).toBe(2)
  // Whoever stays at the end is not asked for again and again.
  await phone.page.waitForTimeout(500)
  // Going up and down again is a new arrival at the end, and that asks for the third page. Staying
  // there during the wait must not, or the exact list of requests below would not fit.
  await scroll(phone, 0)
  await scroll(phone, 9999)
  await expect.poll(async () => (await asked(phone)).map(({ page, end }) => [page, end]))
    .toEqual([['1', ''], ['2', 'a'], ['3', 'b']])
  // Far enough down for 第11张 to be drawn and for 第1张 to be out of the document.
  await scroll(phone, 1400)
  await expect(card(phone, '第11张')).toBeVisible()
  // Each card is drawn once, and gone when it is far away.
  const drawn = await titles(phone)
  expect(new Set(drawn).size).toBe(drawn.length)
  expect(drawn).not.toContain('第1张')
})

test('a link\'s word narrows the list until it is dropped', async ({ phone }) => {
  // The word comes in through a banner whose link leads to home, the way a reader would meet it.
  await phone.next({ path: '/circle/list', reply: { code: 200, msg: '', data: { banner: [{ pic: '', link: '/pages/index/index?keyword=龙井' }] } } })
  await phone.open('/pages/index/circle')
  await phone.top.getByRole('button', { name: '横幅1' }).click()
  await phone.shows('pages/index/index')
  await expect(card(phone, '龙井山野徒步')).toBeVisible()
  await expect(card(phone, '第一次在浪上站稳')).toHaveCount(0)
  await phone.top.getByRole('button', { name: '去掉龙井' }).click()
  await expect(card(phone, '第一次在浪上站稳')).toBeVisible()

  // The app may also start with it.
  await phone.page.goto('about:blank')
  // The blank page before has ended the running app, so this one starts with the word already in
  // its address.
  await phone.open('/pages/index/index?keyword=龙井')
  await expect(phone.top.getByRole('button', { name: '去掉龙井' })).toBeVisible()
  await expect(card(phone, '第一次在浪上站稳')).toHaveCount(0)
})

test('a list that fails says so and comes with a tap; a failed refresh leaves the cards', async ({ phone }) => {
  phone.errors.length = 0
  // With no cards to show yet, the failure has to stay on the page with a button to try again. A
  // passing message alone would leave it bare.
  await phone.next({ path: cards, reply: { code: 2001, msg: '服务器忙', data: '' } })
  await phone.open(home)
  await told(phone, '服务器忙')
  await expect(phone.top.getByRole('alert').getByText('服务器忙')).toBeVisible()
  await phone.top.getByRole('button', { name: '重试' }).click()
  await expect(card(phone, '第一次在浪上站稳')).toBeVisible()

  await phone.next({ path: cards, reply: { code: 2001, msg: '又忙了', data: '' } })
  await pull(phone)
  await told(phone, '又忙了')
  await expect(card(phone, '第一次在浪上站稳')).toBeVisible()
  await pull(phone)
  // The failed opening, the retry, the failed pull and the last pull. The fourth shows that a
  // failed refresh does not block the next one.
  await expect.poll(async () => (await asked(phone)).length).toBe(4)
})

test('the filter there and back: a reset leaves the chosen tab and its list', async ({ phone }) => {
  await phone.open(home)
  await phone.top.getByRole('tab', { name: '本地' }).click()
  await expect(card(phone, '锦城湖夜跑')).toBeVisible()
  await phone.top.getByRole('button', { name: /筛选/ }).click()
  await phone.shows('pages/subPack/index/indexFilter')
  await expect(phone.top.getByText('成都市')).toBeVisible()
  await phone.top.getByRole('button', { name: '重置' }).click()
  await expect(phone.top.getByText('不限')).toBeVisible()

  // The signs &, = and ? have a meaning in an address. Unless they are encoded on the way to the
  // results, the word would arrive cut short.
  await phone.top.getByRole('searchbox').fill('夜 & 跑=?')
  await phone.top.getByRole('button', { name: '跑步' }).click()
  await phone.top.getByRole('button', { name: '活动' }).click()
  await phone.top.getByRole('button', { name: '确定' }).click()
  await phone.shows('pages/index/indexSearch')
  await expect(phone.top.getByText('暂时没有相关内容~')).toBeVisible()
  // The city is empty because the reset changed 成都市 to 不限, though the tab on home is still 本地.
  expect((await asked(phone)).at(-1)).toMatchObject({ keyword: '夜 & 跑=?', city: '', type: '8', label_id: '1', search: '1', activeTab: '0' })

  await backKey(phone)
  await expect(phone.top.getByRole('searchbox')).toHaveValue('夜 & 跑=?')
  await backKey(phone)
  await phone.shows('pages/index/index')
  await expect(phone.top.getByRole('tab', { name: '本地' })).toHaveAttribute('aria-selected', 'true')
  await expect(card(phone, '锦城湖夜跑')).toBeVisible()
})

test('results of an earlier tab come too late', async ({ phone }) => {
  // No reply is given, so the real answer comes, only 1500 ms late. The request for 圈子 is sent
  // after it and overtakes it.
  await phone.next({ path: cards, delay: 1500 })
  const answer = phone.heard(cards)
  await phone.open('/pages/index/indexSearch')
  await phone.shows('pages/index/indexSearch')
  await phone.top.getByRole('tab', { name: '圈子' }).click()
  await expect(card(phone, '环湖骑行')).toBeVisible()
  await answer
  // Checked once the late answer is there. Before that, a missing card would prove nothing.
  await expect(card(phone, '第一次在浪上站稳')).toHaveCount(0)
})

test('asks for the place once, and greets when it knows it', async ({ phone }) => {
  await phone.signIn()
  // Begins with no permission on record, which makes the app ask.
  await phone.keep({ systemPermissions: {} })
  await phone.open(home)
  const question = phone.page.getByRole('dialog', { name: '提示' })
  await question.getByRole('checkbox', { name: '不再提醒' }).click()
  await question.getByRole('button', { name: '开启' }).click()
  await expect.poll(async () => (await asked(phone)).at(-1).city).toBe('杭州市')
  await expect(question).toHaveCount(0)

  // Starts the app again after the consent: now it knows the place and greets, and the question
  // must stay away, as the last check confirms.
  await phone.page.reload()
  const greeting = phone.page.getByRole('dialog', { name: '跟附近的人打个招呼' })
  await greeting.getByText('换一换').click()
  await greeting.getByRole('checkbox').first().click()
  await greeting.getByRole('button', { name: '一键招呼' }).click()
  await told(phone, '操作成功，可前往 “消息” 查看')
  const { fields } = (await phone.requests('/live-chat/one-click-greeting'))[0]!
  expect(fields.message).toBe('看到你也在附近，打个招呼')
  expect(fields.receiver_id.length).toBeGreaterThan(1)
  await expect(question).toHaveCount(0)
})

test('who is online can be called, whatever conversation is open', async ({ phone }) => {
  await phone.signIn()
  await phone.open(home)
  const invitation = phone.top.getByLabel('在线邀请')
  // The extra fields are spread last, so a test can override any default of the invitation.
  const push = (more: object) => phone.push('1001', { type: 'SpeedDatingIm', user_id: '1012', name: '莫莉', picture: '', message: '一起聊聊', zv_money: '5', audio_money: '5', video_money: '9', ...more })
  // The push must wait until the app has reported in, or there may be nobody yet to receive it.
  await expect.poll(async () => (await phone.requests('/live-chat/bin-user')).length).toBe(1)
  await push({ audio: '1', video: '1' })
  await invitation.getByRole('button', { name: '立即视频' }).click()
  await phone.top.getByText('立即通话').click()
  // Video is offered at 9 and voice at 5. The dearer call fails for want of coins, the cheaper one
  // further down gets through.
  await told(phone, '您的余额不足，请充值！')

  // The invitation has to outlast both the failed call and the visit to the chat, since each next
  // step taps it again.
  await invitation.getByRole('button', { name: '立即私聊' }).click()
  await phone.shows('pages/subPack/chat/chat')
  await backKey(phone)
  await invitation.getByRole('button', { name: '立即语音' }).click()
  await phone.top.getByText('立即通话').click()
  await phone.shows('pages/subPack/chat/phoneCall')
  await expect(phone.top.getByText('莫莉').first()).toBeVisible()
})
