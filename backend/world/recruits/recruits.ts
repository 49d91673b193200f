/*
 * Runs outings that people sign up and pay for. `apply` stores an unpaid application, `joining`
 * prices it and marks it as paid, and `payEnded` hands the held money to the organiser once the
 * outing is over. Only paid applications take up places, let somebody see their order or allow a
 * review. The ledger knows the money by the id of the application, so `joining.holds` and
 * `payEnded` have to build the same key.
 */
import type { Form, Params, purpose, Recruit, RecruitOrder } from '../../../contract'
import type { Payment } from '../money/sales'
import type { Member } from '../people/people'
import { toCents, toYuan } from '../../../contract/money'
import { serviceSays } from '../../delivery'
import { refuse } from '../../handler'
import { stamp } from '../clock'
import { handOn, heldFor } from '../money/ledger'
import { tellNumber } from '../money/orderNumbers'
import { personOf } from '../people/people'
import { nextId, table } from '../table'
import { recruitSeeds } from './seeds'
import { applicationTip } from './tips'

/**
 * Times are kept as milliseconds so that they can be compared; `recruitRecord` turns them into
 * text and works out the state, the total and the phone number on each call.
 */
export interface Outing extends Omit<Recruit, 'state' | 'apply_total' | 'creation_time' | 'tel' | 'deadline' | 'start_time' | 'end_time'> {
  /** Stands for it in texts that are copied from one phone to another. */
  token: string
  deadline: number
  start: number
  end: number
  published: number
}

/** A sign-up for several people. The organiser gets what it holds once the recruit is over. */
interface Application { id: string, recruit: string, user_id: string, at: number, tel: string, number: number, cents: number, paid: boolean }

const seeds = () => recruitSeeds().map(({ joined, ...outing }) => ({ outing, joined }))
export const outings = table<Outing>(() => seeds().map(({ outing }) => outing))
/**
 * The index is taken after flattening, so ids run on across outings: 6001 has the applications 1
 * and 2, and 6002 starts at 3. Each is dated 90 minutes after its outing was published.
 */
const applications = table<Application>(() => seeds()
  .flatMap(({ outing, joined }) => joined.map(([user_id, number]) => ({ recruit: outing.id, user_id, tel: personOf(user_id)!.phone, at: outing.published + 5_400_000, number, cents: toCents(outing.money) * number, paid: true })))
  .map((application, index) => ({ ...application, id: String(index + 1) })))
export const reviews = table<{ recruit: string, user_id: string, rating: string, content: string }>(() => [])

export const outingOf = (id = '') => outings.find(outing => outing.id === id) ?? refuse(2001, '招募不存在或已删除')
/**
 * Adds up people, not applications: 6001 starts with 2 and 1, which makes 3.
 */
const joinedBy = ({ id }: Outing) => applications.filter(({ recruit, paid }) => paid && recruit === id).reduce((total, { number }) => total + number, 0)
/**
 * Takes the id of the application, not of the outing, so somebody who signs up twice has two
 * separate sums.
 */
const paymentOf = ({ id }: Pick<Application, 'id'>) => `recruit ${id}`
const isClosed = ({ deadline }: Outing) => deadline <= Date.now()

export function recruitRecord(outing: Outing): Recruit {
  // Takes the token and the raw times out, so that `told` can be spread into the answer without
  // them.
  const { token, deadline, start, end, published, ...told } = outing
  return {
    ...told,
    state: isClosed(outing) ? '1' : '0',
    apply_total: joinedBy(outing),
    tel: personOf(outing.user_id)?.phone ?? '',
    deadline: stamp(deadline),
    start_time: stamp(start),
    end_time: stamp(end),
    creation_time: stamp(published),
  }
}

/** To somebody who has joined it. */
export function recruitOrder(id: string, { user_id }: Member): RecruitOrder {
  // The same person can sign up more than once; the latest paid application counts.
  const application = applications.findLast(({ recruit, user_id: who, paid }) => recruit === id && who === user_id && paid) ?? refuse(2001, '您还没有报名该招募')
  const { apply_total, ...told } = recruitRecord(outingOf(id))
  const at = stamp(application.at)
  // Application '3' reads ZV0000000003.
  return { ...told, total_num: apply_total ?? 0, tel: application.tel, order_num: `ZV${application.id.padStart(10, '0')}`, creation_time: at, pay_time: at }
}

/** Places for so many people, as long as there are some. */
function checkPlaces(outing: Outing, number: number) {
  if (isClosed(outing))
    refuse(2001, '报名已截止')
  // 6004 has 14 places and 8 people at first, so 6 are left: seven more are refused with that
  // number, while six still fit.
  const left = Number(outing.number) - joinedBy(outing)
  if (number > left)
    refuse(2001, left > 0 ? `名额不足，仅剩${left}个` : '名额已满')
}

export function apply({ user_id }: Member, { id, tel, number: people }: Form<Params<'POST', '/recruit/recruit-apply'>>) {
  const outing = outingOf(id)
  if (outing.user_id === user_id)
    refuse(2001, '不能报名自己的招募')
  // Whole numbers from 1 to 999 without a leading zero; '0', '1.5' and an empty text are refused
  // before `Number` sees them.
  if (!/^[1-9]\d{0,2}$/.test(people) || !tel)
    refuse(2001, '请完善报名信息')
  const number = Number(people)
  checkPlaces(outing, number)
  // The price is fixed at sign-up: two people at 38.5 are 7700 cents. Until it is paid the
  // application takes no place.
  const application = { id: nextId(applications), recruit: id, user_id, tel, at: Date.now(), number, cents: toCents(outing.money) * number, paid: false }
  applications.push(application)
  tellNumber(user_id, 'recruitOrderCreate', application)
}

type Paid = Payment<typeof purpose.recruit>
/**
 * The buyer has to match as well, so nobody can pay for or change the application of somebody
 * else.
 */
const meant = ({ s_id, buyer }: Paid) => applications.find(({ id, user_id }) => id === s_id && user_id === buyer.user_id) ?? refuse(2001, '订单不存在')

export const joining = {
  title: '招募报名',
  price(payment: Paid) {
    const { recruit, number, cents, paid } = meant(payment)
    if (paid)
      refuse(2001, '该订单已支付')
    // Checked again because others may have paid since the sign-up, or the deadline may have
    // passed.
    checkPlaces(outingOf(recruit), number)
    return cents
  },
  holds: (payment: Paid) => ({ [paymentOf(meant(payment))]: payment.cents }),
  then(payment: Paid) {
    const application = meant(payment)
    // From here on `joinedBy` counts these people.
    application.paid = true
    const { title, user_id } = outingOf(application.recruit)
    serviceSays(user_id, { message: `${payment.buyer.name}报名了「${title}」，共${application.number}人，电话：${application.tel}` })
    serviceSays(payment.buyer.user_id, { message: `报名成功：${title}，共${application.number}人`, ...applicationTip(application.recruit) })
  },
}

/** Before anything else is answered: nobody has to end a recruit for its organiser to be paid. */
export function payEnded() {
  for (const { id, user_id, title } of outings.filter(({ end }) => end <= Date.now())) {
    const orders = applications.filter(({ recruit }) => recruit === id).map(paymentOf)
    const amount = orders.reduce((total, order) => total + heldFor(order), 0)
    // Nothing held, as with a free outing, means no transfer and no message. This runs again and
    // again over the same ended outings.
    if (!amount)
      continue
    orders.forEach(order => handOn(order, [{ user_id, account: 'money', amount: heldFor(order), title: '招募收入' }]))
    serviceSays(user_id, { message: `「${title}」已结束，￥${toYuan(amount)}已转入余额` })
  }
}

/** What somebody who was there says of it; they may think again. */
export function review({ user_id }: Member, { rating, content, id }: Form<Params<'POST', '/recruit/recruit-appraise'>>) {
  // Without an id the latest paid application decides which recruit is meant.
  const joined = applications.findLast(application => application.paid && application.user_id === user_id && (!id || application.recruit === id))
    ?? refuse(2001, '参加过的招募才能评价')
  if (!['0', '1'].includes(rating) || !content?.trim())
    refuse(2001, '请先输入评价')
  const { recruit } = joined
  const said = { recruit, user_id, rating, content }
  const before = reviews.findIndex(review => review.recruit === recruit && review.user_id === user_id)
  // One review per person and recruit. At the index `length` there is nothing to remove, so
  // `splice` appends; otherwise the new review takes the place of the old one.
  reviews.splice(before < 0 ? reviews.length : before, 1, said)
}
