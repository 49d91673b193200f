import { refuse } from '../../handler'
import { daysAgo, minutesAgo } from '../clock'
import { people } from '../people/people'
import { onReset, table } from '../table'

/**
 * `circle` is what circles earn their owner, `tasks` what an owner has set aside for the tasks of a circle, `held` what
 * somebody has paid for an order that has not ended, and `outside` what other apps have paid for them: it may sink without end.
 */
export type Account = 'money' | 'circle' | 'tasks' | 'coins' | 'points' | 'held' | 'outside'

export interface Movement {
  user_id: string
  account: Account
  /** Whole cents, coins or points; what goes out is below 0. */
  amount: number
  /** Its name in the statement. */
  title: string
  /** The circle that has earned it. */
  circle?: string
  /** What held money waits for: 'task 7'. */
  order?: string
}

interface Entry extends Movement {
  /** Movements that were booked together share it. */
  booking: string
  at: number
}

/** Everything that anybody ever got or gave. Balances, statements and refunds are read from here; nobody else keeps sums. */
const entries = table<Entry>(seed)
let bookings = 0
const refunded = new Set<string>()
onReset(() => refunded.clear())

/** Books movements together, or none of them when somebody has too little. Gives the number under which they can be refunded. */
export function book(...movements: Movement[]): string {
  for (const { user_id, account, title, amount } of movements) {
    if (!Number.isSafeInteger(amount))
      throw new TypeError(`${title}: ${amount} is no whole amount`)
    const change = sum(movements.filter(other => other.user_id === user_id && other.account === account))
    if (change < 0 && account !== 'outside' && balanceOf(user_id, account) + change < 0)
      tooLittle(account)
  }
  return write(movements)
}

/** Gives everybody back what a booking took from them, once. */
export function refund(booking: string, title = '退款') {
  const paid = entries.filter(entry => entry.booking === booking)
  if (!paid.length || refunded.has(booking))
    refuse(2001, '该订单不能退款')
  refunded.add(booking)
  // Whoever has spent the money meanwhile owes it.
  return write(paid.map(({ user_id, account, amount, circle }) => ({ user_id, account, amount: -amount, title, circle })))
}

/** Beside a payment: what of it waits until its order has ended. */
export function held(order: string, user_id: string, amount: number): Movement {
  return { user_id, account: 'held', amount, title: '待结算', order }
}

/** What is left of the money that an order holds. */
export const heldFor = (order: string) => sum(waiting(order))

/** Hands held money on to those who have earned it. What `shares` leave over stays with the app. */
export function handOn(order: string, shares: Movement[], amount = heldFor(order)) {
  if (sum(shares) > amount)
    throw new TypeError(`${order}: shares of ${sum(shares)} out of ${amount}`)
  book(...take(order, amount).map(({ user_id, amount }) => held(order, user_id, -amount)), ...shares)
}

/** Gives held money back to whoever has paid it, the way it came. */
export function giveBack(order: string, title = '退款', amount = heldFor(order)) {
  book(...take(order, amount).flatMap(({ user_id, account, amount }) => [held(order, user_id, -amount), { user_id, account, amount, title }]))
}

/** Gives back what has been handed on already: `from` has it and pays, and it goes the way it came. */
export function payBack(order: string, from: string, amount: number, title = '退款') {
  const payment = waiting(order).find(({ amount }) => amount > 0)!
  book({ user_id: from, account: 'money', amount: -amount, title }, { user_id: payment.user_id, account: sourceOf(payment), amount, title })
}

/** The account from which held money was paid. */
const sourceOf = ({ user_id, booking }: Entry) => entries.find(entry => entry.booking === booking && entry.user_id === user_id && entry.amount < 0)!.account

const waiting = (order: string) => entries.filter(entry => entry.account === 'held' && entry.order === order)

/** The payments that an amount comes from: what was paid first leaves first. */
function take(order: string, amount: number) {
  if (!(amount >= 0 && amount <= heldFor(order)))
    refuse(2001, '该订单的款项已结清')
  let gone = -sum(waiting(order).filter(({ amount }) => amount < 0))
  let missing = amount
  return waiting(order).filter(({ amount }) => amount > 0).map((payment) => {
    const { user_id, amount } = payment
    const passed = Math.min(gone, amount)
    const taken = Math.min(missing, amount - passed)
    gone -= passed
    missing -= taken
    return { user_id, account: sourceOf(payment), amount: taken }
  })
}

export function balanceOf(user_id: string, account: Account) {
  return sum(statementOf(user_id, account))
}

/** Somebody's movements, the newest first. */
export function statementOf(user_id: string, account: Account): readonly Entry[] {
  return entries.filter(entry => entry.user_id === user_id && entry.account === account).reverse()
}

/** What a circle has brought its owners since `from` and before `to`. */
export function earnedBy(circle: string, from: number, to: number) {
  return sum(entries.filter(entry => entry.circle === circle && entry.account === 'circle' && entry.at >= from && entry.at < to))
}

export const sum = (movements: readonly { amount: number }[]) => movements.reduce((total, { amount }) => total + amount, 0)

function write(movements: Movement[]) {
  const booking = String(++bookings)
  entries.push(...movements.filter(({ amount }) => amount).map(movement => ({ ...movement, booking, at: Date.now() })))
  return booking
}

function tooLittle(account: Account): never {
  return account === 'coins'
    ? refuse(2001, '金币不足，请先充值', 'kv_currency_insufficient')
    : account === 'points'
      ? refuse(2001, '积分不足')
      : refuse(2001, '余额不足', { code: 'no_balance' })
}

/** What has happened before the app is opened: 念念 owns nothing yet. */
function seed(): Entry[] {
  const rows: [user_id: string, account: Account, at: number, title: string, amount: number][] = [
    ['1001', 'circle', daysAgo(43, '18:02'), '圈子成员年费', 36000],
    ['1001', 'circle', daysAgo(42, '9:20'), '预充值圈子任务', -5000],
    ['1001', 'tasks', daysAgo(42, '9:20'), '预充值圈子任务', 5000],
    ['1001', 'money', daysAgo(40, '21:16'), '余额充值', 30000],
    ['1001', 'coins', daysAgo(36, '20:05'), '充值金币', 500],
    ['1001', 'points', daysAgo(35, '9:00'), '完善资料奖励', 200],
    ['1001', 'money', daysAgo(34, '12:40'), '活动报名：周三羽毛球夜场', -3800],
    ['1001', 'coins', daysAgo(33, '22:18'), '送出礼物：奶茶', -66],
    ['1001', 'circle', daysAgo(9, '10:31'), '圈子任务分成', 4250],
    ['1001', 'money', daysAgo(8, '19:24'), '搭子预约定金', -5000],
    ['1001', 'money', daysAgo(6, '11:02'), '搭子预约退款', 5000],
    ['1001', 'points', daysAgo(5, '8:30'), '连续签到', 35],
    ['1001', 'coins', daysAgo(3, '23:10'), '收到礼物：热咖啡 X7', 88],
    ['1001', 'money', daysAgo(2, '20:45'), '场地费', -4550],
    ['1001', 'coins', daysAgo(1, '21:33'), '语音通话', -24],
    ['1001', 'points', minutesAgo(95), '签到', 5],
    ['1001', 'money', minutesAgo(60), '活动奖金', 2000],
    ['1001', 'coins', minutesAgo(40), '送出礼物：小红花', -10],
  ]
  for (const { user_id } of people.filter(({ user_id }) => !['1001', '1014'].includes(user_id))) {
    rows.push([user_id, 'money', daysAgo(20, '12:00'), '余额充值', 18800])
    rows.push([user_id, 'coins', daysAgo(20, '12:05'), '充值金币', 300])
    rows.push([user_id, 'points', daysAgo(20, '12:10'), '完善资料奖励', 200])
  }
  return rows.map(([user_id, account, at, title, amount], index) => ({ user_id, account, at, title, amount, booking: `seed-${index}`, ...account === 'circle' && amount > 0 && { circle: '201' } }))
}
