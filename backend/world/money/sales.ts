import type { Form, PaymentExtra, Purpose } from '../../../contract'
import type { Member } from '../people/people'
import type { Movement } from './ledger'
import { messageKind } from '../../../contract/chat/messages'
import { toCents } from '../../../contract/money'
import { purpose } from '../../../contract/pay'
import { refuse } from '../../handler'
import { push } from '../../sockets'
import { bonus } from '../activities/choosing'
import { signUp } from '../activities/signingUp'
import { membersOf, messages } from '../chat/chats'
import { buysNumber, hasNumber } from '../chat/weChat'
import { shareOut } from '../circles/shares'
import { moneyOf as ofTask, unpaidTask } from '../content/tasks'
import { unlocking } from '../content/unlocking'
import { homeService } from '../deals/bookings'
import { fastContact } from '../deals/contacts'
import { mainPayment, prepayment } from '../deals/jobs'
import { selling } from '../deals/purchases'
import { balance, deposit } from '../partners/booking'
import { joining } from '../recruits/recruits'
import { lessons, venueHours } from '../reservations/paying'
import { plans, prolong } from './membership'

/** What somebody pays for, or is about to. */
export interface Payment<P extends Purpose = Purpose> {
  order_num: string
  buyer: Member
  purpose: P
  s_id: string
  /** What the buyer is ready to pay. */
  cents: number
  pay_code: string
  /** What the purpose needs besides. */
  beiz: Form<PaymentExtra<P>>
  /** The product at Apple. */
  productid?: string
  /** Its booking, once it is paid. */
  paid?: string
}

interface Sale<P extends Purpose> {
  /** Its name in the statement. */
  title: string
  /** How many, where the app names the price of one. */
  pieces?: (payment: Payment<P>) => number
  /** In cents, for all of it; refuses what is not for sale. */
  price: (payment: Payment<P>) => number
  /** What exists from the moment in which somebody begins to pay. */
  begins?: (payment: Payment<P>) => void
  /** What people get for it, booked together with the payment. */
  gives?: (payment: Payment<P>) => Movement[]
  /** Cents that wait until what they are for has ended, by its name in the ledger. */
  holds?: (payment: Payment<P>) => Record<string, number>
  /** What else changes once it is paid. */
  then?: (payment: Payment<P>) => void
}

/** Everything that is sold, by its purpose. A new seller adds a line. */
const sales: { [P in Purpose]?: Sale<P> } = {
  [purpose.coachOrder]: lessons,
  [purpose.venueOrder]: venueHours,
  [purpose.coins]: { title: '充值金币', price: priceOfCoins, gives: payment => [{ user_id: payment.buyer.user_id, account: 'coins', amount: coinsFor(payment), title: '充值金币' }] },
  [purpose.membership]: { title: '开通会员', price: payment => toCents(planOf(payment).money), then: payment => prolong(payment.buyer.user_id, Number(planOf(payment).money_time)) },
  [purpose.recruit]: joining,
  [purpose.knowledge]: unlocking,
  [purpose.goods]: selling,
  [purpose.orderPrepayment]: prepayment,
  [purpose.activityStage]: mainPayment,
  [purpose.fastContact]: fastContact,
  [purpose.homeService]: homeService,
  [purpose.activity]: signUp,
  [purpose.applicantBonus]: bonus,
  [purpose.partnerDeposit]: deposit,
  [purpose.partnerBalance]: balance,
  [purpose.circleRelease]: {
    title: '任务奖励金',
    price: ({ s_id }) => toCents(unpaidTask(s_id).money),
    holds: ({ s_id, cents }) => ({ [ofTask(unpaidTask(s_id).entry)]: cents }),
    then: ({ s_id }) => unpaidTask(s_id).entry.paid = true,
  },
  [purpose.weChatNumber]: {
    title: '查看微信号',
    price: payment => hasNumber(payment.s_id, payment.buyer.user_id) ? refuse(2001, '您已购买过该微信号') : toCents(numberOf(payment).money),
    gives: incomeFromNumber,
    then: showNumber,
  },
}

export function saleOf<P extends Purpose>(payment: Pick<Payment<P>, 'purpose'>): Sale<P> {
  const sale = Object.hasOwn(sales, payment.purpose) ? sales[payment.purpose] : undefined
  return sale ?? refuse(2001, '暂不支持该支付')
}

/** A WeChat number that somebody offers in a message, to those who read it. */
function numberOf({ s_id, buyer }: Payment) {
  const message = messages.find(({ id, status, type, to, from }) => id === s_id && status === messageKind.weChat && membersOf(type, to, from).includes(buyer.user_id)) ?? refuse(2001, '该微信号已失效')
  return { message, ...JSON.parse(message.bz) as { money: string, wechat: string } }
}

/** In a circle its owner and the app have their share. */
function incomeFromNumber(payment: Payment): Movement[] {
  const { type, from, to } = numberOf(payment).message
  return type === 'room' ? shareOut(to, from, 'contacts', payment.cents) : [{ user_id: from, account: 'money', amount: payment.cents, title: '微信号收入' }]
}

function showNumber(payment: Payment) {
  const { message, wechat } = numberOf(payment)
  buysNumber(message.id, payment.buyer.user_id)
  for (const reader of [payment.buyer.user_id, message.from])
    push(reader, { type: 'BuyWeChatRes', message_id: message.id, wechat })
}

/** People choose the amount themselves; Apple keeps three tenths of it. */
function priceOfCoins({ cents, productid }: Payment) {
  if (productid ? productid !== `zv_coin_${cents / 100}` : cents < 10 || cents > 500_000 || cents % 10)
    refuse(2001, '充值金额为0.1至5000元')
  return cents
}

const coinsFor = ({ cents, productid }: Payment) => productid ? cents / 100 * 7 : cents / 10

function planOf({ productid, beiz }: Payment<typeof purpose.membership>) {
  return plans.find(plan => productid ? plan.id === productid : String(plan.money_time) === beiz.num) ?? refuse(2001, '该套餐已下架')
}
