/*
 * Opens screens of the app as a signed-in person, waits until each has loaded, and expects that
 * barriers finds nothing on it; every address is a test of its own.
 */
import { expect, test } from './app'
import { barriers } from './barriers'

const open = ['/pages/index/index', '/pages/index/circle', '/pages/dynamic/index', '/pages/chat/index', '/pages/user/user', '/pages/user/details?user_id=1003', '/pages/subPack/chat/room/set-up?id=201&type=room', '/pages/subPack/index/indexFilter', '/pages/subPack/user/member/memberPage', '/pages/subPack/index/activityDetails?id=5003', '/pages/subPack/index/activity/confirmOrder?id=5003', '/pages/subPack/user/recruit/allRecruit']

for (const address of open) {
  test(`${address} can be read aloud`, async ({ phone }) => {
    await phone.signIn()
    await phone.open(address)
    await expect(phone.top.getByRole('status', { name: '加载中' })).toHaveCount(0)
    // No loading sign is also what a screen shows before it has begun to load, so a visible button
    // is awaited too. Otherwise an empty page could pass.
    await expect(phone.top.getByRole('button').first()).toBeVisible()
    expect(await barriers(phone)).toEqual([])
  })
}

test('a conversation can be read aloud', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/chat/index')
  await phone.top.getByRole('listitem').filter({ hasText: '阿杰' }).first().click()
  await phone.shows('pages/subPack/chat/chat')
  await expect(phone.top.getByRole('status', { name: '加载中' })).toHaveCount(0)
  expect(await barriers(phone)).toEqual([])
})
