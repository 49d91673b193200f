/*
 * Answers the home list's requests by hand, in an order the test chooses, and then compares the
 * parameters they were sent with.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { $http } from '@/common/api/api'
import { useHomeCards } from './useHomeCards'

it('goes on from the newest answer, and names what is the user\'s own once', async () => {
  setActivePinia(createPinia())
  const answers: ((end: string) => void)[] = []
  const get = vi.spyOn($http, 'get').mockImplementation((() => new Promise(resolve => answers.push(end => resolve({ data: { list: [{ id: end, label_id: '6' }], end } })))) as never)
  const list = useHomeCards({ release_label: '6', create_circle: '' })
  const first = list.next()
  answers[0]!('a')
  await first

  // Two requests are now out together. The newer is answered first, so the 'late' end must not
  // replace 'new' in the fourth request, nor its row stand in the list.
  void list.next()
  const refreshed = list.reload()
  answers[2]!('new')
  await refreshed
  answers[1]!('late')
  await new Promise(resolve => setTimeout(resolve))
  void list.next()
  expect(get.mock.calls.map(([, params]) => params)).toMatchObject([
    { page: 1, end: '', release_label: '6' },
    { page: 2, end: 'a', release_label: '' },
    { page: 1, end: '' },
    { page: 2, end: 'new' },
  ])
  expect(list.rows.map(({ id }) => id)).toEqual(['new'])
})
