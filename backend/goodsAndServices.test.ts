/*
 * Follows orders for goods and home services from payment to their end, and checks at each step
 * who may act and where the money is. Orders are placed through the payment helper, moved on by
 * `operate` with a code for the step, and read back as rows whose codes show their state. The
 * buyer's money is held at first and reaches the seller later, so `changes` compares three
 * balances with those taken before each test. Steps are awaited one after another inside arrays,
 * and that order matters, since each one changes what the next may do.
 */
import type { OrderRow } from '../contract'
import { beforeEach, expect, it } from 'vitest'
import { useBackend } from './testClient'
import { seeded } from './world/content/contents'
import { balanceOf } from './world/money/ledger'

const { call, get, pay, signIn, connect } = useBackend()

type Login = Awaited<ReturnType<typeof signIn>>
/** 阿杰 buys and books, 周舟 sells, 苏苏 comes to people's homes; 安安 is no party. */
let jie: Login, zhou: Login, su: Login, an: Login
let before: number[]
/**
 * The order fixes how the triples from `changes` read: buyer, seller of goods, provider of
 * services. [-14400, 7200, 0] means that the buyer is down 144.00 and the seller up 72.00.
 */
const people = ['1002', '1011', '1010']
/** What each of the three has more than at first, in cents. */
const changes = () => people.map((person, index) => balanceOf(person, 'money') - before[index]!)

beforeEach(async () => {
  // The logins are renewed for each test and the balances are taken afresh, so amounts are
  // measured from the start of that test.
  [jie, zhou, su, an] = await Promise.all([signIn(2), signIn(11), signIn(10), signIn(4)])
  before = people.map(person => balanceOf(person, 'money'))
})

const rowsOf = async (login: Login, search: string): Promise<OrderRow[]> => (await get(login, '/home/lug-activity-recruit', { code: '0', search, num: '10', page: '1' })).list
/**
 * An order with a refund case shows both states, as in '11/1' for a refund that was agreed to and
 * '11/2' for one refused.
 */
const codesOf = async (login: Login, search: string) => (await rowsOf(login, search)).map(({ code, after_sales }) => after_sales ? `${code}/${after_sales}` : code)
/**
 * `label_code` tells the two kinds of order apart, '7' for goods and '15' for home services; the
 * same `code` means different steps in each.
 */
const operate = async (login: Login, label_code: string, id: string, code: string, more: Record<string, string> = {}) => (await call('/home/lug-activity-operate', { id, label_code, code, ...more }, login)).msg
/**
 * Given to a party to the order when the step is not theirs or its time has passed. An outsider is
 * told that the order does not exist.
 */
const gone = '订单状态已变化，请刷新后重试'

const balls = '训练用尼龙球'

/** Buys tubes of balls, 36 each; gives the order's id. */
async function buy(num: string) {
  const [{ id }] = (await get(jie, '/circle/circle-card-mode', { search: '1', activeTab: '1', keyword: balls, page: '1', num: '1' })).list
  const address = { '[receipt_information][name]': '周杰', '[receipt_information][address]': '湖墅南路', '[receipt_information][tel]': '13800000002' }
  // 36 is the price of one tube and the number is sent beside it; two tubes take 72.00 from the
  // buyer.
  await pay(jie, '12', id, '36', { '[index]': '0', '[num]': num, '[specifications][title]': '一筒', '[specifications][money]': '36', '[specifications][color]': '黄色', ...address })
  // The newest order comes first in the buyer's list, so this is the one just paid.
  return (await rowsOf(jie, balls))[0]!.commodity_buy_id!
}
/**
 * Reads the seeded goods themselves, so it follows what is sold and what is put back.
 */
const stock = () => Number(seeded('训练用尼龙球，一筒六只').num)
/**
 * Asks for one tube and 36 back unless told otherwise, and wraps the names as the form sends them,
 * for example `after_sales[num]`.
 */
const askBack = (id: string, fields: Record<string, string>) => operate(jie, '7', id, '11', Object.fromEntries(Object.entries({ num: '1', money: '36', reason: '不想要了', ...fields }).map(([name, value]) => [`after_sales[${name}]`, value])))
/**
 * State '1' agrees to a refund, '2' refuses it.
 */
const answer = async (login: Login, id: string, state: string) => (await call('/home/after-sales-operation', { id, state }, login)).msg

it('goods are paid once they have arrived; each of two purchases goes its own way', async () => {
  const { frames } = await connect(zhou)
  const had = stock()
  const [first, second] = [await buy('2'), await buy('2')]
  expect(frames.flatMap(frame => 'message' in frame ? frame.message : [])).toContainEqual(expect.stringMatching(/卖出2件.*周杰 13800000002，湖墅南路/))
  // Twice two tubes at 36.00 make 14400 cents. The seller has nothing yet, because neither parcel
  // has arrived.
  expect([await codesOf(jie, balls), changes()]).toEqual([['1', '1'], [-14400, 0, 0]])

  const ship = (login: Login, express_number: string) => operate(login, '7', first, '6', { express_number })
  // In turn: an outsider, the buyer, the seller with a blank number, the seller properly, and the
  // seller once more. A refused attempt leaves the order open for the right one.
  expect([await ship(an, 'SF1'), await ship(jie, 'SF1'), await ship(zhou, ' '), await ship(zhou, 'SF1'), await ship(zhou, 'SF2')])
    .toEqual(['订单不存在', gone, '请输入快递单号！', '操作成功！', gone])
  expect((await rowsOf(jie, balls)).map(({ code, express_number }) => [code, express_number])).toEqual([['1', undefined], ['6', 'SF1']])

  const receive = (login: Login) => operate(login, '7', first, '7')
  // The buyer's word that the parcel is there pays the seller 7200 for this order alone. The
  // repeated call is refused, so it cannot pay twice.
  expect([await receive(zhou), await receive(jie), await receive(jie), changes()]).toEqual([gone, '操作成功！', gone, [-14400, 7200, 0]])
  const judge = () => operate(jie, '7', first, '8', { score: '5', content: '耐打' })
  expect([await judge(), await judge(), await codesOf(jie, balls), await codesOf(zhou, balls)]).toEqual(['操作成功！', gone, ['1', '8'], expect.arrayContaining(['1', '8'])])

  // What has been sent, and paid out, comes back from the seller.
  expect([await askBack(first, { money: '50.5' }), await answer(jie, first, '1'), await answer(zhou, first, '1'), await answer(zhou, first, '1')]).toEqual(['操作成功！', gone, '操作成功！', gone])
  // 50.50 goes from seller to buyer: -14400 + 5050 = -9350 and 7200 - 5050 = 2150. The second
  // order, still '1', is untouched.
  expect([await codesOf(jie, balls), changes()]).toEqual([['1', '11/1'], [-9350, 2150, 0]])
  // Nothing of the other one was sent.
  expect([await askBack(second, { money: '72' }), await answer(zhou, second, '1'), changes(), had - stock()]).toEqual(['操作成功！', '操作成功！', [-2150, 2150, 0], 2])
})

it('a refund gives back what was asked for; what was not sent is sent still, or is for sale again', async () => {
  const had = stock()
  const id = await buy('3')
  // Three tubes cost 108.00, so 108.01 is a cent too much and four tubes are one too many. No
  // fault opens a refund case, which is why a proper request still works afterwards.
  const faults: Record<string, string>[] = [{ reason: '' }, { money: '' }, { money: '-1' }, { money: '108.01' }, { num: '4' }]
  expect(await Promise.all(faults.map(fault => askBack(id, fault)))).toEqual(['请选择退款原因', '请输入退款金额', '请输入退款金额', '退款金额不能大于商品金额', '最多退款3件'])
  // Refused before anything was sent, the refund leaves the order at '1', waiting to be shipped.
  expect([await askBack(id, {}), await answer(zhou, id, '2'), await codesOf(jie, balls)]).toEqual(['操作成功！', '操作成功！', ['1']])

  expect([await askBack(id, { voucher: 'a.png,b.mp4' }), await answer(zhou, id, '1')]).toEqual(['操作成功！', '操作成功！'])
  // One tube for its full 36.00 is taken out of the order: two tubes and 72.00 remain, the buyer
  // is down 10800 - 3600 = 7200, and one of the three tubes is back in stock.
  expect([(await rowsOf(jie, balls))[0], changes(), had - stock()]).toMatchObject([{ code: '1', money: '72.00', specifications: { num: 2 } }, [-7200, 0, 0], 2])
  const details = (login: Login) => get(login, '/home/after-sales-details', { id })
  // An outsider gets an empty string instead of the details. The files are told apart by kind,
  // code '1' for the picture and '2' for the video.
  expect([await details(an), await details(zhou)]).toMatchObject(['', { money: '36.00', num: '1', voucher: [{ code: '1', url: 'a.png' }, { code: '2', url: 'b.mp4' }] }])

  await operate(zhou, '7', id, '6', { express_number: 'SF1' })
  // After shipping, a refused refund closes the order as '11/2' and pays the seller the 7200 still
  // held, without the buyer confirming the arrival.
  expect([await askBack(id, { num: '2', money: '72' }), await answer(zhou, id, '2'), await codesOf(jie, balls), changes()]).toEqual(['操作成功！', '操作成功！', ['11/2'], [-7200, 7200, 0]])
})

it('whoever gets some of the price back before anything is sent still gets what they have bought', async () => {
  const had = stock()
  const id = await buy('1')
  expect([await askBack(id, { money: '9.99' }), await answer(zhou, id, '1')]).toEqual(['操作成功！', '操作成功！'])
  // 9.99 is less than the price of the tube, so it works as a discount: the order keeps its one
  // tube at 36.00 - 9.99 = 26.01, and nothing returns to stock.
  expect([(await rowsOf(jie, balls))[0], changes(), had - stock()]).toMatchObject([{ code: '1', money: '26.01', specifications: { num: 1 } }, [-2601, 0, 0], 1])
})

const relief = '赛后小腿放松'

async function book() {
  const [{ id }] = (await get(jie, '/circle/circle-card-mode', { search: '1', activeTab: '1', keyword: relief, page: '1', num: '1' })).list
  // The appointment has to be one of the times that the service itself offers, so they are fetched
  // first.
  const [times] = await get(jie, '/release-custom/service-period', { id })
  const service = { '[massage_list][0][txt]': relief, '[massage_list][0][upper_limit]': '40', '[massage_list][0][value]': '1' }
  await pay(jie, '18', id, '128', { '[upper_door_time]': times[3], '[delivery_address][address]': '湖墅南路', '[delivery_address][house_number]': '6幢', ...service })
  return (await rowsOf(jie, relief))[0]!.buy_id!
}

it('a home service is accepted, begun, done and paid, step by step', async () => {
  const id = await book()
  expect([(await rowsOf(su, relief))[0], changes()]).toMatchObject([{ buy_id: id, code: '1', user_id_s: '1002', money: '128.00', minute_num: '40', house_number: '6幢' }, [-12800, 0, 0]])
  // Sends score and content with every step, though they matter just for the review, so that one
  // helper serves all of them.
  const step = (login: Login, code: string) => operate(login, '15', id, code, { score: '5', content: '手法很稳' })
  // Nobody can skip ahead: the customer cannot accept, the provider cannot begin before accepting,
  // and the customer cannot declare it done before it began.
  expect([await step(an, '2'), await step(jie, '2'), await step(su, '3'), await step(jie, '7')]).toEqual(['订单不存在', gone, gone, gone])
  // Once the provider has accepted, the customer's attempt to call it off with '9' is refused. The
  // money stays held while the service is under way.
  expect([await step(su, '2'), await step(su, '2'), await step(jie, '9'), await step(su, '3'), changes()]).toEqual(['操作成功！', gone, gone, '操作成功！', [-12800, 0, 0]])
  expect([await step(jie, '7'), await step(jie, '7'), await step(jie, '8'), await step(jie, '8'), changes()]).toEqual(['操作成功！', gone, '操作成功！', gone, [-12800, 0, 12800]])
})

// The logins are named by strings because this table is read before `beforeEach` has signed
// anybody in. Both send the code '9', but the order ends as '10' for the customer and '9' for the
// provider.
it.each([['the customer', 'jie', '10'], ['the provider', 'su', '9']] as const)('%s calls a home service off, with a reason, and the money goes back', async (_, who, code) => {
  const id = await book()
  const callOff = (content: string) => operate({ jie, su }[who], '15', id, '9', { content })
  // A blank reason is refused without ending the order, so the second call succeeds; the third
  // finds it already called off.
  expect([await callOff(' '), await callOff('临时有事'), await callOff('临时有事')]).toEqual(['请先输入原因', '操作成功！', gone])
  expect([(await codesOf(jie, relief))[0], changes()]).toEqual([code, [0, 0, 0]])
})
