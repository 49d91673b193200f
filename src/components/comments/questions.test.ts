import type { Comment } from './thread'
import { expect, it, vi } from 'vitest'
import { $http } from '@/common/api/api'
import { recruitQuestions } from './questions'

vi.mock('@/services/people', () => ({ isOwn: ({ user_id }: { user_id: string }) => user_id === '4' }))

it('does not write twice what stands there although its answer was lost', async () => {
  const said = (id: number, content = '谢谢', user_id = '2') => ({ id: String(id), user_id, content, user: { name: '安安', picture: '' }, creation_time: '刚刚' })
  let answers = Array.from({ length: 10 }, (_, index) => said(index))
  const lost = { code: 0, msg: '', data: '' }
  vi.spyOn($http, 'post').mockImplementation(() => Promise.reject(lost))
  vi.spyOn($http, 'get').mockImplementation((async (_: string, { page }: { page: number }) => ({ data: { list: answers.slice((page - 1) * 10, page * 10) } })) as never)
  const answer = () => recruitQuestions('6001').answer({ id: '800', user_id: '2' } as Comment, {} as Comment, '谢谢')

  await expect(answer()).rejects.toBe(lost)
  answers = [...answers, said(10, '谢谢', '4')]
  expect(await answer()).toMatchObject([{ id: '10', review: '谢谢', name: '安安' }])
  answers.push(said(11, '明天见', '4'))
  await expect(answer()).rejects.toBe(lost)
})
