/*
 * Checks joining, paying for and reviewing recruits through the backend's own endpoints. Applying
 * merely makes an order, whose number and price reach the applicant's phone as a socket frame;
 * paying needs that number. Places are taken when money arrives, so two people can hold orders for
 * the same places and the later payer must be refused or get the money back. The tests compare
 * ledger balances in cents with amounts sent in yuan.
 */
import type { Frame } from '../contract'
import { expect, it, vi } from 'vitest'
import { useBackend } from './testClient'
import { balanceOf, heldFor } from './world/money/ledger'
import { outingOf, reviews } from './world/recruits/recruits'

const { call, connect, signIn } = useBackend()

type Login = Awaited<ReturnType<typeof signIn>>
const detail = async (id: string) => (await call(`/recruit/recruit-detail?id=${id}&city=`)).data
/**
 * `money` is what the phone claims the price to be; the tests send wrong values to show that it
 * doesn't count.
 */
const apply = (login: Login, id: string, number: string, money = '0') => call('/recruit/recruit-apply', { id, number, money, tel: '13800000004' }, login)
const pay = (login: Login, s_id: string, WIDtotal_amount: string) => call('/pay/payment', { purpose: '3', s_id, WIDtotal_amount, pay_code: '0', pwd: '123456', app: '1' }, login)
/** The number of somebody's order and what it costs, once their phone has heard of it. */
function orderOn({ frames }: { frames: Frame[] }) {
  // `waitFor` tries again as long as the callback throws, which `unreachable` does until the frame
  // is there. It takes the first order on the connection, so it suits a person who has ordered
  // once.
  return vi.waitFor(() => {
    const created = frames.find(frame => 'order_id' in frame)
    return created && 'order_id' in created ? created : expect.unreachable()
  })
}

it.each([
  ['its organiser', 2, '6001', '1', '不能报名自己的招募'],
  ['anybody once it is closed', 4, '6002', '1', '报名已截止'],
  ['more people than there are places', 4, '6001', '8', '名额不足，仅剩7个'],
  ['anybody when it is full', 5, '6003', '1', '名额已满'],
  ['half a person', 4, '6001', '0.5', '请完善报名信息'],
])('refuses %s', async (_, person, id, number, msg) => {
  // Recruit 6001 has ten places with three taken, so eight people are one too many.
  expect(await apply(await signIn(person), id, number)).toMatchObject({ code: 2001, msg })
})

it('counts the price itself, and only those who have paid', async () => {
  const [an, jie] = [await signIn(4), await signIn(9)]
  const phones = [await connect(an), await connect(jie)]
  await apply(an, '6001', '4', '0.01')
  await apply(jie, '6001', '4')
  const [first, second] = [await orderOn(phones[0]!), await orderOn(phones[1]!)]
  expect(first).toMatchObject({ money: '154.00' })
  // Two unpaid orders for four people each leave the count at 3.
  expect((await detail('6001')).apply_total).toBe(3)

  const before = balanceOf('1004', 'money')
  expect((await pay(an, first.order_id, '0.01')).msg).toBe('价格已变动，请重新下单')
  expect((await pay(jie, first.order_id, '154')).msg).toBe('订单不存在')
  expect((await pay(an, first.order_id, '154.00')).code).toBe(200)
  expect((await pay(an, first.order_id, '154.00')).msg).toBe('该订单已支付')
  // Four places at 38.50 make 15400 cents. They leave the payer and are held under the order's
  // number, and the count goes from 3 to 7.
  expect([before - balanceOf('1004', 'money'), heldFor(`recruit ${first.order_id}`), (await detail('6001')).apply_total]).toEqual([15400, 15400, 7])
  expect(phones[0]!.frames.find(frame => JSON.stringify(frame).includes('报名成功'))).toMatchObject({ btnArr: [{ btn_text: '查看订单' }, { btn_text: '评价招募' }] })
  // Seven places were free when this order was made, but three are left now: places are checked
  // again at payment.
  expect((await pay(jie, second.order_id, '154')).msg).toBe('名额不足，仅剩3个')

  // Once it is over its organiser gets all of it, once.
  const earned = balanceOf('1002', 'money')
  outingOf('6001').end = Date.now()
  // Two requests at the same moment must not pay the organiser twice, which would give 30800.
  await Promise.all([detail('6001'), detail('6001')])
  expect(balanceOf('1002', 'money') - earned).toBe(15400)
  phones.forEach(({ socket }) => socket.close())
})

it('gives the money back to whoever pays when the places are gone', async () => {
  const [an, jie] = [await signIn(4), await signIn(9)]
  const phones = [await connect(an), await connect(jie)]
  await Promise.all([apply(an, '6001', '7'), apply(jie, '6001', '7')])
  const orders = await Promise.all(phones.map(orderOn))
  // Both have WeChat open before either has paid.
  const open = (login: Login, index: number) => call('/pay/payment', { purpose: '3', s_id: orders[index]!.order_id, WIDtotal_amount: '269.5', pay_code: '2', app: '1' }, login)
  // With this pay code the answer is a query string that holds the order number and the address to
  // notify. Nothing is settled until that address is called.
  const bills = [await open(an, 0), await open(jie, 1)].map(({ data }) => new URLSearchParams(data))
  const outside = () => [balanceOf('1004', 'outside'), balanceOf('1009', 'outside')] as const
  const [before, others] = outside()
  // One after the other, so that the first bill gets the last seven places and the second finds
  // none.
  for (const bill of bills)
    await fetch(bill.get('notify_url')!, { method: 'POST', body: new URLSearchParams({ order_num: bill.get('order_num')! }) })
  // Seven places at 38.50 are 26950 cents. The second payer ends where they began, and the count
  // is 3 + 7 = 10, not 17.
  expect([...outside(), (await detail('6001')).apply_total]).toEqual([before - 26950, others, 10])
  phones.forEach(({ socket }) => socket.close())
})

it('keeps one review for each person and recruit', async () => {
  const lin = await signIn(1)
  const say = (login: Login, fields: Record<string, string>) => call('/recruit/recruit-appraise', { rating: '0', content: '跑得开心', ...fields }, login)
  expect((await say(lin, { id: '6001' })).msg).toBe('参加过的招募才能评价')
  await say(lin, { id: '6002' })
  // Sent without an id, this still replaces the review of 6002 rather than adding another.
  await say(lin, { rating: '1', content: '想了想，风太大' })
  expect(reviews).toEqual([{ recruit: '6002', user_id: '1001', rating: '1', content: '想了想，风太大' }])
})
