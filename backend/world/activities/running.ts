import type { Content } from '../content/content'
import type { Application } from './applications'
import { applicationState } from '../../../contract'
import { refuse } from '../../handler'
import { startOf } from '../content/time'
import { handOn, heldFor } from '../money/ledger'
import { tell } from '../myOrders/tell'
import { applications, applicationsFor, bonusOf, isOpen, paymentOf, placesIn } from './applications'
import { payBack } from './signingUp'

const { unpaid, applied, missed, agreed, started, completed, leaving, cancelled } = applicationState

/** The organiser earns the fee. */
function earn(application: Application) {
  const { activity: { user_id }, fee } = application
  handOn(paymentOf(application), [{ user_id, account: 'money', amount: fee, title: '活动收入' }])
}

/** Those who were chosen may have agreed to pay in any case. */
function letGo(application: Application) {
  const isDue = application.activity.money_code === '1' && application.before === agreed
  if (isDue)
    earn(application)
  payBack(application, cancelled, isDue ? '报名已取消，按约定费用不退' : '报名已取消')
}

/** What becomes of each sign-up when the activity starts. */
const atStart: { [state: string]: (application: Application) => void } = {
  [unpaid]: application => void (application.state = cancelled),
  [applied]: application => payBack(application, missed, '对方未确认，本次报名失败'),
  [leaving]: letGo,
  [agreed](application) {
    application.state = started
    tell(application.user_id, `「${application.activity.title}」开始了，结束后请确认完成`)
  },
}

const begin = (activity: Content) => applicationsFor(activity).forEach(application => atStart[application.state]?.(application))

export function start(activity: Content) {
  if (!placesIn(activity).some(isOpen))
    refuse(2001, '还没有人报名')
  begin(activity)
}

/** Before anything else is answered: what has a fixed time starts by itself, so that nobody waits for their money. */
export function startDue() {
  const waiting = applications.filter(({ activity, state }) => atStart[state] && startOf(activity) <= Date.now())
  new Set(waiting.map(({ activity }) => activity)).forEach(begin)
}

export function complete(application: Application) {
  application.state = completed
  earn(application)
  const { user_id } = application
  handOn(bonusOf(application), [{ user_id, account: 'money', amount: heldFor(bonusOf(application)), title: '活动奖金' }])
}
