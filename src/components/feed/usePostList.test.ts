/*
 * Pages through 25 posts after three of the first ten were deleted, and expects the list to equal
 * what the server still has.
 */
import type { DynamicPost } from '@contract'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import { effectScope } from 'vue'
import { events } from '@/phone/events'
import { usePostList } from './usePostList'

it('leaves out and repeats nothing after posts were deleted', async () => {
  setActivePinia(createPinia())
  let server = Array.from({ length: 25 }, (_, index) => ({ id: String(index), user_id: '1', img: [] as string[] }) as DynamicPost)
  const scope = effectScope()
  const list = scope.run(() => usePostList(async page => server.slice((page - 1) * 10, page * 10)))!
  await list.reload()
  // The server's pages move up by three: its page 2 now begins with post 13, so going straight on
  // to it would skip 10, 11 and 12.
  for (const id of ['2', '5', '7']) {
    server = server.filter(post => post.id !== id)
    events.emit('postDeleted', id)
  }
  while (list.state === 'idle')
    await list.next()
  expect(list.rows.map(({ id }) => id)).toEqual(server.map(({ id }) => id))
  scope.stop()
})
