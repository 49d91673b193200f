/*
 * Checks that `latest` reads on past a full first page of answers.
 */
import type { Comment } from './thread'
import { expect, it, vi } from 'vitest'
import { server } from '@/common/api/testing'
import { recruitQuestions } from './questions'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))

it('finds the last answer to a question, which stands at the end of all pages', async () => {
  // Eleven answers are one more than a page holds.
  const answers = Array.from({ length: 11 }, (_, id) => ({ id: String(id), user_id: '2', content: '谢谢', user: { name: '安安', picture: '' }, creation_time: '刚刚' }))
  Object.defineProperty(server.answers, '/recruit/recruit-comment-reply-list', {
    // Each read takes the next ten away, so the second request gets only the answer with id '10'.
    get: () => ({ list: answers.splice(0, 10) }),
  })
  expect((await recruitQuestions('6001').latest({ id: '800' } as Comment)).at(-1)).toMatchObject({ id: '10', review: '谢谢', name: '安安' })
})
