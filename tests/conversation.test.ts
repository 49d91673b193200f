import type { Phone } from './app'
import { expect, test } from './app'

const field = (phone: Phone) => phone.top.getByRole('textbox', { name: '消息' })
const box = (phone: Phone) => phone.top.getByRole('region', { name: '聊天记录' })

async function talkTo(phone: Phone, name: string) {
  await phone.open('/pages/chat/index')
  await phone.top.getByRole('listitem').filter({ has: phone.page.getByText(name, { exact: true }) }).click()
  await phone.shows('pages/subPack/chat/chat')
  await expect(box(phone).locator('[id^=item-]').first()).toBeVisible()
}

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
    return [...rows.values()].slice(0, count).reverse()
  }, count)
}

async function onServer(phone: Phone, id: string, count: number): Promise<string[]> {
  const { sql } = await phone.get('/live-chat/chat-record', { id, code: 'friend', page: '1', num: String(count) })
  return sql.map((row: { content: string }) => row.content)
}

test('two phones and the server agree after two hundred messages over bad lines', async ({ phone }) => {
  test.setTimeout(180_000)
  await phone.signIn()
  const jie = await phone.second()
  await Promise.all([talkTo(phone, '阿杰'), talkTo(jie, '小林')])

  // Answers come late, or never although the message has arrived, or the message is lost; frames are lost, doubled and late.
  await phone.line('1001', { lose: 7, repeat: 5, delay: 400 })
  await phone.line('1002', { lose: 9, repeat: 4, delay: 300 })
  for (let count = 0; count < 200; count++) {
    const rule = count % 20 === 7 ? { drop: true } : count % 20 === 13 ? { drop: true, done: true } : { delay: count * 37 % 300, done: count % 2 === 0 }
    await phone.next({ path: '/live-chat/casual-chat', ...rule })
  }
  const talk = async (who: Phone, name: string) => {
    for (let count = 1; count <= 100; count++)
      await say(who, `${name}${count}`)
  }
  await Promise.all([talk(phone, '林'), talk(jie, '杰')])

  // Both go through a tunnel, and go on talking in it.
  await Promise.all([phone, jie].map(async (who) => {
    await who.page.context().setOffline(true)
    await say(who, '喂？')
    await who.page.waitForTimeout(1500)
    await who.page.context().setOffline(false)
  }))
  await phone.line('1001', {})
  await phone.line('1002', {})

  for (const who of [phone, jie]) {
    await expect(who.top.getByLabel('发送中')).toHaveCount(0)
    // What failed is sent again; the server has had none of it.
    const failed = who.top.getByRole('button', { name: /点击重新发送/ })
    await expect(failed.first()).toBeVisible()
  }
  await expect(async () => {
    const said = await onServer(phone, '1002', 180)
    expect(await shown(phone, 180)).toEqual(said)
    expect(await shown(jie, 180)).toEqual(said)
  }).toPass()
  phone.errors.length = 0
})
