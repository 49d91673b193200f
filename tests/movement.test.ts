/*
 * Checks that pages do not jump while they load and that movement follows the user's wish. Where a
 * card leads to a page, the server's answer is held back, the positions are measured, the answer
 * is let go and the positions are compared. The hold must be in place before the tap, and the
 * second measurement must wait for something that comes only with the answer. Animations are
 * watched from inside the browser, which leaves its findings as data attributes on the html
 * element for the test to read.
 */
import type { Locator } from '@playwright/test'
import type { Phone } from './app'
import { expect, test } from './app'
import { backKey } from './steps'

/** Where things stand, once the page itself has come to rest. */
async function places(page: Locator, ...parts: Locator[]) {
  // Measured during the entrance, the boxes would contain the movement itself and differ for no
  // good reason.
  await expect(page).not.toHaveClass(/page-enter/)
  return Promise.all(parts.map(part => part.boundingBox()))
}

/** The server thinks about it until it is told to answer. */
async function hold(phone: Phone, path: string) {
  // The promise runs its function at once, so by the time of the return answer is already the real
  // resolver. Matching requests all wait for the same promise; once it is resolved, later ones
  // pass without delay.
  let answer = () => {}
  const told = new Promise<void>(resolve => answer = resolve)
  await phone.page.route(`**${path}*`, async (route) => {
    await told
    await route.continue()
  })
  return answer
}

const search = (title: string) => `/pages/index/indexSearch?keyword=${encodeURIComponent(title)}`
// Without a starting page of its own, an entry begins at the search for its title. The default can
// use title because that is unpacked before it.
for (const { what, title, path, from = search(title) } of [
  { what: 'an activity', title: '周六安吉过夜，还有两顶帐篷', path: '/lug-activity/details' },
  { what: 'a story', title: '穿过龙井茶山，九公里刚刚好', path: '/release-share/details' },
  { what: 'knowledge', title: '反手总是下网？先看脚', path: '/knowledge/details' },
  { what: 'an activity of a circle', title: '周六双打交流赛', path: '/lug-activity/details', from: '/pages/subPack/chat/room/set-up?id=201' },
  { what: 'a listed activity', title: '周六双打交流赛', path: '/lug-activity/details', from: '/pages/index/vertical-swiper' },
]) {
  test(`the page of ${what} begins with what its card has shown, which stays where it is`, async ({ phone }) => {
    await phone.signIn()
    await phone.open(from)
    const answer = await hold(phone, path)
    await phone.top.locator('article, .thing, .activity').getByText(title).first().click()
    // These are locators, not elements: they are looked up again at the second measurement, so a
    // part that was replaced in the meantime is still compared.
    const [name, cover] = [phone.top.getByRole('heading', { name: title, level: 1 }).last(), phone.top.locator('.cover img.shown').first()]
    await expect(name).toBeVisible()
    const before = await places(phone.top, name, cover)
    answer()
    // Either button proves that the full answer has been drawn, since a page may be locked.
    await expect(phone.top.getByRole('button', { name: '喜欢' }).or(phone.top.getByText('立即解锁')).first()).toBeVisible()
    expect(await places(phone.top, name, cover)).toEqual(before)
  })
}

test('the page of a post begins with its words and pictures, which stay where they are', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/dynamic/index')
  const answer = await hold(phone, '/dynamic/dynamic-detail')
  await phone.top.getByText('环湖 42 公里').click()
  await phone.shows('pages/subPack/dynamic/dynamicDetails')
  const [words, picture] = [phone.top.getByText('环湖 42 公里'), phone.top.getByRole('button', { name: '查看图片1' })]
  const before = await places(phone.top, words, picture)
  answer()
  // The comment count marks the arrival of the held answer; measuring before it would compare the
  // same state twice.
  await expect(phone.top.getByText(/条评论/).first()).toBeVisible()
  expect(await places(phone.top, words, picture)).toEqual(before)
})

for (const { wish, moves } of [{ wish: 'no-preference', moves: true }, { wish: 'reduce', moves: false }] as const) {
  test(`cards grow into their page and hearts beat, with the wish "${wish}": ${moves}`, async ({ phone }) => {
    await phone.page.emulateMedia({ reducedMotion: wish })
    // Runs before the app's own scripts in each document, so no animation escapes it. The wrapper
    // notes the first class of the element and then calls the real animate, which leaves the
    // behaviour unchanged.
    await phone.page.addInitScript(() => {
      const { animate } = Element.prototype
      Element.prototype.animate = function (...way) {
        document.documentElement.dataset.moved = `${document.documentElement.dataset.moved ?? ''} ${this.className.split(' ')[0]}`
        return animate.apply(this, way)
      }
    })
    await phone.signIn()
    await phone.open()
    const card = phone.top.getByRole('article').filter({ hasText: '九公里刚刚好' })
    await card.getByRole('button', { name: '喜欢' }).click()
    await card.getByText('九公里刚刚好').click()
    await phone.shows('pages/subPack/chat/room/makeOrder')
    await backKey(phone)
    await phone.shows('pages/index/index')
    // The page has left, and nothing of it stays behind.
    await expect(phone.page.locator('.page')).toHaveCount(1)
    const moved = phone.page.locator('html')
    // The list is in order: the heart, then page and post on opening, and both again on the way
    // back. With reduced motion animate must not be called even once, so the attribute never
    // appears.
    await (moves ? expect(moved).toHaveAttribute('data-moved', ' i-ph-heart page post page post') : expect(moved).not.toHaveAttribute('data-moved'))
  })
}

test('a talk rises with what is said, from where it stood; nothing moves for whoever reads further back', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/chat/index')
  await phone.top.getByText('阿杰').first().click()
  await phone.shows('pages/subPack/chat/chat')
  const field = phone.top.getByRole('textbox').first()
  // Three lines make the new row tall, so a talk that jumped by its height would be plain to see.
  await field.fill('一行\n两行\n三行')
  const newest = phone.top.locator('.message').first()
  await expect(newest).toBeVisible()
  // The first frame after each change, in which the talk has not moved yet.
  await newest.evaluate((row) => {
    const before = row.getBoundingClientRect().bottom
    // The observer is called after a change but before the next frame is drawn. If no animation
    // exists yet, it waits for the next change. Otherwise it stops watching and halts the
    // animation at time 0, where the old row must stand exactly as before.
    new MutationObserver((_, observer) => {
      const rows = row.closest('.box')!.firstElementChild!
      const [way] = rows.getAnimations()
      if (!way)
        return
      observer.disconnect()
      way.pause()
      way.currentTime = 0
      // Two frames give the browser time to apply the halted state. A difference of 0 means that
      // the rise starts from the old position.
      requestAnimationFrame(() => requestAnimationFrame(() => document.documentElement.dataset.jumped = String(Math.round(row.getBoundingClientRect().bottom - before))))
    }).observe(row.closest('.conversation')!, { subtree: true, childList: true, attributes: true })
  })
  await phone.top.getByRole('button', { name: '发送', exact: true }).click()
  await expect(phone.page.locator('html')).toHaveAttribute('data-jumped', '0')
})
