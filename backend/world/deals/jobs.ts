/*
 * Takes an order from sign-up to paid work, changing the shared sign-ups at each step. Where the
 * author pays, choosing only gives the price, and the prepayment marks the person as chosen. Where
 * the author offers the work, choosing marks them at once and they pay through the main payment.
 * Both payments end in the same step, which makes a single stage that the author can split until
 * one has moved on.
 */
import type { Form, PaymentStage, purpose } from '../../../contract'
import type { Payment } from '../money/sales'
import type { SignUp } from './signUps'
import { contentKind } from '../../../contract'
import { toCents, toYuan } from '../../../contract/money'
import { refuse } from '../../handler'
import { stamp } from '../clock'
import { contentOf } from '../content/contents'
import { priceOf } from '../content/price'
import { tellTaken } from '../content/taken'
import { tell } from '../myOrders/tell'
import { personOf } from '../people/people'
import { nextId } from '../table'
import { asList, offered } from './offered'
import { isOffered, moneyOf, signUps, signUpsFor } from './signUps'

const job = (id: string) => contentOf({ id, label_id: contentKind.order }) ?? refuse(2001, '约单不存在或已删除')

export function signUpFor(id: string, user_id: string) {
  const content = offered(id, contentKind.order, user_id)
  const { registration_deadline: deadline = '0' } = content
  // Compared as text, cut to the deadline's own length: one that names just a day still admits
  // people on that day. '0' or nothing means no deadline.
  if (deadline !== '0' && deadline < stamp(Date.now()).slice(0, deadline.length))
    refuse(2001, '报名已截止')
  if (signUpsFor(content).some(signUp => signUp.user_id === user_id))
    refuse(2001, '您已报名，请勿重复报名')
  signUps.unshift({ id: nextId(signUps), content, user_id, at: Date.now(), stages: [] })
  tellTaken(content, user_id)
  tell(content.user_id, `${personOf(user_id)!.name}报名了「${content.title}」`)
}

/** A sign-up that its author can still accept. */
function open(author: string, isMeant: (signUp: SignUp) => boolean): SignUp {
  const signUp = signUps.find(isMeant) ?? refuse(2001, '该报名不存在')
  if (signUp.content.user_id !== author)
    refuse(2001, '只有发布者可以选择合作伙伴')
  return signUp.chosen ? refuse(2001, '您已与对方合作') : signUp
}

/** Gives what the author has to pay first, in cents; nothing where the other side pays. */
export function choose(id: string, author: string, user_id: string): number {
  const content = job(id)
  const signUp = open(author, signUp => signUp.content === content && signUp.user_id === user_id)
  // Nothing is marked yet here: the prepayment looks for a sign-up that is still open, and would
  // refuse one already chosen.
  if (!isOffered(content))
    return priceOf(content)
  signUp.chosen = true
  tell(user_id, `「${content.title}」选择了您，请先付款`)
  return 0
}

type Paid = Payment<typeof purpose.orderPrepayment | typeof purpose.activityStage>

/** Until its author splits the price, it is paid out at once. */
function begin(id: string, cents: number) {
  // The price step has already found this sign-up by the same id, so nothing is refused here.
  const signUp = signUps.find(signUp => signUp.id === id)!
  // The amount also serves as the sign that it is paid: a second main payment is refused because
  // of it, and splitting needs it.
  Object.assign(signUp, { chosen: true, at: Date.now(), cents, stages: [{ id: `${id}1`, cents, state: '0' }] })
  const { content, user_id } = signUp
  tell(isOffered(content) ? content.user_id : user_id, `「${content.title}」对方已付款，可以开始了`)
}

/** Whom the author pays ahead is chosen. */
export const prepayment = {
  title: '约单预付款',
  // The buyer must be the order's author. Sign-ups for offered work are not found here, as those
  // are paid by the other side.
  price: ({ s_id, buyer }: Paid) => priceOf(open(buyer.user_id, ({ id, content }) => id === s_id && !isOffered(content)).content),
  holds: ({ s_id, cents }: Paid) => ({ [moneyOf({ id: s_id })]: cents }),
  then: ({ s_id, cents }: Paid) => begin(s_id, cents),
}

/** Whoever was chosen by somebody who offers work pays for it. */
function due({ s_id, buyer }: Paid) {
  const signUp = signUps.find(({ id, user_id, chosen }) => id === s_id && user_id === buyer.user_id && chosen) ?? refuse(2001, '订单不存在')
  if (signUp.cents)
    refuse(2001, '该订单已支付，请勿重复支付')
  // Looks the order up again, so one that has been removed meanwhile is refused before any price
  // is given.
  return job(signUp.content.id)
}

export const mainPayment = {
  title: '约单付款',
  price: (payment: Paid) => priceOf(due(payment)),
  holds: ({ s_id, cents }: Paid) => ({ [moneyOf({ id: s_id })]: cents }),
  then: ({ s_id, cents }: Paid) => begin(s_id, cents),
}

const MOST_STAGES = 3

/** Splits what has been paid ahead. */
export function setStages(id: string, author: string, stages: Form<PaymentStage[]>) {
  const signUp = signUps.find(signUp => signUp.id === id && signUp.content.user_id === author && signUp.cents) ?? refuse(2001, '请先支付预付款')
  const parts = asList(stages).map(({ money }) => toCents(money))
  // One stage that has moved on or been paid locks them all, because the whole list is replaced
  // below.
  if (signUp.stages.some(({ state, paid }) => state !== '0' || paid))
    refuse(2001, '约单已开始，不能再修改付款阶段')
  if (!parts.length || parts.length > MOST_STAGES || !parts.every(cents => cents > 0))
    refuse(2001, '请完善付款阶段')
  // The parts must use up exactly what was paid: 15000 cents can become 5000 and 10000. For
  // sign-up 12 these get the ids 121 and 122.
  if (parts.reduce((sum, cents) => sum + cents, 0) !== signUp.cents)
    refuse(2001, `阶段价格之和必须等于总价格（￥${toYuan(signUp.cents!)}）`)
  signUp.stages = parts.map((cents, index) => ({ id: `${id}${index + 1}`, cents, state: '0' }))
}
