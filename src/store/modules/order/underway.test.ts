import type { PaymentOrder } from './request'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { server } from '@/common/api/testing'
import { ui } from '@/phone/ui'
import { useUserStore } from '@/store/modules/user'
import { begin, lookAgain, mayPay, postTask } from './underway'

const kept = vi.hoisted(() => ({} as Record<string, string>))
vi.mock('@/phone/secrets', () => ({ secrets: { get: async (name: string) => kept[name] ?? '', set: async (name: string, text: string) => void (kept[name] = text) } }))
vi.mock('@/common/api/api', () => import('@/common/api/testing'))

/** The latest first, ten on a page; a number is one of other goods. */
function orders(...numbers: (string | number)[]) {
  const list = numbers.map(number => ({ id: typeof number === 'string' ? '7' : '8', label_code: '7', commodity_buy_id: String(number) }))
  const path = '/home/lug-activity-recruit'
  Object.defineProperty(server.answers, path, {
    configurable: true,
    get() {
      const { page } = server.sentTo(path).at(-1) as { page: number }
      return { list: list.slice(page * 10 - 10, page * 10), count: Math.ceil(list.length / 10) }
    },
  })
}
const success = vi.fn()
const goods = { type: '12', id: '7', money: '36', beiz: {}, success } as unknown as PaymentOrder

beforeEach(() => {
  vi.useFakeTimers()
  vi.clearAllMocks()
  server.reset()
  setActivePinia(createPinia())
  useUserStore().SET_USER_INFO({ user_id: '1001' })
})
afterEach(() => vi.useRealTimers())

it('counts a payment once a new order is there, and waits ten seconds for it', async () => {
  orders('a')
  const payment = (await begin(goods, () => true, true))!
  const arrives = payment.arrives()
  await vi.advanceTimersByTimeAsync(3000)
  orders('b', 'a')
  await vi.advanceTimersByTimeAsync(1000)
  expect([await arrives, payment.tell(), payment.tell()]).toEqual([true, true, false])

  const next = (await begin(goods, () => true, true))!
  const inVain = next.arrives()
  await vi.advanceTimersByTimeAsync(10_000)
  expect(await inVain).toBe(false)
  await next.refuse()
  expect(await mayPay(goods)).toBe(true)
})

it('asks before the same is paid for again, and tells once what has arrived late', async () => {
  orders('a')
  let isAttended = true
  await begin(goods, () => isAttended, true)
  const asked = mayPay(goods)
  await vi.waitFor(() => expect(ui.dialogs).toHaveLength(1))
  ui.dialogs[0]!.answer(true)
  expect(await asked).toBe(true)
  expect(await mayPay({ ...goods, id: '8' } as PaymentOrder)).toBe(true)

  // A clear no to the second try says nothing about the first.
  await (await begin(goods, () => false, true))!.refuse()
  orders('b', 'a')
  await lookAgain()
  expect(success).not.toHaveBeenCalled()
  isAttended = false
  useUserStore().SET_USER_INFO({ user_id: '1002' })
  await lookAgain()
  expect(success).not.toHaveBeenCalled()
  useUserStore().SET_USER_INFO({ user_id: '1001' })
  await Promise.all([lookAgain(), lookAgain()])
  await lookAgain()
  expect([success.mock.calls.length, ui.toast?.title, await mayPay(goods)]).toEqual([1, '支付成功', true])
})

it('gives each of two purchases its own order, the latest first, and none what the balance has paid', async () => {
  orders('a')
  const told: string[] = []
  const buy = (name: string, isAttended = false, waits = true) => begin({ ...goods, success: () => told.push(name) }, () => isAttended, waits)
  await buy('first')
  const second = (await buy('second', true))!
  orders('b', 'a')
  // Whoever waits comes before.
  await lookAgain()
  expect(told).toEqual([])
  expect([await second.arrives(), second.tell()]).toEqual([true, true])
  await lookAgain()
  expect(told).toEqual([])
  const quick = (await buy('third', false, false))!
  quick.tell()
  orders('c', 'b', 'a')
  await lookAgain()
  expect(told).toEqual([])
  orders('d', 'c', 'b', 'a')
  await lookAgain()
  await lookAgain()
  expect(told).toEqual(['first'])
})

it('holds nobody up where the line is dead, and looks again after an error of the page', async () => {
  server.answers['/home/lug-activity-recruit'] = new Promise(() => {})
  const quick = await begin(goods, () => false, false)
  expect(quick!.tell()).toBe(true)
  const begun = begin(goods, () => false, true)
  await vi.advanceTimersByTimeAsync(10_000)
  const payment = (await begun)!
  const inVain = payment.arrives()
  await vi.advanceTimersByTimeAsync(11_000)
  expect(await inVain).toBe(false)
  await payment.refuse()

  orders()
  success.mockImplementationOnce(() => {
    throw new Error('The page has nothing left')
  })
  await begin(goods, () => false, true)
  orders('a')
  await expect(lookAgain()).rejects.toThrow('nothing left')
  await begin(goods, () => false, true)
  orders('b', 'a')
  await lookAgain()
  expect(success).toHaveBeenCalledTimes(2)
})

it('finds an order behind many newer ones, and takes none for it that was there before', async () => {
  const others = (from: number, length: number) => Array.from({ length }, (_, index) => from - index)
  orders(...others(20, 10), 'a')
  await begin(goods, () => false, true)
  orders(...others(31, 21), 'a')
  const asked = mayPay(goods)
  await vi.waitFor(() => expect(ui.dialogs).toHaveLength(1))
  ui.dialogs[0]!.answer(false)
  expect([await asked, success.mock.calls.length]).toEqual([false, 0])
  orders(...others(31, 11), 'b', ...others(20, 10), 'a')
  expect([await mayPay(goods), success.mock.calls.length, ui.dialogs.length]).toEqual([false, 1, 0])
})

it('takes an old order for no new one where the login had ended before the list came', async () => {
  server.answers['/home/lug-activity-recruit'] = Promise.reject()
  await begin(goods, () => false, true)
  orders('a')
  await lookAgain()
  expect(success).not.toHaveBeenCalled()
})

it('asks about one appointment with a partner although another one is paid for, and about the same however it is named', async () => {
  const deposit = (id: string, start_time: string) => ({ type: '7', id: '3', money: '40', start_time, beiz: { id } }) as const
  await begin(deposit('71', '2027-03-08 14:00'), () => false, true)
  expect(await mayPay(deposit('72', '2027-03-09 14:00'))).toBe(true)
  ;(await begin(deposit('72', '2027-03-09 14:00'), () => false, false))!.tell()
  const asked = mayPay(deposit('71', '2027/03/08 14:00:00'))
  await vi.waitFor(() => expect(ui.dialogs).toHaveLength(1))
  ui.dialogs[0]!.answer(false)
  expect(await asked).toBe(false)
})

const coins = (...names: string[]) => ({ record: { 周日: names.map(bal_code => ({ bal_code, balance_record: '+30', creation_time: '12:00' })) } })

it.each<[string, object, string, object[]]>([
  ['a membership by its new date', { type: '10', money_time: 1 }, '/member/get-info', ['02', '02', '03'].map(month => ({ expiration_date: `2027-${month}-03` }))],
  ['coins by one more recharge', { type: '5' }, '/home/user-balance-log', [coins('充值金币'), coins('收到礼物', '充值金币'), coins('充值金币', '收到礼物', '充值金币')]],
])('knows %s that they are paid for', async (_, kind, path, [before, meanwhile, after]) => {
  const order = { id: '1001', money: '38', success, ...kind } as PaymentOrder
  server.answers[path] = before
  await begin(order, () => false, true)
  server.answers[path] = meanwhile
  const asked = mayPay(order)
  await vi.waitFor(() => expect(ui.dialogs).toHaveLength(1))
  ui.dialogs[0]!.answer(false)
  expect([await asked, success.mock.calls.length]).toEqual([false, 0])
  server.answers[path] = after
  expect([await mayPay(order), success.mock.calls.length, await mayPay(order)]).toEqual([false, 1, true])
})

it('understands what older versions have written down', async () => {
  const { success, ...order } = goods
  const at = Date.now()
  kept['payments:1004'] = JSON.stringify([{ key: '12 7', order, before: [], at }])
  useUserStore().SET_USER_INFO({ user_id: '1004' })
  orders(...Array.from({ length: 10 }, (_, index) => index), 'a')
  const asked = mayPay(goods)
  await vi.waitFor(() => expect(ui.dialogs).toHaveLength(1))
  ui.dialogs[0]!.answer(false)
  expect(await asked).toBe(false)
  orders('b', ...Array.from({ length: 10 }, (_, index) => index), 'a')
  await lookAgain()
  expect([ui.toast?.title, await mayPay(goods)]).toEqual(['支付成功', true])
})

it('takes no order that is still to be paid for the payment of an earlier one', async () => {
  const order = { type: '3', id: '1', recruit: '6001', money: '88', success } as const
  const shows = (data: object) => server.answers['/home/my-recruit-detail'] = data
  shows({ order_num: 'ZV1', pay_time: '' })
  await begin(order, () => false, true)
  shows({ order_num: 'ZV2', pay_time: '' })
  await lookAgain()
  expect(success).not.toHaveBeenCalled()
  shows({ order_num: 'ZV1', pay_time: '2027-01-02 12:00' })
  await lookAgain()
  expect(success).toHaveBeenCalledOnce()
})

it('keeps a paid task until its card is out, however late, also where an older version has written it down', async () => {
  const CARD = '/circle/release-mess'
  const refuse = (reason: object) => {
    server.answers[CARD] = Promise.reject(reason)
    ;(server.answers[CARD] as Promise<never>).catch(() => {})
  }
  const taskOf = (key: string) => ({ type: '17', id: key, money: '10', card: { key, SignUrl: '' }, success }) as const
  const sent = () => server.sentTo(CARD).map(params => (params as { mess_param: string }).mess_param)
  kept['taskCards:1003'] = JSON.stringify([{ key: 'old', SignUrl: '', at: Date.now() }])
  useUserStore().SET_USER_INFO({ user_id: '1003' })

  refuse({ code: 2001, msg: '请先支付任务奖励金' })
  const asked = mayPay(taskOf('new'))
  await vi.waitFor(() => expect(ui.dialogs).toHaveLength(1))
  ui.dialogs[0]!.answer(true)
  expect(await asked).toBe(true)

  // The balance has paid, and the card does not get through.
  expect((await begin(taskOf('new'), () => false, false))!.tell()).toBe(true)
  refuse({ errMsg: 'request:fail' })
  await expect(postTask(taskOf('new').card)).rejects.toBeTruthy()
  vi.setSystemTime(Date.now() + 3 * 86_400_000)
  await lookAgain()
  expect(kept['payments:1003']).toContain('"old"')
  server.reset()
  await lookAgain()
  await lookAgain()
  expect([sent(), success.mock.calls.length, await postTask(taskOf('new').card), kept['payments:1003'], kept['taskCards:1003']]).toEqual([['new', 'old'], 1, false, '[]', '[]'])

  // Nobody has paid for it within a day.
  await begin(taskOf('left'), () => false, true)
  vi.setSystemTime(Date.now() + 2 * 86_400_000)
  refuse({ code: 2001, msg: '请先支付任务奖励金' })
  await lookAgain()
  await lookAgain()
  expect(sent()).toEqual(['new', 'old', 'left'])
})
