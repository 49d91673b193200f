/*
 * Checks that saving equipment never adds it twice when answers are lost. The fake list decides
 * what `useEquipment` can find out after a failed post: a rejected one means that nobody can look,
 * a filled one shows what was stored.
 */
import { expect, it, vi } from 'vitest'
import { $http, server } from '@/common/api/testing'
import { ui } from '@/phone/ui'
import { signIn } from '@/store/modules/chat/testing'
import { useEquipment } from './useEquipment'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))

const LIST = '/home/equipment-list'

it('equipment is added once although no answer comes and nobody can look', async () => {
  await signIn()
  const lost = { errMsg: 'request:fail' }
  const silence = Promise.reject(lost)
  // Marks the rejection as handled, since the promise exists before anybody waits for it.
  silence.catch(() => {})
  const post = vi.spyOn($http, 'post').mockRejectedValue(lost)
  server.answers[LIST] = { list: [] }
  const equipment = useEquipment()
  await equipment.answer.reload()
  equipment.add()
  const told = { name: '台球桌', details: '新台', money: '20', quantity: '2' }
  // The cover's `url` has to equal the `path` of the stored row, because contents are compared as
  // a whole.
  Object.assign(equipment.entries[0]!, told, { cover: [{ url: 'a.png', path: 'a.png', id: '', online: 0 }] })

  server.answers[LIST] = silence
  expect([await equipment.save.run(), await equipment.save.run()]).toEqual([false, false])
  // Number 7 was not in the list loaded at first, so a row with the same content counts as the one
  // just added.
  server.answers[LIST] = { list: [{ ...told, id: '7', path: 'a.png' }] }
  expect([await equipment.save.run(), ui.toast?.title, equipment.entries.map(({ id }) => id)]).toEqual([true, '刚才已经添加成功', ['7']])
  // Three saves, one request.
  expect(post).toHaveBeenCalledOnce()

  // Whoever writes on after a lost answer finds that stored, too.
  const add = (name: string) => {
    equipment.add()
    Object.assign(equipment.entries.at(-1)!, told, { name, cover: [{ url: 'a.png', path: 'a.png', id: '', online: 0 }] })
  }
  const row = (id: string, name: string, money = '20') => ({ ...told, id, name, money, path: 'a.png' })
  add('飞镖机')
  server.answers[LIST] = silence
  await equipment.save.run()
  // Changed after the lost save: the server has this entry with 20, the person now wants 30.
  equipment.entries.at(-1)!.money = '30'
  add('桌球杆')
  server.answers[LIST] = { list: [row('7', '台球桌'), row('8', '飞镖机')] }
  // Forgets the earlier calls, so that only those of the last save are compared.
  post.mockClear()
  post.mockResolvedValue({ code: 200, msg: '', data: '' })
  expect(await equipment.save.run()).toBe(true)
  // The entry found as number 8 is edited with its new price, and only the new one is added.
  expect(post.mock.calls.map(([, body]) => body)).toMatchObject([
    { code: '2', device_information: [{ id: '8', money: '30' }] },
    { code: '1', device_information: [{ name: '桌球杆' }] },
  ])
})
