/*
 * Plays purchases through `mayPay`, `begin` and `lookAgain` against a simulated server, and checks
 * who hears of a payment, when, and how often people are asked before they pay twice. A test sets
 * what the server's record shows, pays, changes the record or the fake clock, and looks again. The
 * calls of `success`, the count of questions and the requests sent are the evidence. `pay` goes
 * through `mayPay`, which reads the record, so what was there before a purchase must be set before
 * `pay`.
 */
import type { PaymentOrder } from './request'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { watch } from 'vue'
import { server } from '@/common/api/testing'
import { ui } from '@/phone/ui'
import { useUserStore } from '@/store/modules/user'
import { begin, lookAgain, mayPay, postTask } from './underway'

/**
 * Hoisted, because `vi.mock` is moved above the imports and its factory uses this object.
 */
const kept = vi.hoisted(() => ({} as Record<string, string>))
// Storage in memory. A test can write an entry itself, as if an earlier run of the app had left
// it.
vi.mock('@/phone/secrets', () => ({ secrets: { get: async (name: string) => kept[name] ?? '', set: async (name: string, text: string) => void (kept[name] = text) } }))
vi.mock('@/common/api/api', () => import('@/common/api/testing'))

/** What people say when they are asked, and how often they were. */
const question = { answer: true, times: 0 }
// Answers as soon as the dialog appears, so the code that waits for a person goes on without help
// from the test. The watcher also runs when the dialog goes; `asked` is undefined then and adds 0.
watch(() => ui.dialogs[0], (asked) => {
  question.times += Number(!!asked)
  asked?.answer(question.answer)
}, { flush: 'sync' })

/** The latest first, ten on a page; a number is one of other goods. */
function orders(...numbers: (string | number)[]) {
  // 'b 一筒' becomes order b of goods 7 in that size, 'a' an order of goods 7 without a size, and 20
  // an order numbered 20 of goods 8.
  const list = numbers.map((number) => {
    const [commodity_buy_id, title] = String(number).split(' ')
    return { id: typeof number === 'string' ? '7' : '8', label_code: '7', commodity_buy_id, specifications: title && { num: 1, specifications: { title, color: '' } } }
  })
  const path = '/home/lug-activity-recruit'
  // A getter, since the answer depends on the page in the request sent last. `count` is in pages:
  // 22 orders make 3, and page 2 holds the 11th to the 20th. `configurable` lets a test replace
  // the record by a second call.
  Object.defineProperty(server.answers, path, {
    configurable: true,
    get() {
      const { page } = server.sentTo(path).at(-1) as { page: number }
      return { list: list.slice(page * 10 - 10, page * 10), count: Math.ceil(list.length / 10) }
    },
  })
}
const success = vi.fn()
const goodsOf = (title: string, done = success) => ({ type: '12', id: '7', money: '36', beiz: { num: 1, specifications: { title, color: '' } }, success: done }) as unknown as PaymentOrder
const goods = goodsOf('一筒')

/** From the seller's button to the payment app. */
async function pay(order: PaymentOrder, { isAttended = () => false, had }: { isAttended?: () => boolean, had?: number } = {}) {
  expect(await mayPay(order)).toBe(true)
  // `mayPay` starts to read the record but doesn't wait for it. This pause lets the reading end,
  // so that `begin` finds what was there before; otherwise there would be nothing to compare with.
  await vi.advanceTimersByTimeAsync(100)
  return begin(order, isAttended, had)
}
const signIn = (user_id: string) => useUserStore().SET_USER_INFO({ user_id })

beforeEach(() => {
  // Ages and waiting go by `Date.now` and `setTimeout`, so a test can let ten seconds or three
  // days pass at once.
  vi.useFakeTimers()
  vi.clearAllMocks()
  server.reset()
  Object.assign(question, { answer: true, times: 0 })
  // Emptied in place, as the mocked storage holds on to this very object.
  Object.keys(kept).forEach(name => delete kept[name])
  setActivePinia(createPinia())
  // Each test has an account of its own.
  signIn(expect.getState().currentTestName!)
})
afterEach(() => vi.useRealTimers())

it('counts a payment once a new order is there, and waits ten seconds for it', async () => {
  orders('a')
  const payment = await pay(goods)
  const arrives = payment.arrives(true)
  await vi.advanceTimersByTimeAsync(3000)
  orders('b', 'a')
  // Looks come a second apart, so the next one finds b. `tell` is true once: the second call meets
  // a state that is already set.
  await vi.advanceTimersByTimeAsync(1000)
  expect([await arrives, payment.tell(), payment.tell()]).toEqual([true, true, false])

  const next = await pay(goods)
  const inVain = next.arrives(true)
  await vi.advanceTimersByTimeAsync(10_000)
  expect(await inVain).toBe(false)
  // With a state the payment is no longer open, so `mayPay` has nothing to ask about.
  next.refuse()
  expect([await mayPay(goods), question.times]).toEqual([true, 0])
})

it('holds nobody up while the record is read; where it came too late, another app\'s word counts', async () => {
  let answer = (_: unknown) => {}
  server.answers['/home/lug-activity-recruit'] = new Promise(resolve => answer = resolve)
  // Ends although the record's answer is still pending, so the payment gets no `before`.
  const payment = await pay(goods)
  // It may hold what is bought now.
  answer({ list: [{ id: '7', label_code: '7', commodity_buy_id: 'a' }] })
  // Without `before` the record proves nothing, even once it has been read, and no balance was
  // given either. So the wait ends in false, while `arrives(true)` takes the other app's word.
  const silent = payment.arrives()
  await vi.advanceTimersByTimeAsync(10_000)
  expect([await silent, await payment.arrives(true)]).toEqual([false, true])
})

it('asks within an hour before the same is paid for again, once, and tells once what has arrived late', async () => {
  orders('a')
  let isAttended = true
  await pay(goods, { isAttended: () => isAttended })
  question.answer = false
  expect([await mayPay(goods), question.times]).toEqual([false, 1])
  // Other goods, another price or another size is another purchase, so the count stays at 1.
  for (const other of [{ ...goods, id: '8' }, { ...goods, money: '72' }, goodsOf('两筒')] as PaymentOrder[])
    expect([await mayPay(other), question.times]).toEqual([true, 1])
  question.answer = true
  // The first call asks and marks the payment as overtaken; the second passes without a question,
  // which makes 2 and not 3.
  expect([await mayPay(goods), await mayPay(goods), question.times]).toEqual([true, true, 2])

  // A clear no to the second try says nothing about the first.
  ;(await pay(goods)).refuse()
  orders('b', 'a')
  // Somebody still waits for the first payment, so this look leaves it to them although b is
  // there.
  await lookAgain()
  expect(success).not.toHaveBeenCalled()
  isAttended = false
  // Both looks may find b, but `settle` sets the state without awaiting anything in between, so
  // the later one learns that it is no news.
  await Promise.all([lookAgain(), lookAgain()])
  await lookAgain()
  expect([success.mock.calls.length, ui.toast?.title, await mayPay(goods), question.times]).toEqual([1, '“一筒”支付成功', true, 2])

  await pay(goods)
  // One millisecond more than an hour, and the open payment raises no question.
  vi.setSystemTime(Date.now() + 3_600_001)
  expect([await mayPay(goods), question.times]).toEqual([true, 2])
})

it('tells nobody else what somebody has paid, also where they sign in while the record is read', async () => {
  orders('a')
  const payer = useUserStore().userInfo.user_id!
  await pay(goods)
  orders('b', 'a')
  // Not awaited, so that the account changes in the middle of the look. `lookAgain` compares the
  // payer again after reading and stops before telling.
  const looking = lookAgain()
  signIn('1002')
  await looking
  await lookAgain()
  expect(success).not.toHaveBeenCalled()
  signIn(payer)
  await lookAgain()
  expect(success).toHaveBeenCalledOnce()
})

it('gives each purchase its own order, the latest first, by its size, and none what the balance has paid', async () => {
  orders('a')
  const told: string[] = []
  // Names get into `told` through `success`, which `tellLate` calls. `tell()` doesn't call it,
  // which is why 'second' and 'from the balance' are missing below.
  const buy = (name: string, isAttended = false, title = '一筒') => pay(goodsOf(title, vi.fn(() => void told.push(name))), { isAttended: () => isAttended })
  await buy('first')
  const other = await buy('other size', true, '两筒')
  orders('b 一筒', 'a')
  // Order b has the size 一筒, so whoever waits for 两筒 gets nothing, and b is left for 'first'.
  const inVain = other.arrives(true)
  await vi.advanceTimersByTimeAsync(10_000)
  expect(await inVain).toBe(false)
  other.refuse()
  await lookAgain()
  expect(told).toEqual(['first'])

  const second = await buy('second', true)
  orders('c 一筒', 'b 一筒', 'a')
  // Whoever waits comes before.
  await lookAgain()
  expect(told).toEqual(['first'])
  expect([await second.arrives(true), second.tell()]).toEqual([true, true])
  await buy('third')
  ;(await buy('from the balance')).tell()
  // The balance's purchase was settled without a look, so no order is noted for it. The newest
  // unknown order is set aside for it: d is alone, at index 0, and 'third' would need index 1.
  orders('d 一筒', 'c 一筒', 'b 一筒', 'a')
  await lookAgain()
  expect(told).toEqual(['first'])
  // Now e and d are unknown. Index 1 gives d to 'third', and e is left to the purchase that the
  // balance paid.
  orders('e 一筒', 'd 一筒', 'c 一筒', 'b 一筒', 'a')
  await lookAgain()
  await lookAgain()
  expect(told).toEqual(['first', 'third'])
})

it('looks again after an error of the page', async () => {
  // An empty record is a known one: `before` is an empty list, and a counts as new later.
  orders()
  success.mockImplementationOnce(() => {
    throw new Error('The page has nothing left')
  })
  await pay(goods)
  orders('a')
  // The state is set before `success` runs, so the error reaches the caller but the first payment
  // stays settled. The next look tells of the second one, which makes two calls, not three.
  await expect(lookAgain()).rejects.toThrow('nothing left')
  await pay(goods)
  orders('b', 'a')
  await lookAgain()
  expect(success).toHaveBeenCalledTimes(2)
})

it('finds an order behind many newer ones, and takes none for it that was there before', async () => {
  const others = (from: number, length: number) => Array.from({ length }, (_, index) => from - index)
  // 20 down to 11 come first, so 'a' is the 11th and stands on page 2.
  orders(...others(20, 10), 'a')
  await pay(goods)
  // Now 'a' is the 22nd, on page 3. It was there before the payment, so it proves nothing and the
  // person is asked.
  orders(...others(31, 21), 'a')
  question.answer = false
  expect([await mayPay(goods), success.mock.calls.length, question.times]).toEqual([false, 0, 1])
  // Order b is the 12th, on page 2. This time `mayPay` is false because the payment has arrived,
  // and the count of questions stays at 1.
  orders(...others(31, 11), 'b', ...others(20, 10), 'a')
  expect([await mayPay(goods), success.mock.calls.length, question.times]).toEqual([false, 1, 1])
})

it('where the record can\'t be read, the balance tells of a lost answer: three pieces have left it, or nothing has; another payment since says nothing', async () => {
  const three = { ...goods, beiz: { ...(goods as { beiz: object }).beiz, num: 3 } } as PaymentOrder
  // `currency` is in whole units and `had` in cents: '200' is 20,000.
  const holds = (currency: string) => server.answers['/home/user-balance'] = { currency }
  server.answers['/home/lug-activity-recruit'] = Promise.reject()
  const payment = await pay(three, { had: 20_000 })
  // Nothing has left the balance, so the payment is 'unpaid' and paying again needs no question.
  holds('200')
  expect([await payment.isPaid(), await mayPay(three), question.times]).toEqual([false, true, 0])
  // 200 − 164 = 36 is the price of one piece, while three cost 108.
  holds('164')
  expect(await payment.isPaid()).toBe(false)
  // 200 − 92 = 108, just what three pieces cost.
  holds('92')
  expect(await payment.isPaid()).toBe(true)
  await vi.advanceTimersByTimeAsync(100)
  ;(await pay(goodsOf('两筒'))).tell()
  // The later payment may have taken the money, so `standingOf` no longer consults the balance.
  expect(await payment.isPaid()).toBe(false)
})

it('the record overrules the balance, which as much may have left for something else, or reached since', async () => {
  orders('a')
  const payment = await pay(goods, { had: 10_000 })
  // 100 − 64 = 36 is exactly the price, yet the record could be read and shows nothing new, which
  // comes first.
  server.answers['/home/user-balance'] = { currency: '64' }
  expect(await payment.isPaid()).toBe(false)
  orders('b', 'a')
  // The balance is full again, but b in the record settles it before the balance is consulted.
  server.answers['/home/user-balance'] = { currency: '100' }
  expect(await payment.isPaid()).toBe(true)
})

it('finds what is bought right after a payment that was given up', async () => {
  orders('a')
  ;(await pay(goods)).refuse()
  expect(await mayPay(goods)).toBe(true)
  // Follows at once, without the pause in `pay`. A refusal leaves `shown` as it is, since `settle`
  // clears it for 'paid' alone, so the payment still has its `before`.
  await begin(goods, () => false)
  orders('b', 'a')
  await lookAgain()
  expect(success).toHaveBeenCalledOnce()
})

const deposit = (partner: string, start_time: string, beiz: object) => ({ type: '7', id: '3', money: '40', partner, start_time, beiz, success }) as unknown as PaymentOrder

it('asks about one appointment with a partner, however it is named, and takes no other partner\'s for it', async () => {
  const booking = { lug_user_type_id: '3', lug_user_type_user_id: '1003', start_time: '2027-03-08 14:00' }
  const appointment = { lug_user_type_id: '3', start_time: '2027/03/08 14:00:00', code: '1' }
  await pay(deposit('1003', '2027-03-08 14:00', booking))
  // The same time and type, but with partner 1004, so it is no proof for the deposit to 1003.
  server.answers['/home/my-lug'] = { list: [{ ...appointment, id: '71', chat_user_id: '1004' }] }
  await lookAgain()
  expect(success).not.toHaveBeenCalled()
  expect([await mayPay(deposit('1004', '2027-03-08 14:00', { id: '71' })), question.times]).toEqual([true, 0])
  question.answer = false
  // The same partner and moment, though written with slashes and seconds and with another `beiz`,
  // so this counts as the same purchase.
  expect([await mayPay(deposit('1003', '2027/03/08 14:00:00', { id: '72' })), question.times]).toEqual([false, 1])
  server.answers['/home/my-lug'] = { list: [{ ...appointment, id: '72', chat_user_id: '1003' }] }
  await lookAgain()
  expect(success).toHaveBeenCalledOnce()
})

const coins = (...sums: string[]) => ({ record: { 周日: sums.map(balance_record => ({ bal_code: '收入', balance_record, creation_time: '12:00' })) } })
const applicants = (...selected: string[]) => ({ user_list: selected.map((selected, index) => ({ id: String(index), selected })) })

// Each row gives three answers of the server: before paying, a later one that proves nothing yet,
// and one that does. For 30 coins, an entry of +5000 is no proof, and the old +30 doesn't count; a
// second +30 does.
it.each<[string, object, string, object[]]>([
  ['a membership by its new date', { type: '10', money_time: 1 }, '/member/get-info', ['02', '02', '03'].map(month => ({ expiration_date: `2027-${month}-03` }))],
  ['coins by as many that came, however the server words it', { type: '5', coins: 30 }, '/home/user-balance-log', [coins('+30'), coins('+5000', '+30'), coins('+30', '+5000', '+30')]],
  ['a prepayment once this very partner is chosen', { type: '13', id: '0', item: '9' }, '/about-order/details', ['00', '01', '11'].map(chosen => ({ participants: [...chosen].map((select, index) => ({ id: String(index), select })) }))],
  ['bonuses once all of them are', { type: '9', beiz: { active_id: '5', id: ['0', '1'], no_pay_id: [] } }, '/lug-activity/application-more', [applicants('0', '0'), applicants('1', '0'), applicants('1', '1')]],
])('knows %s that they are paid for', async (_, kind, path, [before, meanwhile, after]) => {
  const order = { id: '1001', money: '38', success, ...kind } as PaymentOrder
  server.answers[path] = before
  await pay(order)
  server.answers[path] = meanwhile
  question.answer = false
  expect([await mayPay(order), success.mock.calls.length, question.times]).toEqual([false, 0, 1])
  server.answers[path] = after
  // The first call finds the payment, tells of it and stops the person from paying twice. The next
  // one is a new purchase and passes without a question.
  expect([await mayPay(order), success.mock.calls.length, await mayPay(order), question.times]).toEqual([false, 1, true, 1])
})

it('understands what older versions have written down', async () => {
  const { success, ...order } = goods
  // No `state` means that the payment is still open. Functions don't survive JSON, so `success` is
  // left out and the toast alone tells of it.
  kept['payments:1004'] = JSON.stringify([{ key: '12 7', order, before: [], at: Date.now() }])
  signIn('1004')
  orders('b', 'a')
  await lookAgain()
  expect([ui.toast?.title, await mayPay(goods), question.times]).toEqual(['“一筒”支付成功', true, 0])
})

it('takes no order that is still to be paid for the payment of an earlier one', async () => {
  const order = { type: '3', id: '1', recruit: '6001', money: '88', success } as const
  const shows = (data: object) => server.answers['/home/my-recruit-detail'] = data
  shows({ order_num: 'ZV1', pay_time: '' })
  await pay(order)
  // A new number is no proof while `pay_time` is empty. ZV1 counts once it has a time, although
  // its number was known before.
  shows({ order_num: 'ZV2', pay_time: '' })
  await lookAgain()
  expect(success).not.toHaveBeenCalled()
  shows({ order_num: 'ZV1', pay_time: '2027-01-02 12:00' })
  await lookAgain()
  expect(success).toHaveBeenCalledOnce()
})

it('keeps a paid task until its card is out, however late', async () => {
  const CARD = '/circle/release-mess'
  // The empty `catch` keeps a rejection that no request picks up from failing the run as
  // unhandled.
  const refuse = (reason: object) => {
    server.answers[CARD] = Promise.reject(reason)
    ;(server.answers[CARD] as Promise<never>).catch(() => {})
  }
  const taskOf = (key: string) => ({ type: '17', id: key, money: '10', card: { key, SignUrl: '' }, success }) as const
  const sent = () => server.sentTo(CARD).map(params => (params as { mess_param: string }).mess_param)

  refuse({ code: 2001, msg: '请先支付任务奖励金' })
  await pay(taskOf('old'))
  // The balance has paid, and the card does not get through.
  server.answers['/home/user-balance'] = { currency: '90' }
  const payment = await pay(taskOf('new'), { had: 10_000 })
  // `tell` is true but settles nothing here: a task has to be looked for, and without a proof its
  // payment stays open until the card is out.
  expect([payment.tell(), question.times]).toEqual([true, 1])
  refuse({ errMsg: 'request:fail' })
  await expect(postTask(taskOf('new').card)).rejects.toBeTruthy()
  // Longer than a day, but a post without an answer is no refusal, so both payments stay for
  // another try.
  vi.setSystemTime(Date.now() + 3 * 86_400_000)
  await lookAgain()
  server.reset()
  await lookAgain()
  await lookAgain()
  // The latest goes out first, both are told of late, and the second look posts nothing.
  // `postTask` then finds no open payment.
  expect([sent(), success.mock.calls.length, await postTask(taskOf('new').card)]).toEqual([['new', 'old'], 2, false])

  // Nobody has paid for it within a day.
  await pay(taskOf('left'))
  vi.setSystemTime(Date.now() + 2 * 86_400_000)
  // A refusal after more than a day ends it: the first look posts 'left' and drops the payment,
  // and the second has nothing to post.
  refuse({ code: 2001, msg: '请先支付任务奖励金' })
  await lookAgain()
  await lookAgain()
  expect(sent()).toEqual(['new', 'old', 'left'])
})
