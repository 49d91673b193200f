import type { Evaluation } from '@contract'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { createApp, h } from 'vue'
import { server } from '@/common/api/testing'
import { usePagedList } from '@/common/usePagedList'
import { ui } from '@/phone/ui'
import { useUserStore } from '@/store/modules/user'
import RemarkSheet from './RemarkSheet.vue'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))

it('finds a remark whose answer was lost, though the same words of theirs stand on a later page', async () => {
  setActivePinia(createPinia())
  useUserStore().SET_USER_INFO({ user_id: '1', name: '小林' })
  const said = Array.from({ length: 15 }, (_, at) => ({ name: at === 12 ? '小林' : '阿杰', content: '算我一个' }) as Evaluation)
  const remarks = usePagedList<Evaluation>(async page => said.slice(page * 10 - 10, page * 10))
  await remarks.next()
  await remarks.next()
  server.answers['/lug-activity/lug-activity-evaluate'] = {
    then(_: unknown, fail: (reason: object) => void) {
      said.unshift({ name: '小林', content: '算我一个' } as Evaluation)
      fail({ errMsg: 'request:fail' })
    },
  }
  createApp({ render: () => h(RemarkSheet, { modelValue: true, activity: '9', application: '', label: '1', remarks }) }).mount(document.body)
  const field = await vi.waitFor(() => document.querySelector('textarea')!)
  field.value = '算我一个'
  field.dispatchEvent(new Event('input'))
  ;[...document.querySelectorAll('button')].find(button => button.textContent.trim() === '确认')!.click()
  await vi.waitFor(() => expect(ui.toast?.title).toBe('操作成功'))
})
