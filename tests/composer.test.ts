/*
 * The field for messages is tried in its different states: with the keyboard, the emoji panel or
 * the speech key, with drafts, mentions, pictures and recordings. Each test starts signed in on
 * the list of conversations, goes into one by `enter`, acts on the field and then compares what
 * `sent` reports with what was put in. The screen alone would not do, because emoji and mentions
 * look different there from what goes to the server. Where two conversations are open, `phone.top`
 * means the upper one, so the order of entering and going back matters.
 */
import type { Phone } from './app'
import { expect, test } from './app'
import { button, file, fromAlbum, sent, told } from './steps'

// Its rounded foot is part of what the keyboard and the panels share.
test.use({ os: 'ios' })

/**
 * More than plain text: emoji lie in it as pictures, so a check of its text passes over them and
 * they are found by their alternative text.
 */
const field = (phone: Phone) => phone.top.getByRole('textbox', { name: '消息' })
const talk = (phone: Phone) => phone.top.getByLabel('聊天记录')

/**
 * Needs the list on top. Waiting for the heading makes sure that the right conversation is open
 * before anything is typed.
 */
async function enter(phone: Phone, name: string) {
  await phone.top.getByRole('listitem').filter({ hasText: name }).first().click()
  await phone.shows('pages/subPack/chat/chat')
  await expect(phone.top.getByRole('heading', { name })).toBeVisible()
}

test.beforeEach(async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/chat/index')
})

test('writes text and emoji while the keyboard and the panel change places', async ({ phone }) => {
  await enter(phone, '阿杰')
  // The height that the simulated keyboard takes from the screen.
  await phone.page.evaluate(() => window.phone.keyboard = 300)
  // Measures only after all movement has ended. A cancelled animation rejects its promise, hence
  // `allSettled`; rounding takes away fractions of a pixel.
  const top = () => phone.top.locator('.composer').evaluate(async (composer) => {
    await Promise.allSettled(composer.getAnimations({ subtree: true }).map(({ finished }) => finished))
    return Math.round(composer.getBoundingClientRect().top)
  })
  await field(phone).click()
  await field(phone).pressSequentially('八点见')
  const withKeyboard = await top()
  await button(phone, '表情').click()
  await button(phone, '呲牙').click()
  await button(phone, '玫瑰').click()
  // The panel takes exactly the room that the keyboard had, so the line being written does not
  // jump.
  expect(await top()).toBe(withKeyboard)

  // One key takes back one emoji; the next ones go where the caret was left.
  await button(phone, '删除').click()
  await field(phone).click()
  await expect(button(phone, '表情')).toBeVisible()
  expect(await top()).toBe(withKeyboard)
  // One step to the left passes the whole emoji, so the next character lands between the text and
  // 呲牙.
  await field(phone).press('ArrowLeft')
  await field(phone).pressSequentially('啦')

  // Out and in again: the draft is there as it was.
  await button(phone, '返回').click()
  await expect(phone.top.getByRole('listitem').filter({ hasText: '阿杰' })).toContainText('[草稿]八点见啦')
  await enter(phone, '阿杰')
  await expect(field(phone).getByAltText('[呲牙]')).toBeVisible()
  await button(phone, '发送').click()
  await expect(field(phone)).toHaveText('')
  await expect(field(phone)).toBeFocused()
  // A keyboard may put in several lines at once.
  await phone.page.keyboard.insertText('a&b=c\n\n晚点见\n好')
  await button(phone, '发送').click()
  await expect(talk(phone)).toContainText('a&b=c')
  // An emoji travels as face[呲牙], the deleted rose is gone, and the line breaks arrive untouched,
  // the empty line included.
  expect((await sent(phone, '/live-chat/casual-chat')).map(({ message }) => message)).toEqual(['八点见啦face[呲牙]', 'a&b=c\n\n晚点见\n好'])
})

test('mentions people as one thing, and only those who stand in the text', async ({ phone }) => {
  await enter(phone, '周末骑行小队')
  // Typing @ opens the choice of members.
  await field(phone).pressSequentially('集合@')
  await phone.page.getByPlaceholder('请输入昵称搜索').fill('阿')
  const jie = phone.page.getByRole('dialog').getByRole('button', { name: '阿杰' })
  await jie.click()
  // Two keys clear the name, the @ and the space behind them: the space is one, the whole mention
  // the other.
  await field(phone).press('Backspace')
  await field(phone).press('Backspace')
  await expect(field(phone)).toHaveText('集合')
  await field(phone).pressSequentially('@')
  await jie.click()
  await phone.page.keyboard.insertText('和')
  await phone.page.keyboard.press('Enter')
  await phone.page.keyboard.insertText('@雷子')
  await button(phone, '发送').click()
  // 阿杰 was chosen twice and deleted once, so the id may appear only once. 雷子 was never picked from
  // the list, and counts because the name stands in the text.
  await expect.poll(() => sent(phone, '/live-chat/group-chat')).toMatchObject([{ message: '集合 unite(1002_阿杰) 和\n unite(1005_雷子)', unite_id: ['1002', '1005'], unite_type: '@' }])

  // Taken back, it can be written anew, with its lines and the people whom it mentions.
  await talk(phone).getByText('集合').filter({ hasText: '@雷子' }).click({ delay: 700, position: { x: 20, y: 20 } })
  await phone.page.getByText('消息撤回').click()
  await button(phone, '语音').click()
  await button(phone, '键盘').click()
  await expect(field(phone)).toBeFocused()
  // Goes back to speech on purpose: editing anew has to bring back the field and put the caret
  // into it.
  await button(phone, '语音').click()
  await button(phone, '重新编辑').click()
  await expect(field(phone)).toBeFocused()
  // White space is folded in this comparison, so it cannot tell a line break from a space. The
  // message sent below proves the break.
  await expect(field(phone)).toHaveText('集合@阿杰 和 @雷子')
  await button(phone, '发送').click()
  // Both messages have to be equal down to the ids, so the mentions came back as mentions and not
  // as mere text.
  await expect.poll(async () => (await sent(phone, '/live-chat/group-chat')).map(({ message }) => message)).toEqual(Array.from({ length: 2 }).fill('集合 unite(1002_阿杰) 和\n unite(1005_雷子)'))
})

test('keeps each conversation to itself when one lies above the other', async ({ phone }) => {
  await enter(phone, '阿杰')
  await field(phone).pressSequentially('给阿杰的')
  // Opens the circle above the conversation with 阿杰, which stays alive underneath with its unsent
  // text.
  await phone.page.evaluate(() => window.phone.notification({ type: 'room', room_id: '201', name: '周三羽毛球夜场' }))
  await expect(phone.top.getByRole('heading', { name: '周三羽毛球夜场' })).toBeVisible()
  await field(phone).pressSequentially('给圈子的')
  await button(phone, '返回').click()
  await expect(phone.top.getByRole('heading', { name: '阿杰' })).toBeVisible()
  await expect(field(phone)).toHaveText('给阿杰的')

  const jie = await phone.second()
  await jie.post('/live-chat/casual-chat', { receiver_id: '1001', message: '还在吗' })
  // The lower conversation still has to receive messages after it was covered.
  await expect(talk(phone)).toContainText('还在吗')
  await button(phone, '发送').click()
  // The receiver shows that the text went to the person on the screen and not to the circle
  // visited in between.
  await expect.poll(async () => (await sent(phone, '/live-chat/casual-chat')).at(-1)).toMatchObject({ receiver_id: '1002', message: '给阿杰的' })
  await button(phone, '返回').click()
  await expect(phone.top.getByRole('listitem').filter({ hasText: '周三羽毛球夜场' })).toContainText('[草稿]给圈子的')
  // What was sent is no draft any more, while the circle keeps its own.
  await expect(phone.top.getByRole('listitem').filter({ hasText: '阿杰' })).not.toContainText('草稿')
})

test('a price for talking is one person\'s own, and keeps the text in the field', async ({ phone }) => {
  // Queued before the conversation is entered, so that this person's price is the one that asks
  // for a gift.
  await phone.next({ path: '/live-chat/get-chat-money', reply: { code: 200, msg: '', data: { chat_money_gift_id: '5', chat_money_gift_title: '玫瑰' } } })
  await enter(phone, '阿杰')
  await field(phone).pressSequentially('你好')
  await button(phone, '发送').click()
  await phone.page.getByRole('dialog').filter({ hasText: '您需送TA一个玫瑰' }).getByText('取消').click()
  await expect(field(phone)).toHaveText('你好')
  // Before somebody speaks, not after.
  await button(phone, '语音').click()
  // A tap is enough to be asked for the gift: the price comes up before anything is recorded.
  await button(phone, '按住说话').click()
  await phone.page.getByRole('dialog').filter({ hasText: '您需送TA一个玫瑰' }).getByText('取消').click()
  await button(phone, '键盘').click()
  await button(phone, '返回').click()
  await phone.next({ path: '/live-chat/get-chat-money', reply: { code: 2001, msg: '', data: '' } })
  await enter(phone, '陈教练')
  await field(phone).pressSequentially('教练好')
  await button(phone, '发送').click()
  // The only message of the whole test: both refusals above sent nothing, and the price did not
  // follow into the next conversation.
  await expect.poll(() => sent(phone, '/live-chat/casual-chat')).toMatchObject([{ message: '教练好' }])
})

test('a group offers its lead to whoever opens it', async ({ phone }) => {
  const data = { sql: [], administrators: [], bullet_frame_notice: '2', bullet_frame_notice_txt: '周日的骑行还缺一位领队' }
  // The answer comes 800 ms late, so the offer has to come up by itself over a conversation that
  // may already be open.
  await phone.next({ path: '/live-chat/group-members', delay: 800, reply: { code: 200, msg: '', data } })
  await phone.top.getByRole('listitem').filter({ hasText: '周末骑行小队' }).click()
  await phone.shows('pages/subPack/util/modal')
  await expect(phone.top).toContainText('周日的骑行还缺一位领队')
  await button(phone, '放弃').click()
  // Turning the offer down is reported too, with the id of the group, and just once.
  await expect.poll(() => sent(phone, '/live-chat/group-notification-confirmation')).toEqual([{ code: '2', sid: '301' }])
})

test('sends pictures in the order chosen; of a failed message only what is missing goes up again', async ({ phone }) => {
  await enter(phone, '阿杰')
  const uploads = () => sent(phone, '/chat/chat-upload-img').then(all => all.map(({ file_name }) => file_name))
  // Fails one of the three uploads; the others get through.
  await phone.next({ path: '/chat/chat-upload-img', reply: { code: 2001, msg: '服务器忙', data: '' } })
  await button(phone, '图片').click()
  await fromAlbum(phone, file('a.png'), file('b.png'), file('c.png'))
  await told(phone, '服务器忙')
  // As long as one picture is missing, no message leaves at all.
  expect(await sent(phone, '/live-chat/casual-chat')).toEqual([])
  await phone.top.getByRole('button', { name: /失败|重/ }).click()
  await phone.page.getByRole('button', { name: '确认' }).click()
  await expect.poll(() => sent(phone, '/live-chat/casual-chat')).toMatchObject([{ status: '15', message: '[图片]' }])
  // Three uploads and one more: 3 + 1 = 4. Sending all of them again would make 6.
  expect(await uploads()).toHaveLength(4)
  const [{ bz }] = await sent(phone, '/live-chat/casual-chat') as [{ bz: string }]
  expect(JSON.parse(bz!).url).toHaveLength(3)
})

test('a circle gets the pictures that arrived, with a few words', async ({ phone }) => {
  await enter(phone, '周三羽毛球夜场')
  await phone.next({ path: '/chat/chat-upload-img', reply: { code: 2001, msg: '', data: '' } })
  // This hint may or may not show up. It gets three seconds, and its absence is no failure.
  await phone.page.getByText('左滑查看更多').click({ timeout: 3000 }).catch(() => {})
  await button(phone, '图片').click()
  await button(phone, '相册').click()
  await fromAlbum(phone, file('a.png'), file('b.png'), file('c.png'))
  await told(phone, '发送失败')
  await phone.shows('pages/subPack/chat/setChat/sendMediaRemarks')
  await phone.top.getByRole('textbox').fill('今晚的场地')
  await button(phone, '确认发送').click()
  await expect.poll(() => sent(phone, '/live-chat/room-chat')).toHaveLength(1)
  const [{ bz }] = await sent(phone, '/live-chat/room-chat') as [{ bz: string }]
  // Unlike in a talk between two, the message goes out without the failed picture: 3 - 1 = 2
  // addresses. `bz` is JSON inside a string and has to be parsed first.
  expect(JSON.parse(bz!)).toMatchObject({ remark: '今晚的场地', url: [expect.any(String), expect.any(String)] })
})

test('speaks: holds to talk, lets go above to cancel, and hears of failures', async ({ phone }) => {
  await phone.page.evaluate(() => window.phone.permissions.microphone = 'granted')
  await phone.page.evaluate(() => window.phone.background())
  await phone.page.evaluate(() => window.phone.foreground())
  await enter(phone, '阿杰')
  await button(phone, '语音').click()
  // Measured once, because the mouse works with coordinates. The key has to stay in its place for
  // all the recordings below.
  const key = (await phone.top.getByText('按住说话').boundingBox())!
  const durations = async () => (await sent(phone, '/live-chat/casual-chat')).map(({ bz }) => JSON.parse(bz).duration)

  // The test makes the time: a busy machine would hold for longer.
  const { clock, mouse } = phone.page
  await clock.install()
  // From here on the page's time stands still and moves only by `runFor`.
  await clock.pauseAt(Date.now() + 60_000)
  // Presses the key, lets `time` pass on the page's clock and lets go, `up` pixels above where it
  // began.
  const hold = async (time: number, up = 0) => {
    await mouse.move(key.x + 50, key.y + 20)
    await mouse.down()
    await expect(phone.page.getByText('上滑取消发送')).toBeVisible()
    // Real time, unlike `runFor`: the recorder needs it to catch some sound, and the check of the
    // decoded length further down relies on it.
    await phone.page.waitForTimeout(500)
    await clock.runFor(time)
    await mouse.move(key.x + 50, key.y + 20 - up)
    await mouse.up()
  }
  await hold(500)
  await told(phone, '录音时间太短')
  await hold(900, 400)
  await hold(2300)
  // Half a second was too short, the 900 ms were cancelled by letting go 400 pixels higher, and
  // 2300 ms count as 2 whole seconds. Only the last one was sent.
  await expect.poll(durations).toEqual([2])
  const [{ status, message, bz }] = await sent(phone, '/live-chat/casual-chat') as [Record<string, string>]
  expect([status, message]).toEqual(['19', '[语音]'])
  const { url } = JSON.parse(bz!)
  // What iPhones play as well.
  expect(url).toMatch(/^Upload\/\d{4}\/\d\d\/\d\d\/.+\.(?:m4a|wav)$/)
  // Fetches the file and decodes it in the page, so an empty or damaged recording fails even if
  // its address looks right.
  expect(await phone.page.evaluate(async (url) => {
    const answer = await fetch(url)
    return (await new AudioContext().decodeAudioData(await answer.arrayBuffer())).duration
  }, `/media/${url}`)).toBeGreaterThan(0.3)
  // A minute is all: then it leaves by itself.
  await hold(61_000)
  // The key was held for 61 seconds, but the recording ends at 60. Letting go afterwards must not
  // send a second one.
  await expect.poll(durations).toEqual([2, 60])

  // With this answer refused, the recording cannot be sent. The 900 ms are long enough, so it is
  // the failure that has to be told and not the short time.
  await phone.next({ path: '/public/oss-configuration', reply: { code: 2001, msg: '', data: '' } })
  await hold(900)
  await told(phone, '发送失败')
})
