import type { Locator } from '@playwright/test'
import { expect, test } from './app'

/** Where things stand, once the page itself has come to rest. */
async function places(page: Locator, ...parts: Locator[]) {
  await expect(page).not.toHaveClass(/page-enter/)
  return Promise.all(parts.map(part => part.boundingBox()))
}

for (const { what, title, path } of [
  { what: 'an activity', title: '周六安吉过夜，还有两顶帐篷', path: '/lug-activity/details' },
  { what: 'a story', title: '穿过龙井茶山，九公里刚刚好', path: '/release-share/details' },
  { what: 'knowledge', title: '反手总是下网？先看脚', path: '/knowledge/details' },
]) {
  test(`the page of ${what} begins with what its card has shown, which stays where it is`, async ({ phone }) => {
    await phone.signIn()
    await phone.open(`/pages/index/indexSearch?keyword=${encodeURIComponent(title)}`)
    await phone.next({ path, delay: 1000 })
    await phone.top.getByRole('article').getByText(title).click()
    const [name, cover] = [phone.top.getByRole('heading', { name: title, level: 1 }).last(), phone.top.locator('.cover img.shown').first()]
    await expect(name).toBeVisible()
    const before = await places(phone.top, name, cover)
    await expect(phone.top.getByRole('status', { name: '加载中' })).toHaveCount(1)
    await expect(phone.top.getByRole('status', { name: '加载中' })).toHaveCount(0)
    expect(await places(phone.top, name, cover)).toEqual(before)
  })
}

test('the page of a post begins with its words and pictures, which stay where they are', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/dynamic/index')
  await phone.next({ path: '/dynamic/dynamic-detail', delay: 1000 })
  await phone.top.getByText('环湖 42 公里').click()
  await phone.shows('pages/subPack/dynamic/dynamicDetails')
  const [words, picture] = [phone.top.getByText('环湖 42 公里'), phone.top.getByRole('button', { name: '查看图片1' })]
  const before = await places(phone.top, words, picture)
  await expect(phone.top.getByRole('status', { name: '加载中' })).toHaveCount(1)
  await expect(phone.top.getByText(/条评论/).first()).toBeVisible()
  expect(await places(phone.top, words, picture)).toEqual(before)
})
