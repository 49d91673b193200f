// @vitest-environment node
import type { OrderRow } from '../contract'
import { expect, it } from 'vitest'
import { useBackend } from './testClient'
import { balanceOf } from './world/ledger'

const { call, signIn } = useBackend()

type Login = Awaited<ReturnType<typeof signIn>>
const get = async (login: Login, path: string, params: Record<string, string>) => (await call(`${path}?${new URLSearchParams(params)}`, undefined, login)).data
const listOf = async (login: Login, params: Record<string, string> = {}): Promise<OrderRow[]> => (await get(login, '/home/lug-activity-recruit', { code: '0', search: '', num: '10', page: '1', ...params })).list
const rowOf = async (login: Login, search: string) => (await listOf(login, { search }))[0]!
function pay(login: Login, purpose: string, s_id: string, money: string, beiz: Record<string, string> = {}) {
  return call('/pay/payment', { purpose, s_id, WIDtotal_amount: money, pay_code: '0', pwd: '123456', app: '1', ...Object.fromEntries(Object.entries(beiz).map(([name, value]) => [`beiz[${name}]`, value])) }, login)
}
const wallets = (...people: string[]) => people.map(person => balanceOf(person, 'money'))

it('an appointment order is paid by whoever takes it, part by part, to the cent', async () => {
  const [jie, coach, stranger] = [await signIn(2), await signIn(3), await signIn(4)]
  const { id } = await rowOf(coach, '陪练一小时')
  await get(coach, '/about-order/select', { id, user_id: '1002', payment_method: '2' })
  const before = wallets('1002', '1003')
  const row = await rowOf(jie, '陪练一小时')
  expect(row).toMatchObject({ code: '6', payment_method: '2', stage: [{ main_pay: '0', stage_list: [] }] })

  const block = row.stage![0]!
  const payAll = (login: Login) => pay(login, '15', block.id, row.money!)
  expect([(await payAll(stranger)).code, (await payAll(jie)).code, (await payAll(jie)).msg]).toEqual([2001, 200, '该订单已支付，请勿重复支付'])
  const [part] = (await rowOf(jie, '陪练一小时')).stage![0]!.stage_list
  expect(part).toMatchObject({ money: row.money, code: '0', payment_status: '0' })

  const named = { id, sid: part!.id, user_id: '1002' }
  const set = async (login: Login, code: string) => (await call('/about-order/production-status', { ...named, code }, login)).code
  expect([await set(stranger, '1'), await set(coach, '2'), await set(coach, '1'), await set(jie, '7')]).toEqual([2001, 2001, 200, 2001])
  const confirm = async (login: Login) => (await call('/about-order/confirm-payment', named, login)).code
  expect([await confirm(stranger), await confirm(coach), await confirm(jie), await confirm(jie), await set(jie, '0')]).toEqual([2001, 2001, 200, 2001, 2001])
  const price = Number(row.money) * 100
  expect(wallets('1002', '1003')).toEqual([before[0]! - price, before[1]! + price])

  const judge = async (login: Login) => (await call('/home/lug-activity-operate', { code: '8', id: block.id, active_id: id, label_code: '5', score: '5', content: '喂球很准' }, login)).code
  expect([await judge(stranger), await judge(jie), await judge(jie), (await rowOf(jie, '陪练一小时')).code, (await rowOf(coach, '陪练一小时')).code]).toEqual([2001, 200, 2001, '8', '7'])
})
