/*
 * Plays whole payments through the mounted sheet, with the server's answers and the payment app's
 * behaviour set by each test. `pay` gives a promise that is held while the test taps its way
 * through, and awaited only at the end for the outcome. What counts as paid is read from the
 * record in '/home/my-lug' or from the balance, so a test changes those answers between steps.
 */
import type { PaymentOrder } from '@/store/modules/order/request'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { createApp, h, nextTick, ref } from 'vue'
import { server } from '@/common/api/testing'
import { phone, signals } from '@/phone/simulate'
import { ui } from '@/phone/ui'
import { useUserStore } from '@/store/modules/user'
import PaySheet from './PaySheet.vue'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))

const order = { type: '8', id: '3', money: '40', beiz: { id: '71' } } as const
let place: HTMLElement
const sheet = ref<InstanceType<typeof PaySheet>>()

beforeEach(() => {
  server.reset()
  server.answers['/home/user-balance'] = { currency: '100' }
  setActivePinia(createPinia())
  useUserStore().SET_LOGIN_STATUS({ pay_pwd: '1' })
  ui.toast = undefined
  place = document.createElement('div')
  createApp(() => h(PaySheet, { ref: sheet })).mount(place)
})

/**
 * Throws while there is no such button, which lets `vi.waitFor` try again until it shows. The
 * start of the text is enough: '余额' also finds a row that goes on with the sum.
 */
const tap = (name: string) => [...place.querySelectorAll<HTMLElement>('button')].find(button => button.textContent!.trim().startsWith(name))!.click()

async function choose(method: string) {
  await vi.waitFor(() => tap(method))
  tap('确认')
}

it('pays in place; a payment that was left leaves the sheet open for another try', async () => {
  // Not awaited: this one promise outlasts the missing choice and the cancelled payment, and
  // resolves with the second try.
  const paying = sheet.value!.pay(order)
  await vi.waitFor(() => tap('确认'))
  expect(ui.toast?.title).toBe('请先选择付款方式！')
  phone.payment.answer = 'cancelled'
  await choose('微信')
  // Payments load with the first one.
  await vi.waitFor(() => expect(ui.toast?.title).toBe('支付失败！'))
  phone.payment.answer = 'paid'
  // The record with the order's `beiz` id now has code '5', which counts as paid; the next test
  // starts from '2', which does not.
  server.answers['/home/my-lug'] = { list: [{ id: '71', code: '5' }] }
  tap('确认')
  expect(await paying).toBe('paid')
  expect(server.sentTo('/pay/payment')).toEqual(Array.from({ length: 2 }).fill({ WIDtotal_amount: '40', s_id: '3', purpose: '8', beiz: { id: '71' }, otherParamsKey: 'beiz', pay_code: '2', app: '1' }))
})

it('looks at the record when somebody comes back from a payment app that keeps silent', async () => {
  phone.payment.answer = 'silent'
  server.answers['/home/my-lug'] = { list: [{ id: '71', code: '2' }] }
  const paying = sheet.value!.pay(order)
  await choose('支付宝')
  // The return from the other app is listened for only once the payment has been submitted;
  // signals sent earlier would go unheard.
  await vi.waitFor(() => expect(server.sentTo('/pay/payment')).toHaveLength(1))
  server.answers['/home/my-lug'] = { list: [{ id: '71', code: '5' }] }
  signals.emit('background')
  signals.emit('foreground')
  expect(await paying).toBe('paid')
})

it('a payment by balance without an answer ends, to be looked after, and another one\'s money is no proof of it', async () => {
  // Closed sheets stay in the page, hidden by their style, so only the visible ones count.
  const open = () => [...place.querySelectorAll<HTMLElement>('.sheet')].filter(({ style }) => style.display !== 'none')
  async function payFromBalance(next: PaymentOrder) {
    await vi.waitFor(() => expect(open()).toEqual([]))
    const paying = sheet.value!.pay(next)
    await vi.waitFor(() => expect(open()).toHaveLength(1))
    await choose('余额')
    // The second sheet is the one that asks for the password.
    await vi.waitFor(() => expect(open()).toHaveLength(2))
    for (const digit of '123456') {
      tap(digit)
      await nextTick()
    }
    return paying
  }
  const silence = Promise.reject({ errMsg: 'request:fail timeout' })
  // Marks the rejection as handled, since it exists before any request picks it up and Vitest
  // would report it.
  silence.catch(() => {})
  server.answers['/pay/payment'] = silence
  expect(await payFromBalance(order)).toBe('unheard')
  expect(ui.toast?.title).toContain('确认未扣款再支付')

  server.answers['/pay/payment'] = ''
  expect(await payFromBalance({ ...order, beiz: { id: '72' } })).toBe('paid')
  // 100 - 40 = 60 looks like the unheard payment for '71', but that money went to '72'. The sheet
  // therefore has to ask before it pays again.
  server.answers['/home/user-balance'] = { currency: '60' }
  const again = payFromBalance(order)
  await vi.waitFor(() => expect(ui.dialogs).toHaveLength(1))
  ui.dialogs[0]!.answer(true)
  expect(await again).toBe('paid')
  // The unheard one, the one for '72' and the repeated one: the dialog itself sent nothing.
  expect(server.sentTo('/pay/payment')).toHaveLength(3)
})
