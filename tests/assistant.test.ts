/*
 * Has an assistant write activities and shares for a circle from wishes typed into a conversation,
 * and publishes them. The button under the newest suggestion fills a form, which is completed by
 * hand and sent, while a second phone already sits in the circle and sees the result arrive. The
 * last test publishes nothing: it reloads the labels after a refusal and watches how the
 * conversation scrolls.
 */
import type { Phone } from './app'
import { expect, test } from './app'
import { spell, talkTo } from './steps'

const room = '周三羽毛球夜场'
const talk = (phone: Phone) => phone.top.getByRole('main', { name: '对话' })
/**
 * The last button belongs to the newest suggestion, as earlier ones stay in the conversation above
 * it.
 */
const take = (phone: Phone) => talk(phone).getByRole('button', { name: '使用该模板编辑' }).last()
const form = (phone: Phone) => phone.top.getByRole('dialog', { name: '创建' })

async function wish(phone: Phone, text: string) {
  await phone.top.getByLabel('您的想法').fill(text)
  await phone.top.getByRole('button', { name: '发送' }).click()
}

/** Chooses on the wheel or sheet that a row of the form opens. */
async function choose(phone: Phone, row: string, ...taps: string[]) {
  // What the row opens is a further dialog on top of the form, so the taps go to the last dialog,
  // in the order given.
  await form(phone).getByRole('button', { name: row }).click()
  for (const tap of taps)
    await phone.page.getByRole('dialog').last().getByRole('button', { name: tap, exact: true }).click()
}

test('a circle\'s owner has an activity written and changed, and publishes it there', async ({ phone }) => {
  await phone.signIn()
  const friend = await phone.second()
  await talkTo(friend, room)
  await talkTo(phone, room)
  await phone.top.getByRole('button', { name: '发布' }).click()
  await form(phone).getByRole('button', { name: '活动' }).click()
  await form(phone).getByRole('button', { name: 'AI生成' }).click()
  await phone.shows('pages/subPack/chat/room/ai')
  await expect(talk(phone)).toContainText('38元')
  await phone.top.getByLabel('您的想法').fill('换一天，')
  await spell(phone, '便宜一点')
  await phone.top.getByRole('button', { name: '发送' }).click()
  await expect(talk(phone)).toContainText('25元')

  await take(phone).click()
  await expect(form(phone)).toContainText('单次')
  await form(phone).getByPlaceholder('请输入标题').fill('周末羽毛球')
  // A single tap is enough here: 确认 takes what the wheel already stands on.
  await choose(phone, '领队', '确认')
  await choose(phone, '费用', '收取费用', '确定')
  await form(phone).getByRole('button', { name: '发布', exact: true }).click()
  await phone.shows('pages/subPack/chat/chat')
  await expect(phone.top.getByLabel('聊天记录').getByText('周末羽毛球')).toBeInViewport()
  await expect(friend.top.getByLabel('聊天记录').getByText('周末羽毛球')).toBeVisible()
})

test('from the tab bar a text is taken while it is still being typed, and goes into the chosen circle', async ({ phone }) => {
  await phone.signIn()
  const friend = await phone.second('13800000003')
  await talkTo(friend, '西湖晨跑团')
  await phone.open()
  await phone.page.getByRole('button', { name: '发布' }).click()
  await phone.top.getByRole('button', { name: '分享' }).click()
  await phone.top.getByRole('button', { name: 'AI生成' }).click()
  await take(phone).click()
  await form(phone).getByPlaceholder('请输入标题').fill('晨跑之后')
  await form(phone).getByRole('button', { name: '发布', exact: true }).click()
  // Coming from the tab bar, the form belongs to no circle yet, so the choice follows after 发布. It
  // has to be the circle the friend is watching.
  await phone.page.getByRole('radio', { name: '西湖晨跑团' }).click()
  await phone.page.getByRole('button', { name: '确认选择' }).click()
  await phone.shows('pages/index/index')
  await expect(friend.top.getByLabel('聊天记录').getByText('晨跑之后')).toBeVisible()
})

test('the newest line stays in sight above the keyboard, but not against the reader; labels come when asked again', async ({ phone }) => {
  await phone.signIn()
  // Set before the page opens, since opening it asks for the labels. Only this one request is
  // refused, and 重新加载 gets the real ones.
  await phone.next({ path: '/zv-ai/get-label', reply: { code: 2001, msg: '太忙了', data: '' } })
  await phone.open('/pages/subPack/chat/room/ai?room_id=201&label_id=4')
  await phone.top.getByRole('button', { name: '重新加载' }).click()
  await expect(take(phone)).toBeVisible()
  await phone.page.evaluate(() => void (window.phone.keyboard = 320))
  for (const text of ['详细一点', '换个写法'])
    await wish(phone, text)
  await expect(take(phone)).toBeInViewport({ ratio: 1 })
  // This wish is not understood and brings no new suggestion, so the answer's own words are looked
  // for instead of the button.
  await wish(phone, '唱首歌')
  await expect(talk(phone).getByText('这个我还不会改')).toBeInViewport()

  await wish(phone, '再换一个')
  // The view has to be at the end first, and only then does the reader scroll up. Had the
  // conversation followed the pictures added afterwards, scrollTop would no longer be 0.
  await expect(take(phone)).toBeInViewport({ ratio: 1 })
  await talk(phone).evaluate(box => void (box.scrollTop = 0))
  // Its pictures come once it has been written out.
  await expect(talk(phone).locator('.suggestion').last().locator('.album')).toBeAttached()
  expect(await talk(phone).evaluate(box => box.scrollTop)).toBe(0)
})
