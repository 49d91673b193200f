/*
 * Takes a form through empty, loaded, changed and sent, and checks in each state what the back
 * handler registered by `keepWritten` answers.
 */
import { expect, it, vi } from 'vitest'
import { reactive } from 'vue'
import { keepWritten } from './unsaved'

const page = vi.hoisted(() => ({ close: vi.fn(), back: (): boolean => false }))
// `onBack` puts the handler into `page.back`, so the test goes back by calling it; true means that
// something is unsaved.
vi.mock('@/phone/page', () => ({ usePage: () => page, holdWords: () => {}, onBack: (back: () => boolean) => page.back = back }))
vi.mock('@/common/askToDiscard', () => ({ askToDiscard: async () => false }))

it('asks before words go, not where nothing is one\'s own any more', () => {
  const form = reactive({ content: '', pictures: [] as { path: string, progress: number }[] })
  const sent = reactive({ accepted: false })
  const own = keepWritten(() => form, sent)
  expect(page.back(), 'an empty form').toBe(false)

  // What the server has comes late.
  Object.assign(form, { content: '周六双打', pictures: [{ path: 'a.png', progress: 1 }] })
  own.settle()
  // Only the `path` of a picture goes into the compared text, so progress from 1 to 100 is no
  // change.
  form.pictures[0]!.progress = 100
  expect(page.back(), 'as it was stored').toBe(false)

  form.content += '，欢迎新手'
  expect(page.back(), 'changed').toBe(true)
  sent.accepted = true
  expect(page.back(), 'sent').toBe(false)
})
