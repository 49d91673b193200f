/*
 * Fills in one evaluation through the page and has it turned away at each gap: stars, words, too
 * many labels, a failed upload, too many files. Then the first answer is lost, the same evaluation
 * is sent again, and the two requests must carry the same fields.
 */
import type { Phone } from './app'
import { expect, test } from './app'
import { barriers } from './barriers'
import { button, file, fromAlbum, told } from './steps'

async function add(phone: Phone, what: string, ...names: string[]) {
  await button(phone, what).click()
  await fromAlbum(phone, ...names.map(file))
}

/** Taps the left or the right half of a star. */
const rate = (phone: Phone, stars: number) => phone.top.locator('.stars').click({ position: { x: stars * 44 - 11, y: 22 } })

test('an order is evaluated down to half a star, with labels, pictures and films', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/subPack/comment/evaluate?id=1003&type=0&order_id=1')
  await expect(button(phone, '专业')).toBeVisible()
  expect(await barriers(phone)).toEqual([])

  // rate taps at stars * 44 - 11: 0.5 gives 11, in the left half of the first star, and 4.5 gives
  // 187, in the left half of the fifth.
  await rate(phone, 0.5)
  await button(phone, '提交').click()
  await told(phone, '评分不能小于1分')
  await rate(phone, 4.5)
  await expect(phone.top.getByRole('slider', { name: '评分' })).toHaveValue('4.5')
  await button(phone, '提交').click()
  await told(phone, '请输入评价内容')

  // The sixth label is refused; taking 专业 off then leaves the four that the request below must
  // carry.
  for (const label of ['进步明显', '专业', '耐心', '准时', '讲得清楚', '气氛轻松'])
    await button(phone, label).click()
  await told(phone, '一次最多选5标签')
  await button(phone, '专业').click()
  await phone.top.getByRole('textbox').fill('反手终于有力了')

  await phone.next({ path: '/public/dow', status: 500 })
  await add(phone, '上传图片', 'a.png')
  await told(phone, '上传失败')
  await button(phone, '提交').click()
  await told(phone, '有文件上传失败，请点击重试或删除')
  await button(phone, /点击重试$/).click()
  await add(phone, '上传图片', ...Array.from({ length: 8 }, (_, index) => `${index}.png`))
  await add(phone, '上传视频', 'a.mp4')
  // One retried picture, eight more and a film make ten, so the limit is reached.
  await button(phone, '上传图片').click()
  await told(phone, '图片和视频一次最多10张')

  // Nobody has heard that it arrived: the files belong to it all the same.
  await phone.next({ path: '/home/appraise-operation', drop: true, done: true })
  await button(phone, '提交').click()
  await told(phone, '网络异常，评价可能已经提交')
  await button(phone, '提交').click()
  await told(phone, '评价成功')
  const [first, second] = (await phone.requests('/home/appraise-operation')).map(({ fields }) => fields)
  expect(first).toMatchObject({ order_id: '1', star: '4.5', content: '反手终于有力了', label: ['6', '2', '3', '4'] })
  expect([first.pic.length, first.video.length, second]).toEqual([9, 1, first])
  // Taking a picture off the page afterwards must not delete it on the server, where the sent
  // evaluation uses it.
  await button(phone, '删除图片1').click()
  expect(await phone.requests('/public/delete')).toEqual([])
  await expect(button(phone, '进步明显')).toHaveAttribute('aria-pressed', 'true')
  phone.errors.length = 0
})
