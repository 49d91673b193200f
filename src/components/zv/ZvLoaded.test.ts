/*
 * Feeds the loader one useless answer and then a good one, and checks that a tap on the retry
 * button leads from the first to the second. The slot reads `data.list` without a check, so a
 * record without its list throws while it is drawn.
 */
import { expect, it, vi } from 'vitest'
import { createApp, h, nextTick } from 'vue'
import { useLoaded } from '@/common/useLoaded'
import ZvLoaded from './ZvLoaded.vue'

it.each([
  ['nothing', null],
  ['a record without its list', {}],
])('offers to try again when %s has come, then shows what does', async (_, first) => {
  // Keeps the expected errors out of the test's output.
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const request = vi.fn<() => Promise<{ data: any }>>()
    .mockResolvedValueOnce({ data: first })
    .mockResolvedValueOnce({ data: { list: ['晨跑'] } })
  const from = useLoaded(request)
  const place = document.createElement('div')
  createApp({ render: () => h(ZvLoaded, { from }, { default: ({ data }: { data: { list: string[] } }) => h('p', data.list.join()) }) }).mount(place)
  await vi.waitFor(() => expect(place.textContent).toContain('重新加载'))
  place.querySelector('button')!.click()
  await vi.waitFor(() => expect(from.state).toBe('ready'))
  // The state is ready before Vue has drawn it.
  await nextTick()
  expect(place.textContent).toBe('晨跑')
})
