import type { Content } from '../content/content'
import type { Waiting } from '../money/overdue'
import type { Application } from './applications'
import { applicationState } from '../../../contract'
import { toYuan } from '../../../contract/money'
import { refuse } from '../../handler'
import { handOn, heldFor } from '../money/ledger'
import { tell } from '../myOrders/tell'
import { personOf } from '../people/people'
import { applications, bonusOf, comesAfter, dateOf, isOpen, paymentOf } from './applications'
import { payBack, payBonus } from './signingUp'

const { unpaid, applied, missed, agreed, started, completed, leaving, cancelled } = applicationState

/** The organiser earns the fee. */
function earn(application: Application) {
  const { activity: { user_id }, fee } = application
  handOn(paymentOf(application), [{ user_id, account: 'money', amount: fee, title: '活动收入' }])
}

/** Those who were chosen may have agreed to pay even if they don't come. The organiser hears of what that brings, and of a bonus that comes back. */
export function letGo(application: Application) {
  const { activity: { title, user_id: organiser }, user_id, fee } = application
  const isDue = application.isFinal && application.before === agreed && !application.isExcused
  const bonus = heldFor(bonusOf(application))
  if (isDue)
    earn(application)
  payBack(application, cancelled, isDue ? '报名已取消，按约定费用不退' : '报名已取消')
  const money = [isDue && fee && `报名费￥${toYuan(fee)}已转入余额`, bonus && `奖金￥${toYuan(bonus)}已退回`].filter(Boolean)
  if (money.length)
    tell(organiser, `${personOf(user_id)!.name}不参加「${title}」了，${money.join('，')}`)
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

const begin = (application: Application) => atStart[application.state]?.(application)

export function start(activity: Content) {
  const coming = applications.filter(comesAfter(activity, Date.now()))
  if (!coming.some(isOpen))
    refuse(2001, '还没有人报名')
  coming.forEach(begin)
}

/** Before anything else is answered: what has a fixed time starts by itself, so that nobody waits for their money. */
export function startDue() {
  applications.filter(application => atStart[application.state] && dateOf(application).start <= Date.now()).forEach(begin)
}

export function complete(application: Application) {
  application.state = completed
  earn(application)
  payBonus(application)
}

/** Long after an activity, or where none ever came about. Its organiser hears once of all who were there. */
export function waitingSignUps(): Waiting[] {
  const crowds = new Map<string, { since: number, people: Application[] }>()
  for (const application of applications.filter(application => isOpen(application) && application.state !== unpaid)) {
    const { end } = dateOf(application)
    // Without a date, those of a day belong together.
    const since = Number.isFinite(end) ? Math.max(application.at, end) : new Date(application.at).setHours(24, 0, 0, 0)
    const name = `${application.activity.id} ${since}`
    crowds.set(name, { since, people: [...crowds.get(name)?.people ?? [], application] })
  }
  return [...crowds.values()].map(({ since, people }) => ({ since, end: () => forget(people) }))
}

function forget(people: Application[]) {
  const { title, user_id: organiser } = people[0]!.activity
  const came = people.filter(({ state }) => state === started)
  const rest = people.filter(({ state }) => state !== started)
  const earned = came.reduce((sum, { fee }) => sum + fee, 0)
  const bonuses = rest.filter(({ state }) => state !== leaving).reduce((sum, application) => sum + heldFor(bonusOf(application)), 0)
  for (const application of came) {
    const bonus = heldFor(bonusOf(application))
    complete(application)
    tell(application.user_id, `「${title}」已自动确认完成${bonus ? `，奖金￥${toYuan(bonus)}已转入余额` : ''}`)
  }
  rest.forEach(application => application.state === leaving ? letGo(application) : payBack(application, cancelled, '一直没有开始，报名已取消'))
  tell(organiser, `「${title}」${came.length ? '已自动确认完成' : '一直没有开始，报名已取消'}${earned ? `，￥${toYuan(earned)}已转入余额` : ''}${bonuses ? `，奖金￥${toYuan(bonuses)}已退回` : ''}`)
}
