/*
 * Runs the cashier page against the testing server and the simulated phone, and checks through
 * clicks, toasts and dialogs that nobody pays twice or pays a price they did not agree to. The
 * first test keeps one store through all its cashiers while orders arrive late. The others use
 * `openCashier`, which resets the server and Pinia, so their counts of requests start at zero, and
 * most leave a payment in doubt with `payInVain`. Such doubt ends through the server's record
 * where the order has one, else through a question to the person.
 */
import type { Page } from '@/phone/pages'
import type { PaymentOrder } from '@/store/modules/order/request'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { createApp, nextTick } from 'vue'
import { server } from '@/common/api/testing'
import { pageKey } from '@/phone/page'
import { phone, signals } from '@/phone/simulate'
import { ui } from '@/phone/ui'
import { useOrderStore } from '@/store/modules/order'
import { useUserStore } from '@/store/modules/user'
import payOrder from './payOrder.vue'

// Vitest lifts this above the imports, so the page and its stores talk to the same `server` that
// the tests fill and count.
vi.mock('@/common/api/api', () => import('@/common/api/testing'))

it('waits for the order that the server creates, and pays no other', async () => {
  server.reset()
  server.answers['/home/order-detail'] = { pay_type: '1' }
  setActivePinia(createPinia())
  phone.payment.answer = 'paid'
  const store = useOrderStore()
  const number = (order_id: string, money: string, code = '') => store.setOrder({ type: 'coachOrderCreate', order_id, money, code })

  async function open(money?: string) {
    store.SET_ORDER({ type: '0', money })
    const place = document.createElement('div')
    const app = createApp(payOrder)
    app.provide(pageKey, { id: 1, backHandlers: new Set(), listeners: {} } as unknown as Page)
    app.mount(place)
    await nextTick()
    place.querySelector<HTMLElement>('[role=radio]')?.click()
    async function confirm(told: string, amount: string) {
      await nextTick()
      const button = await vi.waitUntil(() => [...place.querySelectorAll('button')].find(({ textContent, disabled }) => textContent.trim() === '确认支付' && !disabled))
      // A toast left by the step before could satisfy the wait below before the click has done
      // anything.
      ui.toast = undefined
      button.click()
      await vi.waitFor(() => expect(ui.dialogs[0]?.content ?? ui.toast?.title).toBe(told))
      expect(place.querySelector('.amount')!.textContent).toContain(amount)
    }
    return { app, confirm }
  }

  const first = await open()
  await first.confirm('订单创建中，请稍后！', '￥0.00')
  number('71', '120')
  // The first order to arrive is the one that counts: 72 must change neither the amount nor what
  // is paid.
  number('72', '999')
  await first.confirm('支付成功', '￥120.00')
  expect(server.sentTo('/pay/payment')).toEqual([{ WIDtotal_amount: '120', s_id: '71', purpose: '0', pay_code: '1', app: '1' }])
  first.app.unmount()

  // What came too late for the last cashier is not offered by the next.
  const second = await open()
  await second.confirm('订单创建中，请稍后！', '￥0.00')
  number('73', '50', 'error')
  await second.confirm('订单生成失败，请稍后再试！', '￥50.00')
  second.app.unmount()

  // It costs more than was agreed to: both are named first. What the person agreed to wins, should it come after all.
  const changed = await open('102.20')
  number('75', '160')
  await changed.confirm('您确认的价格是￥102.20，现在需要支付￥160.00。', '您确认的是￥102.20')
  // Declining leaves the page waiting, so 76 at the agreed 102.20 can still take the place of 75.
  ui.dialogs[0]!.answer(false)
  number('76', '102.20')
  await changed.confirm('支付成功', '￥102.20')
  // Index 1 also shows that the cashier whose order failed has sent no payment in between.
  expect(server.sentTo('/pay/payment')[1]).toMatchObject({ WIDtotal_amount: '102.20', s_id: '76' })
  changed.app.unmount()

  // Whoever has agreed to the new price is not asked again.
  const agreed = await open('102.20')
  number('77', '160')
  phone.payment.answer = 'cancelled'
  await agreed.confirm('您确认的价格是￥102.20，现在需要支付￥160.00。', '您确认的是￥102.20')
  ui.dialogs[0]!.answer(true)
  await vi.waitFor(() => expect(ui.toast?.title).toBe('支付失败！'))
  // `confirm` looks at a dialog before a toast, so a second question about the price would fail
  // here.
  await agreed.confirm('支付失败！', '￥160.00')
  // `phone` is shared by the tests, so the cancelled answer must not stay behind.
  phone.payment.answer = 'paid'
  agreed.app.unmount()

  // What costs nothing asks for no password.
  const third = await open('0.00')
  number('74', '0')
  await third.confirm('支付成功', '￥0.00')
  // A free order is sent to the server too, but with `pay_code` 0 in place of the 1 above.
  expect(server.sentTo('/pay/payment').at(-1)).toEqual({ WIDtotal_amount: '0', s_id: '74', purpose: '0', pay_code: '0', app: '1' })
  third.app.unmount()
})

/**
 * A purchase of this kind shows as `buy_static` in `/knowledge/details`; the coins further down
 * have no such record.
 */
const article: PaymentOrder = { type: '11', id: '5006', money: '9.90' }

/** With one way to pay chosen. */
async function openCashier(method: number, order = article) {
  server.reset()
  server.answers['/home/user-balance'] = { currency: '100' }
  setActivePinia(createPinia())
  const user = useUserStore()
  user.SET_USER_INFO({ user_id: '1001' })
  user.SET_LOGIN_STATUS({ pay_pwd: '1' })
  const success = vi.fn()
  useOrderStore().SET_ORDER({ ...order, success })
  const place = document.createElement('div')
  const app = createApp(payOrder)
  app.provide(pageKey, { id: 1, backHandlers: new Set(), listeners: {} } as unknown as Page)
  app.mount(place)
  await nextTick()
  place.querySelectorAll<HTMLElement>('[role=radio]')[method]!.click()
  // The page disables its buttons while it is busy, so this waits up to three seconds for one that
  // can be pressed.
  const button = (name: string) => vi.waitUntil(() => [...place.querySelectorAll('button')].find(({ textContent, disabled }) => textContent.trim() === name && !disabled), 3000)
  return { app, user, success, place, tap: async (name: string) => (await button(name)).click() }
}

it('asks before a second payment once the login has ended meanwhile, and hears what the record shows late', async () => {
  phone.payment.answer = 'paid'
  const { app, user, success, place, tap } = await openCashier(0)
  await tap('确认支付')
  await vi.waitFor(() => expect(server.sentTo('/knowledge/details')).toHaveLength(1))
  // The login ends just when the phone has paid but the record does not show it yet.
  user.SET_USER_INFO({})
  await nextTick()
  await vi.waitUntil(() => !place.querySelector('button:disabled'), 3000)

  user.SET_USER_INFO({ user_id: '1001' })
  await tap('确认支付')
  await vi.waitFor(() => expect(ui.dialogs[0]?.content).toContain('仍在确认中'))
  ui.dialogs[0]!.answer(false)
  server.answers['/knowledge/details'] = { buy_static: '1' }
  // Coming back to the foreground makes the page read the record again, which now shows the
  // purchase without another press.
  signals.emit('background')
  signals.emit('foreground')
  await vi.waitFor(() => expect(success).toHaveBeenCalledOnce())
  // One more press after the success must leave the count of payments at one.
  await tap('确认支付')
  expect(server.sentTo('/pay/payment')).toHaveLength(1)
  app.unmount()
})

const lost = { errMsg: 'request:fail timeout' }

/** Pays from the balance, and the server refuses, or no answer comes. */
async function payInVain({ place, tap }: Awaited<ReturnType<typeof openCashier>>, reason?: object) {
  const answer = Promise.reject(reason)
  // The promise is rejected before a request takes it up; without this handler Vitest would report
  // an unhandled rejection.
  answer.catch(() => {})
  server.answers['/pay/payment'] = answer
  const tries = server.sentTo('/pay/payment').length
  // An open sheet has no inline `display`; a hidden or missing one gives another value than the
  // empty string.
  const isEntryOpen = () => place.querySelector<HTMLElement>('.sheet')?.style.display === ''
  // The entry of an earlier try has to close first, or the wait for it to open would end at once
  // on the old one.
  await vi.waitUntil(() => !isEntryOpen())
  await tap('确认支付')
  await vi.waitUntil(isEntryOpen)
  for (const digit of '123456')
    await tap(digit)
  await vi.waitFor(() => expect(server.sentTo('/pay/payment')).toHaveLength(tries + 1))
}

it('looks at the record when an answer was lost and other money has reached the balance since, and asks where there is none', async () => {
  const read = await openCashier(2)
  await payInVain(read, lost)
  // Paying 9.90 from 100 would leave 90.10. Another 30 has come in, so the balance of 120.10 does
  // not show whether the payment went through, and the record has to decide.
  server.answers['/home/user-balance'] = { currency: '120.10' }
  server.answers['/knowledge/details'] = { buy_static: '1' }
  await read.tap('确认支付')
  await vi.waitFor(() => expect(read.success).toHaveBeenCalledOnce())
  expect(server.sentTo('/pay/payment')).toHaveLength(1)
  read.app.unmount()

  const coins = await openCashier(2, { type: '5', id: '1001', money: '9.90', coins: 99 })
  await payInVain(coins, lost)
  server.answers['/home/user-balance'] = { currency: '120.10' }
  await coins.tap('确认支付')
  await vi.waitFor(() => expect(ui.dialogs[0]?.content).toContain('仍在确认中'))
  ui.dialogs[0]!.answer(false)
  coins.app.unmount()
})

it.each<PaymentOrder>([
  { type: '5', id: '1001', money: '9.90', coins: 99 },
  { type: '10', id: '1001', money: '38', money_time: 1 },
])('asks whoever comes back after a lost answer before they pay again, and believes another app at once: %j', async (order) => {
  const left = await openCashier(2, order)
  await payInVain(left, lost)
  server.answers['/home/user-balance'] = { currency: '120.10' }
  left.app.unmount()
  // The page is gone by now, so the doubt has to be known outside it for the question to come up.
  const asked = useOrderStore().mayPay(order)
  await vi.waitFor(() => expect(ui.dialogs[0]?.content).toContain('仍在确认中'))
  ui.dialogs[0]!.answer(true)
  expect(await asked).toBe(true)

  // This way of paying goes through the phone, whose answer is believed although these orders have
  // no record to look up.
  const next = await openCashier(0, order)
  await next.tap('确认支付')
  await vi.waitFor(() => expect(next.success).toHaveBeenCalledOnce())
  // Nobody answers a dialog here, so this settles only if no question is asked any more.
  expect(await useOrderStore().mayPay(order)).toBe(true)
  next.app.unmount()
})

// A lost answer rejects with an object that has `errMsg`, the end of the login with undefined;
// both must leave the payment in doubt.
it.each([['no answer', lost], ['the login\'s end', undefined]])('pays once from the balance after %s, also when the next try is refused', async (_, reason) => {
  const cashier = await openCashier(2)
  await payInVain(cashier, reason)
  // This refusal settles the second try only and must not wipe out the doubt about the first.
  await payInVain(cashier, { code: 2001, msg: '支付密码错误' })
  // The first has reached the server after all.
  server.answers['/home/user-balance'] = { currency: '90.10' }
  server.answers['/knowledge/details'] = { buy_static: '1' }
  await cashier.tap('确认支付')
  await vi.waitFor(() => expect(cashier.success).toHaveBeenCalledOnce())
  // Both come from `payInVain`; the last press finds the balance at 90.10 and the purchase on
  // record, and sends no third.
  expect(server.sentTo('/pay/payment')).toHaveLength(2)
  cashier.app.unmount()
})
