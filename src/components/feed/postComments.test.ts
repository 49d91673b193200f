/*
 * Checks what `write` hands back when `reload` brings no new post: the new comment, fetched by
 * itself, and a count on the old post raised from 4 to 5.
 */
import type { DynamicDetail } from '@contract'
import { expect, it, vi } from 'vitest'
import { server } from '@/common/api/testing'
import { postComments } from './postComments'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))

it('shows a comment that has arrived although its post did not come again', async () => {
  const post = { id: '1', comment_total_count: 4, comment: { list: [{ id: '4' }], count: 4 } } as DynamicDetail
  const fresh = { id: '5', review: '好球' }
  server.answers['/dynamic/dynamic-comment-list'] = { list: [fresh], count: 5 }
  // The getter returns the same object before and after `reload`, which is how `write` notices
  // that nothing came.
  const source = postComments(() => post, async () => {}, () => true)
  expect([await source.write('好球'), post.comment_total_count]).toEqual([[fresh], 5])
})
