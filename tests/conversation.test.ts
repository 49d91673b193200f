/*
 * Drives chat pages on one or more phones and checks that what they show matches what the server
 * holds, through reading back, drafts, bad connections and calls. Chats are entered and written in
 * through the page, while some messages from elsewhere are posted straight to the server. Faults
 * are queued or set on a person's line before the traffic that is to meet them, and the lines are
 * cleared before the final comparison. That comparison scrolls through the drawn rows and is
 * repeated until screen and server record agree.
 */
import type { Phone } from './app'
import { expect, test } from './app'
import { backKey, talkTo } from './steps'

const field = (phone: Phone) => phone.top.getByRole('textbox', { name: '消息' })
const box = (phone: Phone) => phone.top.getByRole('region', { name: '聊天记录' })

async function enter(phone: Phone, name: string) {
  await talkTo(phone, name)
  await expect(box(phone).locator('[id^=item-]').first()).toBeVisible()
}

/**
 * The match is exact because the button on a failed message, 点击重新发送, also contains 发送; a loose
 * match could find several buttons and make the click fail.
 */
async function say(phone: Phone, words: string) {
  await field(phone).fill(words)
  await phone.top.getByRole('button', { name: '发送', exact: true }).click()
}

/** All that a phone shows of the last `count` messages, the oldest first: the list draws only what is in sight. */
async function shown(phone: Phone, count: number): Promise<string[]> {
  return phone.page.evaluate(async (count) => {
    const list = [...document.querySelectorAll<HTMLElement>('.page .box')].at(-1)!
    const rows = new Map<string, string>()
    list.scrollTop = 0
    // still counts rounds without a new row. A round that finds one sets it to 0 and the loop
    // makes it 1, so 19 fruitless rounds of at least 60 ms follow before it gives up; a chat
    // shorter than count therefore ends too, with fewer rows.
    for (let still = 0; rows.size < count && still < 20; still++) {
      await new Promise(resolve => setTimeout(resolve, 60))
      const before = rows.size
      // Newest first, as they stand; those that the server never got have no number.
      for (const row of list.querySelectorAll<HTMLElement>('[id^=item-]:not([id=item-])')) {
        if (!rows.has(row.id))
          rows.set(row.id, row.querySelector('.bubble, .tip')?.textContent?.trim() ?? '')
      }
      list.scrollTop += 500
      still = rows.size > before ? 0 : still
    }
    // The last round may overshoot: of 84 rows found for a count of 80, the 4 oldest are cut off
    // before the order is turned round.
    return [...rows.values()].slice(0, count).reverse()
  }, count)
}

test('whoever reads back stays where they are, and finds who called them', async ({ phone }) => {
  await phone.keep({ RoomLeftSlideGuidance: '1' })
  await phone.signIn()
  await enter(phone, '周三羽毛球夜场')
  const list = phone.top.locator('.box')
  const row = phone.top.getByText('今天打得过瘾')
  for (let page = 0; page < 3; page++) {
    await list.evaluate(box => box.scrollTop += 3000)
    await phone.page.waitForTimeout(300)
  }
  await list.evaluate(box => box.scrollTop = 900)
  await expect(row).toBeVisible()
  await phone.page.waitForTimeout(500)
  const place = async () => Math.round((await row.boundingBox())!.y)
  const before = await place()
  await phone.post('/live-chat/room-chat', { receiver_id: '201', message: '别的手机上写的' })
  const jie = await phone.second()
  for (const message of ['一条很长很长的消息'.repeat(20), '又一条'])
    await jie.post('/live-chat/room-chat', { receiver_id: '201', message })
  await phone.page.waitForTimeout(800)
  expect(Math.abs(await place() - before)).toBeLessThanOrEqual(1)

  const badge = phone.top.getByRole('button', { name: /有人@我 X1/ })
  await badge.click()
  await expect(phone.top.getByText('今晚八点老地方')).toBeInViewport()
  await expect(badge).toHaveCount(0)
  await expect.poll(async () => (await phone.requests('/live-chat/ante')).length).toBe(1)

  await list.evaluate(box => box.scrollTop = 1500)
  await jie.post('/live-chat/room-chat', { receiver_id: '201', message: '刚说的' })
  await phone.top.getByRole('button', { name: /条新消息/ }).click()
  await expect(phone.top.getByText('刚说的')).toBeInViewport()
  await expect(phone.top.getByRole('button', { name: /新消息/ })).toHaveCount(0)

  await list.evaluate(box => box.scrollTop = 1500)
  // Writing from further up must bring the newest end into sight; 又一条, sent earlier, shows that
  // the messages around the new one are there as well.
  await say(phone, '我来了')
  await expect(phone.top.getByText('我来了')).toBeInViewport()
  await expect(phone.top.getByText('又一条')).toBeInViewport()
})

test('a newest message that this version cannot show does not stop the chat', async ({ phone }) => {
  await phone.signIn()
  const jie = await phone.second()
  // Two records with rising send_time: 第1条 has status 0, and 第2条, the newest, has status 99. The
  // reply is queued before the chat is entered, since entering asks for it.
  const sql = ['0', '99'].map((status, index) => ({ id: `${index + 1}`, user_id: '1002', name: '阿杰', picture: '', content: `第${index + 1}条`, status, bz: '', send_time: index }))
  await phone.next({ path: '/live-chat/chat-record', reply: { code: 200, msg: '', data: { sql } } })
  await enter(phone, '阿杰')
  await jie.post('/live-chat/casual-chat', { receiver_id: '1001', message: '人呢' })
  await expect(phone.top.getByText('人呢')).toBeVisible()
})

test('words that were sent from the same chat further up are not offered again', async ({ phone }) => {
  await phone.signIn()
  await enter(phone, '阿杰')
  await field(phone).fill('明早六点半')
  await phone.top.getByRole('button', { name: '阿杰' }).first().click()
  await phone.shows('pages/user/details')
  await phone.top.getByRole('button', { name: '联系TA' }).click()
  await phone.shows('pages/subPack/chat/chat')
  await expect(field(phone)).toHaveText('明早六点半')
  await phone.top.getByRole('button', { name: '发送', exact: true }).click()
  // Two pages of the same chat are now in the stack. Going back passes the details page and ends
  // at the lower one, whose field held the words when it was left.
  for (const route of ['pages/user/details', 'pages/subPack/chat/chat']) {
    await backKey(phone)
    await phone.shows(route)
  }
  await expect(field(phone)).toHaveText('')
})

/**
 * names holds what each phone taps to enter: in the friend chat each sees the other's name, in the
 * room both see the same one.
 */
const talks = [
  { in: 'a friend chat', code: 'friend', id: '1002', names: ['阿杰', '小林'], path: '/live-chat/casual-chat' },
  { in: 'a room', code: 'room', id: '201', names: ['周三羽毛球夜场', '周三羽毛球夜场'], path: '/live-chat/room-chat' },
] as const

for (const { in: place, code, id, names, path } of talks) {
  test(`two phones and the server agree after a hundred messages over bad lines, in ${place}`, async ({ phone }) => {
    test.setTimeout(180_000)
    await phone.signIn()
    const jie = await phone.second()
    const both = [phone, jie]
    await Promise.all(both.map((who, index) => enter(who, names[index]!)))

    // Answers come late, or never although the message has arrived, or the message is lost; frames are lost, doubled and late.
    await phone.line('1001', { lose: 7, repeat: 5, delay: 400 })
    await phone.line('1002', { lose: 9, repeat: 4, delay: 300 })
    for (let count = 0; count < 100; count++) {
      // In every 20 rules, number 7 loses the message and number 13 loses only the answer. The
      // others delay by count * 37 % 300 ms: count 10 gives 370 % 300 = 70, so neighbouring
      // answers can overtake one another.
      const rule = count % 20 === 7 ? { drop: true } : count % 20 === 13 ? { drop: true, done: true } : { delay: count * 37 % 300, done: count % 2 === 0 }
      await phone.next({ path, ...rule })
    }
    await Promise.all(both.map(async (who, index) => {
      // In the room both phones write the same words, 周三羽毛球夜场1 and so on, so shown has to tell
      // rows apart by id and not by text.
      for (let count = 1; count <= 50; count++)
        await say(who, `${names[index]}${count}`)
    }))

    // Both go through a tunnel, and go on talking in it.
    await Promise.all(both.map(async (who, index) => {
      await who.page.context().setOffline(true)
      await say(who, `喂？${index}`)
      await who.page.waitForTimeout(1500)
      await who.page.context().setOffline(false)
    }))
    await phone.line('1001', {})
    await phone.line('1002', {})
    for (const [index, who] of both.entries()) {
      await who.top.getByRole('button', { name: /点击重新发送/ }).first().click()
      await who.page.getByText('确认', { exact: true }).click()
      await expect(both[1 - index]!.top.getByText(`喂？${index}`)).toBeVisible()
    }

    await expect(async () => {
      const { sql } = await phone.get('/live-chat/chat-record', { id, code, page: '1', num: '80' })
      const said = sql.map((row: { content: string }) => row.content)
      for (const who of both)
        expect(await shown(who, 80)).toEqual(said)
    }).toPass()
    phone.errors.length = 0
  })
}

test('five people in a group, one of them on two phones, read the same over bad lines, also who reads back meanwhile', async ({ phone }) => {
  test.setTimeout(400_000)
  const group = { id: '302', name: '半马备赛群', path: '/live-chat/group-chat' }
  const people = ['1001', '1003', '1005', '1006', '1012']
  await phone.signIn()
  for (let count = 1; count <= 60; count++)
    await phone.post(group.path, { receiver_id: group.id, message: `早先${count}` })
  const phones = [phone]
  // phones starts with 1001 and gets a second one for the same person, six in all. The number
  // comes from the id: 1012 becomes 0012, giving 13800000012.
  for (const id of ['1001', ...people.slice(1)])
    phones.push(await phone.second(`1380000${id.replace('10', '00')}`))
  await Promise.all(phones.map(who => enter(who, group.name)))
  // Messages are known by their millisecond: nobody writes on two phones in the same one, as these would.
  await Promise.all(phones.slice(0, 2).map(({ page }, index) => page.evaluate((index) => {
    // Taken before Date.now is replaced; calling Date.now inside the new function would recurse
    // without end.
    const { now } = Date
    // Phone 0 gets even milliseconds and phone 1 odd ones: 1001 becomes 1000 on the first and
    // stays 1001 on the second.
    Date.now = () => Math.floor(now() / 2) * 2 + index
  }, index)))

  await Promise.all(people.map((id, index) => phone.line(id, { lose: 5 + index, repeat: 4, delay: 400 })))
  // Unlike the rules in the test for two phones, each of these has done set, so no message is lost
  // to them and all 50 can be expected without a resend.
  for (let count = 0; count < 50; count++)
    await phone.next({ path: group.path, ...count % 10 === 3 ? { drop: true, done: true } : { delay: count * 37 % 300, done: true } })
  const reader = phones.at(-1)!
  // The handle keeps the timer's id for clearInterval in the same page. The timer must be stopped
  // before shown scrolls this list.
  const reading = await reader.page.evaluateHandle(() => setInterval(() => [...document.querySelectorAll('.page .box')].at(-1)!.scrollTop += 200, 50))
  await Promise.all(phones.slice(0, -1).map(async (who, index) => {
    for (let count = 1; count <= 10; count++)
      await say(who, `${index}说${count}`)
  }))
  await reader.page.evaluate(timer => clearInterval(timer), reading)

  // Each line breaks and comes back.
  await Promise.all(people.map(id => phone.line(id, {})))
  await Promise.all(phones.map(async ({ page }) => {
    await page.context().setOffline(true)
    await page.context().setOffline(false)
  }))
  await expect(async () => {
    const { sql } = await phone.get('/live-chat/chat-record', { id: group.id, code: 'group', page: '1', num: '110' })
    const said = sql.map((row: { content: string }) => row.content)
    // Five phones wrote ten each, and the 60 earlier messages do not contain 说. Together they are
    // the 110 asked for.
    expect(said.filter((words: string) => words.includes('说'))).toHaveLength(50)
    for (const who of phones)
      expect(await shown(who, 110)).toEqual(said)
  }).toPass()
  phone.errors.length = 0
})

test('two phones of one person show the same, and only one of them is busy', async ({ phone }) => {
  await phone.signIn()
  const other = await phone.second('13800000001')
  await other.open('/pages/chat/index')
  const row = other.top.getByRole('listitem').filter({ has: other.page.getByText('阿杰', { exact: true }) })
  await enter(phone, '阿杰')
  await say(phone, '我先出门')
  await expect(row).toContainText('我先出门')
  await enter(other, '阿杰')
  await say(phone, '十分钟到')
  await expect(other.top.getByText('十分钟到')).toBeVisible()
  await say(other, '换手机了')
  await expect(phone.top.getByText('换手机了')).toBeVisible()

  // On one phone the person talks to 小米 when somebody else calls.
  const dial = async (who: Phone) => {
    await who.top.getByRole('button', { name: '通话', exact: true }).click()
    await who.page.getByRole('dialog').getByRole('button', { name: '语音通话' }).click()
  }
  const lei = await phone.second('13800000005')
  await enter(lei, '小林')
  await enter(phone, '小米')
  await dial(phone)
  await expect(phone.top).toContainText('通话中')
  await dial(lei)
  await expect(lei.top).toContainText('对方忙线中')
  // Neither the call made on the first phone nor the one turned away may pull this phone out of
  // its chat.
  await other.shows('pages/subPack/chat/chat')
  await phone.shows('pages/subPack/chat/phoneCall')
})
