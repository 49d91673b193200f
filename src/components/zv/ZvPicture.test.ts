/*
 * Checks that a picture which failed gives way to a drawn cover, and gets its own address back
 * once the network returns.
 */
import { expect, it } from 'vitest'
import { createApp, nextTick } from 'vue'
import { phone } from '@/phone/simulate'
import ZvPicture from './ZvPicture.vue'

it('tries again what it could not have, once the phone is connected', async () => {
  const place = document.createElement('div')
  createApp(ZvPicture, { src: 'cover/kayak.png', kind: 'cover' }).mount(place)
  const shown = () => place.querySelector('img')!.src
  const own = shown()
  // Dispatched by hand, so that no picture has to be requested for the failure.
  place.querySelector('img')!.dispatchEvent(new Event('error'))
  await nextTick()
  expect(shown()).toMatch(/pictures\/cover-\d\.svg$/)
  phone.network('cellular')
  await nextTick()
  expect(shown()).toBe(own)
})
