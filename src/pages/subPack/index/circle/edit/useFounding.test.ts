/*
 * Loses the answer to a founding request, then lets the circle turn up in the person's list. The
 * second call must recognise it there and update it instead of founding another.
 */
import type { CircleForm } from '@contract'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { server } from '@/common/api/testing'
import { useChatStore } from '@/store/modules/chat'
import { useFounding } from './useFounding'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))

const circle = { name: '江边飞盘' } as CircleForm
/** Of the same name, but for the one that has let the person in meanwhile. */
const room = (id: string) => ({ id, room_id: id, name: id === '9' ? '夜跑团' : circle.name })
const lists = (...ids: string[]) => server.answers['/live-chat/chat'] = { history: [], contacts: { room: [{ id: '0', name: '圈子', list: ids.map(room) }] } }

it('founds a circle once, however often its answer is lost', async () => {
  setActivePinia(createPinia())
  server.reset()
  // Somebody else's bears the same name.
  lists('7')
  const found = useFounding()
  // Founding notes which rooms exist beforehand, so the list has to be loaded first.
  await vi.waitFor(() => expect(useChatStore().historyLoading).toBe(true))
  const lost = Promise.reject({ errMsg: 'request:fail' })
  server.answers['/circle/operate'] = lost
  await expect(found(circle)).rejects.toEqual({ errMsg: 'request:fail' })
  // Room 9 has another name and 7 was there before, which leaves 8.
  lists('9', '7', '8')
  server.answers['/circle/operate'] = ''
  // The name has changed since, yet the search goes by the one first sent.
  expect(await found({ ...circle, name: '江边飞盘队', brief_introduction: '周日三点' })).toMatchObject({ data: '8' })
  expect(server.sentTo('/circle/operate'), 'what was written since').toMatchObject([{ code: '1' }, { code: '2', id: '8', brief_introduction: '周日三点' }])
})
