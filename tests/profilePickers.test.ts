import { expect, test } from './app'

// Pickers are called the way pages call them, straight from their module.
test.use({ sources: true })
const pickers = '/src/services/pickers.ts'

test('an address that was asked for reaches its caller', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/util/setUp')
  const picked = phone.page.evaluate(async (module) => {
    const { mixinsAddress } = await import(module)
    return new Promise(confirm => mixinsAddress({ defaultId: '99', confirm }))
  }, pickers)
  await phone.shows('pages/subPack/util/account/commonAddresses')
  const confirm = phone.top.getByRole('button', { name: '确认' })
  await confirm.click()
  await expect(phone.page.getByRole('status').filter({ hasText: '请先选择一个收货地址' })).toBeVisible()
  await phone.top.getByRole('radio').nth(1).click()
  await phone.top.getByRole('radio').nth(1).click()
  await expect(confirm).toBeDisabled()
  await phone.top.getByRole('radio').nth(1).click()
  await confirm.click()
  expect(await picked).toMatchObject({ id: '2', name: '林晓', detailed_address: '星光大厦A座18层' })
  await phone.shows('pages/util/setUp')
})

test('a text is written with its formats, and begins from what the caller gives', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/util/setUp')
  const write = (content: string) => phone.page.evaluate(async ([module, content]) => {
    const { mixinEditEditor } = await import(module!)
    return new Promise<{ html: string }>(confirm => mixinEditEditor({ content, confirm }))
  }, [pickers, content])
  const tool = (name: string) => phone.top.getByRole('button', { name, exact: true }).click()

  const first = write('<p>周六 <strong>环湖</strong></p>')
  await phone.shows('pages/subPack/select/editor/editor')
  await phone.top.getByText('环湖').click()
  await phone.page.keyboard.press('Control+End')
  await phone.page.keyboard.press('Enter')
  await tool('居中')
  await tool('文字颜色')
  await tool('#FF0000')
  await phone.page.keyboard.insertText('集合 at the lake')
  await tool('分割线')
  await tool('无序列表')
  await phone.page.keyboard.insertText('头盔')
  await tool('保存')
  expect((await first).html).toBe('<p>周六 <strong>环湖</strong></p><p style="text-align: center;"><span style="color: rgb(255, 0, 0);">集合 at the lake</span></p><hr><ul><li>头盔</li></ul>')

  const second = write('')
  await expect(phone.top.locator('.ql-editor')).toHaveAttribute('data-placeholder', '请输入')
  await tool('保存')
  expect((await second).html).toBe('')
})
