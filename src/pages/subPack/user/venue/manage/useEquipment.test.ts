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
  silence.catch(() => {})
  const post = vi.spyOn($http, 'post').mockRejectedValue(lost)
  server.answers[LIST] = { list: [] }
  const equipment = useEquipment()
  await equipment.answer.reload()
  equipment.add()
  const told = { name: '台球桌', details: '新台', money: '20', quantity: '2' }
  Object.assign(equipment.entries[0]!, told, { cover: [{ url: 'a.png', path: 'a.png', id: '', online: 0 }] })

  server.answers[LIST] = silence
  expect([await equipment.save.run(), await equipment.save.run()]).toEqual([false, false])
  server.answers[LIST] = { list: [{ ...told, id: '7', path: 'a.png' }] }
  expect([await equipment.save.run(), ui.toast?.title, equipment.entries.map(({ id }) => id)]).toEqual([true, '刚才已经添加成功', ['7']])
  expect(post).toHaveBeenCalledOnce()
})
