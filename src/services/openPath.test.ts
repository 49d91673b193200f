/*
 * Checks where a link from the server leads: to a page, a tab with values, the browser or a
 * refusal; and which page shows a given kind of content. Navigation is stubbed, and the simulated
 * phone lists in `phone.opened` what went outside, so the tests compare these records.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { pages } from '@/phone/pages'
import { phone } from '@/phone/simulate'
import { ui } from '@/phone/ui'
import { contentPage } from './contentPages'
import { openPath } from './openPath'

const open = vi.spyOn(pages, 'open').mockResolvedValue(true)
const relaunch = vi.spyOn(pages, 'relaunch').mockResolvedValue(true)

beforeEach(() => {
  // Empties the recorded calls only; the spies are made once for the file and must keep resolving
  // to true.
  vi.clearAllMocks()
  phone.quiet = true
  phone.opened.length = 0
  // A toast left from an earlier link would let the refusal test pass without a new one.
  ui.toast = undefined
})

it.each([
  ['pages/util/agreement?code=2', '/pages/util/agreement?code=2'],
  ['/pages/index/circle', '/pages/index/circle'],
  [' /pages/subPack/chat/room/wares?id=7&code=7 ', '/pages/subPack/chat/room/wares?id=7&code=7'],
])('opens the page %s', async (link, address) => {
  await openPath(link)
  expect(open.mock.calls).toEqual([[address]])
})

it('hands a tab its values', async () => {
  await openPath('/pages/index/index?keyword=羽毛球')
  expect(relaunch.mock.calls).toEqual([[`/pages/index/index?keyword=${encodeURIComponent('羽毛球')}`]])
})

it('leaves web addresses to the browser', async () => {
  await openPath('https://zolvan.example/c/1?a=b')
  expect(phone.opened).toEqual(['https://zolvan.example/c/1?a=b'])
  expect(open).not.toHaveBeenCalled()
})

it.each(['/pages/nowhere', '//evil.example/pages/util/setUp', 'javascript:alert(1)', 'tel:110', 'intent://scan', '__proto__'])('refuses %s and says so', async (link) => {
  expect(await openPath(link)).toBe(false)
  expect([open.mock.calls, relaunch.mock.calls, phone.opened]).toEqual([[], [], []])
  expect(ui.toast?.title).toBeTruthy()
})

// Kinds may be strings or numbers. One without a page of its own, here `constructor`, ends at
// `activityDetails`.
it.each([
  ['4', '/pages/subPack/chat/room/activity?id=9&code=4'],
  [99, '/pages/subPack/chat/room/makeOrder?id=9&code=99'],
  ['constructor', '/pages/subPack/index/activityDetails?id=9&code=constructor'],
])('knows the page of kind %s', (label, address) => expect(contentPage(label, '9')).toBe(address))
