import type { Phone } from './app'
import { Buffer } from 'node:buffer'
import { expect, test } from './app'

const room = '周三羽毛球夜场'
const told = (phone: Phone, text: string) => expect(phone.page.getByRole('status').filter({ hasText: text })).toBeVisible()
const talk = (phone: Phone) => phone.top.getByLabel('聊天记录')
const form = (phone: Phone) => phone.top.getByRole('dialog', { name: /创建|编辑/ })

/** What lies on top: the form, or a sheet over it. */
const screen = (phone: Phone) => phone.page.getByRole('dialog').filter({ visible: true }).last()

/** Words to tap, or a field with what is written into it. */
type Step = string | [field: string, text: string]

async function go(phone: Phone, ...steps: Step[]) {
  for (const step of steps) {
    if (typeof step === 'string')
      await screen(phone).getByRole('button', { name: step, exact: true }).or(screen(phone).getByRole('radio', { name: step, exact: true })).last().click()
    else
      await screen(phone).getByPlaceholder(step[0]).or(screen(phone).getByLabel(step[0], { exact: true })).last().fill(step[1])
  }
}

async function enter(phone: Phone, name = room) {
  await phone.open('/pages/chat/index')
  await phone.top.getByRole('listitem').filter({ hasText: name }).first().click()
  await phone.shows('pages/subPack/chat/chat')
  await expect(talk(phone)).toBeVisible()
}

async function addPicture(phone: Phone, row = '上传图片/视频', button = '图片上传') {
  await go(phone, row, button)
  const chooser = phone.page.waitForEvent('filechooser')
  await phone.page.getByText('从手机相册选择').click()
  await (await chooser).setFiles({
    name: 'a.png',
    mimeType: 'image/png',
    buffer: Buffer.from('iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR4nGNg+M/wHwAEAQH/7yMK/gAAAABJRU5ErkJggg==', 'base64'),
  })
  await go(phone, '确定')
}

const tags: Step = ['用#号分割', '#双打#夜场']
const write = (title: string): Step[] => [['标题', title], ['请输入内容', '八点开打'], tags]
const undecided: Step[] = ['时间', '待定', '不限', '确定']

/** By kind: how the form is filled, and what the card says in the room. */
const kinds: [kind: string, steps: Step[], says: string, more?: { as?: string, words?: true }][] = [
  ['活动', [...write('双打交流'), '形式', '线上活动', '确认', ...undecided, '人数', '设置人数', ['点击输入人数', '8'], '确定'], '双打交流'],
  ['团购', [...write('拉线团购'), '费用', '收取费用', ['费用', '28'], '确定'], '￥28'],
  ['约课', [...write('步伐小课'), ...undecided, '人数', '不限', '确定', '费用', '发起人付费', '确定'], '发起人付费'],
  ['知识', write('选拍三个数'), '选拍三个数', { words: true }],
  ['约单', [...write('陪练一小时'), '报名截止', '不限', '确定', '身份', '我是接包方', '确认', '金额', ['请输入金额', '80'], '确定'], '￥80'],
  ['分享', write('第一局赢了'), '第一局赢了'],
  ['商品', [['商品名称', '尼龙球'], ['商品介绍', '一筒六只'], tags, '商品规格', ['如:S码', '一筒'], ['请输入价格', '36'], ['请输入库存', '5'], '确定'], '￥36'],
  ['咨询', [...write('手肘酸怎么办'), '费用', ['费用', '5'], '确定'], '手肘酸怎么办'],
  ['搭子', write('缺一位左手'), '缺一位左手'],
  ['语音', write('说说呼吸'), '说说呼吸'],
  ['视频', write('慢动作步伐'), '慢动作步伐'],
  ['模卡', [tags, '性别', '女', '确认', '个人简介', ['请设置个人简介', '可以外拍'], '确定', '身高', '确认', '体重', '确认', '三维', ['请设置三维', '84/60/88'], '确定', '鞋码', ['请设置鞋码', '38'], '确定', '联系方式', ['电话', '13800000001'], '确定'], '可以外拍'],
  ['按摩', [['个人简介', '十年经验'], ['请输入按摩内容', '肩颈放松'], ['请输入价格', '128'], ['请输入时间', '40'], '服务时段', '选择开始时间', '确认', '选择结束时间', '确认', '确定', '位置', '确定'], '十年经验', { as: '13800000010' }],
  ['其他', write('捡到红色水壶'), '捡到红色水壶', { words: true }],
]

for (const [kind, steps, says, { as, words } = {}] of kinds) {
  test(`${kind}: published here, seen there, edited`, async ({ phone }) => {
    await phone.signIn(as)
    const friend = await phone.second()
    await enter(friend)
    await enter(phone)
    await phone.top.getByRole('button', { name: '发布' }).click()
    await go(phone, kind, ...steps)
    if (kind === '按摩')
      await addPicture(phone, '上传证书', '证书上传')
    if (!words)
      await addPicture(phone, kind === '按摩' ? '上传个人形象照片/视频' : undefined)
    await go(phone, '发布')
    await told(phone, '发布成功')
    await expect(form(phone)).toBeHidden()
    await expect(talk(friend).getByText(says)).toBeVisible()

    await talk(phone).getByRole('button', { name: '编辑' }).last().click()
    await expect(form(phone)).toBeVisible()
    await go(phone, [kind === '按摩' ? '请输入个人简介' : '用#号分割', '#改过'], '发布')
    await told(phone, '修改成功')
    await expect(talk(phone).getByText('#改过')).toBeVisible()
    await expect(talk(phone).getByText(says)).toBeVisible({ visible: kind !== '按摩' })
  })
}
