import type { ApplicationState, purpose } from '../../../contract'
import type { Content } from '../content/content'
import type { Payment } from '../money/sales'
import type { Member } from '../people/people'
import type { Application } from './applications'
import { applicationState, isContest } from '../../../contract'
import { refuse } from '../../handler'
import { whenChanged, whenRemoved } from '../content/publishing'
import { startOf, timeOf } from '../content/time'
import { giveBack, handOn, heldFor } from '../money/ledger'
import { tell } from '../myOrders/tell'
import { personOf } from '../people/people'
import { activityOf, applications, applicationsFor, begin, bonusOf, isActivity, isOpen, opensFrom, paymentOf, placeOf, placesLeft } from './applications'
import { feeOf } from './fees'

/** An activity that somebody can sign up for; the others read why not. */
export function openFor(id: string, { user_id, sex }: Member): Content {
  const activity = activityOf(id)
  const wanted = { 1: '男士', 2: '女士' }[activity.sex ?? '']
  if (activity.user_id === user_id)
    refuse(2001, '不能报名自己发布的活动')
  if (placeOf(activity, user_id))
    refuse(2001, '您已报名，请勿重复报名')
  if (isContest(activity))
    refuse(2001, '线上比赛无需报名，请直接上传作品')
  if (wanted && sex !== activity.sex)
    refuse(2001, `本次活动仅限${wanted}参加`)
  // What has no fixed start stays open: whoever comes too late is there the next time.
  if (startOf(activity) <= opensFrom(activity))
    refuse(2001, '报名已截止')
  return placesLeft(activity) > 0 ? activity : refuse(2001, '报名人数已满')
}

function enter(activity: Content, user_id: string) {
  Object.assign(begin(activity, user_id), { state: applicationState.applied, at: Date.now(), from: opensFrom(activity), fee: feeOf(activity, user_id), isFinal: activity.money_code === '1' })
  tell(activity.user_id, `${personOf(user_id)!.name}报名了「${activity.title}」，请确认`)
}

/** Where nothing is to be paid. */
export function signUpFree(id: string, user: Member) {
  const activity = openFor(id, user)
  if (feeOf(activity, user.user_id))
    refuse(2001, '请先支付报名费用')
  enter(activity, user.user_id)
}

type Paid = Payment<typeof purpose.activity>

/** A sign-up that was begun before is named by itself, a new one by its activity. */
function meant({ s_id, buyer, beiz }: Paid) {
  const id = 'id' in beiz && beiz.id
  const begun = id && (applications.find(application => application.id === id && application.user_id === buyer.user_id) ?? refuse(2001, '该报名不存在'))
  return openFor(begun ? begun.activity.id : s_id, buyer)
}

/** The fee waits until the activity is completed. A payment that is broken off leaves an unpaid sign-up. */
export const signUp = {
  title: '活动报名',
  price: (payment: Paid) => feeOf(meant(payment), payment.buyer.user_id),
  begins: (payment: Paid) => void begin(meant(payment), payment.buyer.user_id),
  holds: (payment: Paid) => ({ [paymentOf(begin(meant(payment), payment.buyer.user_id))]: payment.cents }),
  then: (payment: Paid) => enter(meant(payment), payment.buyer.user_id),
}

/** Ends a sign-up and gives back what it holds, to whoever has paid it. */
export function payBack(application: Application, state: ApplicationState, words: string) {
  const returned = heldFor(paymentOf(application)) ? '，款项已退回' : ''
  application.state = state
  giveBack(paymentOf(application), '活动报名退款')
  giveBack(bonusOf(application), '活动奖金退款')
  tell(application.user_id, `「${application.activity.title}」${words}${returned}`)
}

/** Those who have a place hear of a new date or place. The next date counts from now on. */
whenChanged((activity, before) => {
  const isNewTime = timeOf(activity) !== timeOf(before)
  if (!isActivity(activity) || (!isNewTime && activity.address === before.address))
    return
  for (const application of applicationsFor(activity).filter(application => isOpen(application) && application.state !== applicationState.started)) {
    if (isNewTime)
      application.from = Date.now()
    tell(application.user_id, `「${activity.title}」的时间或地点有变动：${[timeOf(activity), activity.address].filter(Boolean).join('，')}`)
  }
})

/** Whoever was chosen and has come gets what the organiser has promised. */
export function payBonus(application: Application) {
  const order = bonusOf(application)
  handOn(order, [{ user_id: application.user_id, account: 'money', amount: heldFor(order), title: '活动奖金' }])
}

whenRemoved(gone => applicationsFor(gone).filter(isOpen).forEach((application) => {
  if (application.state === applicationState.started)
    payBonus(application)
  payBack(application, applicationState.cancelled, '已被发起者取消')
}))
