/*
 * Runs useCourses against a faked server whose first save gets no answer, and compares what the
 * second save posts with what is expected. Between the two the price goes from 80 to 90, while the
 * server's list already holds the course at 80.
 */
import { expect, it, vi } from 'vitest'
import { $http, server } from '@/common/api/testing'
import { pages } from '@/phone/pages'
import { signIn } from '@/store/modules/chat/testing'
import { useCourses } from './useCourses'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))
vi.mock('@/phone/page', async actual => ({ ...await actual<object>(), usePage: () => ({}) }))

it('what is written after a lost answer is stored, too, and nothing twice', async () => {
  await signIn()
  vi.spyOn(pages, 'switchTab').mockResolvedValue(true)
  const LIST = '/coach-home/course-list'
  const lost = { errMsg: 'request:fail' }
  const silence = Promise.reject(lost)
  // The promise is rejected before anybody waits for it; without this handler the run would report
  // an unhandled rejection.
  silence.catch(() => {})
  const post = vi.spyOn($http, 'post').mockRejectedValue(lost)
  const stored = { id: '1', label_id: '101', name: '单打', content: '步法', img_: [], price: '60' }
  server.answers[LIST] = { course: [stored] }
  const courses = useCourses()
  await courses.answer.reload()
  courses.add()
  Object.assign(courses.entries[1]!, { label_id: '102', name: '双打', content: '轮转', price: '80' })
  server.answers[LIST] = silence
  expect(await courses.save.run()).toBe(false)

  courses.entries[1]!.price = '90'
  server.answers[LIST] = { course: [stored, { id: '2', label_id: '102', name: '双打', content: '轮转', img_: [], price: '80' }] }
  // Forgets the posts of the first save, so that only those of the second are compared.
  post.mockClear()
  post.mockResolvedValue({ code: 200, msg: '', data: '' })
  expect(await courses.save.run()).toBe(true)
  expect(post.mock.calls.map(([, body]) => body)).toEqual([
    { insert_data: [], update_data: [expect.objectContaining({ id: '2', price: '90' })], delete_data: [] },
  ])
})
