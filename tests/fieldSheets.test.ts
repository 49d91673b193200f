/*
 * Opens the sheets of the release forms one by one, without the forms around them, and compares
 * what each gives back. The function ask loads the sheets module inside the page, calls one of its
 * functions and returns a way to fetch the answer later. Between the two a test taps and types in
 * the topmost dialog. A sheet that is closed without confirming answers undefined. The last test
 * leaves ask aside and meets a sheet in a real conversation between two phones.
 */
import type { Phone } from './app'
import { expect, test } from './app'

test.use({ sources: true })

const sheets = '/src/components/release/sheets/sheets.js'
/**
 * Sheets and questions can lie over one another, and the last dialog is the one on top.
 */
const sheet = (phone: Phone) => phone.page.getByRole('dialog').last()
const tap = (phone: Phone, name: string) => sheet(phone).getByRole('button', { name, exact: true }).click()

/** Opens a sheet as a form does; the answer comes when it has closed. */
async function ask(phone: Phone, name: string, ...values: unknown[]) {
  // The promise of the sheet is not awaited here, and it is stored inside a function. Returned or
  // awaited, it would hold up evaluate until the sheet closes, and the test could never tap in it.
  await phone.page.evaluate(async ([module, name, values]) => {
    const answer = (await import(module))[name](...values)
    Object.assign(window, { answer: () => answer })
  }, [sheets, name, values] as const)
  await expect(sheet(phone)).toBeVisible()
  // Fetching the answer waits for the sheet, so a test must close or confirm it first.
  return () => phone.page.evaluate(() => (window as unknown as { answer: () => unknown }).answer())
}

const time = { frequency: '', times: [], cycle: '', activity_day: [], hours: '', start_time: '', end_time: '', deadline: '' }

test('a sheet that is closed or refused has changed nothing', async ({ phone }) => {
  await phone.open('/pages/util/setUp')
  const ways: Record<string, () => Promise<unknown>> = {
    mark: () => tap(phone, '关闭'),
    button: () => tap(phone, '取消'),
    outside: () => phone.page.mouse.click(200, 80),
    back: () => phone.page.evaluate(() => (window as unknown as { phone: { backKey: () => void } }).phone.backKey()),
  }
  // Each way of leaving meets a sheet with changes in it and must still answer undefined. The name
  // of the way goes into the message, since the check is the same for all four.
  for (const [way, close] of Object.entries(ways)) {
    const answer = await ask(phone, 'chooseFee', { payment_method: '4', money: '38', money_code: '1' })
    await expect(sheet(phone).getByRole('checkbox', { name: '不支持退款' })).toBeChecked()
    await tap(phone, '发起人付费')
    await tap(phone, '收取费用')
    await sheet(phone).getByRole('textbox').fill('5')
    await close()
    expect(await answer(), way).toBeUndefined()
  }
  await phone.shows('pages/util/setUp')

  const answer = await ask(phone, 'chooseTime', time)
  await tap(phone, '循环')
  await tap(phone, '每周')
  // Friday is tapped before Monday, yet the answer lists the days in the order of the week: 1,
  // then 5.
  await tap(phone, '周五')
  await tap(phone, '周一')
  await tap(phone, '确定')
  // Without a start time the sheet refuses and stays open, with the choices made so far.
  await expect(phone.page.getByText('请选择开始时间')).toBeVisible()
  for (const field of ['开始时间', '结束时间']) {
    await tap(phone, field)
    await phone.page.getByRole('dialog', { name: field }).getByText('确认').click()
  }
  await tap(phone, '开始前6小时')
  await tap(phone, '确定')
  // The time pickers are confirmed as they open, so the values depend on the clock and only their
  // form can be compared.
  const now = expect.stringMatching(/^\d\d:\d\d$/)
  expect(await answer()).toEqual({ ...time, frequency: '1', cycle: '2', activity_day: ['1', '5'], start_time: now, end_time: now, deadline: '6' })
})

test('amounts, counts and contacts are taken as they should be, above the keyboard', async ({ phone }) => {
  await phone.open('/pages/util/setUp')
  // Pretends that a keyboard of 300 px is open, to see whether the sheet moves its fields above
  // it.
  await phone.page.evaluate(() => Object.assign((window as unknown as { phone: object }).phone, { keyboard: 300 }))

  const fee = await ask(phone, 'chooseFee', { payment_method: '2', money: '0', money_code: '' })
  await tap(phone, '收取费用')
  const amount = sheet(phone).getByPlaceholder('费用（不填或为0时即为免费）')
  // Typed key by key, since the field corrects itself while somebody types. In 012.345 the leading
  // zero and the third decimal go, which leaves 12.34; 100000.01 stops at 100000.
  for (const [typed, stays] of [['012.345', '12.34'], ['100000.01', '100000'], ['05', '5']] as const) {
    await amount.fill('')
    await amount.pressSequentially(typed)
    await expect(amount).toHaveValue(stays)
  }
  await amount.fill('abc')
  // The upper edge of the field must lie above 844 - 300 - 48 = 496 px.
  expect((await amount.boundingBox())!.y).toBeLessThan(844 - 300 - 48)
  await tap(phone, '确定')
  // Letters leave the field empty, and an empty amount is given back as 0, which means free.
  expect(await fee()).toEqual({ payment_method: '4', money: '0', money_code: '' })

  const goods = await ask(phone, 'chooseSpecifications', { specifications: [] })
  // An empty list still opens with one blank specification. Once that is removed, the sheet
  // refuses to be confirmed.
  await tap(phone, '删除规格1')
  await tap(phone, '确定')
  await expect(phone.page.getByText('请添加商品规格')).toBeVisible()
  await tap(phone, '添加规格')
  for (const [label, text] of Object.entries({ 规格名称: 'S码', 价格: '99.999', 库存: '12.7' }))
    await sheet(phone).getByLabel(label, { exact: true }).pressSequentially(text)
  // The first cancel only brings up the question about unsaved data; the second answers that
  // question, and the sheet is back with its values.
  await tap(phone, '取消')
  await expect(sheet(phone)).toContainText('您的数据还未保存')
  await tap(phone, '取消')
  await expect(sheet(phone)).toContainText('商品规格')
  await tap(phone, '确定')
  // Price and stock are cut and not rounded: 99.999 becomes 99.99 and 12.7 becomes 12. The answer
  // repeats both beside the list.
  expect(await goods()).toEqual({ specifications: [{ title: 'S码', money: '99.99', num: '12', color: '' }], money: '99.99', num: '12' })

  const introduction = await ask(phone, 'enterText', { title: '个人简介', value: '', maxLength: 2000, long: true })
  await expect(sheet(phone).getByLabel('个人简介')).toBeFocused()
  // The text goes to whatever has the focus, so the check before it is needed.
  await phone.page.keyboard.insertText('可以外拍')
  await tap(phone, '确定')
  expect(await introduction()).toBe('可以外拍')

  const contact = await ask(phone, 'enterContact', { wechat: '', tel: '' })
  await sheet(phone).getByLabel('微信').fill('ab#1')
  await tap(phone, '确定')
  await expect(phone.page.getByText('微信号格式不正确')).toBeVisible()
  // A malformed name is cleared from the field. The telephone number alone is then enough to
  // confirm.
  await expect(sheet(phone).getByLabel('微信')).toHaveValue('')
  await sheet(phone).getByLabel('电话').fill('13800000001')
  await tap(phone, '确定')
  expect(await contact()).toEqual({ wechat: '', tel: '13800000001' })
})

test('pictures, videos and a sound share the room that there is', async ({ phone }) => {
  await phone.open('/pages/util/setUp')
  const files = (count: number, kind: string) => Array.from({ length: count }, (_, index) => ({ url: `face/${kind}${index}.png`, path: `face/${kind}${index}.png`, id: '', online: 0 }))
  const media = (pictures: number, videos: number, sounds: number) => ({ image_list: files(pictures, 'a'), video_list: files(videos, 'b'), audio_file: files(sounds, 'c') })
  const full = '图片与视频最多可上传数量9'
  // Pictures and videos share nine places. With 5 + 4 both kinds are shown but neither can be
  // added to; nine pictures alone bring up the notice about the limit; and a sound leaves no place
  // for videos.
  const shown: [name: string, value: object, words: string[], missing: string[]][] = [
    ['nothing yet', media(0, 0, 0), ['图片上传', '视频上传', '音频上传'], [full]],
    ['only pictures', media(9, 0, 0), [full], ['图片上传', '视频上传']],
    ['some of both', media(5, 4, 0), ['图片', '视频'], ['图片上传', '视频上传', '音频', full]],
    ['a sound', media(1, 0, 1), ['图片上传', '音频'], ['视频', '音频上传']],
  ]
  for (const [name, value, words, missing] of shown) {
    const answer = await ask(phone, 'chooseMedia', value, { audio: true })
    for (const word of words)
      await expect(sheet(phone).getByText(word, { exact: true }), name).toBeVisible()
    for (const word of missing)
      await expect(sheet(phone).getByText(word, { exact: true }), name).toBeHidden()
    await tap(phone, '关闭')
    expect(await answer()).toBeUndefined()
  }

  const answer = await ask(phone, 'chooseMedia', media(2, 1, 0))
  await tap(phone, '删除图片1')
  // A file removed in the sheet is deleted from the server only after confirming, as the sheet may
  // still be closed without changes.
  expect(await phone.requests('/public/delete')).toEqual([])
  await tap(phone, '确定')
  expect(await answer()).toMatchObject({ image_list: [{ url: 'face/a1.png' }], video_list: [{ url: 'face/b0.png' }], audio_file: [] })
  await expect.poll(async () => (await phone.requests('/public/delete')).map(({ fields }) => fields.url)).toEqual(['face/a0.png'])
})

test('somebody whose love card was answered offers their number for a price', async ({ phone }) => {
  await phone.signIn()
  const { list: { list: cards } } = await phone.get('/circle/circles-more-info', { id: '201', type: '13' })
  const { id } = cards.find(({ sex }: { sex: string }) => sex === '1')
  // Puts the card into the conversation directly through the server, so the test can begin where
  // the card has already been answered.
  await phone.post('/live-chat/casual-chat', { receiver_id: '1002', message: '[卡片]', status: '22', bz: JSON.stringify({ id, label_id: '8', isType: 'loveSystem', button: 'close' }) })
  const jie = await phone.second()
  // Both have the conversation open before the offer is made, so it must reach the other phone
  // without a reload.
  for (const [person, other] of [[jie, '小林'], [phone, '阿杰']] as const) {
    await person.open('/pages/chat/index')
    await person.top.getByRole('listitem').filter({ hasText: other }).first().click()
  }

  await jie.top.getByRole('button', { name: '发送微信号', exact: true }).click()
  // An empty price and a price of 0 are refused with different words; 9.9 is accepted and shown
  // with two decimals.
  await tap(jie, '确定')
  await expect(jie.page.getByText('请填写获取微信号的金额，金额需为大于0的数字')).toBeVisible()
  await sheet(jie).getByPlaceholder('请填写获取微信号的金额').fill('0')
  await tap(jie, '确定')
  await expect(jie.page.getByText('请正确填写获取联系方式的金额')).toBeVisible()
  await sheet(jie).getByPlaceholder('请填写获取微信号的金额').fill('9.9')
  await tap(jie, '确定')
  await expect(jie.top.getByText('待支付 9.90元')).toBeVisible()
  await expect(phone.top.getByRole('button', { name: '支付金额' })).toBeVisible()
})
