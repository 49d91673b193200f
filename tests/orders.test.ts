import { expect, test } from './app'
import { balance, idOf, payFrom } from './cashier'

const room = '/pages/subPack/chat/room'

test('two people sign up for an appointment, one of them is chosen and paid ahead', async ({ phone }) => {
  await phone.signIn('13800000001')
  const id = await idOf(phone, '跟拍一小时')
  const [jie, lei] = [await phone.second('13800000002'), await phone.second('13800000005')]
  for (const runner of [jie, lei]) {
    await runner.open(`${room}/makeOrder?id=${id}&code=5`)
    await runner.top.getByRole('button', { name: '立即报名' }).click()
    await runner.page.getByRole('button', { name: '确定' }).click()
    await expect(runner.top.getByRole('button', { name: '已报名' })).toBeDisabled()
    await runner.top.getByRole('button', { name: '全部' }).click()
    await expect(runner.top.getByRole('button', { name: '联系TA' }).first()).toBeVisible()
    await expect(runner.top.getByRole('button', { name: '确认合作' })).toHaveCount(0)
  }

  const before = await balance(phone)
  await phone.open(`${room}/makeOrder?id=${id}&operation=seeApplicant`)
  const row = phone.top.locator('.zv-row', { hasText: '阿杰' })
  await row.getByRole('button', { name: '确认合作' }).click()
  await phone.top.getByRole('button', { name: '支付￥120' }).click()
  await payFrom(phone, '120.00')

  const stages = phone.top.getByRole('dialog', { name: '设置付款阶段' })
  await stages.getByRole('button', { name: '添加阶段' }).click()
  await stages.getByRole('textbox').first().fill('50.5')
  await stages.getByRole('button', { name: '确定' }).click()
  await expect(phone.page.getByText('请完善第2项付款金额')).toBeVisible()
  await stages.getByRole('textbox').last().fill('69.5')
  await stages.getByRole('button', { name: '确定' }).click()
  await phone.page.getByText('确认付款阶段及金额无误，并提交。').waitFor()
  await phone.page.getByRole('button', { name: '确定' }).last().click()
  await expect(stages).toBeHidden()
  await expect(row.getByRole('button', { name: '已合作' })).toBeDisabled()
  expect(before - await balance(phone)).toBeCloseTo(120, 5)
  expect((await phone.requests('/about-order/stage'))[0]?.fields).toMatchObject({ id, stage: [{ stage: '1', money: '50.5' }, { stage: '2', money: '69.5' }] })
})

test('what has worked shows, though its answer was lost: a sign-up, and a prepayment', async ({ phone }) => {
  await phone.signIn()
  const lost = (path: string) => phone.next({ path, drop: true, done: true })
  await phone.open(`${room}/makeOrder?id=${await idOf(phone, '多球喂到你累')}&code=5`)
  await lost('/about-order/entry')
  await phone.top.getByRole('button', { name: '立即报名' }).click()
  await phone.page.getByRole('button', { name: '确定' }).click()
  await expect(phone.top.getByRole('button', { name: '已报名' })).toBeDisabled()

  await phone.open(`${room}/makeOrder?id=${await idOf(phone, '跟拍一小时')}&operation=seeApplicant`)
  const row = phone.top.locator('.zv-row', { hasText: '佳佳' })
  await row.getByRole('button', { name: '确认合作' }).click()
  await phone.top.getByRole('button', { name: '支付￥120' }).click()
  await lost('/pay/payment')
  await payFrom(phone, '120.00')
  await expect(phone.page.getByText('网络异常，请先查看余额，确认未扣款再支付')).toBeVisible()
  await phone.page.evaluate(() => window.phone.backKey())
  await expect(phone.top.getByRole('dialog', { name: '设置付款阶段' })).toBeVisible()
  await expect(row.getByRole('button', { name: '已合作' })).toBeDisabled()
  phone.errors.length = 0
})

test('goods are bought in a size and a colour, three for three times the price', async ({ phone }) => {
  await phone.signIn()
  const id = await idOf(phone, '训练用尼龙球')
  const before = await balance(phone)
  await phone.open(`${room}/wares?id=${id}&code=7&openPopType=pay`)
  const sheet = phone.top.getByRole('dialog', { name: '商品购买' })
  const buy = sheet.getByRole('button', { name: '立即购买' })
  await buy.click()
  await expect(phone.page.getByText('请选择规格')).toBeVisible()
  await sheet.getByRole('button', { name: '一筒' }).click()
  await buy.click()
  await expect(phone.page.getByText('请选择颜色')).toBeVisible()
  await sheet.getByRole('button', { name: '黄色' }).click()
  await sheet.getByRole('button', { name: '增加' }).click()
  await sheet.getByRole('button', { name: '增加' }).click()
  await expect(sheet).toContainText('实付价￥108')

  await sheet.getByRole('button', { name: '林晓' }).click()
  await phone.shows('pages/subPack/util/account/commonAddresses')
  await phone.top.getByText('滨江区江南大道').click()
  await phone.top.getByRole('button', { name: '确认', exact: true }).click()
  await expect(sheet).toContainText('滨江区江南大道')
  await buy.click()
  await payFrom(phone, '108.00')
  await expect(phone.page.getByText('购买成功，您可以直接联系对方，或在我的订单中查看')).toBeVisible()
  await expect(sheet).toBeHidden()
  expect(before - await balance(phone)).toBeCloseTo(108, 5)
  // The server is told the price of one.
  expect((await phone.requests('/pay/payment'))[0]?.fields).toMatchObject({ WIDtotal_amount: '36', beiz: { num: '3', specifications: { color: '黄色' }, receipt_information: { province: '浙江省', city: '杭州市', area: '滨江区' } } })
})

test('nothing is sold from behind a gate, also when a card leads straight to it', async ({ phone }) => {
  await phone.signIn()
  const id = await idOf(phone, '训练用尼龙球')
  const data = { ...await phone.get('/release-commodity/details', { id }), visible_after_following: 'yes' }
  await phone.next({ path: '/release-commodity/details', reply: { code: 200, msg: '', data } })
  await phone.open(`${room}/wares?id=${id}&code=7&openPopType=pay`)
  await expect(phone.page.getByText('该内容仅关注圈子后可见')).toBeVisible()
  await expect(phone.top.getByRole('dialog', { name: '商品购买' })).toBeHidden()
})

test('a home service is booked for a free hour; a guest reads, and is asked to sign in', async ({ phone }) => {
  const guest = phone
  await guest.open('/pages/index/index')
  const lin = await phone.second('13800000001')
  const id = await idOf(lin, '赛后小腿放松')
  const before = await balance(lin)

  await lin.open(`${room}/makeOrder?id=${id}&code=15&showMassage=1`)
  const sheet = lin.top.getByRole('dialog', { name: '预约上门服务' })
  const order = sheet.getByRole('button', { name: '提交订单' })
  await order.click()
  await expect(lin.page.getByText('请完善地址')).toBeVisible()
  await sheet.getByRole('button', { name: '请选择上门地址' }).click()
  const picker = lin.page.getByRole('dialog', { name: '选择位置' })
  await picker.locator('.place').first().click()
  await picker.getByRole('button', { name: '确定' }).click()
  await sheet.getByRole('textbox', { name: '门牌号：' }).fill('1栋2单元304号')
  await sheet.getByRole('button', { name: '请选择上门时间' }).click()
  await lin.page.getByRole('dialog', { name: '上门时间' }).getByRole('button', { name: /确/ }).click()
  await order.click()
  await expect(lin.page.getByText('请至少选择一个服务')).toBeVisible()
  await sheet.getByRole('group', { name: '肩颈放松' }).getByRole('button', { name: '增加' }).click()
  await expect(sheet).toContainText('合计￥168')
  await order.click()
  await payFrom(lin, '168.00')
  await lin.shows('pages/subPack/user/recruit/allRecruit')
  expect(before - await balance(lin)).toBeCloseTo(168, 5)

  await guest.open(`${room}/makeOrder?id=${id}&code=15`)
  await guest.top.getByRole('button', { name: '立即私聊' }).click()
  await expect(guest.page.getByText('您需要登录后才能操作')).toBeVisible()
})

test('cards, circles and own lists lead to what was published', async ({ phone }) => {
  await phone.signIn()
  const jie = await phone.second('13800000002')
  const [goods, order] = [await idOf(phone, '训练用尼龙球'), await idOf(phone, '跟拍一小时')]
  await jie.post('/about-order/entry', { id: order })
  for (const message_id of [`content 5 ${order}`, `content 7 ${goods}`])
    await phone.post('/live-chat/send-card-information', { room_id: '201', message_id })

  await jie.open('/pages/chat/index')
  await jie.top.getByRole('listitem').filter({ hasText: '周三羽毛球夜场' }).click()
  await expect(jie.top.getByRole('button', { name: '已报名', exact: true })).toBeVisible()
  await jie.top.getByRole('button', { name: '购买', exact: true }).last().click()
  await jie.shows('pages/subPack/chat/room/wares')
  await expect(jie.top.getByRole('dialog', { name: '商品购买' })).toBeVisible()

  await phone.open(`${room}/set-up?id=201&label_id=12`)
  await phone.top.getByText('训练用尼龙球，一筒六只').click()
  await phone.shows('pages/subPack/chat/room/wares')
  await phone.open('/pages/subPack/user/release/index')
  await phone.top.getByRole('button', { name: /从只会捡球到赢第一局/ }).click()
  await phone.shows('pages/subPack/chat/room/makeOrder')
  await expect(phone.top.getByRole('button', { name: '编辑' })).toBeVisible()
})

test('a number that is paid for can be read, also when it comes late; a broker answers for the author', async ({ phone }) => {
  await phone.signIn()
  const { list } = await phone.get('/circle/circle-card-mode', { search: '1', activeTab: '1', label_id: '13', page: '1', num: '9' })
  await phone.open(`${room}/makeOrder?id=${list.at(-1).id}&code=13`)
  await phone.top.getByRole('button', { name: '极速联系' }).click()
  await expect(phone.page.getByText('极速联系需要支付￥9.9')).toBeVisible()
  await phone.page.getByRole('button', { name: '确定' }).click()
  await phone.next({ path: '/release-custom/details', status: 500 })
  await payFrom(phone, '9.90')

  // It is hers, though nobody has sent it yet.
  await expect(phone.top.getByRole('button', { name: '电话:13*******01' })).toBeVisible()
  await expect(phone.top.getByRole('button', { name: '极速联系' })).toHaveCount(0)
  await phone.top.getByRole('button', { name: '电话:13*******01' }).click()
  await expect(phone.top.getByRole('button', { name: '电话:13800000001' })).toBeVisible()
  phone.errors.length = 0

  await phone.next({ path: '/member/get-info', reply: { code: 200, msg: '', data: { state: '1' } } })
  await phone.top.getByRole('button', { name: '立即私聊' }).click()
  await phone.shows('pages/subPack/chat/chat')
  await expect(phone.top).toContainText('韩队')
})
