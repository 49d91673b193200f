/*
 * Drives the order store from asking for a payment to telling the caller, with a simulated phone
 * for the payment apps and Apple, and a test server that records what is sent. Each test sets the
 * phone's and server's answers first, pays through the store, and then counts purchases, requests
 * and callbacks. Several tests rely on state that carries over from one payment to the next, so
 * the order of their steps matters.
 */
import type { PaymentRequest } from '@contract'
import type { ApplePayment } from './payments'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { server } from '@/common/api/testing'
import { device } from '@/phone/device'
import { phone } from '@/phone/simulate'
import { ui } from '@/phone/ui'
import { useUserStore } from '@/store/modules/user'
import { useOrderStore } from '.'
import { requestOf } from './request'

// Vitest hoists this above the imports, so the store sends its requests to the same `server` that
// the tests read.
vi.mock('@/common/api/api', () => import('@/common/api/testing'))
vi.mock('@/phone/secrets', () => {
  // Lives as long as the mocked module: `beforeEach` does not empty it, so what one test writes is
  // there for the next.
  const kept: Record<string, string> = {}
  return { secrets: { get: async (name: string) => kept[name] ?? '', set: async (name: string, text: string) => void (kept[name] = text) } }
})

const success = vi.fn()
const fail = vi.fn()
/**
 * The price, the product and the payer belong together: the late transaction further down carries
 * the same `productid` and `username`.
 */
const coins: ApplePayment = { productid: 'zv_coin_3', username: '1001', WIDtotal_amount: 3, s_id: '1001', purpose: '5', pay_code: '5', beiz: null }

beforeEach(() => {
  vi.clearAllMocks()
  server.reset()
  setActivePinia(createPinia())
  ui.toast = undefined
  // Unless a test says otherwise, payments succeed, everything is on sale and no transaction is
  // waiting.
  phone.payment = { answer: 'paid', orders: [], unsold: [], transactions: [] }
})

// What is asked for, the code that is sent, how many payment apps open, and whom the store tells.
it.each<[string, PaymentRequest['pay_code'], string, number, typeof phone.payment.answer, string]>([
  ['38', '1', '1', 1, 'paid', 'success'],
  ['38', '2', '2', 1, 'cancelled', 'fail'],
  ['0.00', '1', '0', 0, 'paid', 'success'],
  ['-1', '2', '0', 0, 'paid', 'success'],
  ['', '1', '1', 1, 'paid', 'success'],
  ['38', '5', '5', 0, 'paid', 'success'],
])('%s yuan by %s', async (WIDtotal_amount, pay_code, sent, apps, answer, told) => {
  phone.payment.answer = answer
  await useOrderStore().submitOrder({ params: { WIDtotal_amount, s_id: '1', purpose: '13', pay_code }, success, fail })
  // The amount goes out as it was given, and only the code changes: '0.00' and '-1' are sent with
  // code '0' and open no app. An empty amount does not count as zero, so it keeps code '1' and
  // opens one.
  expect(server.sentTo('/pay/payment')).toEqual([{ WIDtotal_amount, s_id: '1', purpose: '13', pay_code: sent, app: '1' }])
  // No toast comes up either, not even after a cancelled payment: the callback is all that tells.
  expect([phone.payment.orders.length, success.mock.calls.length ? 'success' : 'fail', ui.toast]).toEqual([apps, told, undefined])
})

it('tells nobody else what somebody has paid through another app', async () => {
  const store = useOrderStore()
  const user = useUserStore()
  user.SET_USER_INFO({ user_id: '1001' })
  phone.payment.answer = 'ask'
  const paying = store.submitOrder({ params: { WIDtotal_amount: '38', s_id: '1', purpose: '13', pay_code: '1' }, success, fail })
  // The other person may sign in only once the sheet is open, so that the payment has begun under
  // 1001 and ends under 1002.
  await vi.waitFor(() => expect(ui.sheets).toHaveLength(1))
  user.SET_USER_INFO({ user_id: '1002' })
  ui.sheets[0]!.answer(0)
  await paying
  // Neither callback runs, since both belong to the page of the one who paid.
  expect([success.mock.calls, fail.mock.calls]).toEqual([[], []])
})

it.each([
  [{ type: '5', coins: 100 }, null],
  [{ type: '10', money_time: 12 }, { num: 12 }],
  [{ type: '16', label_id: '5', from: '/release-custom/details' }, { label_id: '5' }],
  [{ type: '8', beiz: { id: '1' } }, { id: '1' }],
  [{ type: '11' }, undefined],
] as const)('sends with %j what its purpose needs', (order, beiz) => {
  // Money and id are the same in each row, so the type and its own fields decide. `null` and
  // `undefined` are different results here: type '5' sends an explicit null, type '11' nothing.
  expect(requestOf({ money: 10, id: '1', ...order }, { pay_code: '1' }).beiz).toEqual(beiz)
})

it('completes the order that waits for its number, and no other', () => {
  const store = useOrderStore()
  const number = (order_id: string, type: 'coachOrderCreate' | 'venueOrderCreate' = 'coachOrderCreate') => store.setOrder({ type, order_id, money: '120', code: '' })
  store.SET_ORDER({ type: '0', linkUrl: '/done' })
  // A number for a venue order must not complete an order of type '0'.
  number('70', 'venueOrderCreate')
  expect(store.order.id).toBeUndefined()
  number('71')
  // The order has its number by now, so a second one for the same amount changes nothing.
  number('72')
  expect(store.order).toMatchObject({ id: '71', money: '120', linkUrl: '/done' })

  // Somebody goes back before the number comes, and signs up two people instead of one.
  store.SET_ORDER({ type: '0', money: '120.00' })
  // Leaving an order that has no number yet makes the store remember its type and amount.
  store.SET_ORDER({})
  store.SET_ORDER({ type: '0', money: '240.00' })
  // The 120 belongs to the order that was left, and 240 is wanted now, so the number is dropped
  // and the memory of it used up.
  number('73')
  expect(store.order.id).toBeUndefined()
  store.setOrder({ type: 'coachOrderCreate', order_id: '74', money: '240', code: '' })
  expect(store.order.id).toBe('74')

  // Or they choose other hours that cost the same: the number of those they left comes first.
  store.SET_ORDER({ type: '0', money: '120.00' })
  store.SET_ORDER({})
  store.SET_ORDER({ type: '0', money: '120.00' })
  // It matches both the order that was left and the one that waits, so it is taken but marked
  // doubtful. That lets 76 replace it. 76 is not doubtful, so 77 comes too late.
  number('75')
  number('76')
  number('77')
  expect(store.order.id).toBe('76')
})

it('lets the person go on when Apple keeps silent, and finds at the next start what was charged', async () => {
  vi.spyOn(device, 'info').mockReturnValue({ ...device.info(), osName: 'ios' })
  vi.useFakeTimers()
  phone.payment.answer = 'silent'
  // Not awaited, because with a silent Apple this purchase does not end.
  void useOrderStore().iosPay({ params: coins, success, fail })
  await vi.advanceTimersByTimeAsync(1000)
  expect(ui.loading?.mask).toBe(true)
  // Past the minute that `ApplePay.payment` allows, the mask is gone although the purchase is
  // still open.
  await vi.advanceTimersByTimeAsync(60_000)
  expect(ui.loading).toBeUndefined()
  // Back to real time, as the following steps wait for real answers.
  vi.useRealTimers()
  // Somebody who tries again and gives up has still bought the first.
  phone.payment.answer = 'cancelled'
  await useOrderStore().iosPay({ params: coins, success, fail })

  // The charge from the silent attempt turns up afterwards, as purchased and with its receipt.
  phone.payment.transactions = [{ id: 'late', productid: 'zv_coin_3', username: '1001', transactionState: '1', transactionReceipt: 'paid' }]
  useUserStore().SET_USER_INFO({ user_id: '1001' })
  server.answers['/pay/payment'] = { order_num: 'ZV1' }
  // Two starts in a row: the second finds nothing left to do, so one order and one receipt are all
  // that is sent.
  for (let start = 0; start < 2; start++)
    await useOrderStore().finishPaid()
  expect(server.sentTo('/pay/payment')).toMatchObject([{ WIDtotal_amount: 3, purpose: '5', pay_code: '5' }])
  expect(server.sentTo('/pay/ios-verify')).toEqual([{ order_number: 'ZV1', receipt: 'paid' }])
  // Once the server has the receipt, the transaction is finished and Apple no longer lists it.
  expect(phone.payment.transactions).toEqual([])
  vi.restoreAllMocks()
})

it('has Apple charge nobody again for what it has charged and the server has not confirmed, unless they want it', async () => {
  vi.spyOn(device, 'info').mockReturnValue({ ...device.info(), osName: 'ios' })
  useUserStore().SET_USER_INFO({ user_id: '1001' })
  const store = useOrderStore()
  const lose = (path: string) => {
    // The next line gives the rejection a handler at once. Without it, Node would report an
    // unhandled rejection before the store asks for this path.
    server.answers[path] = Promise.reject({ errMsg: 'request:fail' })
    ;(server.answers[path] as Promise<never>).catch(() => {})
  }
  async function buy(told: string, answer: boolean) {
    // Awaited only after the answer, because the purchase stands still until the dialog is
    // answered.
    const buying = store.iosPay({ params: coins, success, fail })
    await vi.waitFor(() => expect(ui.dialogs[0]?.content).toContain(told))
    ui.dialogs[0]!.answer(answer)
    await buying
  }
  lose('/pay/payment')
  // Apple has charged, but the request for an order number is lost. The dialog says that the money
  // has been taken.
  await buy('苹果已扣款', true)
  server.answers['/pay/payment'] = { order_num: 'ZV1' }
  lose('/pay/ios-verify')
  // The first charge is still open, so the person is asked before a second one. The answer is no,
  // and the count of purchases stays at 1.
  await buy('仍在确认中', false)
  expect([phone.payment.orders.length, success.mock.calls.length]).toEqual([1, 0])

  server.answers['/pay/ios-verify'] = ''
  server.sent = []
  // Both run at the same time over the same open charge. One request confirms it, the caller hears
  // of success, and Apple is not asked for another purchase.
  await Promise.all([store.finishPaid(), store.iosPay({ params: coins, success, fail })])
  expect([phone.payment.orders.length, success.mock.calls.length, server.sent.length]).toEqual([1, 1, 1])
  // With nothing open any more, the next purchase is an ordinary one and needs no question.
  await store.iosPay({ params: coins, success, fail })
  expect([phone.payment.orders.length, success.mock.calls.length]).toEqual([2, 2])

  // What the server refuses for good is asked about once.
  lose('/pay/ios-verify')
  await buy('苹果已扣款', true)
  const buying = store.iosPay({ params: coins, success, fail })
  await vi.waitFor(() => expect(ui.dialogs[0]?.content).toContain('仍在确认中'))
  // Set only once the question is up. With the answer ready earlier, the open charge would simply
  // be confirmed, as above, and no dialog would come.
  server.answers['/pay/ios-verify'] = ''
  ui.dialogs[0]!.answer(true)
  await buying
  await store.iosPay({ params: coins, success, fail })
  // Since the count of 2, Apple has sold three more: the one that was lost, the one agreed to in
  // the dialog, and a last one without a question. Only the last two reported success.
  expect([phone.payment.orders.length, success.mock.calls.length, ui.dialogs]).toEqual([5, 4, []])
  server.sent = []
  await store.finishPaid()
  // The charge that people are no longer asked about is still looked after: the next start sends
  // its receipt again.
  expect(server.sentTo('/pay/ios-verify')).toHaveLength(1)
  vi.restoreAllMocks()
})

it('buys from Apple only what Apple sells, for whoever has paid, and clears away the first failed purchase', async () => {
  useUserStore().SET_USER_INFO({ user_id: '1001' })
  const system = vi.spyOn(device, 'info').mockReturnValue({ ...device.info(), osName: 'android' })
  const buy = () => useOrderStore().iosPay({ params: coins, success, fail })
  await buy()
  expect(ui.toast?.title).toBe('当前支付环境，暂不支持苹果支付！')
  system.mockReturnValue({ ...device.info(), osName: 'ios' })
  phone.payment.unsold = ['zv_coin_3']
  await buy()
  expect(ui.toast?.title).toBe('未查询到该商品，请稍后再试！')
  // Both refusals come before anything is sent, and the toast takes the place of the callbacks.
  expect([success.mock.calls, fail.mock.calls, server.sent]).toEqual([[], [], []])

  // State '2' is a failed purchase, which has no receipt.
  const left = (id: string) => ({ id, productid: 'zv_coin_3', username: '1001', transactionState: '2' as const, transactionReceipt: '' })
  phone.payment = { ...phone.payment, unsold: [], transactions: [left('a'), left('b')] }
  server.answers['/pay/payment'] = { order_num: 'ZV1' }
  await buy()
  expect(server.sentTo('/pay/ios-verify')).toEqual([{ order_number: 'ZV1', receipt: expect.stringContaining('zv_coin_3') }])
  expect(success).toHaveBeenCalledOnce()
  // One purchase clears away one failed transaction, the first, and leaves the second in the list.
  expect(phone.payment.transactions.map(({ id }) => id)).toEqual(['b'])

  // Somebody else has signed in before Apple answers.
  useUserStore().SET_USER_INFO({ user_id: '1002' })
  await buy()
  await useOrderStore().finishPaid()
  // The purchase is for 1001, so nothing is verified while 1002 is signed in, neither by the
  // purchase itself nor by `finishPaid`.
  expect(server.sentTo('/pay/ios-verify')).toHaveLength(1)
  useUserStore().SET_USER_INFO({ user_id: '1001' })
  await useOrderStore().finishPaid()
  // With 1001 back, the held receipt goes out.
  expect(server.sentTo('/pay/ios-verify')).toHaveLength(2)
})
