/*
 * Mounts the real gate on content whose loader and payment answer the test controls, and goes
 * through the same purchase three times. `join` returns what the person is told and how many
 * payment requests have gone out so far.
 */
import type { ContentFace } from '@contract'
import type { Loaded } from '@/common/useLoaded'
import { expect, it, vi } from 'vitest'
import { createApp } from 'vue'
import { server } from '@/common/api/testing'
import { useLoaded } from '@/common/useLoaded'
import { ui } from '@/phone/ui'
import { signIn } from '@/store/modules/chat/testing'
import ContentGate from './ContentGate.vue'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))

const BUY = '/circle/buy-vip'

it('sells a membership once, though its answer is lost; while nobody can look the person decides', async () => {
  await signIn()
  const silence = Promise.reject({ errMsg: 'request:fail' })
  // Keeps the rejection from being reported as unhandled before anybody waits for it.
  silence.catch(() => {})
  const content = { id: '9', label_id: '6', buy_static: '1', buy_vip: '0', vip_money: '88', room_id: '201' }
  let answer = Promise.resolve({ data: content })
  const from = useLoaded(() => answer) as unknown as Loaded<ContentFace>
  await from.reload()
  const place = document.createElement('div')
  const app = createApp(ContentGate, { from })
  app.mount(place)

  async function join() {
    // A toast left from the round before would end the wait below at once.
    ui.toast = undefined
    place.querySelector<HTMLElement>('.plans button')!.click()
    ui.dialogs[0]!.answer(true)
    await vi.waitFor(() => expect(ui.toast ?? ui.dialogs[0]).toBeTruthy())
    const question = ui.dialogs[0]?.content
    ui.dialogs[0]?.answer(false)
    await new Promise(resolve => setTimeout(resolve))
    return [question ?? ui.toast!.title, server.sentTo(BUY).length]
  }
  // Both the payment and the look at the content fail from here on.
  server.answers[BUY] = answer = silence
  expect(await join()).toEqual(['网络异常，请先查看金币余额，确认未扣款再支付', 1])
  expect(await join()).toEqual([expect.stringContaining('是否再提交一次'), 1])
  // Now the content shows the membership, so the first payment did arrive.
  answer = Promise.resolve({ data: { ...content, buy_vip: '1' } })
  expect(await join()).toEqual(['刚才已经支付成功', 1])
  app.unmount()
})
