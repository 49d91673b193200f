/*
 * Two or three phones ring each other through the app's own buttons, and what one of them does is
 * checked on the screens of the others. The calling side goes through `dial` and the called side
 * through `pickUp`; both end on the same call page with its notice closed, and only then do the
 * tests look at sound, pictures or hanging up. The order matters, since a reminder comes up on one
 * phone only after another has called. `sees` judges the video elements themselves, so a picture
 * that stands still does not count.
 */
import type { Phone } from './app'
import { expect, test } from './app'
import { backKey, button, talkTo, told } from './steps'

// Several browsers at a time: one test after the other, and none in a hurry.
test.describe.configure({ mode: 'default', timeout: 400_000 })
// A whole talk in sight: where the test has to scroll to a button first, the list lets go of its next tap.
test.use({ viewport: { width: 390, height: 1100 } })

const callPage = 'pages/subPack/chat/phoneCall'

/**
 * Stops once the kind is chosen and waits for no page, which lets it serve calls that end at once
 * as well.
 */
async function choose(phone: Phone, kind: '语音通话' | '视频通话') {
  await button(phone, '通话').click()
  await phone.page.getByRole('dialog').getByRole('button', { name: kind }).click()
}

/**
 * Needs a call that lasts until the notice has been tapped away. For one that may end sooner, use
 * `choose` alone.
 */
async function dial(phone: Phone, kind: '语音通话' | '视频通话') {
  await choose(phone, kind)
  await phone.shows(callPage)
  await button(phone, '知道了').click()
}

/**
 * The reminder has to come up by itself, so another phone must have called before this runs.
 */
async function pickUp(phone: Phone) {
  await phone.shows('pages/subPack/util/callReminder')
  await button(phone, '接听').click()
  await phone.shows(callPage)
  await button(phone, '知道了').click()
}

/** Pictures of so many people, and all of them moving. */
async function sees(phone: Phone, count: number) {
  // Gives 0 for a video without a picture and also for one still at its start, and otherwise the
  // seconds played. With [0, 3.2] only one counts.
  const times = () => phone.top.locator('video').evaluateAll(all => all.map(video => (video as HTMLVideoElement).videoWidth && (video as HTMLVideoElement).currentTime))
  await expect.poll(async () => (await times()).filter(Boolean).length).toBe(count)
  const before = await times()
  // A blank element stays at 0, and 0 > 0 is false, so this also fails when a picture has gone but
  // its empty element is left behind.
  await expect.poll(async () => (await times()).every((time, index) => time > before[index]!)).toBe(true)
}

test('two people hear and see each other, whatever a third one signals', async ({ phone }) => {
  await phone.signIn()
  const jie = await phone.second()
  await jie.open('/pages/chat/index')
  await talkTo(phone, '阿杰')

  await dial(phone, '语音通话')
  await expect(phone.top).toContainText('正在等待对方接受邀请...')
  await pickUp(jie)
  for (const person of [phone, jie]) {
    // Only the seconds may differ from zero, so this has to be read within the first minute of the
    // call.
    await expect(person.top.locator('time')).toHaveText(/00: 00: \d\d/)
    await expect(person.top.locator('.speaking')).toBeVisible()
  }
  await button(jie, '麦克风已开').click()
  await told(phone, '阿杰：关闭了麦克风')
  await button(jie, '麦克风已关').click()
  await told(phone, '阿杰：打开了麦克风')

  const stranger = await phone.second('13800000009')
  // Each signal goes out twice: with 1009 as its operator the server has to take it, with 1002 it
  // has to refuse.
  for (const chatType of ['hangUp', 'busy', 'sendEndMsg', 'convertVideo']) {
    const signal = { 'param[chatType]': chatType, 'param[roomId]': '1002', 'user_id': '1001,1002' }
    await stranger.post('/live-chat/to-user', { ...signal, 'param[operator]': '1009' })
    await expect(stranger.post('/live-chat/to-user', { ...signal, 'param[operator]': '1002' })).rejects.toThrow('refuses')
  }
  // Gives the signals that were taken time to arrive. Checked at once, the call page would still
  // be there even if one of them were about to end the call.
  await phone.page.waitForTimeout(1500)
  await phone.shows(callPage)

  // Whoever leaves the page goes on talking.
  await button(phone, '收起').click()
  await phone.top.getByRole('button', { name: '通话中' }).click()
  // The notice comes up anew when the call page is opened again, and has to be closed before going
  // on.
  await button(phone, '知道了').click()
  await button(jie, '挂断').click()
  await phone.shows('pages/subPack/chat/chat')
  // Exactly one record: if both sides left one for the same call, this would fail.
  await expect(phone.top.getByText('语音聊天：00:')).toHaveCount(1)

  // A call record calls back.
  await talkTo(jie, '小林')
  await jie.top.getByText('语音聊天：00:').click()
  // Now the roles are changed: jie taps the record and becomes the caller, and the first phone is
  // the one that is reminded and refuses.
  await phone.shows('pages/subPack/util/callReminder')
  await button(jie, '知道了').click()
  await button(phone, '挂断').click()
  await jie.shows('pages/subPack/chat/chat')
  await expect(jie.top).toContainText('对方已挂断')
  await expect(phone.top).toContainText('已挂断')
})

test('a video call shows both, and no camera that is off', async ({ phone }) => {
  await phone.signIn()
  const jie = await phone.second()
  await jie.open('/pages/chat/index')
  await talkTo(phone, '阿杰')
  await dial(phone, '视频通话')
  await pickUp(jie)
  await sees(phone, 2)
  await sees(jie, 2)
  await button(jie, '摄像头已开').click()
  await told(phone, '阿杰：关闭了摄像头')
  // One's own picture stays, so two become one, not none.
  await sees(phone, 1)
  await button(jie, '摄像头已关').click()
  await sees(phone, 2)
})

test('friends who are played refuse, are busy or answer, until the coins are used up', async ({ phone }) => {
  await phone.signIn()
  for (const [name, ending] of [['陈教练', '对方已挂断'], ['安安', '对方忙线中']] as const) {
    await talkTo(phone, name)
    // It may be over before anybody has read the notice.
    await choose(phone, '语音通话')
    await expect(phone.top).toContainText(ending)
    await backKey(phone)
  }
  await talkTo(phone, '小米')
  await dial(phone, '语音通话')
  await expect(phone.top).toContainText('通话中')
  // Set only once the talk is going on, so that it is a later charge that fails and not the
  // beginning of the call.
  await phone.next({ path: '/live-chat/call-charges', reply: { code: '200', msg: '', data: { code: '3' } } })
  await told(phone, '余额不足，通话已自动中断！')
  await phone.shows('pages/subPack/chat/chat')
  // With seconds of two digits, as the call page shows them, this fits a talk of 10 to 19 seconds.
  await expect(phone.top).toContainText('语音聊天：00: 00: 1')
})

test('a group talks while people leave, come back and drop in', async ({ phone }) => {
  await phone.signIn()
  const jie = await phone.second()
  const lei = await phone.second('13800000005')
  await jie.open('/pages/chat/index')
  await talkTo(lei, '周末骑行小队')
  await talkTo(phone, '周末骑行小队')

  await button(phone, '视频通话').click()
  await phone.shows('pages/subPack/chat/group/call')
  await phone.top.getByRole('checkbox', { name: '阿杰' }).click()
  await phone.top.getByRole('checkbox', { name: '大鹏' }).click()
  await button(phone, '确定').click()
  await phone.shows(callPage)
  await button(phone, '知道了').click()
  await pickUp(jie)
  // 大鹏 was ticked too but has not picked up, so there are two pictures and not three.
  await sees(jie, 2)

  // Told of the call, not called.
  await button(lei, '加入').click()
  await lei.shows(callPage)
  await button(lei, '知道了').click()
  for (const person of [phone, jie, lei])
    await sees(person, 3)

  await button(jie, '挂断').click()
  await sees(phone, 2)
  await talkTo(jie, '周末骑行小队')
  // Whoever has hung up comes back by the same button as somebody who was never called.
  await button(jie, '加入').click()
  await jie.shows(callPage)
  for (const person of [phone, jie, lei])
    await sees(person, 3)
})

test('whoever is out of a group is out of its call, and free for another one', async ({ phone }) => {
  await phone.signIn()
  const jie = await phone.second()
  await talkTo(jie, '周末骑行小队')
  await talkTo(phone, '周末骑行小队')
  await button(phone, '语音通话').click()
  await phone.top.getByRole('checkbox', { name: '阿杰' }).click()
  await button(phone, '确定').click()
  await pickUp(jie)

  // Sent straight to the server, while both are still in the call.
  await phone.post('/live-chat/kick-out-group-chat', { group_id: '301', user_id: '1002' })
  await expect(jie.page.getByText('您已被移除当前群聊！')).toBeVisible()
  await jie.page.getByText('确定', { exact: true }).click()
  await talkTo(jie, '小林')
  // Reaching the call page is enough here, nobody has to answer. A phone that still held on to the
  // group's call would not get this far.
  await dial(jie, '语音通话')
})
