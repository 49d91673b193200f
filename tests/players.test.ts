/*
 * Checks that the video and audio players do what touches ask of them, reading the state from the
 * media elements and the slider. The videos are started through the app's media module and then
 * tapped and swiped. The recording is opened by address and played, paused and moved.
 */
import type { Phone } from './app'
import { expect, test } from './app'

test.use({ sources: true, os: 'ios' })

/**
 * Gives a pair for each video in page order: the file name without its path, and whether it is
 * paused.
 */
const videos = (phone: Phone) => phone.top.locator('video').evaluateAll(all => (all as HTMLVideoElement[]).map(({ src, paused }) => [src.split('/').pop(), paused]))

test('a group of videos opens at the one that was tapped and plays the one in sight', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/util/agreement?code=2')
  // Browsers let nothing sound before the first touch.
  await phone.top.getByText('隐私政策').first().click()
  const list = ['cover/kayak.mp4', 'cover/surfing.mp4', 'cover/skate-park.mp4']
  await phone.page.evaluate(async (list) => {
    const media = '/src/services/media.js'
    ;(await import(media)).playVideo(list[1], list)
  }, list)
  await phone.shows('pages/subPack/util/playVideo/video')
  // The second of the list was asked for, so it plays between its two paused neighbours.
  await expect.poll(() => videos(phone)).toEqual([['kayak.mp4', true], ['surfing.mp4', false], ['skate-park.mp4', true]])

  await phone.top.locator('video').nth(1).click({ position: { x: 60, y: 300 } })
  await expect.poll(() => videos(phone).then(all => all[1])).toEqual(['surfing.mp4', true])
  await phone.top.locator('video').nth(1).click({ position: { x: 60, y: 300 } })
  await expect.poll(() => videos(phone).then(all => all[1])).toEqual(['surfing.mp4', false])

  const finger = await phone.page.context().newCDPSession(phone.page)
  await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: 200, y: 600 }] })
  // The finger moves from 580 up to 100 in steps of 40, thirteen moves in all, so that the player
  // sees a drag and not a jump.
  for (let y = 580; y >= 100; y -= 40)
    await finger.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: [{ x: 200, y }] })
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  // The last video has no successor, so only the one before it is kept beside it.
  await expect.poll(() => videos(phone)).toEqual([['surfing.mp4', true], ['skate-park.mp4', false]])
})

test('a recording plays, pauses and goes on where it was', async ({ phone }) => {
  await phone.signIn()
  // The name is encoded once and must be decoded once: %25 becomes a bare percent sign, on which a
  // second decoding would throw.
  await phone.open('/pages/subPack/util/playAudio/audio?url=sound%2F12.wav&name=%E6%99%A8%E8%B7%91%20100%25%20%26%20more')
  await expect(phone.top.getByRole('heading', { name: '晨跑 100% & more' })).toBeVisible()
  const at = () => phone.top.getByRole('slider').inputValue().then(Number)
  await phone.top.getByRole('button', { name: '播放' }).click()
  await expect.poll(at).toBeGreaterThan(1)
  await phone.top.getByRole('button', { name: '暂停' }).click()
  const paused = await at()
  await phone.top.getByRole('slider').fill('8')
  await phone.top.getByRole('button', { name: '播放' }).click()
  await expect.poll(at).toBeGreaterThan(8)
  // The recording was paused before 8, so passing 8 afterwards comes from the slider and not from
  // the time played.
  expect(paused).toBeLessThan(8)
})
