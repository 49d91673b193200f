/*
 * Follows money and coins through payments, withdrawals and purchases, comparing balances before
 * and after each step. Payments from the balance take effect at once, while those through a
 * payment app only open an order, which `tell` later reports as paid. The tests count on a fresh
 * world each time: 236.50 and 488 coins are expected again after an earlier test has spent some.
 */
import type { Balance } from '../contract'
import { beforeEach, expect, it } from 'vitest'
import { messageKind } from '../contract'
import { useBackend } from './testClient'
import { messages } from './world/chat/chats'
import { balanceOf } from './world/money/ledger'

const { call, open, signIn } = useBackend()

let lin: { auth: string }
beforeEach(async () => {
  lin = await signIn(1)
})

/**
 * The given fields come last and so replace the defaults, as the WeChat orders do with `purpose`
 * and `s_id`. The amount has no default.
 */
const pay = (fields: Record<string, string>) => call('/pay/payment', { s_id: '1001', purpose: '5', app: '1', ...fields }, lin)
const balance = async (): Promise<Balance> => (await call('/home/user-balance', undefined, lin)).data
async function owns() { const { currency, kv_currency } = await balance(); return [currency, kv_currency] }
/**
 * The order is itself a query string, which is sent back as a form, the way a payment app would
 * report it.
 */
const tell = async (order: string) => open('/dev/paid', { method: 'POST', body: new URLSearchParams(order) })

it('takes money only with the right password, the right price and enough of it', async () => {
  const before = await owns()
  expect(before).toEqual(['236.50', '488'])
  // A missing password counts as a wrong one, and an amount below zero is refused even with the
  // right one. In the last case the sum sent doesn't fit the server's own price for what is
  // ordered.
  for (const [fields, msg] of [
    [{ WIDtotal_amount: '10', pay_code: '0' }, '支付密码错误'],
    [{ WIDtotal_amount: '10', pay_code: '0', pwd: '654321' }, '支付密码错误'],
    [{ WIDtotal_amount: '-10', pay_code: '0', pwd: '123456' }, '支付金额不正确'],
    [{ WIDtotal_amount: '500', pay_code: '0', pwd: '123456' }, '余额不足'],
    [{ 'WIDtotal_amount': '1', 'purpose': '10', 'beiz[num]': '12', 'pay_code': '0', 'pwd': '123456' }, '价格已变动，请重新下单'],
  ] as const)
    expect(await pay(fields)).toMatchObject({ code: 2001, msg })
  expect(await owns()).toEqual(before)
  expect(await pay({ WIDtotal_amount: '10.5', pay_code: '0', pwd: '123456' })).toMatchObject({ code: 200 })
  // 236.50 less 10.50 leaves 226.00, and at ten coins for each unit of money 488 grows by 105 to
  // 593.
  expect(await owns()).toEqual(['226.00', '593'])
})

it('credits what a payment app or Apple has charged, once', async () => {
  const { data: order } = await pay({ WIDtotal_amount: '10', pay_code: '1' })
  expect(await owns()).toEqual(['236.50', '488'])
  // Opening the order has changed nothing; the report credits it. The second report of the same
  // order must add nothing, so 488 becomes 588 and not 688.
  await tell(order)
  await tell(order)
  expect(await owns()).toEqual(['236.50', '588'])

  const bought = { WIDtotal_amount: '3', pay_code: '5', productid: 'zv_coin_3', username: '1001' }
  // Opens a new order for every receipt, so what is credited once here is the receipt's id, not
  // the order.
  const verify = async (receipt: object) => {
    const { order_num } = (await pay(bought)).data
    return (await call('/pay/ios-verify', { order_number: order_num, receipt: JSON.stringify(receipt) }, lin)).code
  }
  expect(await verify({ id: '1', productid: 'zv_coin_888', username: '1001' })).toBe(2001)
  expect(await verify({ id: '1', productid: 'zv_coin_3', username: '1002' })).toBe(2001)
  expect(await verify({ id: '1', productid: 'zv_coin_3', username: '1001' })).toBe(200)
  // The same receipt on another order is accepted but brings nothing more: 588 and 21 coins make
  // 609. The two refusals before haven't used up the id.
  expect(await verify({ id: '1', productid: 'zv_coin_3', username: '1001' })).toBe(200)
  expect(await owns()).toEqual(['236.50', '609'])
})

it('withdraws what is there, and the statement agrees with the balance', async () => {
  const withdraw = (fields: object) => call('/home/user-withdraw', { pay_code: '1', bank_number: 'lin@example.com', pay_pwd: '123456', ...fields }, lin)
  expect(await withdraw({ money: '236.51' })).toMatchObject({ msg: '余额不足', data: { code: 'no_balance' } })
  expect(await withdraw({ money: '100.10' })).toMatchObject({ code: 200 })
  expect(await withdraw({ money: '50', circle_code: '1' })).toMatchObject({ code: 200 })
  // The circle's 50 leaves `currency` alone: 236.50 less 100.10 is 136.40. Both withdrawals count
  // towards the limit, 150.10 together.
  expect(await balance()).toMatchObject({ currency: '136.40', circle: '302.50', limit: '19849.90' })

  const now = new Date()
  let total = 0
  for (let month = 0; month < 3; month++) {
    // The first of the month exists in every month, and a negative month rolls back into the year
    // before.
    const date = new Date(now.getFullYear(), now.getMonth() - month, 1)
    const time = `${date.getFullYear()}-${String(date.getMonth() + 1).padStart(2, '0')}`
    const { income, expense, record } = (await call(`/home/user-balance-log?code=&time=${time}`, undefined, lin)).data
    const entries = Object.values(record as Record<string, { balance_record: string }[]>).flat()
    // Adds up whole cents, rounding each entry, so that fractions don't drift.
    const sum = entries.reduce((sum, entry) => sum + Math.round(Number(entry.balance_record) * 100), 0)
    expect(sum).toBe(Math.round((income - expense) * 100))
    total += sum
  }
  // 13640 cents are the 136.40 left above, so the entries of these three months explain the entire
  // balance.
  expect(total).toBe(13640)
  expect((await call('/home/user-balance-log?code=&time=2020-01', undefined, lin)).data).toEqual({ income: '0.00', expense: '0.00', record: [] })
})

it('gives a WeChat number to whoever has paid for it, and to nobody else', async () => {
  const card = async (who: typeof lin) => {
    const { data: { sql } } = await call('/live-chat/chat-record?id=201&code=room&page=1&num=400', undefined, who)
    const { id, bz } = sql.find(({ status }: { status: string }) => status === '23')
    return { ...JSON.parse(bz), id }
  }
  const { id, wechat } = await card(lin)
  expect(wechat).toBeUndefined()
  const order = { WIDtotal_amount: '9.9', purpose: '14', s_id: id }
  // Opened before the purchase from the balance but reported only after it, which makes it the
  // second payment for the same number.
  const { data: forgotten } = await pay({ ...order, pay_code: '1' })
  expect(await pay({ ...order, pay_code: '0', pwd: '123456' })).toMatchObject({ code: 200 })
  expect(await card(lin)).toMatchObject({ wechat: 'ajie-rides', pay_status: '1' })
  // The payment app that was left open: whoever pays twice gets it back.
  const balances = () => [balanceOf('1001', 'outside'), balanceOf('1002', 'money')]
  const before = balances()
  await tell(forgotten)
  expect(balances()).toEqual(before)
  expect(await card(await signIn(3))).toEqual({ id, money: '9.90', pay_status: '0' })
  // One that is offered to a friend is for that friend.
  await call('/live-chat/casual-chat', { receiver_id: '1003', message: '[微信号]', status: messageKind.weChat, bz: JSON.stringify({ wechat: 'ajie-rides', money: '9.90' }) }, await signIn(2))
  // The last message is the card just sent to 1003, so 1001 can't buy it.
  expect((await pay({ ...order, s_id: messages.at(-1)!.id, pay_code: '0', pwd: '123456' })).msg).toBe('该微信号已失效')
})

it('charges a candidate once, however often somebody asks who it is', async () => {
  const meet = async (page: number) => (await call(`/zv/lug-matching?page=${page}`, undefined, lin)).data
  const [, before] = await owns()
  for (const page of [1, 2, 3])
    await meet(page)
  expect((await owns())[1]).toBe(before)
  // The calls are awaited one after another, so page 4 is charged before it is asked for again.
  // All three cost ten coins together.
  const [first, again, next] = [await meet(4), await meet(4), await meet(5)]
  expect([again.details.user_id === first.details.user_id, next.details.user_id === first.details.user_id]).toEqual([true, false])
  expect((await owns())[1]).toBe(String(Number(before) - 10))
})
