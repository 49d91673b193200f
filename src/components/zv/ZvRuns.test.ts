/*
 * Draws messages with markup in them and checks what becomes text, what becomes an element and
 * what a tap tells.
 */
import { expect, it, vi } from 'vitest'
import { createApp } from 'vue'
import ZvRuns from './ZvRuns.vue'

function draw(props: Record<string, unknown>) {
  const place = document.createElement('div')
  createApp(ZvRuns, props).mount(place)
  return place
}

it('shows what people wrote as text, blanks and line feeds included', () => {
  const hostile = '<img src=x onerror=alert(1)> &amp; "a"\n  <b>b</b>'
  // The same text stands alone, as the label of a link and after a mention: each way in must leave
  // it as written.
  for (const message of [hostile, `a(javascript:alert)[${hostile}]`, `unite(1_<b>x</b>)${hostile}`]) {
    const place = draw({ text: message })
    expect(place.querySelector('img, b, a')).toBeNull()
    expect(place.textContent).toContain(hostile)
  }
})

it('tells what was tapped, except in a list row', () => {
  const onMention = vi.fn()
  const onPicture = vi.fn()
  const text = 'unite(7_小明)img[a.png]'
  const place = draw({ text, userId: 7, onMention, onPicture })
  place.querySelector<HTMLElement>('.own')!.click()
  place.querySelector('img')!.click()
  // The id comes out of the markup as a string, though `userId` was given as a number.
  expect(onMention).toHaveBeenCalledWith(expect.objectContaining({ user_id: '7', name: '小明' }))
  expect(onPicture).toHaveBeenCalledWith(expect.objectContaining({ path: 'a.png' }))

  const row = draw({ text: `${text}\nface[ok]face[没有]`, plain: true })
  // In a plain row a picture becomes a word and the line feed goes. The one image left is the
  // known face; the unknown one keeps its markup.
  expect(row.textContent).toBe('@小明[图片]face[没有]')
  expect(row.querySelectorAll('img')).toHaveLength(1)
})
