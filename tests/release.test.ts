/*
 * Publishes cards of many kinds through one form and checks them on the phone of a friend who has
 * the same room open. Most kinds share a test that is driven by a table; love cards, home services
 * and paid tasks have their own, because they lead to other pages or need a second party. The
 * steps given to go run in order: a plain string is pressed, a pair names a field and the text for
 * it. The task test relies on the payment stub in window.phone, whose list of orders grows
 * throughout the test.
 */
import type { Phone } from './app'
import type { Step } from './steps'
import { expect, test } from './app'
import { file, fromAlbum, go, screen, talkTo, told } from './steps'

const room = '周三羽毛球夜场'
const talk = (phone: Phone) => phone.top.getByLabel('聊天记录')
/**
 * Matches the form both when it creates and when it edits, so the same helper serves before and
 * after publishing.
 */
const form = (phone: Phone) => phone.top.getByRole('dialog', { name: /创建|编辑/ })

/**
 * Needs an open room, and returns once the form is there to be filled.
 */
async function create(phone: Phone) {
  await phone.top.getByRole('button', { name: '发布' }).click()
  // The composer has a button of the same name as one kind.
  await expect(form(phone)).toBeVisible()
}

/**
 * The row opens the choice of sources and button picks one of them. Passing undefined for the row
 * falls back on the usual one, which the table test makes use of.
 */
async function addPicture(phone: Phone, row = '上传图片/视频', button = '图片上传') {
  await go(phone, row, button)
  await fromAlbum(phone, file())
  await go(phone, '确定')
}

const tags: Step = ['用#号分割', '#双打#夜场']
/**
 * Title, text and tags are common to most kinds, so their rows spread this and add what is special
 * to them.
 */
const write = (title: string): Step[] => [['标题', title], ['请输入内容', '八点开打'], tags]
const undecided: Step[] = ['时间', '待定', '不限', '确定']

/** By kind: how the form is filled, and what the card says in the room. */
const kinds: [kind: string, steps: Step[], says: string, more?: { as?: string, where?: string, words?: true }][] = [
  ['活动', [...write('双打交流'), '形式', '确认', ...undecided, '人数', '设置人数', ['点击输入人数', '8'], '确定'], '双打交流'],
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
  ['按摩', [['个人简介', '十年经验'], ['请输入按摩内容', '肩颈放松'], ['请输入价格', '128'], ['请输入时间', '40'], '服务时段', '选择开始时间', '确认', '选择结束时间', '确认', '确定', '位置', '确定'], '十年经验', { as: '13800000010', where: '周末露营搭子' }],
  ['其他', write('捡到红色水壶'), '捡到红色水壶', { words: true }],
]

// Registers one test for each row. Without a fourth entry the account is the default one, the room
// is the badminton one and a picture is added.
for (const [kind, steps, says, { as, where = room, words } = {}] of kinds) {
  test(`${kind}: published here, seen there, edited`, async ({ phone }) => {
    await phone.signIn(as)
    // When the publisher is a given account the friend is named too; otherwise as is undefined and
    // second picks its own default.
    const friend = await phone.second(as && '13800000001')
    // Both are in the room before anything is published, so the friend sees the card arrive
    // without opening the room anew.
    await talkTo(friend, where)
    await talkTo(phone, where)
    await create(phone)
    await go(phone, kind, ...steps)
    if (kind === '按摩')
      await addPicture(phone, '上传证书', '证书上传')
    if (!words)
      await addPicture(phone, kind === '按摩' ? '上传个人形象照片/视频' : undefined)
    await go(phone, '发布')
    await told(phone, '发布成功')
    await expect(form(phone)).toBeHidden()
    await expect(talk(friend).getByText(says)).toBeVisible()

    // New cards are added at the end, so the last edit button belongs to the one just published.
    await talk(phone).getByRole('button', { name: '编辑' }).last().click()
    await expect(form(phone).getByText('类型', { exact: true }), 'however far the last form was scrolled').toBeInViewport()
    // 按摩 has no tags, so its introduction is changed instead.
    await go(phone, [kind === '按摩' ? '请输入个人简介' : '用#号分割', '#改过'], '发布')
    await told(phone, '修改成功')
    await expect(talk(phone).getByText('#改过')).toBeVisible()
    // For 按摩 the edited introduction was the very text looked for, so 十年经验 must be gone. The other
    // kinds changed their tags and must still show their text.
    await expect(talk(phone).getByText(says)).toBeVisible({ visible: kind !== '按摩' })
  })
}

test('a love card is published here, seen there, edited', async ({ phone }) => {
  await phone.signIn()
  const friend = await phone.second()
  await talkTo(friend, room)
  await talkTo(phone, room)
  await create(phone)
  await go(phone, '恋爱', tags, '性别', '确认', '职业', ['请设置职业', '插画师'], '确定', '年薪', '确认', '兴趣爱好', ['请设置兴趣爱好', '羽毛球'], '确定', '身高', '确认', '体重', '确认', '微信', ['仅自己可见', 'lin_2027'], '确定', '生日')
  // The click is sent straight to the element, without Playwright's checks that it can be seen and
  // reached by a pointer.
  await screen(phone).getByText('2000年').dispatchEvent('click')
  await go(phone, '确认', '城市')
  await phone.top.getByRole('button', { name: /^上海/ }).first().click()
  await addPicture(phone)
  await go(phone, '发布')
  // Unlike the kinds in the table, a love card leads away from the room, so the room has to be
  // opened again before editing.
  await phone.shows('pages/subPack/index/indexFind')
  await expect(talk(friend).getByText('插画师')).toBeVisible()

  await talkTo(phone, room)
  await talk(phone).getByRole('button', { name: '编辑' }).last().click()
  // The form must come back filled from the card: the city was chosen in a list, not typed, and is
  // easily lost on the way.
  await expect(form(phone).getByRole('button', { name: '城市' })).toBeVisible()
  await expect(form(phone)).toContainText('上海')
  await go(phone, '兴趣爱好', ['请设置兴趣爱好', '羽毛球、露营'], '确定', '发布')
  await phone.shows('pages/subPack/index/indexFind')
  await talkTo(phone, room)
  await expect(talk(phone).getByText('羽毛球、露营')).toBeVisible()
})

test('whoever offers home services without being a merchant binds to one, and publishes in their circle', async ({ phone }) => {
  await phone.signIn()
  // The merchant waits on the list of chats, where the request to bind will arrive.
  const merchant = await phone.second('13800000010')
  await merchant.open('/pages/chat/index')
  await talkTo(phone, room)
  await create(phone)
  await go(phone, '按摩', '绑定商家')
  await phone.shows('pages/subPack/user/invite/index')
  await phone.top.getByRole('button', { name: '苏苏' }).click()
  await go(phone, '确定')
  await expect(phone.page.getByText('已申请，请等待对方同意')).toBeVisible()
  await go(phone, '确定')
  await merchant.top.getByRole('listitem').filter({ hasText: 'Zolvan客服' }).click()
  await merchant.top.getByRole('button', { name: '同意' }).last().click()
  await told(merchant, '绑定成功')

  // From the tab bar there is a choice of circles: none of her own.
  await phone.open()
  await go(phone, '发布')
  await expect(phone.top.getByRole('heading', { name: '创建' })).toBeVisible()
  // Takes the steps from the table, so that the form for home services is described in one place.
  await go(phone, '按摩', ...kinds.find(([kind]) => kind === '按摩')![1])
  await addPicture(phone, '上传证书', '证书上传')
  await addPicture(phone, '上传个人形象照片/视频')
  await go(phone, '发布')
  await expect(phone.page.getByText('您当前只能在经纪人或商家的圈子中发布内容')).toBeVisible()
  // The usual room is missing from the choice, although she can talk there: it is not a circle of
  // the merchant she is bound to.
  await expect(phone.page.getByRole('radio', { name: room })).toHaveCount(0)
  await phone.page.getByRole('radio', { name: '下班瑜伽一小时' }).click()
  await go(phone, '确认选择')
  await told(phone, '发布成功')
})

/** The server hears of the last payment. */
async function arrive(phone: Phone) {
  // The order is a query string. All its fields are posted back as a form to the notify_url it
  // contains, as a payment service would do.
  const order = new URLSearchParams(await phone.page.evaluate(() => window.phone.payment.orders.at(-1)!.order))
  await phone.page.request.post(order.get('notify_url')!, { form: Object.fromEntries(order) })
}

test('a task appears once it is paid for', async ({ phone }) => {
  await phone.signIn()
  const friend = await phone.second()
  await talkTo(friend, room)
  await talkTo(phone, room)
  // void keeps evaluate from returning the assigned value.
  await phone.page.evaluate(() => void (window.phone.payment.answer = 'paid'))
  await create(phone)
  await go(phone, '任务', tags, '自定义任务内容', ['请输入任务内容', '拍一张合影'], ['单个任务奖励', '2.5'], ['任务的总数', '4'])
  await addPicture(phone)
  await go(phone, '发布')
  // Four tasks at 2.5 each come to 10.
  await expect(screen(phone)).toContainText('￥10,')
  await go(phone, '确认')
  await phone.shows('pages/subPack/order/payOrder')
  await expect(talk(friend).getByText('拍一张合影')).toBeHidden()
  await phone.top.getByRole('radio', { name: '支付宝支付' }).click()
  await phone.top.getByRole('button', { name: '确认支付' }).click()
  await phone.shows('pages/subPack/chat/chat')
  await expect(form(phone)).toBeHidden()
  await expect(talk(friend).getByText('拍一张合影')).toBeVisible()

  // The payment app says so before the server has heard of it: nobody pays again, and the task comes out by itself.
  await phone.page.route('**/dev/paid', route => route.fulfill({ json: {} }))
  // Calls to /dev/paid are now answered here with an empty object, so the server learns of a
  // payment through arrive alone.
  await create(phone)
  await go(phone, '活动', '任务', tags, '自定义任务内容', ['请输入任务内容', '拍一次拉伸'], ['单个任务奖励', '1'], ['任务的总数', '1'])
  await addPicture(phone)
  await go(phone, '发布', '确认')
  await phone.top.getByRole('radio', { name: '支付宝支付' }).click()
  await phone.top.getByRole('button', { name: '确认支付' }).click()
  await told(phone, '付款确认中，请稍后查看')
  await phone.shows('pages/subPack/chat/chat')
  // The form is still filled while the payment is being confirmed. Publishing again must offer to
  // wait, not open the cashier a second time.
  await go(phone, '发布', '确认', '稍后再看')
  await arrive(phone)
  // Coming back to the front makes the app ask again, and by now the server knows of the payment.
  await phone.page.evaluate(() => {
    window.phone.background()
    window.phone.foreground()
  })
  await expect(form(phone)).toBeHidden()
  await expect(talk(friend).getByText('拍一次拉伸')).toBeVisible()
  // One payment for each of the two tasks; the repeated press has added none.
  expect(await phone.requests('/pay/payment')).toHaveLength(2)

  // The app ends while the payment app is open: the money comes all the same.
  await phone.page.evaluate(() => void (window.phone.payment.answer = 'silent'))
  await create(phone)
  await go(phone, '活动', '任务', tags, '自定义任务内容', ['请输入任务内容', '拍一段热身'], ['单个任务奖励', '1'], ['任务的总数', '1'])
  await addPicture(phone)
  await go(phone, '发布', '确认')
  await phone.top.getByRole('radio', { name: '微信支付' }).click()
  await phone.top.getByRole('button', { name: '确认支付' }).click()
  // arrive takes the last order in the list, so the third must be there first, or the second would
  // be reported again.
  await expect.poll(() => phone.page.evaluate(() => window.phone.payment.orders.length)).toBe(3)
  await arrive(phone)
  // arrive reads the order from the window, which a reload replaces, so it has to come before
  // this.
  await phone.page.reload()
  await told(phone, '您已支付的任务已发布')
  await expect(talk(friend).getByText('拍一段热身')).toBeVisible()
})

test('from the tab bar: what is written waits as a draft or goes into a circle, and leads the home tab', async ({ phone }) => {
  await phone.signIn()
  await phone.open()
  await go(phone, '发布')
  await expect(phone.top.getByRole('heading', { name: '创建' })).toBeVisible()
  await go(phone, '发布')
  await told(phone, '请选择类型')
  // Saving a draft leaves the form open and filled; the picture below goes into the same one.
  await go(phone, '分享', ...write('五点半的湖'), '存为草稿')
  await told(phone, '草稿已保存')
  await addPicture(phone)
  await go(phone, '发布', '确认选择')
  await told(phone, '请选择圈子')
  await phone.next({ path: '/circle/release', reply: { code: 2001, msg: '标题含有敏感词', data: '' } })
  await phone.page.getByRole('radio', { name: '西湖晨跑团' }).click()
  await go(phone, '确认选择')
  await told(phone, '标题含有敏感词')
  // The refusal has kept both the form and the chosen circle, so confirming again is enough.
  await go(phone, '确认选择')
  await phone.shows('pages/index/index')
  await expect(phone.top.getByText('五点半的湖')).toBeVisible()
  await expect(phone.page.getByRole('dialog')).toBeHidden()
  await talkTo(phone, '西湖晨跑团')
  await expect(talk(phone).getByText('五点半的湖')).toBeVisible()
})
