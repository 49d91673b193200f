/*
 * Follows knowledge articles and ideas through buying, listening, translating, discussing and
 * publishing, as guest, buyer, author and follower. Most of the tests share one article, backhand,
 * whose closing words tell a locked text from an unlocked one. Requests behind the page's back
 * (phone.post) prepare a state, phone.next makes answers fail or get lost, and sent then shows
 * whether something was asked for once or twice.
 */
import type { Phone } from './app'
import { expect, test } from './app'
import { backKey, button, file, fromAlbum, sent, talkTo, told } from './steps'

const page = 'pages/subPack/chat/room/activity'
/**
 * end stands in the part that has to be paid for: it must be missing before the purchase and
 * present after it.
 */
const backhand = { title: '反手总是下网？先看脚', id: '5006', end: '听声音就知道对不对' }

const answer = (phone: Phone, name: string) => phone.page.getByRole('dialog').getByRole('button', { name, exact: true }).click()
const words = (phone: Phone) => phone.top.locator('.text').first()

/**
 * Taps the payment password in on the page's keys, so '123456' makes six taps in that order.
 */
async function type(phone: Phone, digits: string) {
  for (const digit of digits)
    await phone.top.getByRole('button', { name: digit, exact: true }).click()
}

async function write(phone: Phone, text: string) {
  await phone.top.getByRole('textbox', { name: '评论' }).fill(text)
  await button(phone, '发送').click()
}

/** The addresses that have been played, also by elements that belong to no page. */
function listen(phone: Phone) {
  // The prototype is changed inside the page, so an element made by script and not attached
  // anywhere is caught too. A full page load would bring a new window without this change, so it
  // has to follow open and come before the first sound.
  return phone.page.evaluate(() => {
    // The array on window and the one that play writes to are the same, which is how heard can
    // read it later.
    const heard: string[] = Object.assign(window, { heard: [] }).heard
    const { play } = HTMLMediaElement.prototype
    // A plain function and not an arrow, because this has to be the element being played. The kept
    // original is then called on it, so the sound still starts and the caller gets its promise.
    HTMLMediaElement.prototype.play = function () {
      heard.push(new URL(this.src).pathname)
      return play.call(this)
    }
  })
}
const heard = (phone: Phone) => phone.page.evaluate(() => (window as unknown as { heard: string[] }).heard)

test('a guest finds knowledge at home, buys it after the login and has it at once, though the rest is late', async ({ phone }) => {
  // Triples the time limit of the test.
  test.slow()
  await phone.open()
  // Cards far below are not drawn yet: whoever scrolls on past a drawn one would not find it again.
  const found = phone.top.getByText(backhand.title)
  await phone.top.getByRole('article').first().waitFor()
  // The wheel turns whatever lies under the pointer, so the pointer has to be over the list first.
  await phone.page.mouse.move(200, 400)
  // Scrolls in small steps with a pause for drawing. Nothing but the card coming into view, or the
  // time limit, ends the loop.
  while (!await found.isVisible()) {
    await phone.page.mouse.wheel(0, 400)
    await phone.page.waitForTimeout(300)
  }
  await found.click()
  await phone.shows(page)
  await expect(words(phone)).toContainText('很多人练了一年手腕')
  await expect(words(phone)).not.toContainText(backhand.end)
  await expect(button(phone, '有声阅读')).toHaveCount(0)
  await button(phone, '支付￥9.90，立即解锁该内容').click()
  await told(phone, '您需要登录后才能操作')

  await phone.signIn()
  await phone.open(`/${page}?id=${backhand.id}&code=4`)
  await button(phone, '支付￥9.90，立即解锁该内容').click()
  await phone.shows('pages/subPack/order/payOrder')
  await phone.top.getByRole('radio', { name: /余额支付/ }).click()
  // Queued just before paying, so the failures hit the loading that follows the purchase. The page
  // then has to count as unlocked, with 立即私聊, although its text is still the old one.
  await phone.next({ path: '/knowledge/details', status: 500, times: 2 })
  await button(phone, '确认支付').click()
  await type(phone, '123456')
  await phone.shows(page)
  await expect(button(phone, '立即私聊')).toBeVisible()
  // Two failures are queued, so one retry may not be enough. The button is tapped while it is
  // offered, and the text gets two seconds to arrive in each round.
  await expect(async () => {
    if (await button(phone, '内容没有更新，点击重试').isVisible())
      await button(phone, '内容没有更新，点击重试').click()
    await expect(words(phone)).toContainText(backhand.end, { timeout: 2000 })
  }).toPass()
  expect(await sent(phone, '/pay/payment')).toMatchObject([{ WIDtotal_amount: '9.90', s_id: backhand.id, purpose: '11' }])
  phone.errors.length = 0
})

test('a text is heard, whole or in paragraphs, one voice at a time; it is translated, discussed and left in silence', async ({ phone }) => {
  test.slow()
  await phone.signIn('13800000003')
  await phone.open(`/${page}?id=${backhand.id}&code=4`)
  await listen(phone)
  await button(phone, '朗读这一段').first().click()
  await button(phone, '暂停朗读').click()
  await expect(button(phone, '暂停朗读')).toHaveCount(0)
  // The second hearing has to use the voice already made: after play, pause and play, a single
  // request for it has gone out.
  await button(phone, '朗读这一段').first().click()
  await expect(button(phone, '暂停朗读')).toHaveCount(1)
  expect(await sent(phone, '/bai-ai/bai-ai-voice')).toHaveLength(1)

  await button(phone, '有声阅读').click()
  await phone.page.getByText('女声').click()
  await told(phone, '正在生成音频,请耐心等待')
  await button(phone, '播放').click()
  await expect(button(phone, '暂停')).toBeVisible()
  // Starting the whole text must silence the paragraph, which shows in its pause button being
  // gone.
  await expect(button(phone, '暂停朗读')).toHaveCount(0)
  expect((await heard(phone)).at(-1)).toContain('-high.wav')
  // The voice is not ready at once, so the page asks for the result again until it is there, here
  // three times.
  expect(await phone.requests('/bai-ai/response-voice')).toHaveLength(3)

  await button(phone, '翻译').click()
  await phone.page.getByText('中文转英语').click()
  await expect(phone.top).toContainText('the racket comes last')

  const comments = Number(await button(phone, /^评论/).textContent())
  await button(phone, /^评论/).click()
  // One refusal is queued. The text is not written again before the second tap, so it must have
  // stayed in the box.
  await phone.next({ path: '/circle/idea-comments', reply: { code: 2001, msg: '稍后再试', data: '' } })
  await write(phone, '学到了')
  await told(phone, '稍后再试')
  await button(phone, '发送').click()
  await expect(phone.top.locator('.thread')).toContainText('学到了')
  // The count has to follow without a reload: 3 would become 4 here, and 3 again after the
  // deletion.
  await expect(button(phone, /^评论/)).toHaveText(String(comments + 1))
  await phone.top.locator('.thread').getByRole('button', { name: '删除' }).first().click()
  await answer(phone, '确定')
  await expect(button(phone, /^评论/)).toHaveText(String(comments))

  await phone.top.getByRole('button', { name: /周三羽毛球夜场/ }).click()
  await phone.shows('pages/subPack/chat/chat')
  await backKey(phone)
  // Before leaving, the button read 暂停; 播放 after the return means that the voice was stopped on
  // the way out.
  await expect(button(phone, '播放')).toBeVisible()
})

test('knowledge opens from a circle, its room and one\'s own list; whoever asks its author comes back to the room', async ({ phone }) => {
  test.slow()
  await phone.signIn()
  await phone.post('/knowledge/buy', { id: backhand.id, money: '99' })
  await phone.open('/pages/subPack/chat/room/set-up?id=201')
  await phone.top.getByRole('tab', { name: '知识' }).click()
  await phone.top.getByText('双打入门一').click()
  await phone.shows(page)
  // The next issue takes its place.
  await button(phone, '下一期').click()
  await expect(phone.top).toContainText('双打入门二')
  // One step back reaches the circle. Had the second issue been opened on top of the first, this
  // would lead to 双打入门一.
  await backKey(phone)
  await phone.shows('pages/subPack/chat/room/set-up')

  const { message_id } = await phone.get('/knowledge/details', { id: backhand.id })
  await phone.post('/live-chat/send-card-information', { room_id: '201', message_id })
  await talkTo(phone, '周三羽毛球夜场')
  await phone.top.getByText(backhand.title).last().click()
  await phone.shows(page)
  await button(phone, '立即私聊').click()
  await phone.shows('pages/subPack/chat/chat')
  await expect(phone.top).toContainText(backhand.title)
  // The first step back leads from the author's chat to the article, the second to the room, where
  // the message must go to the room and not to the author.
  await backKey(phone)
  await phone.shows(page)
  await backKey(phone)
  await phone.top.getByRole('textbox', { name: '消息' }).fill('读完了')
  await button(phone, '发送').click()
  await expect.poll(() => sent(phone, '/live-chat/room-chat')).toMatchObject([{ message: '读完了' }])

  const chen = await phone.second('13800000003')
  await chen.open('/pages/subPack/user/release/index')
  await button(chen, backhand.title).click()
  await chen.shows(page)
  await expect(button(chen, '编辑')).toBeVisible()
})

test('who follows the circle sees what it keeps for its followers, also when they have joined in its room', async ({ phone }) => {
  await phone.signIn()
  const { list } = await phone.get('/circle/circle-card-mode', { page: '1', num: '10', city: '', keyword: '野餐垫', label_id: '', type: '', search: '1', activeTab: '1' })
  await phone.open(`/${page}?id=${list[0].id}&code=4`)
  await expect(phone.top.getByText('该内容仅关注圈子后可见')).toBeVisible()
  // inert also shuts out focus and taps, so the hidden part is not merely covered.
  await expect(phone.top.locator('.all')).toHaveAttribute('inert')
  // The circle is followed without the page's knowledge. Opening another page and coming back has
  // to make it load its text again.
  await phone.post('/circle/follow-circle', { id: '212' })
  await phone.open('/pages/util/setUp')
  await backKey(phone)
  await expect(words(phone)).toContainText('最重的那个朋友')
})

test('an idea is discussed, proposed with a picture, and changed by its number', async ({ phone }) => {
  const idea = 'pages/subPack/chat/idea/comment'
  const form = '/pages/subPack/chat/idea/release?room_id=201'
  await phone.signIn()
  await phone.open(`/${idea}?id=1`)
  await write(phone, '算我一个')
  await phone.top.locator('.thread').getByRole('button', { name: '回复' }).click()
  await write(phone, '再带一个')
  await phone.top.locator('.replies').getByRole('button', { name: '回复' }).click()
  await write(phone, '三个')
  await expect(phone.top.locator('.replies')).toContainText('三个')
  // The first request answers the comment, the second answers that reply. Both carry the same id,
  // so a reply to a reply stays in the thread of the comment.
  const [comment, answered] = await sent(phone, '/circle/idea-comments-reply')
  expect(answered.id).toBe(comment.id)

  await phone.open(form)
  await button(phone, '发布').click()
  await told(phone, '请输入标题')
  await phone.top.getByRole('textbox', { name: '标题' }).fill('周日江边放风筝')
  await phone.top.getByRole('textbox', { name: '人数' }).fill('8')
  await button(phone, '发布').click()
  await told(phone, '请上传封面图')
  await button(phone, '添加图片').click()
  await fromAlbum(phone, file())
  await button(phone, '发布').click()
  await told(phone, '请选择地址')
  await button(phone, '地址').click()
  const picker = phone.page.getByRole('dialog', { name: '选择位置' })
  await picker.locator('.place').first().click()
  await picker.getByRole('button', { name: '确定' }).click()

  // One of the same name stands already; the next has gone, but not its card.
  const proposed = { room_id: '201', title: '周日江边放风筝', cover: 'a.png', number: '6', address: '断桥' }
  // The two posts become ideas 2 and 3, and 3 is deleted with code 3. The form's own idea
  // therefore gets number 4, while 2 looks just like it.
  await phone.post('/circle/idea', { ...proposed, code: '1' })
  await phone.post('/circle/idea', { ...proposed, code: '1' })
  await phone.post('/circle/idea', { room_id: '201', id: '3', code: '3' })
  // Nobody hears that it is out: what is written after that changes it, also on a phone whose clock is fast.
  await phone.page.evaluate(() => {
    // The original is kept first, since the new function would otherwise call itself. The clock
    // then runs four minutes ahead.
    const { now } = Date
    Date.now = () => now() + 240_000
  })
  await phone.next({ path: '/circle/idea', drop: true, done: true })
  // The look into the room's record fails too, so the page cannot find out at once whether its
  // idea exists and can say no more than 可能已经发布.
  await phone.next({ path: '/live-chat/chat-record', drop: true })
  await button(phone, '发布').click()
  await told(phone, '可能已经发布')
  await phone.top.getByRole('textbox', { name: '人数' }).fill('12')
  await button(phone, '发布').click()
  await told(phone, '修改成功')
  const { sql } = await phone.get('/live-chat/chat-record', { id: '201', code: 'room', page: '1', num: '20', summary_id: '' })
  // Two cards come from the posts and one from the form; the change adds none. Idea 2 keeps its 6,
  // and 4 gets the 12.
  expect(sql.filter(({ content }: { content: string }) => content.includes(proposed.title))).toHaveLength(3)
  const numbers = ['2', '4'].map(async id => (await phone.get('/circle/idea-details', { id })).details.number)
  expect(await Promise.all(numbers)).toEqual(['6', '12'])
  phone.errors.length = 0

  // Its author changes one that stands.
  const jia = await phone.second('13800000008')
  await jia.open(`${form}&id=1`)
  // The address in the request was not entered here: it comes from the loaded idea and must
  // survive the change.
  await jia.top.getByRole('textbox', { name: '人数' }).fill('20')
  await button(jia, '发布').click()
  await told(jia, '修改成功')
  expect(await sent(jia, '/circle/idea')).toContainEqual(expect.objectContaining({ id: '1', code: '2', number: '20', address: '滨江体育馆' }))
})

test.describe('on an iPhone', () => {
  test.use({ os: 'ios' })

  test('coins unlock knowledge once, also when the answer is lost', async ({ phone }) => {
    await phone.signIn()
    await phone.open(`/${page}?id=${backhand.id}&code=4`)
    await phone.next({ path: '/knowledge/buy', drop: true, done: true })
    await button(phone, '支付99金币，立即解锁该内容').click()
    await answer(phone, '确定')
    await expect(words(phone)).toContainText(backhand.end)
    // toEqual on the list rules out a second purchase request, and the balances below show what
    // was really booked.
    expect(await sent(phone, '/knowledge/buy')).toEqual([{ id: backhand.id, money: '99' }])
    expect(await phone.get('/home/user-balance', {})).toMatchObject({ currency: '236.50', kv_currency: '389' })
    phone.errors.length = 0
  })
})
