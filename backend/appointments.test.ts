/*
 * Follows the booking of a person by the hour: deposit, acceptance, balance, completion and
 * review, and the ways out of it by cancelling or by letting time pass. Most tests pay with `pay`
 * and the fields of `booking`, look up the order with `newest`, and move it on with `operate`.
 * They check the status code of the order and the wallets of both sides, which must agree after
 * each stage. Steps tried by the wrong person or at the wrong time must change nothing.
 */
import { expect, it, vi } from 'vitest'
import { useBackend } from './testClient'
import { stamp } from './world/clock'
import { balanceOf } from './world/money/ledger'

const { call, signIn } = useBackend()

type Login = Awaited<ReturnType<typeof signIn>>
const get = async (login: Login, path: string, params: Record<string, string>) => (await call(`${path}?${new URLSearchParams(params)}`, undefined, login)).data
const operate = async (login: Login, id: string, code: string, fields: Record<string, string> = {}) => (await call('/home/my-lug-operate', { id, code, ...fields }, login)).code
/**
 * The one who books comes first, the coach second, in cents.
 */
const wallets = () => ['1002', '1003'].map(person => balanceOf(person, 'money'))
/**
 * Pays from the balance, with the password. The details of the order travel as `beiz[...]` fields:
 * `id` becomes `beiz[id]`, for an order that exists already.
 */
function pay(login: Login, purpose: string, money: string, beiz: Record<string, string>) {
  return call('/pay/payment', { purpose, s_id: '701', WIDtotal_amount: money, pay_code: '0', pwd: '123456', app: '1', ...Object.fromEntries(Object.entries(beiz).map(([name, value]) => [`beiz[${name}]`, value])) }, login)
}

/**
 * Far enough ahead that no test, not even the one that moves the clock by 25 hours, reaches the
 * booked time.
 */
const day = stamp(Date.now() + 20 * 86_400_000).slice(0, 10)
/** 陈教练 costs 120 an hour, and the app takes 5 % on top: 126, of which 25.20 are paid at once. */
function booking(time = '9:00', hour = '1') {
  return { lug_user_type_user_id: '1003', lug_user_type_id: '701', hour, address: '滨江体育馆', lat: '30.2', lng: '120.2', remarks: '', start_time: `${day} ${time}` }
}
const newest = async (login: Login) => (await get(login, '/home/my-lug', { code: '0', page: '1', num: '10' })).list[0]

it('somebody is booked, paid and reviewed, and only who may take a step does', async () => {
  const [jie, coach] = [await signIn(2), await signIn(3)]
  const [payer, earner] = wallets() as [number, number]
  expect(await get(jie, '/lug/reservation-calculate-amount', { lug_user_type_id: '701', hour: '1' }))
    .toEqual({ money: '126.00', lug_user_money: '120.00', platform_service_fees: '6.00', intentional_deposit: '25.20' })
  expect((await pay(jie, '7', '25.2', booking())).code).toBe(200)

  const { id, code, chat_user_id } = await newest(coach)
  expect([code, chat_user_id]).toEqual(['1', '1002'])
  // Only the one who was booked may accept, and the order cannot be completed before that. The
  // valid step comes last, so the three before it meet an open order.
  expect([await operate(jie, id, '4'), await operate(coach, id, '7'), await operate(await signIn(1), id, '4'), await operate(coach, id, '4')]).toEqual([2001, 2001, 2001, 200])
  // The rest of 126.00 after the deposit of 25.20. Only the one who booked can pay it, and only
  // once.
  expect([(await pay(coach, '8', '100.8', { id })).code, (await pay(jie, '8', '100.8', { id })).code, (await pay(jie, '8', '100.8', { id })).code]).toEqual([2001, 200, 2001])
  // The full price has left one wallet, but the coach waits for it until the order is completed.
  expect(wallets()).toEqual([payer - 12600, earner])
  expect([await operate(coach, id, '6'), await operate(jie, id, '7'), await operate(jie, id, '7')]).toEqual([200, 200, 2001])
  // The coach gets 120.00; the fee of 6.00 stays with the app.
  expect(wallets()).toEqual([payer - 12600, earner + 12000])
  expect([await operate(jie, id, '8', { score: '6', content: '好' }), await operate(jie, id, '8', { score: '5', content: '好' }), (await newest(jie)).code]).toEqual([2001, 200, '8'])
})

it('a cancellation needs both: refused or taken back, all stays as it was; agreed to, all is paid back', async () => {
  const [jie, coach] = [await signIn(2), await signIn(3)]
  const before = wallets()
  await pay(jie, '7', '25.2', booking())
  const { id } = await newest(jie)
  // A `reason_id` of '0' stands for a reason in one's own words and so needs `content`.
  const cancel = (login: Login, reason_id = '1', content = '') => operate(login, id, '9', { responsible_party: '0', reason_id, content })
  // The invalid requests leave the order open for the valid one, and whoever asked cannot also
  // give the answer.
  expect([await cancel(jie, '0'), await cancel(coach), await cancel(jie), await operate(jie, id, '10', { agree_refuse: '1' })]).toEqual([2001, 2001, 200, 2001])
  expect([await operate(coach, id, '10', { agree_refuse: '2', content: '场地订好了' }), (await newest(jie)).code]).toEqual([200, '1'])
  expect([await cancel(jie), await operate(jie, id, '9_1'), (await newest(jie)).code]).toEqual([200, 200, '1'])
  expect([await cancel(jie, '0', '下雨'), (await newest(coach)).order_cancellation_content]).toEqual([200, '下雨'])
  // Agreed to, the order ends at '10', and both wallets are exactly as before the booking.
  expect([await operate(coach, id, '10', { agree_refuse: '1' }), (await newest(jie)).code, wallets()]).toEqual([200, '10', before])
})

it('an invitation without an answer is paid back after a day', async () => {
  const jie = await signIn(2)
  const before = wallets()
  await pay(jie, '7', '25.2', booking())
  // Moves only the date, one hour past the day allowed for an answer. The order expires when it is
  // next looked at; nothing has to run in between.
  vi.setSystemTime(Date.now() + 25 * 3_600_000)
  expect([(await newest(await signIn(2))).code, wallets()]).toEqual(['2', before])
  vi.useRealTimers()
})

it('an order that waits for its deposit is paid by its own number', async () => {
  const lin = await signIn(1)
  const list = async () => (await get(lin, '/home/my-lug', { code: '2', page: '1', num: '10' })).list as Record<string, string>[]
  const { id = '', intentional_deposit: money = '', creation_time } = (await list()).find(({ code, chat_user_id }) => code === '0' && chat_user_id === '1003')!
  expect([(await pay(await signIn(2), '7', money, { id })).code, (await pay(lin, '7', money, { id })).code, (await pay(lin, '7', money, { id })).code]).toEqual([2001, 200, 2001])
  // The same order moves on from '0' to '1': number and creation time stay, so no second one was
  // made.
  expect((await list()).find(appointment => appointment.id === id)).toMatchObject({ code: '1', creation_time })
})

it('taken hours are refused before anybody pays; what was begun is paid once', async () => {
  const [jie, lin] = [await signIn(2), await signIn(1)]
  const book = async (login: Login, time: string, hour: string, money: string) => (await pay(login, '7', money, booking(time, hour))).msg
  const late = '该时间已不可预约，请重新选择'
  // Five hours cost 630, so a deposit of 126 is right and the refusal concerns the time alone. The
  // last attempt is the reverse: a free hour with a wrong amount.
  expect([await book(jie, '9:00', '5', '126'), await book(jie, '7:00', '1', '25.2'), await book(jie, '9:00', '1', '1')]).toEqual([late, late, '价格已变动，请重新下单'])

  // Begun in another app and left there: an order that waits for its money, and takes no hours.
  const begin = () => call('/pay/payment', { purpose: '7', s_id: '701', WIDtotal_amount: '50.4', pay_code: '1', app: '1', ...Object.fromEntries(Object.entries(booking('10:00', '2')).map(([name, value]) => [`beiz[${name}]`, value])) }, jie)
  await begin()
  await begin()
  const { list } = await get(jie, '/home/my-lug', { code: '2', page: '1', num: '10' })
  const [{ id, code }, ...others] = list.filter(({ start_time }: { start_time: string }) => start_time === `${day} 10:00`)
  // Begun twice, but listed once.
  expect([code, others]).toEqual(['0', []])

  // Nor does it while somebody wants to cancel it.
  await operate(jie, id, '9', { responsible_party: '0', reason_id: '1' })
  // 10:00 is still open to others at both half hours, although an unpaid order wants it.
  expect((await get(lin, '/lug/reservation', { user_id: '1003', type_id: '701', time: day })).time[2]).toEqual({ value: '10', hour: 4, child: [{ value: '00' }, { value: '30' }] })
  await operate(jie, id, '9_1')
  // The unpaid order runs from 10:00 to 12:00, so once 11:00 is paid for by somebody else it can
  // no longer be paid.
  expect([await book(lin, '11:00', '1', '25.2'), (await pay(jie, '7', '50.4', { id })).msg]).toEqual(['支付成功', '该时间已不可预约，请重新下单'])
  expect(await book(lin, '11:00', '1', '25.2')).toBe('您已预约过该时间，请在“我的搭子”里查看')
  const { time } = await get(lin, '/lug/reservation', { user_id: '1003', type_id: '701', time: day })
  // `hour` is the longest booking from that start: 9 to 11 leaves two, 10 to 11 leaves one. 10:30
  // is gone because a full hour would run into 11:00, and 11 itself is missing.
  expect(time.slice(1, 5)).toMatchObject([{ value: '9', hour: 2, child: [{ value: '00' }] }, { value: '10', hour: 1, child: [{ value: '00' }] }, { value: '12' }, { value: '13' }])
})

it('what costs nothing is booked at once and has no balance to pay', async () => {
  const [lin, jie] = [await signIn(1), await signIn(2)]
  const [{ id: lug_user_type_id, money }] = (await get(lin, '/lug/details', { user_id: '1002' })).details.lug_type
  const free = (offer: string) => call('/lug/reservation-free', { ...booking(), lug_user_type_user_id: '1002', lug_user_type_id: offer }, lin)
  // The free route checks the offer: one that costs money cannot be booked through it.
  expect([money, (await free('701')).code, (await free(lug_user_type_id)).code]).toEqual(['0', 2001, 200])
  const { id } = await newest(jie)
  // Accepting leads straight to '5', as there is no balance to wait for.
  expect([await operate(jie, id, '4'), (await newest(lin)).code]).toEqual([200, '5'])
})
