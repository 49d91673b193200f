import type { purpose } from '../../../contract'
import type { Content } from '../content/content'
import type { Payment } from '../money/sales'
import type { Application } from './applications'
import { applicationState } from '../../../contract'
import { toCents } from '../../../contract/money'
import { refuse } from '../../handler'
import { stillOf } from '../../pictures/address'
import { groups } from '../chat/groups'
import { foundGroup, join } from '../circles/belonging'
import { keyOf } from '../content/contents'
import { tell } from '../myOrders/tell'
import { applications, bonusOf, comesAfter, isChosen, placesIn, placesLeft } from './applications'
import { isInvited } from './invitations'
import { payBack } from './signingUp'

/** What its organiser owes somebody whom they accept, in cents. */
export function bonusFor({ bonus, bonus_code, ...activity }: Content, user_id: string) {
  return bonus_code === '1' && !isInvited(activity, user_id) ? 0 : toCents(bonus) || 0
}

/** A sign-up that its organiser still has to answer. */
function pending(id: string, organiser: string): Application {
  const application = applications.find(application => application.id === id && application.activity.user_id === organiser) ?? refuse(2001, '该报名不存在')
  return application.state === applicationState.applied ? application : refuse(2001, '该报名已处理')
}

/** Sign-ups that their organiser accepts together, as far as there are places. */
function acceptable(ids: string[], organiser: string): Application[] {
  const found = ids.map(id => pending(id, organiser))
  if (found.some(({ activity, from }) => placesLeft(activity, from) < found.filter(comesAfter(activity, from)).length))
    refuse(2001, '活动人数已满')
  return found
}

/** Where those who take part in an activity talk, if anybody was accepted yet. */
export const groupOf = (activity: Pick<Content, 'id' | 'label_id'>) => groups.find(group => group.activity === keyOf(activity))

/** Whoever is accepted finds the group of the activity in their list. Where there is none it is founded, with all who were accepted before. */
function accept(application: Application) {
  const { activity, user_id } = application
  application.state = applicationState.agreed
  tell(user_id, `「${activity.title}」的报名已通过，请准时参加`)
  const known = groupOf(activity)
  const group = known ?? foundGroup(activity.user_id, { name: activity.title, picture: stillOf(activity.files[0]?.url), activity: keyOf(activity) })
  const newcomers = known ? [user_id] : placesIn(activity).filter(isChosen).map(({ user_id }) => user_id)
  newcomers.filter(newcomer => !group.members.includes(newcomer)).forEach(newcomer => join(group, newcomer))
}

export function agree(id: string, organiser: string) {
  const application = acceptable([id], organiser)[0]!
  if (bonusFor(application.activity, application.user_id))
    refuse(2001, '请先支付活动奖金')
  accept(application)
}

export function turnDown(id: string, organiser: string, reason = '') {
  const application = pending(id, organiser)
  if (!reason.trim())
    refuse(2001, '请先输入拒绝理由！')
  payBack(application, applicationState.refused, `的报名未通过：${reason}`)
}

type Paid = Payment<typeof purpose.applicantBonus>

/** With a bonus or without one: whom it is paid for is accepted. */
const meant = ({ buyer, beiz }: Paid) => acceptable([...new Set([beiz.id ?? [], beiz.no_pay_id ?? []].flat())], buyer.user_id)
const owed = ({ activity, user_id }: Application) => bonusFor(activity, user_id)

export const bonus = {
  title: '活动奖金',
  price: (payment: Paid) => meant(payment).reduce((sum, application) => sum + owed(application), 0),
  holds: (payment: Paid) => Object.fromEntries(meant(payment).map(application => [bonusOf(application), owed(application)])),
  then: (payment: Paid) => meant(payment).forEach(accept),
}
