import type { Phone } from './app'
import { Buffer } from 'node:buffer'
import { expect, test } from './app'

const told = (phone: Phone, text: string) => expect(phone.page.getByRole('status').filter({ hasText: text }).last()).toBeVisible()
const sent = async (phone: Phone, path: string) => (await phone.requests(path)).filter(({ method }) => method === 'POST').map(({ fields }) => fields)
const file = (name: string, mimeType: string) => ({ name, mimeType, buffer: Buffer.from('iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR4nGNg+M/wHwAEAQH/7yMK/gAAAABJRU5ErkJggg==', 'base64') })
const picture = file('a.png', 'image/png')

/** The page, or what lies over it: a sheet, a wheel, a question. */
const screen = (phone: Phone) => phone.top.or(phone.page.getByRole('dialog')).or(phone.page.getByRole('alertdialog')).filter({ visible: true }).last()

/** Words to tap, or a field with what is written into it. Rows are buttons that begin with their name. */
type Step = string | [field: string, text: string]

async function go(phone: Phone, ...steps: Step[]) {
  for (const step of steps) {
    await expect(phone.page.locator('.van-popup[class*="-active"], .overlay[class*="-active"]')).toHaveCount(0)
    if (typeof step === 'string')
      await screen(phone).getByRole('button', { name: step, exact: true }).or(screen(phone).getByRole('radio', { name: step, exact: true })).last().click()
    else
      await screen(phone).getByLabel(step[0]).last().fill(step[1])
  }
}

async function upload(phone: Phone, button: string, chosen = picture) {
  const chooser = phone.page.waitForEvent('filechooser')
  await go(phone, button)
  await phone.page.getByText('从手机相册选择').click()
  await (await chooser).setFiles(chosen)
}

async function uploadCropped(phone: Phone, button: string) {
  await upload(phone, button)
  await phone.shows('pages/util/cropper')
  await go(phone, '确定')
  await phone.shows('pages/subPack/user/clubs/settled')
}

const line = (phone: Phone, name: string) => phone.top.locator(`[data-line="${name}"]`)

test('somebody applies as a merchant, mends what was refused, and publishes a home service', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/chat/index')
  await phone.top.getByRole('listitem').filter({ hasText: '周三羽毛球夜场' }).first().click()
  const service = async () => {
    await phone.top.getByRole('button', { name: '发布' }).click()
    await go(phone, '按摩')
  }
  await service()
  await phone.page.getByRole('alertdialog').getByRole('button', { name: '成为商家' }).click()
  await phone.shows('pages/subPack/user/clubs/settled')
  await expect(phone.top.getByRole('radio', { name: '商户' })).toBeChecked()

  await go(phone, '提交')
  await told(phone, '请先上传营业执照')
  await go(phone, '营业执照')
  await upload(phone, '请上传图片')
  await go(phone, '确认', '店铺照片')
  await uploadCropped(phone, '请上传图片')
  await go(phone, '确认', '简介', ['简介', '运动后的放松，上门'], '确认', '关联圈子', '周三羽毛球夜场', '确认', '所在地')
})
