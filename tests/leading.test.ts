/*
 * Plays circles and groups with several phones at once, so that what one person does is checked on
 * the screens of the others. enter, openSettings and back move between list, room and settings and
 * wait for each page before the next tap. Rights are tested from both sides: what a role is
 * offered, and what is missing for the others. The last test loses answers on purpose and expects
 * the work to count once.
 */
import type { Phone } from './app'
import { expect, test } from './app'
import { button, told } from './steps'

/** Looks at every frame: a toast is gone before a busy machine asks a second time. */
const confirm = (phone: Phone, question: string, answer: string) => phone.page.getByRole('dialog').filter({ hasText: question }).getByRole('button', { name: answer }).click()
/**
 * With a leading slash for open; settings below has none, as shows takes it.
 */
const list = '/pages/chat/index'

/** A circle's row; requests about it name it as well. */
const row = (phone: Phone, name: string) => phone.top.getByRole('listitem').filter({ has: phone.page.getByText(name, { exact: true }) })

async function enter(phone: Phone, name: string) {
  await phone.open(list)
  await row(phone, name).click()
  await phone.shows('pages/subPack/chat/chat')
}

/** From the open room over the circle's home to its settings. */
async function openSettings(phone: Phone) {
  // Both pages have a button 更多, so the route is checked in between; otherwise the second tap
  // could hit the first page again. A group has no home page and needs one tap.
  await button(phone, '更多').click()
  await phone.shows('pages/subPack/chat/room/set-up')
  await button(phone, '更多').click()
  await phone.shows('pages/subPack/chat/group/set-up')
}

async function back(phone: Phone, route: string) {
  await button(phone, '返回').click()
  await phone.shows(route)
}

/** Finds a circle and joins it. */
async function join(phone: Phone, name: string) {
  // Following comes before entering, and the phone ends up in the circle's room.
  await phone.open(`/pages/index/indexSearch?keyword=${name}`)
  await button(phone, '+ 关注').click()
  await button(phone, '进入').click()
  await phone.shows('pages/subPack/chat/chat')
}

const name = '滨江夜跑接力'
const settings = 'pages/subPack/chat/group/set-up'

test('a circle is created, joined, led, handed on and ended', async ({ phone: lin }) => {
  test.slow()
  await lin.signIn()
  const [jie, jia] = [await lin.second('13800000002'), await lin.second('13800000008')]
  // The hint at a circle's home would lie in the way.
  await Promise.all([lin, jie, jia].map(phone => phone.keep({ RoomLeftSlideGuidance: '1' })))

  await lin.open('/pages/subPack/index/circle/edit')
  await lin.top.getByLabel('圈子名称').fill(name)
  await lin.top.getByLabel('圈子标签').fill('#夜跑')
  await lin.top.getByLabel('圈子简介').fill('每周四晚八点，江边五公里')
  // No approval and no fee: this is what lets join get in with two taps.
  await lin.top.getByRole('button', { name: '无需验证' }).click()
  await lin.top.getByRole('button', { name: '免费进入' }).click()
  await lin.top.getByText('跑步', { exact: true }).click()
  await button(lin, '立即创建').click()
  await lin.shows('pages/index/index')
  // Both must be members before the next steps, which pick 阿杰 as administrator and later mute 佳佳.
  await Promise.all([join(jie, name), join(jia, name)])
  await enter(lin, name)

  // 阿杰 becomes an administrator.
  await openSettings(lin)
  await button(lin, '管理员').click()
  await lin.top.getByRole('searchbox').fill('杰')
  await lin.top.getByRole('checkbox', { name: '阿杰' }).click()
  await button(lin, '保存').click()
  await told(lin, '操作成功！')
  await back(lin, settings)

  // Members see what is theirs, administrators a little more.
  await openSettings(jia)
  await expect(button(jia, '圈子公告')).toBeVisible()
  for (const title of ['禁言', '管理员', '圈子转让', '成员隐藏', '解散圈子'])
    await expect(button(jia, title)).toHaveCount(0)
  // The circle is new, so its id is read from the query of the address, behind the last question
  // mark.
  const sid = new URLSearchParams(jia.page.url().split('?').at(-1)).get('id')!
  // Missing buttons are not the whole protection: the bare request of a plain member is refused by
  // the server too.
  await expect(jia.post('/live-chat/admin', { sid, 'type': '2', 'admin[0]': '1008' })).rejects.toThrow('没有权限')
  await back(jia, 'pages/subPack/chat/room/set-up')
  // She has to be back in the room, because the announcement is expected to appear there without
  // her doing anything.
  await back(jia, 'pages/subPack/chat/chat')
  await enter(jie, name)
  await openSettings(jie)
  await expect(button(jie, '圈子转让')).toHaveCount(0)

  // What he announces shows at once, whom he mutes hears it when she writes.
  await button(jie, '圈子公告').click()
  await button(jie, '立即创建').click()
  await jie.top.getByLabel('公告内容').fill('今晚改到八点半')
  await button(jie, '发布').click()
  await expect(jie.top.getByRole('listitem').first()).toContainText('今晚改到八点半')
  await expect(button(jia, /^公告/)).toContainText('今晚改到八点半')
  await back(jie, settings)
  await button(jie, '禁言').click()
  // An administrator cannot mute the owner, whose switch is there but disabled.
  await expect(jie.top.getByRole('switch', { name: '禁言小林' })).toBeDisabled()
  await jie.top.getByRole('switch', { name: '禁言佳佳' }).click()
  await jie.page.getByRole('button', { name: '确定' }).click()
  await told(jie, '请输入禁言时长')
  await jie.page.getByPlaceholder('请输入禁言分钟数').fill('10')
  await jie.page.getByRole('button', { name: '确定' }).click()
  await expect(jie.top).toContainText('禁言结束时间：')
  await jia.top.getByRole('textbox', { name: '消息' }).fill('我也去')
  await button(jia, '发送').click()
  await told(jia, '您已被禁言')

  // 小林 hands the circle on: the question names him, whatever the list shows by then.
  await button(lin, '圈子转让').click()
  await button(lin, '转让').click()
  await told(lin, '请选择转让人！')
  await lin.top.getByRole('radio', { name: '阿杰' }).click()
  // The search takes 阿杰 off the list after he was chosen. The choice must outlast that, and the
  // question must still name him.
  await lin.top.getByRole('searchbox').fill('佳')
  await button(lin, '转让').click()
  await expect(lin.page.getByText('确认将圈子转让给 阿杰 ?')).toBeVisible()
  await lin.page.getByRole('button', { name: '确认转让' }).click()
  await told(lin, '已提交转让申请')
  await button(lin, '记录').click()
  // The transfer is pending and can still be withdrawn; the circle changes hands when he agrees in
  // his message box.
  await expect(lin.top.getByRole('listitem')).toContainText('取消转让')
  await jie.open('/pages/subPack/chat/messageBox')
  await jie.top.getByRole('listitem').filter({ hasText: name }).getByRole('button', { name: '同意' }).click()
  await confirm(jie, '同意转让', '确定')
  await expect(jie.top.getByRole('listitem').filter({ hasText: name })).toContainText('已同意')

  await enter(lin, name)
  await openSettings(lin)
  // The roles have changed: the former owner may now leave like any member but no longer hand the
  // circle on.
  await expect(button(lin, '取消关注')).toBeVisible()
  await expect(button(lin, '圈子转让')).toHaveCount(0)

  await enter(jie, name)
  await openSettings(jie)
  await button(jie, '解散圈子').click()
  // The wait for the toast starts together with the tap, because the toast may be gone by the time
  // the tap has returned.
  await Promise.all([told(jie, '已解散该群'), confirm(jie, '要继续解散圈子，请点击确认', '确认')])
  await jie.shows('pages/chat/index')
  await jia.open(list)
  for (const phone of [jie, jia])
    await expect(row(phone, name)).toHaveCount(0)
})

test('a group gets a name, a member more and one less', async ({ phone: lin }) => {
  test.slow()
  await lin.signIn()
  const jie = await lin.second()
  // Both phones stand in the room, so the new name can be checked on the second one without a
  // reload.
  await Promise.all([enter(lin, '周末骑行小队'), enter(jie, '周末骑行小队')])
  await button(lin, '更多').click()
  await lin.shows(settings)
  await button(lin, '群名称').click()
  await lin.page.getByLabel('名称', { exact: true }).fill('周日骑行小队')
  await lin.page.getByRole('button', { name: '确认' }).click()
  await told(lin, '修改成功！')
  for (const phone of [lin, jie])
    await expect(phone.top.getByRole('heading', { name: '周日骑行小队' })).toBeVisible()

  await button(lin, '群备注').click()
  // An empty remark is refused, and the dialog has to be opened anew for the next try.
  await lin.page.getByRole('button', { name: '确认' }).click()
  await told(lin, '请先输入备注')
  await button(lin, '群备注').click()
  await lin.page.getByLabel('备注', { exact: true }).fill('骑行')
  await lin.page.getByRole('button', { name: '确认' }).click()
  await expect(lin.top.locator('.zv-row', { hasText: '群备注' })).toContainText('骑行')

  // Nobody sets what they cannot see.
  await lin.next({ path: '/live-chat/forbidden-speech', reply: { code: 2001, msg: '', data: '' } })
  // The refused answer leaves the page without any switch, and not with switches in a guessed
  // position. Loading again brings the real ones.
  await button(lin, '禁言').click()
  await expect(lin.top.getByText('加载失败')).toBeVisible()
  await expect(lin.top.getByRole('switch')).toHaveCount(0)
  await button(lin, '重新加载').click()
  const everybody = lin.top.getByRole('switch', { name: '全员禁言' })
  // Ends with everybody free to speak again. Waiting for the state in each round keeps the second
  // tap from overtaking the first.
  for (const muted of [true, false]) {
    await everybody.click()
    await expect(everybody).toBeChecked({ checked: muted })
  }
  await back(lin, settings)

  // 小米 stands in two folders, 阿杰 is in the group already.
  await button(lin, '添加成员').click()
  await expect(lin.top.getByRole('checkbox', { name: '阿杰' }).first()).toBeDisabled()
  await lin.top.getByRole('checkbox', { name: '小米' }).first().click()
  // Choosing one of the two entries must give one chosen person, not two.
  await expect(lin.top.getByRole('list', { name: '已选择' }).getByRole('listitem')).toHaveCount(1)
  await button(lin, '确定').click()
  await told(lin, '邀请成功！')
  await expect(button(lin, '小米')).toBeVisible()

  await button(lin, '成员管理').click()
  // The first removal gets this prepared answer, and the page reports 移除失败 although the code is
  // 200. The second has no answer queued and succeeds, so the empty string means that no failure
  // is waited for.
  await lin.next({ path: '/live-chat/kick-out-group-chat', reply: { code: 200, msg: '', data: '' } })
  for (const answer of ['移除失败', '']) {
    await button(lin, '移除阿杰').click()
    await confirm(lin, '您确定要移除该群成员[阿杰]？', '确认')
    if (answer)
      await told(lin, answer)
  }
  await expect(button(lin, '移除阿杰')).toHaveCount(0)
  await expect(jie.page.getByText('您已被移除当前群聊！')).toBeVisible()

  // Somebody is written to on the way, and the members are still there afterwards.
  await button(lin, '雷子').click()
  await button(lin, '联系TA').click()
  await lin.shows('pages/subPack/chat/chat')
  await back(lin, 'pages/user/details')
  // Two steps back through the profile must find the member page again, since the next button is
  // on it.
  await back(lin, 'pages/subPack/chat/group/member')

  await button(lin, '解散该群').click()
  await Promise.all([told(lin, '已解散该群'), confirm(lin, '您确定要解散该群？', '确认')])
  await lin.shows('pages/chat/index')
  await expect(row(lin, '骑行')).toHaveCount(0)
})

test('a circle that people pay for is not said to be gone while it is only announced to end', async ({ phone: moli }) => {
  await moli.signIn('13800000012')
  await moli.open('/pages/subPack/chat/group/set-up?id=207&type=room')
  await button(moli, '解散圈子').click()
  // The message has to give the seven days; 已解散该群, as in the tests above, would be wrong here.
  await Promise.all([told(moli, '7天后自动解散'), confirm(moli, '要继续解散圈子，请点击确认', '确认')])
})

test('what has worked counts although its answer is lost, and is done once', async ({ phone }) => {
  // The server does the work, but the phone does not learn of it from the answer.
  const lost = (path: string) => phone.next({ path, drop: true, done: true })
  await phone.signIn()
  const notices = '/pages/subPack/chat/group/notice/index?chatId=201&chatType=room'
  await phone.open(notices)
  await button(phone, '立即创建').click()
  await phone.top.getByRole('textbox', { name: '公告内容' }).fill('换到五号场')
  await lost('/live-chat/notice')
  await button(phone, '发布').click()
  await phone.shows('pages/subPack/chat/group/notice/index')
  // Publishing a second time after the lost answer would leave two of these in the list.
  await expect(phone.top.getByText('换到五号场')).toHaveCount(1)

  await phone.open('/pages/subPack/chat/group/set-up?id=203&type=room')
  await lost('/live-chat/quit-room-chat')
  await button(phone, '取消关注').click()
  // The phone has to report success although the answer to leaving was lost.
  await Promise.all([told(phone, '已退出该群'), confirm(phone, '您确定要退出圈子？', '确认')])
  phone.errors.length = 0
})
