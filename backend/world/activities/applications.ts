import type { ApplicationState } from '../../../contract'
import type { Content } from '../content/content'
import { applicationState, eventKinds } from '../../../contract'
import { refuse } from '../../handler'
import { contents } from '../content/contents'
import { dateAfter } from '../content/time'
import { book, held } from '../money/ledger'
import { nextId, table } from '../table'
import { feeOf } from './fees'
import { seeds } from './seeds'

const { unpaid, applied, agreed, started, completed, evaluated, leaving } = applicationState

/** Somebody's sign-up for an activity, a group buy or a lesson. */
export interface Application {
  id: string
  activity: Content
  user_id: string
  at: number
  state: ApplicationState
  /** How it stood before somebody wanted to leave. */
  before?: ApplicationState
  /** It is for the first date after this moment. */
  from: number
  /** What of the payment its organiser earns once it is completed, in cents. */
  fee: number
  /** As it was agreed: whoever was chosen and leaves for a reason of their own gets nothing back. */
  isFinal?: boolean
  /** They leave because of the other side. */
  isExcused?: boolean
}

/** The names under which the ledger holds what an applicant has paid, and what its organiser has promised them. */
export const paymentOf = ({ id }: Pick<Application, 'id'>) => `application ${id}`
export const bonusOf = ({ id }: Pick<Application, 'id'>) => `bonus ${id}`

export const isActivity = ({ label_id }: Pick<Content, 'label_id'>) => eventKinds.includes(label_id)
export const activityOf = (id: string) => contents.find(content => content.id === id && isActivity(content)) ?? refuse(2001, '活动不存在或已删除')

const chosen: ApplicationState[] = [agreed, started, completed, evaluated]
const open: ApplicationState[] = [unpaid, applied, agreed, started, leaving]

export const isChosen = ({ state }: Pick<Application, 'state'>) => chosen.includes(state)
/** Whoever waits to leave still stands as before. */
export const wasChosen = ({ state, before }: Application) => chosen.includes(state === leaving ? before! : state)
/** It still waits for something. */
export const isOpen = ({ state }: Application) => open.includes(state)

/** All sign-ups there have ever been, the newest first. */
export const applications = table<Application>(() => seeds(contents.filter(isActivity)).map((application, index) => {
  const { activity, user_id, state } = application
  const seeded = { ...application, id: String(index + 1), from: Date.now(), isFinal: activity.money_code === '1', fee: state === unpaid ? 0 : feeOf(activity), ...state === leaving && { before: applied } }
  // Paid through another app, long ago. What has ended holds nothing any more.
  if (isOpen(seeded) && state !== unpaid)
    book({ user_id, account: 'outside', amount: -seeded.fee, title: '活动报名' }, held(paymentOf(seeded), user_id, seeded.fee))
  return seeded
}))

export const applicationsFor = (activity: Content) => applications.filter(application => application.activity === activity)

export const dateOf = ({ activity, from }: Application) => dateAfter(activity, from)

/** Some hours before the start it is too late: whoever signs up now comes to the first date after this moment. */
export const opensFrom = ({ deadline }: Content) => Date.now() + Number(deadline || 0) * 3_600_000

/** Whoever has been to what has no date leaves their place to the next one. */
export const keepsPlace = (application: Application) => Number.isFinite(dateOf(application).start) || isOpen(application)

/** Tells who has signed up for the first date after some moment. */
export function comesAfter(activity: Content, from: number) {
  const { start } = dateAfter(activity, from)
  return (application: Application) => application.activity === activity && dateOf(application).start === start
}

/** Those who take part: applied, accepted, or still there until the start. Where it takes place again, only those of the next date. */
export function placesIn(activity: Content) {
  return applicationsFor(activity).filter(application =>
    [applied, leaving, ...chosen].includes(application.state) && (activity.frequency !== '1' || dateOf(application).end > Date.now()))
}

/** So many can still be accepted for the first date after some moment. */
export function placesLeft(activity: Content, from = opensFrom(activity)) {
  return Number(activity.number) > 0 ? Number(activity.number) - applications.filter(comesAfter(activity, from)).filter(wasChosen).filter(keepsPlace).length : Infinity
}

export const placeOf = (activity: Content, user_id: string) => placesIn(activity).find(application => application.user_id === user_id)

/** A sign-up whose payment was begun. There is never a second one. */
const unpaidBy = (activity: Content, user_id: string) => applications.find(application => application.activity === activity && application.user_id === user_id && application.state === unpaid)

export function begin(activity: Content, user_id: string): Application {
  const begun = unpaidBy(activity, user_id)
  if (begun)
    return begun
  const application: Application = { id: nextId(applications), activity, user_id, at: Date.now(), from: Date.now(), state: unpaid, fee: 0 }
  applications.unshift(application)
  return application
}
