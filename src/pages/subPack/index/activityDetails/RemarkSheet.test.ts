/*
 * Mounts the sheet with a list of remarks and sends one whose answer gets lost, then reads the
 * toast. The first test lets the remark arrive at the server all the same; the second leaves open
 * whether it did, as the list had never loaded. `say` does the typing and tapping for both.
 */
import type { Evaluation } from '@contract'
import type { PagedList } from '@/common/usePagedList'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { createApp, h } from 'vue'
import { server } from '@/common/api/testing'
import { usePagedList } from '@/common/usePagedList'
import { ui } from '@/phone/ui'
import { useUserStore } from '@/store/modules/user'
import RemarkSheet from './RemarkSheet.vue'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))

const SAY = '/lug-activity/lug-activity-evaluate'
const lost = { errMsg: 'request:fail' }
const mine = { name: '小林', content: '算我一个' } as Evaluation

beforeEach(() => {
  setActivePinia(createPinia())
  useUserStore().SET_USER_INFO({ user_id: '1', name: '小林' })
  server.reset()
})

/** Says the same once more, and gives what the person is told. */
async function say(remarks: PagedList<Evaluation>) {
  const place = document.body.appendChild(document.createElement('div'))
  const app = createApp({ render: () => h(RemarkSheet, { modelValue: true, activity: '9', application: '', label: '1', remarks }) })
  app.mount(place)
  const field = await vi.waitFor(() => document.querySelector('textarea')!)
  field.value = mine.content
  field.dispatchEvent(new Event('input'))
  // Cleared before the tap, so that the wait below ends with the toast of this remark and not with
  // an older one.
  ui.toast = undefined
  ;[...document.querySelectorAll('button')].find(button => button.textContent.trim() === '确认')!.click()
  await vi.waitFor(() => expect(ui.toast).toBeTruthy())
  app.unmount()
  return ui.toast!.title
}

it('finds a remark whose answer was lost, though the same words of theirs stand on a later page', async () => {
  // Pages hold ten, so the old remark at index 12 comes with the second page, which is why both
  // are loaded below.
  const said = Array.from({ length: 15 }, (_, at) => at === 12 ? mine : { ...mine, name: '阿杰' })
  const remarks = usePagedList<Evaluation>(async page => said.slice(page * 10 - 10, page * 10))
  await remarks.next()
  await remarks.next()
  server.answers[SAY] = {
    then(_: unknown, fail: (reason: object) => void) {
      // The remark is stored first and the request fails afterwards, as when only the answer is
      // lost.
      said.unshift(mine)
      fail(lost)
    },
  }
  expect(await say(remarks)).toBe('操作成功')
})

it('does not take old words for lost ones where the list had not come', async () => {
  // The first load fails and later ones bring the old remark, which nobody could tell from a new
  // one.
  const remarks = usePagedList<Evaluation>(vi.fn(async () => [mine]).mockRejectedValueOnce(lost))
  await remarks.next()
  // A getter makes the rejection only when it is read, so it does not lie unhandled before.
  server.answers = { get [SAY]() { return Promise.reject(lost) } }
  expect(await say(remarks)).toContain('可能已经发布')
})
