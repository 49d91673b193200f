/*
 * Plays orders through from payment to evaluation, for activities and for appointments, and checks
 * mainly the `code` that people see in their own rows and how far their money has moved. The
 * logins and starting balances are shared and set anew before each test. Prices in requests have
 * decimals, balances are in cents: '25' is 2500. Calls awaited within one array run from left to
 * right, and each finds what the one before it left; a 2001 is a refusal.
 */
import type { OrderRow } from '../contract'
import { beforeEach, expect, it, vi } from 'vitest'
import { useBackend } from './testClient'
import { stamp } from './world/clock'
import { balanceOf } from './world/money/ledger'

const { call, get, pay, signIn, connect } = useBackend()

type Login = Awaited<ReturnType<typeof signIn>>
const pageFor = (login: Login, params: Record<string, string> = {}): Promise<{ list: OrderRow[], count: number }> => get(login, '/home/lug-activity-recruit', { code: '0', search: '', num: '10', page: '1', ...params })
const rowOf = async (login: Login, search: string) => (await pageFor(login, { search })).list[0]!
const codesOf = async (search: string, ...people: Login[]) => Promise.all(people.map(async login => (await rowOf(login, search))?.code))

let lin: Login, jie: Login, coach: Login, an: Login, lei: Login
let before: number[]
const people = ['1001', '1002', '1003', '1004', '1005']
/** What each of them has more than at first, in cents. */
const changes = () => people.map((person, index) => balanceOf(person, 'money') - before[index]!)

beforeEach(async () => {
  [lin, jie, coach, an, lei] = await Promise.all([signIn(1), signIn(2), signIn(3), signIn(4), signIn(5)])
  before = people.map(person => balanceOf(person, 'money'))
})

/** Something of 小林's that costs 25, tomorrow. */
async function organise(more: Record<string, string> = {}) {
  const start = Date.now() + 86_400_000
  // `more` comes last, so a test can replace any field, such as the repetition or the times.
  await call('/circle/release', { code: '1', label: '1', room_id: '201', title: '夜场双打', content: '来就打', cover: 'a.png', frequency: '0', start_time: stamp(start), end_time: stamp(start + 7_200_000), deadline: '0', number: '9', sex: '0', payment_method: '4', money: '25', SignUrl: '', ...more }, lin)
  return (await rowOf(lin, '夜场双打')).id
}
const join = (login: Login, id: string) => pay(login, '6', id, '25.00', { '[application_id]': '' })

/**
 * The organiser accepts; the number of each sign-up comes from the participant's own row. Each
 * acceptance must succeed, or later checks would fail far from the cause.
 */
async function accept(activity: string, ...logins: Login[]) {
  for (const login of logins) {
    const { application_id: id = '' } = await rowOf(login, '夜场双打')
    expect((await call('/lug-activity/agree-or-refuse', { id, active_id: activity, code: '4' }, lin)).code).toBe(200)
  }
}

/** A step of somebody's own order, as the page sends it. */
async function step(login: Login, code: string, more: Record<string, string> = {}) {
  const { id: active_id, application_id: id } = await rowOf(login, '夜场双打')
  // An organiser has no sign-up: `id` is undefined then, spreading it adds nothing, and the step
  // is about the activity as a whole.
  return (await call('/home/lug-activity-operate', { active_id, ...id && { id }, code, ...more }, login)).code
}
const cancel = (login: Login) => step(login, '9', { responsible_party: '0', content: '临时加班' })
const judge = (login: Login, score = '5') => step(login, '8', { score, content: '打得很过瘾' })

it('an activity runs from its payments to its evaluations; every cent goes where it belongs, once', async () => {
  const id = await organise()
  expect([await codesOf('夜场双打', lin), await step(lin, '6')]).toEqual([['0'], 2001])
  for (const login of [jie, coach, an, lei])
    expect((await join(login, id)).code).toBe(200)
  expect(await codesOf('夜场双打', lin, jie)).toEqual(['1', '1'])

  // 安安 is not answered. 雷子 was accepted and leaves; 陈教练 has thought again.
  await accept(id, jie, coach, lei)
  // Leaving works once, and so does taking it back with '9_1'.
  expect([await cancel(lei), await cancel(lei), await cancel(coach), await step(coach, '9_1'), await step(coach, '9_1')]).toEqual([200, 2001, 200, 200, 2001])
  // A leaver who was accepted stands at '9' and is still out of pocket: the 2500 are settled only
  // at the start.
  expect([await codesOf('夜场双打', lin, jie, coach, an, lei), changes()]).toEqual([['4', '4', '4', '1', '9'], [0, -2500, -2500, -2500, -2500]])

  const phone = await connect(an)
  // '6' starts and '7' ends; nothing ends before it has started, and a participant cannot start
  // it.
  expect([await step(jie, '7'), await step(jie, '6'), await step(lin, '6'), await step(lin, '6')]).toEqual([2001, 2001, 200, 2001])
  // The start settles two sign-ups: the unanswered one fails ('2') and the leaver is out ('10'),
  // both with their 2500 back. The other 5000 are held and not yet the organiser's.
  expect([await codesOf('夜场双打', lin, jie, coach, an, lei), changes()]).toEqual([['6', '6', '6', '2', '10'], [0, -2500, -2500, 0, 0]])
  // The frame may arrive later than the answer to the start.
  await vi.waitFor(() => expect(phone.frames).toContainEqual(expect.objectContaining({ message: '「夜场双打」对方未确认，本次报名失败，款项已退回' })))

  // Whoever is done first pays first; the organiser ends it for the rest.
  expect([await step(jie, '7'), await step(jie, '7'), await codesOf('夜场双打', lin, jie, coach), changes()]).toEqual([200, 2001, ['6', '7', '6'], [2500, -2500, -2500, 0, 0]])
  // Only one payment of 2500 is left to hand over; were the one who was done first counted again,
  // it would come to 7500.
  expect([await step(lin, '7'), await step(lin, '7'), await codesOf('夜场双打', lin, jie, coach), changes()]).toEqual([200, 2001, ['7', '7', '7'], [5000, -2500, -2500, 0, 0]])

  expect([await judge(lin), await codesOf('夜场双打', lin, jie, coach)]).toEqual([200, ['8', '7', '7']])
  // Refused are a score of 6, a second evaluation, and one by somebody who never got a place.
  expect([await judge(jie, '6'), await judge(jie), await judge(jie), await judge(an), await codesOf('夜场双打', lin, jie, coach)]).toEqual([2001, 200, 2001, 2001, ['8', '8', '7']])

  // What is over stays as it was when the activity is deleted.
  await call('/lug-activity/operate', { id, code: '3' }, lin)
  expect([await codesOf('夜场双打', lin, jie, coach, lei), changes()]).toEqual([[undefined, '8', '7', '10'], [5000, -2500, -2500, 0, 0]])
})

it('whoever was accepted where nothing is paid back pays for leaving; the others do not', async () => {
  const id = await organise({ money_code: '1' })
  await Promise.all([jie, coach, an].map(login => join(login, id)))
  await accept(id, jie, coach)
  expect([await cancel(jie), await cancel(an)]).toEqual([200, 200])
  // Until then they stand as before, and there is nothing to decide about them.
  const statuses = await Promise.all([jie, an].map(login => get(login, '/lug-activity/details', { id })))
  expect(statuses.map(({ registration_status }) => registration_status)).toEqual(['2', '1'])
  const { user_list } = await get(lin, '/lug-activity/application-more', { id, code: '1' })
  expect(user_list.filter(({ selected }: { selected: string }) => !selected)).toEqual([])
  // The accepted leaver's 2500 go to the organiser with the start, the unanswered one is paid back
  // in full, and the 2500 of the one who stays are held as usual.
  expect([await step(lin, '6'), await codesOf('夜场双打', jie, coach, an), changes()]).toEqual([200, ['10', '6', '10'], [2500, -2500, -2500, 0, 0]])
})

it('where no date is fixed people leave at once', async () => {
  const id = await organise({ frequency: '4' })
  await join(jie, id)
  // No start is waited for: the sign-up is out and the 2500 are back with the cancellation itself.
  expect([await cancel(jie), await codesOf('夜场双打', jie), changes()]).toEqual([200, ['10'], [0, 0, 0, 0, 0]])
})

it('a sign-up for what repeats is for its next date; then one can join again', async () => {
  const tomorrow = Date.now() + 86_400_000
  const id = await organise({ frequency: '1', cycle: '1', start_time: '19:00', end_time: '21:00' })
  await join(jie, id)
  expect((await join(jie, id)).msg).toBe('您已报名，请勿重复报名')
  await accept(id, jie)
  // Only `Date` is faked: with timers faked too, whatever waits for one would hang. At 22:00
  // tomorrow the date signed up for has passed its start.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(tomorrow).setHours(22, 0) })
  try {
    // -5000 is two sign-ups of 2500; the first is running and not ended, so the organiser has
    // nothing yet.
    expect([await codesOf('夜场双打', jie), (await join(jie, id)).code, changes()]).toEqual([['6'], 200, [0, -5000, 0, 0, 0]])
  }
  finally {
    vi.useRealTimers()
  }
})

it('a fixed time starts by itself; a deleted activity gives everything back', async () => {
  const start = Date.now() + 3_600_000
  const id = await organise({ frequency: '0', start_time: stamp(start), end_time: stamp(start + 7_200_000), deadline: '0' })
  await Promise.all([jie, coach, an].map(login => join(login, id)))
  await accept(id, jie, coach)
  await cancel(coach)
  vi.useFakeTimers({ toFake: ['Date'], now: start + 60_000 })
  try {
    // Nobody sent a '6'. A minute after the start the accepted one is in, while the leaver and the
    // unanswered one have been paid back.
    expect([await codesOf('夜场双打', lin, jie, coach, an), changes()]).toEqual([['6', '6', '10', '2'], [0, -2500, 0, 0, 0]])
    await call('/lug-activity/operate', { id, code: '3' }, lin)
    // Deleted while it runs, so the 2500 still held go back; the sign-up that had failed before
    // stays at '2'.
    expect([await codesOf('夜场双打', lin, jie, coach, an), changes()]).toEqual([[undefined, '10', '10', '2'], [0, 0, 0, 0, 0]])
  }
  finally {
    vi.useRealTimers()
  }
})

it('a promised bonus is paid at the end', async () => {
  const { id, label_code } = await rowOf(jie, '晨跑兔子')
  await call('/lug-activity/application', { id, invisible: '0' }, lin)
  const { application_id = '' } = await rowOf(lin, '晨跑兔子')
  // Here money runs the other way: the organiser pays 20 for one sign-up, and the participant has
  // it once '7' has gone through.
  await pay(jie, '9', id, '20', { '[active_id]': id, '[id][0]': application_id })
  const operate = async (login: Login, code: string, more = {}) => (await call('/home/lug-activity-operate', { active_id: id, code, ...more }, login)).code
  expect([label_code, await operate(jie, '6'), await operate(lin, '7', { id: application_id }), changes()]).toEqual(['1', 200, 200, [2000, -2000, 0, 0, 0]])
})

it('an unpaid sign-up names what is due, and is paid in the list or dropped', async () => {
  const id = await organise()
  const begin = (login: Login) => call('/pay/payment', { 'purpose': '6', 's_id': id, 'WIDtotal_amount': '25.00', 'pay_code': '1', 'app': '1', 'beiz[application_id]': '' }, login)
  await Promise.all([begin(jie), begin(an)])
  const { code, money = '', application_id = '' } = await rowOf(jie, '夜场双打')
  // Paying from the list names the existing sign-up in `[id]`; `join` sends an empty
  // `[application_id]` for a new one.
  expect([code, money, (await pay(jie, '6', id, money, { '[id]': application_id })).code, await codesOf('夜场双打', jie)]).toEqual(['0', '25.00', 200, ['1']])
  // Who has not paid has no place to keep until the start.
  expect([await cancel(an), await codesOf('夜场双打', an), await step(an, '9_1'), changes()]).toEqual([200, ['10'], 2001, [0, -2500, 0, 0, 0]])
})

it.each([
  ['whoever takes it', '双打缺个搭档', '2', 1, 8],
  ['its author', '代订周末场地', '1', 2, 1],
])('an appointment order is paid by %s, part by part, to the cent', async (_, title, payment_method, payer, payee) => {
  const [pays, earns, stranger] = [await signIn(payer), await signIn(payee), an]
  const wallets = () => [payer, payee].map(person => balanceOf(String(1000 + person), 'money'))
  const [spent, earned] = wallets() as [number, number]
  const taker = payment_method === '2' ? pays : earns
  const { id, money = '' } = await rowOf(payment_method === '2' ? earns : pays, title)
  // This is whoever took the order: the payer under '2', the payee under '1'.
  const user_id = String(1000 + (payment_method === '2' ? payer : payee))
  const price = Number(money) * 100

  if (payment_method === '1') {
    await call('/about-order/entry', { id }, earns)
    expect(await rowOf(earns, title)).toMatchObject({ code: '1', stage: [] })
    const { participants } = await get(pays, '/about-order/details', { id, label_id: '5' })
    await pay(pays, '13', participants[0].id, money)
    // 0.05 and the rest: a subtraction of decimals may leave a long fraction, yet the parts have
    // to add up to the price in cents.
    await call('/about-order/stage', { id, 'entry_id': participants[0].id, user_id, 'stage[0][stage]': '1', 'stage[0][money]': '0.05', 'stage[1][stage]': '2', 'stage[1][money]': String(Number(money) - 0.05) }, pays)
  }
  else {
    const { stage: [block] = [] } = await rowOf(pays, title)
    expect(block).toMatchObject({ main_pay: '0', stage_list: [] })
    const payAll = async (login: Login) => (await pay(login, '15', block!.id, money)).code
    expect([await payAll(stranger), await payAll(earns), await payAll(pays), await payAll(pays)]).toEqual([2001, 2001, 200, 2001])
  }
  expect(wallets()).toEqual([spent - price, earned])

  // Read again, since the parts to work through are there only after the payment.
  const { stage: [block] = [] } = await rowOf(taker, title)
  const ask = async (login: Login, path: string, sid: string, more = {}) => (await call(`/about-order/${path}`, { id, sid, user_id, ...more }, login)).code
  const set = (login: Login, sid: string, code: string) => ask(login, 'production-status', sid, { code })
  for (const { id: sid } of block!.stage_list) {
    // The payee marks a part with '1'; '2' is not open at that point, nor is '7' to the payer.
    expect([await set(stranger, sid, '1'), await set(earns, sid, '2'), await set(earns, sid, '1'), await set(pays, sid, '7')]).toEqual([2001, 2001, 200, 2001])
    // Only the payer confirms, once for each part, and a part that is paid cannot be set back.
    expect([await ask(stranger, 'confirm-payment', sid), await ask(earns, 'confirm-payment', sid), await ask(pays, 'confirm-payment', sid), await ask(pays, 'confirm-payment', sid), await set(pays, sid, '0')]).toEqual([2001, 2001, 200, 2001, 2001])
  }
  // An empty list would have skipped the loop, which shows here: the whole price has to have
  // arrived.
  expect(wallets()).toEqual([spent - price, earned + price])

  const judgeWork = async (login: Login) => (await call('/home/lug-activity-operate', { code: '8', id: block!.id, active_id: id, label_code: '5', score: '5', content: '很专业' }, login)).code
  expect([await judgeWork(stranger), await judgeWork(pays), await judgeWork(pays), await codesOf(title, pays, earns)]).toEqual([2001, 200, 2001, ['8', '7']])
})

it('an appointment order that went before it was paid is off for whoever was to pay', async () => {
  const author = await signIn(8)
  const { id } = await rowOf(author, '双打缺个搭档')
  await call('/circle/release', { id, label: '5', code: '3' }, author)
  // The taker had not paid, so `stage` is empty and nothing is left to pay.
  expect(await rowOf(lin, '双打缺个搭档')).toMatchObject({ code: '10', stage: [] })
})

it('the list is searched, filtered and turned page by page', async () => {
  const all = await pageFor(lin)
  // `count` is a number of pages: with 3, pages 2 and 3 are fetched here.
  const rest = await Promise.all(Array.from({ length: all.count - 1 }, (_, index) => pageFor(lin, { page: String(index + 2) })))
  const rows = [all, ...rest].flatMap(({ list }) => list)
  // The id of an order is joined with that of the sign-up or purchase, as one order may have
  // several; a key met twice would be a row on two pages.
  const keys = rows.map(({ id, application_id, commodity_buy_id, buy_id }) => `${id} ${application_id ?? commodity_buy_id ?? buy_id}`)
  expect([all.list.length, new Set(keys).size]).toEqual([10, rows.length])
  // 小林 begins with a sign-up in every state.
  expect(new Set(rows.filter(({ application_id }) => application_id).map(({ code }) => code))).toEqual(new Set(['0', '1', '2', '3', '4', '6', '7', '8', '9', '10']))

  const [running, ended, toJudge] = await Promise.all(['2', '3', '5'].map(async code => (await pageFor(lin, { code, num: '99' })).list))
  expect(running!.length + ended!.length).toBe(rows.length)
  expect(new Set(toJudge!.map(({ code }) => code))).toEqual(new Set(['7']))
  expect((await pageFor(lin, { search: '没有这样的' }))).toEqual({ list: [], count: 0 })
  expect((await pageFor(await signIn(14))).list).toEqual([])
})
