/*
 * Buys every kind of offer listed in the table, lets the seller rewrite it, carries the order to
 * its end and checks that money moved as agreed at the time of purchase. Each `Sale` supplies only
 * how to buy and how to finish; the shared test does the rewriting in between and compares the
 * wallets. `rowOf` finds an order as one side sees it, and `take` walks it through its steps. Two
 * further tests cover leaving after being chosen and deleting an activity that has begun.
 */
import type { OrderRow } from '../contract'
import { expect, it } from 'vitest'
import { useBackend } from './testClient'
import { messages } from './world/chat/chats'
import { contentOf, seeded } from './world/content/contents'
import { balanceOf } from './world/money/ledger'

const { call, get, pay, signIn } = useBackend()

type Login = Awaited<ReturnType<typeof signIn>>

/** What has to do with money or promises, as an author could change it. */
const changes = {
  'title': '改了',
  'content': '改了',
  'file': 'b.png',
  'cover': 'b.png',
  'money': '1',
  'money_code': '1',
  'frequency': '4',
  'number': '99',
  'sex': '0',
  'free_shipping': '2',
  'return_without_reason': '2',
  'expected_shipment': '2',
  'registration_deadline': '0',
  'specifications[0][title]': '别的',
  'specifications[0][money]': '1',
  'specifications[0][num]': '9',
  'massage_category[0][txt]': '别的',
  'massage_category[0][gold_coins]': '1',
  'massage_category[0][upper_limit]': '9',
  'SignUrl': '',
}

/**
 * Searches by the id of the offer, not of the order. Without a match the result is undefined
 * despite its type, so it may only be asked for after something was bought.
 */
async function rowOf(login: Login, id: string): Promise<OrderRow> {
  return (await get(login, '/home/lug-activity-recruit', { code: '0', search: '', num: '99', page: '1' })).list.find((row: OrderRow) => row.id === id)
}

/** Steps of an order, one after the other. */
async function take(row: OrderRow, ...steps: [who: Login, code: string, more?: Record<string, string>][]) {
  // A sign-up is named by its own id together with the activity. Other orders go by the number of
  // the purchase, under whichever of two names the row has it, plus the label.
  const name: Record<string, string> = row.application_id ? { id: row.application_id, active_id: row.id } : { id: row.commodity_buy_id ?? row.buy_id!, label_code: row.label_code }
  // In order, and each step must succeed: a later step is only allowed from the state the earlier
  // one leaves.
  for (const [who, code, more] of steps)
    expect(await call('/home/lug-activity-operate', { ...name, code, ...more }, who)).toMatchObject({ code: 200 })
}

/**
 * One row of the table below; payments and steps that differ between offers live in its two
 * functions.
 */
interface Sale {
  title: string
  seller: number
  payment_method?: string
  /**
   * Gets the seller too, because some purchases are complete only after the seller has accepted or
   * chosen the buyer.
   */
  buy: (buyer: Login, id: string, seller: Login) => Promise<unknown>
  /**
   * Is given the row as it reads after the seller's changes, so it can check the terms kept there.
   */
  end: (buyer: Login, seller: Login, row: OrderRow) => Promise<unknown>
  /** What the buyer and the seller have more than before, in cents. */
  agreed: [number, number]
}

const home = { '[delivery_address][address]': '湖墅南路', '[delivery_address][house_number]': '6幢' }
const parcel = { '[receipt_information][address]': '湖墅南路', '[receipt_information][tel]': '13800000002' }

// The key of each entry names the test and its value is the `Sale`.
it.each(Object.entries<Sale>({
  'an activity that pays back': {
    title: '发球稳定训练营',
    seller: 3,
    payment_method: '4',
    async buy(buyer, id, seller) {
      const { money } = await get(buyer, '/lug-activity/get-event-registration-price', { id })
      await pay(buyer, '6', id, money, { '[application_id]': '' })
      // The acceptance belongs to the purchase: the buyer must be chosen before the terms are
      // changed.
      await call('/lug-activity/agree-or-refuse', { id: (await rowOf(buyer, id)).application_id!, active_id: id, code: '4' }, seller)
    },
    // The buyer leaves and takes the blame, yet gets everything back, as agreed when signing up.
    end: (buyer, _, row) => take(row, [buyer, '9', { responsible_party: '0', content: '临时有事' }]),
    agreed: [0, 0],
  },
  'goods that can be returned': {
    title: '训练用尼龙球，一筒六只',
    seller: 11,
    buy: (buyer, id) => pay(buyer, '12', id, '36', { '[index]': '0', '[num]': '1', '[return_without_reason]': '1', '[specifications][title]': '一筒', '[specifications][color]': '黄色', ...parcel }),
    async end(buyer, seller, row) {
      // The seller has set all three to '2' by now; the order still shows the '1' it was bought
      // with.
      expect(row.specifications).toMatchObject({ free_shipping: '1', return_without_reason: '1', expected_shipment: '1' })
      expect(row.specifications!.receipt_information).toEqual({ address: '湖墅南路', tel: '13800000002' })
      await take(row, [seller, '6', { express_number: 'SF1' }], [buyer, '7'])
    },
    agreed: [-3600, 3600],
  },
  'a home service': {
    title: '赛后小腿放松',
    seller: 10,
    async buy(buyer, id, seller) {
      // She comes from elsewhere.
      await call('/circle/follow-circle', { id: '201' }, seller)
      // Takes the first of the periods on offer, so the booked hour is one the service really has.
      const [times] = await get(buyer, '/release-custom/service-period', { id })
      await pay(buyer, '18', id, '128', { '[upper_door_time]': times[3], ...home, '[massage_list][0][txt]': '赛后小腿放松', '[massage_list][0][upper_limit]': '40', '[massage_list][0][value]': '1' })
    },
    end: (buyer, seller, row) => take(row, [seller, '2'], [seller, '3'], [buyer, '7']),
    agreed: [-12800, 12800],
  },
  'knowledge': {
    title: '反手总是下网？先看脚',
    seller: 3,
    buy: (buyer, id) => pay(buyer, '11', id, '9.9'),
    async end(buyer, _, row) {
      // The price in the order stays at 9.90 although the offer now costs 1. Nothing is left to
      // do: the seller has 70 % of it, 693 of 990 cents.
      expect([row.money, (await get(buyer, '/knowledge/details', { id: row.id })).buy_static]).toEqual(['9.90', '1'])
    },
    agreed: [-990, 693],
  },
  'a job': {
    title: '双打缺个搭档？陪你打一场',
    seller: 8,
    payment_method: '2',
    async buy(buyer, id, seller) {
      await call('/about-order/entry', { id }, buyer)
      // The stages to pay for exist only once the seller has chosen this buyer.
      await get(seller, '/about-order/select', { id, user_id: '1002', payment_method: '2' })
      const { stage: [block] = [], money = '' } = await rowOf(buyer, id)
      await pay(buyer, '15', block!.id, money)
      // Else she would be offered to "pay", and have her wage paid back.
      expect(await call('/circle/release', { ...changes, payment_method: '1', id, label: '5', code: '2' }, seller)).toMatchObject({ msg: '已有人付款，不能再更改身份' })
    },
    async end(buyer, _, row) {
      // The wage is released part by part. Only when every part is confirmed has the seller the
      // full 5000 cents.
      for (const { id: sid } of row.stage![0]!.stage_list)
        expect(await call('/about-order/confirm-payment', { id: row.id, sid, user_id: '1002' }, buyer)).toMatchObject({ code: 200 })
    },
    agreed: [-5000, 5000],
  },
}))('%s: what was agreed holds, whatever its author changes', async (_, { title, seller: number, payment_method = '', buy, end, agreed }) => {
  const [buyer, seller] = [await signIn(2), await signIn(number)]
  // Title lookup gives the id and the label; both are needed to change the offer and to read it
  // back.
  const { id, label_id } = seeded(title)
  const wallets = () => ['1002', String(1000 + number)].map(person => balanceOf(person, 'money'))
  const before = wallets()
  await buy(buyer, id, seller)
  expect(await call('/circle/release', { ...changes, payment_method, id, label: label_id, code: '2' }, seller)).toMatchObject({ msg: '修改成功' })
  // Proves that the changes really reached the offer; otherwise unchanged wallets would show
  // nothing.
  expect(contentOf({ id, label_id })).toMatchObject({ money: '1', return_without_reason: '2' })
  // The row is read only now, after the changes, so terms taken from the offer instead of the
  // order would show.
  await end(buyer, seller, await rowOf(buyer, id))
  expect(wallets().map((cents, index) => cents - before[index]!)).toEqual(agreed)
})

it('who was chosen and leaves pays where that was agreed, unless the other side is to blame', async () => {
  const [lin, jie, an] = [await signIn(1), await signIn(2), await signIn(4)]
  const before = balanceOf('1001', 'money')
  // `money` comes after the spread, since `changes` alone would set the price to 1.
  await call('/circle/release', { ...changes, code: '1', label: '1', room_id: '201', payment_method: '4', money: '25' }, lin)
  const { id } = seeded('改了')
  for (const login of [jie, an]) {
    await pay(login, '6', id, '25.00', { '[application_id]': '' })
    const { application_id = '' } = await rowOf(login, id)
    await call('/lug-activity/agree-or-refuse', { id: application_id, active_id: id, code: '4' }, lin)
    // Both leave after being accepted and differ only in whom they blame: 阿杰 names party '0', the
    // other '1'.
    await take(await rowOf(login, id), [login, '9', { responsible_party: login === an ? '1' : '0', content: '来不了' }])
  }
  // Of 5000 cents paid, the organiser keeps the 2500 of the one who took the blame. The message
  // about it must come once as well.
  expect(balanceOf('1001', 'money') - before).toBe(2500)
  expect(messages.filter(({ to, message }) => to === '1001' && message.includes('￥25.00已转入余额'))).toHaveLength(1)
})

it('whoever deletes an activity that has begun leaves the bonus to whom it was promised', async () => {
  const [lin, jie] = [await signIn(1), await signIn(2)]
  const { id } = seeded('晨跑兔子招募，跑完有奖金')
  const before = ['1001', '1002'].map(person => balanceOf(person, 'money'))
  await call('/lug-activity/application', { id, invisible: '0' }, lin)
  const { application_id = '' } = await rowOf(lin, id)
  await pay(jie, '9', id, '20', { '[active_id]': id, '[id][0]': application_id })
  // Starting comes before deleting: from here on, the deletion must not undo what was paid.
  await call('/home/lug-activity-operate', { active_id: id, code: '6' }, jie)
  await call('/lug-activity/operate', { id, code: '3' }, jie)
  expect(['1001', '1002'].map((person, index) => balanceOf(person, 'money') - before[index]!)).toEqual([2000, -2000])
})
