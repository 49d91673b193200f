/*
 * What is set for a conversation or a friend is checked where it takes effect: in the list, in the
 * conversation underneath, on the other person's side or in the requests sent. The settings are
 * reached through the conversation, so going back from them leads into it again. Failures are
 * prepared with `phone.next` right before the tap that meets them, and the same tap is then
 * repeated to show that it works the second time.
 */
import type { Phone } from './app'
import { expect, test } from './app'
import { button, sent, told } from './steps'

/**
 * The name may be any part of the row's text, so several rows can fit; the first one is taken.
 */
const row = (phone: Phone, name: string) => phone.top.getByRole('listitem').filter({ hasText: name }).first()

/**
 * Has to start on the list of conversations, and leaves the conversation open below the settings.
 */
async function openSettings(phone: Phone, name: string) {
  await row(phone, name).click()
  await phone.shows('pages/subPack/chat/chat')
  await phone.top.getByRole('button', { name: '更多', exact: true }).click()
  await phone.shows('pages/subPack/chat/friend/set-up')
}

test('a friend gets another name, is blocked, and is a friend no more', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/chat/index')
  await openSettings(phone, '阿杰')
  await button(phone, '修改备注').click()
  // A percent sign followed by a space is no valid escape, and a bare & would end the value. A
  // name put into an address without encoding would come out broken.
  await phone.page.getByPlaceholder('请输入好友备注').fill('骑行 100% & 阿杰')
  await phone.page.getByRole('button', { name: '确认' }).click()
  await expect(button(phone, '修改备注').locator('..')).toContainText('骑行 100% & 阿杰')
  await button(phone, '返回').click()
  await expect(phone.top.getByRole('heading')).toHaveText('骑行 100% & 阿杰')

  // The address of the next page carries all of it.
  await phone.top.getByRole('button', { name: '更多', exact: true }).click()
  await expect(button(phone, '修改备注').locator('..')).toContainText('骑行 100% & 阿杰')
  await button(phone, '拉黑').click()
  await phone.page.getByRole('button', { name: '确定' }).click()
  await told(phone, '已加入黑名单')
  await phone.shows('pages/subPack/chat/chat')
  const jie = await phone.second()
  // The block is proved from the other side: it is the friend's own message that the server turns
  // down.
  await expect(jie.post('/live-chat/casual-chat', { receiver_id: '1001', message: '在吗' })).rejects.toThrow('拒绝接收')

  await phone.top.getByRole('button', { name: '更多', exact: true }).click()
  // Only the first attempt meets this refusal. The page has to stay open after it, so that the
  // second tap can do the real deletion.
  await phone.next({ path: '/live-chat/del-friends', reply: { code: 2001, msg: '', data: '' } })
  await button(phone, '删除好友').click()
  await phone.page.getByRole('button', { name: '确认' }).click()
  await told(phone, '删除失败')
  await phone.shows('pages/subPack/chat/friend/set-up')
  await button(phone, '删除好友').click()
  await phone.page.getByRole('button', { name: '确认' }).click()
  await phone.shows('pages/chat/index')
  // 阿杰 is also part of the new name, so a row that was left over would be found under either.
  await expect(row(phone, '阿杰')).toHaveCount(0)
})

test('an emptied history is empty in the open conversation as well', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/chat/index')
  await openSettings(phone, '陈教练')
  await phone.top.getByText('清空聊天记录').click()
  await phone.top.getByRole('button', { name: '确定' }).click()
  await told(phone, '聊天记录已清空')
  await button(phone, '返回').click()
  // This page had its messages before the settings were opened, so it has to let go of what it
  // already shows.
  await expect(phone.top.getByLabel('聊天记录')).not.toContainText('课')
})

test('a price for chats and a complaint reach the server as they were meant', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/subPack/util/chat/setChat')
  await phone.top.getByRole('switch').click()
  // Empty and zero are refused with different words, and neither may reach the server.
  await phone.top.getByLabel('收费金额').fill('')
  await button(phone, '提交').click()
  await told(phone, '请先设置金额')
  await phone.top.getByLabel('收费金额').fill('0.00')
  await button(phone, '提交').click()
  await told(phone, '金额不能小于0元')
  // The leading zero goes and two decimals stay: 012.345 becomes 12.34, where rounding up would
  // give 12.35.
  await phone.top.getByLabel('收费金额').fill('012.345')
  await button(phone, '提交').click()
  await told(phone, '设置成功')
  await phone.shows('pages/index/index')
  await phone.open('/pages/subPack/util/chat/setChat')
  await expect(phone.top.getByLabel('收费金额')).toHaveValue('12.34')
  await phone.top.getByRole('switch').click()
  await button(phone, '提交').click()
  // Two requests for four taps on 提交: the refused inputs sent nothing, and switching off is sent
  // as a price of 0.
  await expect.poll(() => sent(phone, '/live-chat/set-chat-money')).toEqual([{ chat_money: '12.34' }, { chat_money: '0' }])

  await phone.open('/pages/subPack/chat/setChat/complaint?chatId=201&chatType=room')
  await button(phone, '提交').click()
  await told(phone, '请输入投诉内容')
  await phone.top.getByRole('textbox').fill('广告太多')
  // The connection breaks, yet the complaint is among those sent. The app cannot tell whether it
  // arrived, so it may claim neither success nor failure.
  await phone.next({ path: '/live-chat/chat-complaint', drop: true, done: true })
  await button(phone, '提交').click()
  await told(phone, '投诉可能已经提交')
  // The chatType=room of the address turns into type 2, and chatId into sid.
  expect(await sent(phone, '/live-chat/chat-complaint')).toEqual([{ sid: '201', type: '2', content: '广告太多' }])
  await button(phone, '提交').click()
  await told(phone, '投诉已提交')
  // The broken connection was provoked, so the errors collected up to here do not count.
  phone.errors.length = 0
})
