/*
 * Takes a form through a refusal, a success and a repeated tap, with fake timers in place of the
 * wait before the page answers.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { ui } from '@/phone/ui'
import { useSubmit } from './useSubmit'

const answer = vi.fn()
vi.mock('@/phone/page', () => ({ usePage: () => ({ answer }) }))
beforeEach(() => vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

it('sends an accepted form no second time while its page is still there', async () => {
  const post = vi.fn().mockRejectedValueOnce({ msg: '系统繁忙' }).mockResolvedValue({ msg: '' })
  const form = useSubmit(post, { wait: 1500 })
  await form.run()
  expect([ui.toast?.title, form.accepted]).toEqual(['系统繁忙', false])

  // The refusal left `accepted` false, so the first of these runs posts again; the second stops at
  // `accepted`, which makes two posts in all, not three.
  await form.run()
  await form.run()
  expect([ui.toast?.title, post.mock.calls.length, answer.mock.calls.length]).toEqual(['操作成功！', 2, 0])
  vi.advanceTimersByTime(1500)
  expect(answer).toHaveBeenCalledExactlyOnceWith(true)
})
