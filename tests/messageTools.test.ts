/*
 * Drives a circle's chat and two-person talks through the interface, mostly as one signed-in
 * person, with a second phone where somebody else has to write or watch. The small helpers chain
 * up: a chat is opened, words are said and awaited, a bubble is held until its menu stands, and an
 * entry is chosen from it. Each of them waits for what the next one needs, so their order matters.
 * Results are read from the page, from the requests the app has sent, or from the other phone.
 * Some tests post straight to the server to bring about what the interface would not do at that
 * moment.
 */
import type { Phone } from './app'
import { expect, test } from './app'
import { backKey, button, talkTo, told } from './steps'

/**
 * Read as markup, this would make an image whose error handler sets window.hit; the first test
 * looks for that trace. The entities would turn into angle brackets, so an exact comparison also
 * notices a text that was decoded once too often.
 */
const hostile = '<img src=x onerror="window.hit=1"> &lt;b&gt; 你好'

/**
 * The text may be any part of a bubble, and rows stand newest first, so of several matches this
 * takes the latest.
 */
const bubble = (phone: Phone, text: string) => phone.top.locator('.bubble').filter({ hasText: text }).first()
const choose = (phone: Phone, name: string) => phone.top.getByRole('menuitem', { name, exact: true }).click()
/**
 * Looks in the whole page and not just its top view, but only inside a visible dialog, so a button
 * of the same name behind it is not tapped.
 */
const answer = (phone: Phone, name: string) => phone.page.getByRole('dialog').filter({ visible: true }).getByRole('button', { name, exact: true }).click()

async function talkIn(phone: Phone, name: string) {
  await phone.keep({ RoomLeftSlideGuidance: '1' })
  await talkTo(phone, name)
}

/** 小林 among others, who has seen what was for him: the badge would lie over his newest words. */
async function start(phone: Phone) {
  await phone.signIn()
  await talkIn(phone, '周三羽毛球夜场')
  await phone.top.getByRole('button', { name: /有人@我/ }).click()
}

const field = (phone: Phone) => phone.top.getByRole('textbox', { name: '消息' })

/**
 * Returns once the words stand in the chat, so a caller may hold that bubble next. An older bubble
 * containing the same words would satisfy the wait at once, hence different words for each
 * message.
 */
async function say(phone: Phone, words: string) {
  await field(phone).fill(words)
  await button(phone, '发送').click()
  await expect(bubble(phone, words)).toBeVisible()
}

async function hold(phone: Phone, text: string) {
  // The delay keeps the button down for 600 ms, which makes it a long press. The position is near
  // the bubble's upper left corner instead of its middle, where a link or other content might lie.
  await bubble(phone, text).click({ delay: 600, position: { x: 20, y: 12 } })
  // The whole menu has to be inside the screen, not just a part of it, before an entry is chosen.
  await expect(phone.top.getByRole('menu')).toBeInViewport({ ratio: 1 })
}

test('a message is quoted, taken back, translated, read aloud and pinned', async ({ phone }) => {
  test.slow()
  const jie = await phone.second()
  await Promise.all([start(phone), talkIn(jie, '周三羽毛球夜场')])

  await say(jie, hostile)
  await hold(phone, '你好')
  await choose(phone, '引用')
  await say(phone, '早')
  // The quote carries the writer's name and the raw text, and must read the same for the one who
  // quotes and the one who is quoted.
  await expect(phone.top.locator('.quote').last()).toContainText(`阿杰：${hostile}`)
  await expect(jie.top.locator('.quote').last()).toContainText(`阿杰：${hostile}`)
  expect(await phone.page.evaluate('window.hit')).toBeUndefined()

  await hold(phone, '早')
  await choose(phone, '消息撤回')
  await expect(phone.top.getByText('你撤回了一条消息')).toBeVisible()
  // One withdrawal has two wordings: the writer is addressed directly, the other phone reads the
  // writer's name.
  await expect(jie.top.getByText('小林 撤回了一条消息')).toBeVisible()

  await hold(phone, '今晚谁带球')
  await choose(phone, '翻译')
  await button(phone, '确定').click()
  await expect(phone.top.getByText('Who brings the ball tonight?')).toBeVisible()
  await button(phone, '关闭').click()

  await hold(phone, '今晚谁带球')
  await choose(phone, '有声阅读')
  await button(phone, '女声').click()
  await button(phone, '播放').click()
  await expect(button(phone, '停止')).toBeVisible()
  // Comparing the full list also proves that one tap on play sends one request. The text sent is
  // the entire message with its question mark, though the bubble was found by a part of it.
  expect((await phone.requests('/bai-ai/bai-ai-voice')).map(({ fields }) => fields)).toEqual([{ code: '1', voice: '111', txt: '今晚谁带球？' }])
  await backKey(phone)

  await hold(phone, '今晚谁带球')
  await choose(phone, '置顶消息')
  await told(phone, '消息已置顶')
  // It stands where the notice is until that has been read.
  await jie.top.getByText('本周三改到 3 号场').click()
  // Reading the notice has led away from the chat, and the pinned message is expected back there.
  await backKey(jie)
  await expect(jie.top.getByText('置顶消息')).toBeVisible()
})

test('own messages go on to another circle, in order and with where they come from', async ({ phone }) => {
  await start(phone)
  await say(phone, '第一句 https://a.example')
  await say(phone, '第二句')
  await hold(phone, '第二句')
  await choose(phone, '分享到圈子')
  // While messages are being picked, a tap on a link picks its message. The held message counts as
  // one and this makes two, as the number on the share button shows below.
  await phone.top.getByText('https://a.example').click()
  // A picture from somebody else is refused, and the count stays at two.
  await button(phone, '查看图片').last().click()
  await told(phone, '不能分享其他人发送的消息')
  await button(phone, '分享(2)').click()
  // Confirming before a circle is chosen has to be answered with a hint; the dialog stays open for
  // the choice that follows.
  await button(phone, '确定').click()
  await told(phone, '请先选择您要分享的圈子！')
  await phone.top.getByRole('radio', { name: '西湖晨跑团' }).click()
  await phone.top.getByRole('textbox', { name: '附言' }).fill('给跑友看看')
  await button(phone, '确定').click()
  await told(phone, '分享成功！')

  await backKey(phone)
  await phone.top.getByRole('listitem').filter({ hasText: '西湖晨跑团' }).click()
  // Newest first, as the rows stand.
  await expect(phone.top.locator('.bubble').filter({ hasText: '给跑友看看' })).toContainText(['第二句', '第一句'])
  await phone.top.getByRole('button', { name: '分享于 周三羽毛球夜场 圈子' }).last().click()
  await expect(phone.top.getByRole('heading')).toContainText('周三羽毛球夜场')
})

test('a history shows its people and opens what one has published', async ({ phone }) => {
  await phone.signIn('13800000003')
  await talkIn(phone, '周三羽毛球夜场')
  // Only a finger on a person means that person.
  const { x, y, width } = (await bubble(phone, '今晚谁带球').boundingBox())!
  // 40 pixels right of the bubble is still in its row but on nobody. A press as long as the one
  // below must leave the field empty there.
  await phone.page.mouse.move(x + width + 40, y + 10)
  await phone.page.mouse.down()
  await phone.page.waitForTimeout(600)
  await phone.page.mouse.up()
  await expect(field(phone)).toHaveText('')
  await button(phone, '佳佳').first().click({ delay: 600 })
  await expect(field(phone)).toHaveText('@佳佳 ')

  await phone.open('/pages/subPack/chat/history?id=201&type=room&label_id=4')
  await button(phone, '编辑').first().click()
  await expect(phone.top.getByRole('dialog', { name: '编辑' })).toContainText('￥9.9')
  await phone.open('/pages/subPack/chat/history?id=302&type=group')
  await phone.top.getByRole('button', { name: '雷子', exact: true }).first().click()
  await phone.shows('pages/subPack/chat/chat')
  await expect(phone.top.getByRole('heading', { level: 1 })).toHaveText('雷子')
})

test('says so when what was picked can no longer be shared', async ({ phone }) => {
  await start(phone)
  await say(phone, '马上撤回')
  await hold(phone, '马上撤回')
  await choose(phone, '分享到圈子')
  await button(phone, '分享(1)').click()
  await phone.top.getByRole('radio', { name: '西湖晨跑团' }).click()
  // On another phone of the same person.
  const { sql } = await phone.get('/live-chat/chat-record', { id: '201', code: 'room', page: '1', num: '1' })
  await phone.post('/live-chat/withdraw', { id: sql[0].id, sid: '201', code: 'room' })
  // Waits until this phone knows of the withdrawal; confirming earlier could still share the
  // message.
  await expect(phone.top.getByText('你撤回了一条消息')).toBeVisible()
  await button(phone, '确定').click()
  await told(phone, '所选消息已无法分享')
  await say(phone, '还能继续聊')
})

test('a circle is joined from inside its chat', async ({ phone }) => {
  await start(phone)
  // Posts a card for another circle into chat 201 and opens it from there. The phone must be
  // showing that chat on each call, so every visit but the last ends by going back.
  const openCircle = async (id: string, name: string) => {
    await phone.post('/live-chat/room-chat', { receiver_id: '201', message: `来看看${name}`, status: '14', bz: JSON.stringify({ id, title: name }) })
    await bubble(phone, `来看看${name}`).click()
    await expect(phone.top.getByRole('heading').first()).toContainText(name)
  }

  // Free at once: whoever looks around is asked when a card is tapped.
  await openCircle('204', '环湖骑行')
  await bubble(phone, '爬坡时别看码表').getByText('爬坡时别看码表').click()
  await button(phone, '关注').click()
  await told(phone, '申请成功！')
  await expect(phone.top.getByText('小林 关注了圈子')).toBeVisible()
  await backKey(phone)

  // The owner decides.
  await openCircle('206', '滨江篮球局')
  await button(phone, '关注').click()
  await expect(phone.page.getByText('您已申请关注该圈子，请耐心等待圈主同意！')).toBeVisible()
  await phone.page.getByText('返回', { exact: true }).last().click()
  await expect(phone.top.getByRole('heading').first()).toContainText('周三羽毛球夜场')

  // By the month, at the circle's price.
  await openCircle('205', '下班瑜伽一小时')
  await phone.top.getByRole('radio', { name: /6个月/ }).click()
  await button(phone, '支付240金币').click()
  await answer(phone, '立即支付')
  await told(phone, '支付成功！')
  await expect(phone.top.getByText('小林 关注了圈子')).toBeVisible()
})

test('a file that could run something is saved, others open', async ({ phone }) => {
  await phone.signIn()
  const jie = await phone.second()
  await talkIn(phone, '阿杰')
  const script = '<svg xmlns="http://www.w3.org/2000/svg"><script>localStorage.clear()</script></svg>'
  // The body is the same three times; only name and type differ. SVG and HTML have to be
  // downloaded, plain text may open in a window.
  for (const [name, contentType, event] of [['图.svg', 'image/svg+xml', 'download'], ['页.html', 'text/html', 'download'], ['话.txt', 'text/plain', 'popup']] as const) {
    await phone.page.route(`**/api/files/${encodeURIComponent(name)}*`, route => route.fulfill({ contentType, body: script }))
    await jie.post('/live-chat/casual-chat', { receiver_id: '1001', message: `file(files/${name})[下载文件]file_name[${name}]` })
    // Both waits begin before the tap, since an event that fired earlier would be missed. The
    // first to come decides, and race also takes the later rejection of the one that never came.
    const outcome = Promise.race((['download', 'popup'] as const).map(async (event) => {
      await phone.page.waitForEvent(event as 'popup')
      return event
    }))
    const file = phone.top.locator('.bubble').getByText(name)
    await file.waitFor()
    await phone.rests()
    await file.click()
    // The name stands on both sides only so that a failure tells which file it was.
    expect([name, await outcome]).toEqual([name, event])
  }
})

test('a long text waits for a tap, and a copy of one\'s own card leads to nobody', async ({ phone }) => {
  await phone.signIn()
  const jie = await phone.second()
  // 6000 characters and one closing mark, which can be seen only if the text is shown to its end.
  await jie.post('/live-chat/casual-chat', { receiver_id: '1001', message: `${'很长'.repeat(3000)}完` })
  await talkIn(phone, '阿杰')
  const text = phone.top.locator('.bubble').filter({ hasText: '很长' })
  await expect(text).not.toContainText('完')
  await button(phone, '查看全文').click()
  await expect(text).toContainText('完')

  const card = { id: '1', label_id: '8', user_id: '1001', isType: 'loveSystem' }
  // The card comes from 1002 but names 1001, the reader, as its person.
  await phone.push('1001', { type: 'friend', send_id: '1002', name: '阿杰', picture: '', message: '[卡片]', message_id: '99999', status: '22', bz: JSON.stringify(card), SignUrl: '', send_time: Math.floor(Date.now() / 1000), send_time_group: '' })
  // Has to come first: a count of zero would also hold before the card is drawn.
  await expect(button(phone, '发送微信号')).toBeVisible()
  await expect(button(phone, '联系Ta')).toHaveCount(0)
})
