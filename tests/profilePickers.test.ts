/*
 * Calls the address picker, the text editor and the conversation store from inside the page by
 * importing their modules, then works the screens they open like a person would. A picker call
 * gives a promise that settles when the person confirms, so it is started first, the screen is
 * operated, and the result is awaited last. The conversation test reads the store and the phone's
 * database together to see what survives a reload and a change of person.
 */
import { expect, test } from './app'
import { button, file, fromAlbum, told } from './steps'

// Pickers are called the way pages call them, straight from their module.
test.use({ sources: true })
/**
 * Handed to the browser as an argument, because a function run there cannot see the variables of
 * the test.
 */
const pickers = '/src/services/pickers.js'

test('an address that was asked for reaches its caller', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/util/setUp')
  // Not awaited here: `confirm` resolves the promise, and that takes the taps below. Awaiting it
  // at once would hang the test.
  const picked = phone.page.evaluate(async (module) => {
    const { mixinsAddress } = await import(module)
    return new Promise(confirm => mixinsAddress({ defaultId: '99', confirm }))
  }, pickers)
  await phone.shows('pages/subPack/util/account/commonAddresses')
  const confirm = phone.top.getByRole('button', { name: '确认' })
  // The default '99' selects nothing in the list, so confirming is answered with a request to
  // choose.
  await confirm.click()
  await expect(phone.page.getByRole('status').filter({ hasText: '请先选择一个收货地址' })).toBeVisible()
  await phone.top.getByRole('radio').nth(1).click()
  // The second tap on the same entry takes the choice back, which leaves nothing to confirm.
  await phone.top.getByRole('radio').nth(1).click()
  await expect(confirm).toBeDisabled()
  // The circle stands at the end of its card.
  await phone.top.locator('.mark').nth(1).click({ force: true })
  await confirm.click()
  expect(await picked).toMatchObject({ id: '2', name: '林晓', detailed_address: '星光大厦A座18层' })
  await phone.shows('pages/util/setUp')
})

test('an address that is written down while one is asked for is the chosen one', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/util/setUp')
  const picked = phone.page.evaluate(async (module) => {
    const { mixinsAddress } = await import(module)
    return new Promise(confirm => mixinsAddress({ defaultId: '1', confirm }))
  }, pickers)
  await button(phone, '新建常用地址').click()
  await phone.top.getByLabel('收件人', { exact: true }).fill('陈安')
  await phone.top.getByLabel('联系方式', { exact: true }).fill('13800000009')
  await phone.top.getByLabel('详细地址', { exact: true }).fill('湖滨路9号')
  await button(phone, '保存').click()
  await phone.shows('pages/subPack/util/account/commonAddresses')
  // The new address is checked without having been tapped, and it takes the place of the default
  // '1' that was passed in.
  await expect(phone.top.getByRole('radio', { checked: true })).toHaveText(/湖滨路9号/)
  await button(phone, '确认').click()
  expect(await picked).toMatchObject({ name: '陈安', detailed_address: '湖滨路9号' })
})

test('a text is written with its formats, and begins from what the caller gives', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/util/setUp')
  // `evaluate` passes one argument, so the module path and the content travel as an array.
  const write = (content: string) => phone.page.evaluate(async ([module, content]) => {
    const { mixinEditEditor } = await import(module!)
    return new Promise<{ html: string }>(confirm => mixinEditEditor({ content, confirm }))
  }, [pickers, content])
  const tool = (name: string) => phone.top.getByRole('button', { name, exact: true }).click()

  const first = write('<p>周六 <strong>环湖</strong></p>')
  await phone.shows('pages/subPack/select/editor/editor')
  await phone.top.getByText('环湖').click()
  // The caret goes to the end before the two Enter presses; the empty paragraph between them is
  // the `<p><br></p>` in the result.
  await phone.page.keyboard.press('Control+End')
  await phone.page.keyboard.press('Enter')
  await phone.page.keyboard.press('Enter')
  // Alignment and colour are set before the text is inserted, so the text takes them on. #FF0000
  // comes back as rgb(255, 0, 0).
  await tool('居中')
  await tool('文字颜色')
  await tool('#FF0000')
  await phone.page.keyboard.insertText('集合 at the lake')
  await tool('分割线')
  await tool('无序列表')
  await phone.page.keyboard.insertText('头盔')
  await phone.page.keyboard.press('Enter')
  // Changes the list type for the second item alone; the first one stays a plain bullet.
  await tool('待办列表')
  await phone.page.keyboard.insertText('水壶')
  // Too large for the server in front of the app's own.
  await phone.next({ path: '/public/dow', status: 413, reply: '<html>' })
  await tool('图片')
  await fromAlbum(phone, file())
  await told(phone, '上传失败')
  phone.errors.length = 0
  await tool('保存')
  const { html } = await first
  expect(html).toBe('<p>周六 <strong>环湖</strong></p><p><br></p><p style="text-align: center;"><span style="color: rgb(255, 0, 0);">集合 at the lake</span></p><hr><ul><li>头盔</li><li data-list="unchecked">水壶</li></ul>')
  // The saved text must pass the sanitizer with `data-list` intact, or the to-do item would lose
  // its kind when read.
  const read = await phone.page.evaluate(async ([module, html]) => (await import(module!)).sanitize(html), ['/src/phone/sanitize.js', html])
  expect(read).toContain('<li data-list="unchecked">')

  // Opening and saving without a change must give the same string, so repeated editing does not
  // alter a text bit by bit.
  const again = write(html)
  await phone.shows('pages/subPack/select/editor/editor')
  await tool('保存')
  expect((await again).html).toBe(html)

  const second = write('')
  await expect(phone.top.locator('.ql-editor')).toHaveAttribute('data-placeholder', '请输入')
  await tool('保存')
  expect((await second).html).toBe('')
})

test('the phone keeps a conversation list, for its own person only', async ({ phone }) => {
  const read = () => phone.page.evaluate(async ([store, database]) => {
    const list = (await import(store!)).useChatOptimizeStore()
    await list.refreshChatData()
    const { zvSqlite } = await import(database!)
    return { shown: list.chatList.length, kept: await zvSqlite.selectTableData('SELECT name, message FROM chatListData WHERE name = ?', ['阿杰']) }
  }, ['/src/store/modules/chatOptimize.js', '/src/common/zvSqlite.js'])
  // Longer paths may share this beginning, so only those that end with it are counted.
  const loads = async () => (await phone.requests('/live-chat/chat')).filter(({ path }) => path.endsWith('/live-chat/chat')).length

  await phone.signIn()
  await phone.open('/pages/util/setUp')
  const { shown, kept } = await read()
  expect([shown > 3, kept.length]).toEqual([true, 1])

  // What people write is never part of a statement.
  const text = `'); DROP TABLE chatListData; --`
  // The text is bound to a placeholder. Reading the same row back later shows that the quote and
  // the statement inside it stayed plain text and the table still exists.
  await phone.page.evaluate(async ([database, text]) => {
    const { zvSqlite } = await import(database!)
    await zvSqlite.operationTable('UPDATE chatListData SET message = ? WHERE name = ?', [[text, '阿杰']])
  }, ['/src/common/zvSqlite.js', text])
  await phone.page.reload()
  await phone.shows('pages/util/setUp')
  // The page's own loads must be over before counting, or they would be taken for loads caused by
  // `read`.
  await phone.page.waitForLoadState('networkidle')
  const before = await loads()
  // The altered message was written to the phone's database alone, so finding it after a reload
  // and a refresh shows that the kept row was used and not overwritten.
  expect(await read()).toEqual({ shown, kept: [{ name: '阿杰', message: text }] })
  expect(await loads()).toBe(before)

  await phone.signIn('13800000002')
  await phone.shows('pages/util/setUp')
  expect((await read()).kept).toEqual([])
})
