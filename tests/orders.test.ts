/*
 * Takes orders through their whole life: sign-up or purchase, payment, the work itself,
 * evaluation, cancellation and refund. Where two sides are involved, each has its own phone, and
 * `renew` fetches what the other has done meanwhile. The outcome is read twice, from the text on
 * the order's card and from balances taken before and after, so a sum that is booked twice or not
 * at all shows up. `phone.next` prepares the server's next answer for a path, and therefore stands
 * ahead of the tap that sends the request.
 */
import type { Phone } from './app'
import { expect, test } from './app'
import { barriers } from './barriers'
import { balance, enterPassword, idOf, payFrom } from './cashier'
import { backKey, confirmFiles, file, fromAlbum } from './steps'

const room = '/pages/subPack/chat/room'
const orders = '/pages/subPack/user/recruit/allRecruit'

/** The newest order of something. */
const card = (phone: Phone, title: string) => phone.top.locator('.card', { hasText: title }).first()
/**
 * Looks inside the first card with that text, so a button of the same name on another order is not
 * hit. The name is exact because some contain others: '取消订单' is part of '撤回取消订单'.
 */
const press = (phone: Phone, title: string, name: string) => card(phone, title).getByRole('button', { name, exact: true }).first().click()
/**
 * Takes the last match, since a button of the same name may already be on the page below the
 * question.
 */
const agree = (phone: Phone) => phone.page.getByRole('button', { name: '确定', exact: true }).last().click()
/** What the other side has done since. */
const renew = (phone: Phone) => phone.top.getByRole('searchbox').press('Enter')

/**
 * The title stays in the search field, so a later `renew` repeats the same search and the card can
 * be found again.
 */
async function openOrder(phone: Phone, title: string) {
  await phone.open(orders)
  await phone.top.getByRole('searchbox').fill(title)
  await renew(phone)
}

/** In the list, without the cashier. */
async function payHere(phone: Phone, title: string) {
  await press(phone, title, '立即支付')
  const sheet = phone.top.getByRole('dialog', { name: '确认付款' })
  await sheet.getByRole('radio', { name: /余额/ }).click()
  await sheet.getByRole('button', { name: /确认/ }).click()
  await enterPassword(phone)
}

/**
 * The name is exact, as '评价' is also the beginning of '评价活动'. Waiting until the sheet is gone
 * leaves the card free for the next step.
 */
async function evaluate(phone: Phone, name: string) {
  const sheet = phone.top.getByRole('dialog', { name, exact: true })
  await sheet.getByRole('radio', { name: '5星' }).click()
  await sheet.getByRole('textbox').fill('准时，很有耐心')
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(sheet).toBeHidden()
}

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
    // The buttons to contact people are in sight by now, so the list has loaded and the missing
    // '确认合作' is no matter of time. Choosing somebody is left to the one who published the
    // appointment.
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
  // Only the first of two stages gets a sum, and the form names the second as missing. With 69.5
  // there the stages add up to the 120 already paid: 50.5 + 69.5.
  await stages.getByRole('textbox').first().fill('50.5')
  await stages.getByRole('button', { name: '确定' }).click()
  await expect(phone.page.getByText('请完善第2项付款金额')).toBeVisible()
  await stages.getByRole('textbox').last().fill('69.5')
  await stages.getByRole('button', { name: '确定' }).click()
  await phone.page.getByText('确认付款阶段及金额无误，并提交。').waitFor()
  await phone.page.getByRole('button', { name: '确定' }).last().click()
  await expect(stages).toBeHidden()
  await expect(row.getByRole('button', { name: '已合作' })).toBeDisabled()
  // Balances are floating-point numbers, so the difference is compared to five decimals and not
  // for equality.
  expect(before - await balance(phone)).toBeCloseTo(120, 5)
  expect((await phone.requests('/about-order/stage'))[0]?.fields).toMatchObject({ id, stage: [{ stage: '1', money: '50.5' }, { stage: '2', money: '69.5' }] })
})

test('what has worked shows, though its answer was lost: a sign-up, and a prepayment', async ({ phone }) => {
  await phone.signIn()
  // The request is carried out and its answer is dropped. The app sees a failure and has to find
  // out that the thing was done.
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
  // Prepared right before the password is entered, so that the answer lost is the one to this
  // payment.
  await lost('/pay/payment')
  await payFrom(phone, '120.00')
  await expect(phone.top.getByRole('dialog', { name: '设置付款阶段' })).toBeVisible()
  await expect(row.getByRole('button', { name: '已合作' })).toBeDisabled()
  // The lost answers have left errors that belong to this test. Setting the length empties the
  // same array, which a new one would not do for whoever else holds it.
  phone.errors.length = 0
})

test('goods are bought in a size and a colour, three for three times the price', async ({ phone }) => {
  await phone.signIn()
  const id = await idOf(phone, '训练用尼龙球')
  const before = await balance(phone)
  await phone.open(`${room}/wares?id=${id}&code=7&openPopType=pay`)
  const sheet = phone.top.getByRole('dialog', { name: '商品购买' })
  const buy = sheet.getByRole('button', { name: '立即购买' })
  // Tapped too early on purpose: the sheet asks for the size first and, once that is chosen, for
  // the colour.
  await buy.click()
  await expect(phone.page.getByText('请选择规格')).toBeVisible()
  await sheet.getByRole('button', { name: '一筒' }).click()
  await buy.click()
  await expect(phone.page.getByText('请选择颜色')).toBeVisible()
  await sheet.getByRole('button', { name: '黄色' }).click()
  // The number starts at 1, so two taps make 3, and 3 × 36 = 108.
  await sheet.getByRole('button', { name: '增加' }).click()
  await sheet.getByRole('button', { name: '增加' }).click()
  await expect(sheet).toContainText('实付价￥108')

  await sheet.getByRole('button', { name: '林晓' }).click()
  await phone.shows('pages/subPack/util/account/commonAddresses')
  await phone.top.getByText('滨江区江南大道').click()
  await phone.top.getByRole('button', { name: '确认', exact: true }).click()
  // The address is chosen on a page of its own. That the sheet is still open afterwards, with
  // size, colour and number kept, is shown by the payment of 108 below.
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
  // The real details with a single field changed, so nothing but the gate can be the reason why
  // the sheet stays shut.
  const data = { ...await phone.get('/release-commodity/details', { id }), visible_after_following: 'yes' }
  await phone.next({ path: '/release-commodity/details', reply: { code: 200, msg: '', data } })
  await phone.open(`${room}/wares?id=${id}&code=7&openPopType=pay`)
  // Awaited first, because `toBeHidden` also passes on a page that has not loaded yet.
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
  // The same button is tapped three times: without an address, without a service, and with both.
  // The first two attempts name what is missing and lead to no payment.
  await order.click()
  await expect(lin.page.getByText('请完善地址')).toBeVisible()
  await sheet.getByRole('button', { name: '请选择上门地址' }).click()
  const picker = lin.page.getByRole('dialog', { name: '选择位置' })
  await picker.locator('.place').first().click()
  await picker.getByRole('button', { name: '确定' }).click()
  await sheet.getByRole('textbox', { name: '门牌号：' }).fill('1栋2单元304号')
  await sheet.getByRole('button', { name: '请选择上门时间' }).click()
  await lin.rests()
  await lin.page.getByRole('dialog', { name: '上门时间' }).getByRole('button', { name: /确/ }).click()
  await order.click()
  await expect(lin.page.getByText('请至少选择一个服务')).toBeVisible()
  await sheet.getByRole('group', { name: '肩颈放松' }).getByRole('button', { name: '增加' }).click()
  await expect(sheet).toContainText('合计￥168')
  await order.click()
  await payFrom(lin, '168.00')
  await lin.shows('pages/subPack/user/recruit/allRecruit')
  expect(before - await balance(lin)).toBeCloseTo(168, 5)
  await press(lin, '赛后小腿放松', '取消订单')
  const why = lin.top.getByRole('dialog', { name: '取消订单' })
  await why.getByRole('textbox').fill('临时有事')
  await why.getByRole('button', { name: '确定' }).click()
  await expect(card(lin, '赛后小腿放松')).toContainText('订单已取消')
  // A cancellation before the service has begun brings back the whole 168, so the balance is the
  // one from before the booking.
  expect(await balance(lin)).toBeCloseTo(before, 5)

  // A guest can open the page, and is stopped only at the tap that starts a chat.
  await guest.open(`${room}/makeOrder?id=${id}&code=15`)
  await guest.top.getByRole('button', { name: '立即私聊' }).click()
  await expect(guest.page.getByText('您需要登录后才能操作')).toBeVisible()
})

test('cards, circles and own lists lead to what was published', async ({ phone }) => {
  await phone.signIn()
  const jie = await phone.second('13800000002')
  const [goods, order] = [await idOf(phone, '训练用尼龙球'), await idOf(phone, '跟拍一小时')]
  // Signed up directly at the server, before the card is sent, so the circle has to show '已报名'
  // without a tap in it.
  await jie.post('/about-order/entry', { id: order })
  // The second word is the kind, with the same numbers as `code` in the addresses: 5 for the
  // appointment, 7 for the goods. The cards are sent one after the other to keep their order.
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
  // Seen on one's own publication, where others find the button to sign up.
  await expect(phone.top.getByRole('button', { name: '编辑' })).toBeVisible()
})

test('a number that is paid for can be read, also when it comes late; a broker answers for the author', async ({ phone }) => {
  await phone.signIn()
  const { list } = await phone.get('/circle/circle-card-mode', { search: '1', activeTab: '1', label_id: '13', page: '1', num: '9' })
  await phone.open(`${room}/makeOrder?id=${list.at(-1).id}&code=13`)
  await phone.top.getByRole('button', { name: '极速联系' }).click()
  await expect(phone.page.getByText('极速联系需要支付￥9.9')).toBeVisible()
  await phone.page.getByRole('button', { name: '确定' }).click()
  // Set after the question and before the payment, so the details fail to load once the money is
  // gone. The number then appears with its middle hidden, and the button to pay has to be gone all
  // the same, or it could be paid for twice.
  await phone.next({ path: '/release-custom/details', status: 500, times: 2 })
  await payFrom(phone, '9.90')

  // It is hers, though nobody has sent it yet.
  await expect(phone.top.getByRole('button', { name: '电话:13*******01' })).toBeVisible()
  await expect(phone.top.getByRole('button', { name: '极速联系' })).toHaveCount(0)
  // A tap on the hidden number asks for it again and brings it in full.
  await phone.top.getByRole('button', { name: '电话:13*******01' }).click()
  await expect(phone.top.getByRole('button', { name: '电话:13800000001' })).toBeVisible()
  phone.errors.length = 0

  // With this answer the chat opens with 韩队 and not with the author.
  await phone.next({ path: '/member/get-info', reply: { code: 200, msg: '', data: { state: '1' } } })
  await phone.top.getByRole('button', { name: '立即私聊' }).click()
  await phone.shows('pages/subPack/chat/chat')
  await expect(phone.top).toContainText('韩队')
})

test('an activity goes from its payment to both evaluations, without a reload of the app', async ({ phone: lin }) => {
  await lin.signIn()
  const jie = await lin.second('13800000002')
  // Both balances are taken before anything is paid, so that the end of the test covers the whole
  // way of the money.
  const [payer, earner] = [await balance(lin), await balance(jie)]
  const title = '羽毛球拉线'
  await openOrder(lin, title)
  await payHere(lin, title)
  await expect(card(lin, title)).toContainText('您已报名，请耐心等待活动发起者确认')

  await openOrder(jie, title)
  await press(jie, title, '选择/查看报名人')
  await jie.shows('pages/subPack/index/morePartner')
  await jie.top.getByRole('listitem').filter({ hasText: '小林' }).getByRole('button', { name: '同意', exact: true }).click()
  await jie.page.getByRole('button', { name: '确定', exact: true }).last().click()
  await expect(jie.top.getByRole('listitem').filter({ hasText: '小林' })).toContainText('已同意')
  // Returns to the list with its search intact, which is why the next `press` finds the card
  // without `openOrder`.
  await backKey(jie)
  await press(jie, title, '确认开始')
  await agree(jie)
  await expect(card(jie, title)).toContainText('活动已开始')

  // Lin's list dates from before the start of the activity, so '确认完成' is not on the card until it
  // is fetched again.
  await renew(lin)
  await press(lin, title, '确认完成')
  await agree(lin)
  await evaluate(lin, '评价活动')
  await expect(card(lin, title)).toContainText('已完成')
  await press(jie, title, '确认完成')
  await agree(jie)
  await evaluate(jie, '评价活动')
  await expect(card(jie, title)).toContainText('已完成')
  expect(payer - await balance(lin)).toBeCloseTo(56, 5)
  // Lin pays exactly 56. What arrives is only bounded from below, so up to 1 may be kept back on
  // the way.
  expect(await balance(jie)).toBeGreaterThan(earner + 55)
})

test('an appointment order is paid whole, then part by part; only its payer declares a part done', async ({ phone: lin }) => {
  await lin.signIn()
  const title = '双打缺个搭档'
  await openOrder(lin, title)
  await payHere(lin, title)
  await press(lin, title, '未开始')
  await expect(lin.page.getByRole('dialog', { name: '第一阶段' })).toContainText('已完成')
  await lin.page.getByRole('dialog', { name: '第一阶段' }).getByRole('button', { name: '取消' }).click()
  const earner = await lin.second('13800000008')
  // Taken after the whole order is paid, so the difference of 50 below is this one part, handed on
  // when the payer confirms it.
  const before = await balance(earner)
  // The confirmation takes effect but its answer is lost. The card still has to read '已付款', and
  // the earner gets the 50 once.
  await lin.next({ path: '/about-order/confirm-payment', drop: true, done: true })
  await press(lin, title, '确认付款')
  await agree(lin)
  await expect(card(lin, title)).toContainText('已付款')
  expect(await balance(earner) - before).toBeCloseTo(50, 5)
  await press(lin, title, '立即评价')
  await evaluate(lin, '评价约单')
  await expect(card(lin, title)).toContainText('已完成')
  lin.errors.length = 0
})

test('a cancellation is taken back; answers that were lost cost nothing twice', async ({ phone: lin }) => {
  await lin.signIn()
  const lost = (path: string) => lin.next({ path, drop: true, done: true })
  const title = '发球稳定训练营'
  await openOrder(lin, title)
  await press(lin, title, '取消订单')
  const sheet = lin.top.getByRole('dialog', { name: '取消订单' })
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(lin.page.getByText('请先选择责任方')).toBeVisible()
  await sheet.getByRole('button', { name: '自身原因' }).click()
  await sheet.getByRole('textbox').fill('临时出差')
  // Prepared after the attempt without a responsible party, so the lost answer belongs to the
  // cancellation that is really sent.
  await lost('/home/lug-activity-operate')
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(sheet).toBeHidden()
  await expect(card(lin, title)).toContainText('此前可以撤回')
  await press(lin, title, '撤回取消订单')
  await agree(lin)
  await expect(card(lin, title)).toContainText('对方已同意')

  const before = await balance(lin)
  await lin.top.getByRole('searchbox').fill('羽毛球拉线')
  await renew(lin)
  // Somebody else's order has failed meanwhile.
  await lin.push('1001', { type: 'recruitOrderCreate', order_id: '', money: '50', code: 'error' })
  await lost('/pay/payment')
  await payHere(lin, '羽毛球拉线')
  await expect(card(lin, '羽毛球拉线')).toContainText('您已报名')
  // A second attempt after the lost answer would make this 112.
  expect(before - await balance(lin)).toBeCloseTo(56, 5)
  lin.errors.length = 0
})

/** What the goods' own page does. */
function buy(phone: Phone, id: string, color: string) {
  // The price is that of one and the number is 2, so each call takes 72 from the balance.
  const beiz = { 'index': '0', 'num': '2', 'free_shipping': '1', 'return_without_reason': '1', 'expected_shipment': '1', 'specifications[title]': '一筒', 'specifications[money]': '36', 'specifications[color]': color, 'receipt_information[name]': '林晓', 'receipt_information[tel]': '13800000001', 'receipt_information[address]': '杭州市西湖区' }
  // Turns the names into nested form fields: 'num' becomes 'beiz[num]', and
  // 'specifications[title]' becomes 'beiz[specifications][title]'. The first replacement closes
  // the outer name, the second drops the bracket that the template adds again.
  const extra = Object.entries(beiz).map(([name, value]) => [`beiz[${name.replace('[', '][').replace(/\]$/, '')}]`, value])
  return phone.post('/pay/payment', { purpose: '12', s_id: id, WIDtotal_amount: '36', pay_code: '0', pwd: '123456', app: '1', ...Object.fromEntries(extra) })
}

test('goods bought twice: one order is sent, received and judged, the other one paid back', async ({ phone: lin }) => {
  await lin.signIn()
  const seller = await lin.second('13800000011')
  const id = await idOf(lin, '训练用尼龙球')
  const [payer, earner] = [await balance(lin), await balance(seller)]
  // Two orders for the same goods differ in their colour alone, so the cards are found by '(白色)'
  // and '(黄色)' from here on.
  await buy(lin, id, '白色')
  await buy(lin, id, '黄色')

  await openOrder(seller, '训练用尼龙球')
  await press(seller, '(白色)', '确认发货')
  const number = seller.top.getByRole('dialog', { name: '提示' })
  await expect(number.getByRole('textbox')).toBeFocused()
  // Without a number nothing is sent: the dialog stays open and says what it needs.
  await number.getByRole('button', { name: '确定' }).click()
  await expect(seller.page.getByText('请输入快递单号！')).toBeVisible()
  await number.getByRole('textbox').fill('SF1462009811')
  await number.getByRole('button', { name: '确定' }).click()
  await expect(card(seller, '(白色)')).toContainText('已发货，等待对方签收')

  await openOrder(lin, '训练用尼龙球')
  await expect(card(lin, '(白色)')).toContainText('SF1462009811')
  await press(lin, '(白色)', '确认收货')
  await agree(lin)
  await evaluate(lin, '评价商品')
  await expect(card(lin, '(白色)')).toContainText('已完成')

  await press(lin, '(黄色)', '售后')
  const form = lin.top.getByRole('dialog', { name: '申请售后' })
  await expect(form.getByText('最多2件')).toBeVisible()
  expect(await barriers(lin)).toEqual([])
  await form.getByRole('button', { name: '增加' }).click()
  // Two were bought and the form starts at 1, so a single tap reaches the limit.
  await expect(form.getByRole('button', { name: '增加' })).toBeDisabled()
  // The sum is cut down to what was paid: 2 × 36 = 72.
  await form.getByRole('textbox', { name: '请输入退款金额' }).fill('99')
  await expect(form.getByRole('textbox', { name: '请输入退款金额' })).toHaveValue('72')
  // The back key leaves the form, not its page.
  await backKey(lin)
  await expect(form).toBeHidden()
  await press(lin, '(黄色)', '售后')
  await form.getByRole('button', { name: '确定' }).click()
  await expect(lin.page.getByText('请选择退款原因')).toBeVisible()
  await form.getByRole('button', { name: '不想要了' }).click()
  // Three seconds of upload leave time to tap '确定' while the picture is still on its way. That
  // attempt is turned down with a message, and the form keeps its contents.
  await lin.next({ path: '/public/dow', delay: 3000 })
  await form.getByRole('button', { name: '图片上传' }).click()
  await fromAlbum(lin, file())
  await form.getByRole('button', { name: '确定' }).click()
  await expect(lin.page.getByText('图片解析中，请耐心等待')).toBeVisible()
  await confirmFiles(form)
  await expect(card(lin, '(黄色)')).toContainText('退款处理中')

  await renew(seller)
  await press(seller, '(黄色)', '退款详情')
  await expect(seller.top).toContainText('不想要了')
  await expect(seller.top.getByRole('button', { name: '查看图片1' })).toBeVisible()
  await backKey(seller)
  await press(seller, '(黄色)', '同意退款')
  await agree(seller)
  await expect(card(seller, '(黄色)')).toContainText('已退款')
  // Lin paid 2 × 72 = 144 and got 72 back. The seller keeps 72, from the white order.
  expect(payer - await balance(lin)).toBeCloseTo(72, 5)
  expect(await balance(seller) - earner).toBeCloseTo(72, 5)

  // What was sent belongs to that refund: taken out of the next one it stays on the server.
  await renew(lin)
  await press(lin, '(白色)', '售后')
  await expect(form.getByText('最多2件')).toBeVisible()
  // The picture from the refund of the yellow order is offered again here. Removing it may only
  // change this form, since the other refund still shows it; a request to delete it would take it
  // away there too.
  await form.getByRole('button', { name: /删除/ }).click()
  await expect(form.getByRole('button', { name: /删除/ })).toHaveCount(0)
  expect(await lin.requests('/public/delete')).toEqual([])
})

test('a home service is accepted, begun, completed and judged', async ({ phone: lin }) => {
  await lin.signIn()
  const provider = await lin.second('13800000010')
  const earner = await balance(provider)
  const title = '赛后小腿放松'
  await openOrder(provider, title)
  // The steps build on each other: the button to begin is found on the card only once the order
  // has been accepted.
  for (const step of ['同意接单', '开始服务']) {
    await press(provider, title, step)
    await agree(provider)
  }
  await expect(card(provider, title)).toContainText('即可获得相应报酬')
  // Holds for one request. The first tap ends in a message and leaves the page as it is, so the
  // same button can be tapped again and then opens the chat.
  await provider.next({ path: '/live-chat/comm-info', reply: { code: 2001, msg: '', data: '' } })
  await press(provider, title, '联系TA')
  await expect(provider.page.getByText('数据获取失败')).toBeVisible()
  await press(provider, title, '联系TA')
  await provider.shows('pages/subPack/chat/chat')
  await expect(provider.top).toContainText('小林')

  await openOrder(lin, title)
  await press(lin, title, '确认服务完成')
  await agree(lin)
  await evaluate(lin, '评价')
  await expect(card(lin, title)).toContainText('已完成')
  // Bounded from below only, so the test does not depend on the exact share that reaches the
  // provider.
  expect(await balance(provider)).toBeGreaterThan(earner + 100)
})

test('what is deleted takes away rows of its own kind only; a refund that can not be loaded says so', async ({ phone: lin }) => {
  await lin.signIn()
  const row = { id: '7', user_id: '1001', code: '0', creation_time: '昨天', cover: '' }
  // Both rows have the id 7 and differ in `label_code`. Removing by id alone would also take '晨跑'
  // from the list.
  const list = [{ ...row, label_code: '7', title: '护腕' }, { ...row, label_code: '1', title: '晨跑' }]
  await lin.next({ path: '/home/lug-activity-recruit', reply: { code: 200, msg: '', data: { list, count: 1 } } })
  await lin.next({ path: '/circle/release', reply: { code: 200, msg: '', data: '' } })
  await lin.open(orders)
  await press(lin, '护腕', '删除')
  await agree(lin)
  await expect(card(lin, '护腕')).toHaveCount(0)
  await expect(card(lin, '晨跑')).toBeVisible()

  // The failure is used up by the first load, so '重新加载' gets the real refund.
  await lin.next({ path: '/home/after-sales-details', status: 500 })
  await lin.open('/pages/subPack/user/recruit/productRefund?id=ZV0006')
  await expect(lin.top.getByText('加载失败，请稍后再试')).toBeVisible()
  await lin.top.getByRole('button', { name: '重新加载' }).click()
  await expect(lin.top).toContainText('原路退回')
  lin.errors.length = 0
})
