/*
 * Builds one reader's orders for activities from two sides: a row for each activity they publish,
 * and one for each application they have made. A row carries the steps its reader can take; these
 * change the state of applications, here or through the running module, and several tell the other
 * side. Codes and counts are not stored but worked out from applications, works and reviews
 * whenever the list is built.
 */
import type { ApplicationState } from '../../../contract'
import type { Application } from '../activities/applications'
import type { Content } from '../content/content'
import type { Order, Sent } from './order'
import { applicationState, isContest } from '../../../contract'
import { toYuan } from '../../../contract/money'
import { refuse } from '../../handler'
import { applications, applicationsFor, dateOf, isActivity, isChosen, placesIn } from '../activities/applications'
import { feeOf } from '../activities/fees'
import { complete, letGo, start } from '../activities/running'
import { close, isOver, worksOf } from '../activities/works'
import { textOf } from '../content/contents'
import { contentsBy } from '../content/publishing'
import { seenBy } from '../content/seen'
import { endOf } from '../content/time'
import { review, reviews } from '../opinions/reviews'
import { personOf } from '../people/people'
import { itemOf } from './order'
import { tell } from './tell'

const { unpaid, applied, missed, refused, agreed, started, completed, evaluated, leaving, cancelled } = applicationState

/**
 * In a contest reg_num counts people, not works: three works by two people give 2. Elsewhere it
 * counts the places, and apply_num those of them that are chosen.
 */
function activityRow(activity: Content, at: number) {
  return {
    ...itemOf(activity, at),
    number: activity.number === '0' ? '不限' : activity.number,
    reg_num: String(isContest(activity) ? new Set(worksOf(activity).map(({ user_id }) => user_id)).size : placesIn(activity).length),
    apply_num: String(placesIn(activity).filter(isChosen).length),
  }
}

function joined(application: Application): Order {
  const { id, activity, user_id, at, state, fee } = application
  const tellOrganiser = (words: string) => tell(activity.user_id, `${personOf(user_id)!.name}${words}：「${activity.title}」`)
  return {
    at,
    // Who has only begun to pay reads no more than before.
    row: { ...activityRow(activity, at), ...state === unpaid && { content: textOf(seenBy(activity, user_id)) }, code: state, application_id: id, money: toYuan(state === unpaid ? feeOf(activity, user_id) : fee) },
    steps: {
      cancel: sent => cancel(application, sent),
      // Needs cancel to have run first, which puts the earlier state into before: agreed became
      // leaving, and becomes agreed again.
      withdraw() {
        application.state = application.before!
        tellOrganiser('不取消了，照常参加')
      },
      complete() {
        complete(application)
        tellOrganiser('确认活动已完成')
      },
      evaluate(sent) {
        review(activity, user_id, sent)
        application.state = evaluated
        tellOrganiser('评价了活动')
      },
    },
  }
}

/** Whoever has a place keeps it, and their money stays, until the activity starts: else they could come for nothing. Where no date is fixed they leave at once. */
function cancel(application: Application, { responsible_party, content }: Sent) {
  if (!['0', '1'].includes(responsible_party ?? ''))
    refuse(2001, '请先选择责任方')
  const reason = content?.trim() || refuse(2001, '请先输入理由')
  const { activity, state } = application
  const hasPlace = state === applied || state === agreed
  // The old state was read out above, so before gets that one and not the new. Only somebody with
  // a place passes through leaving; others are cancelled at once.
  Object.assign(application, { state: hasPlace ? leaving : cancelled, before: state, isExcused: responsible_party === '1' })
  if (!hasPlace)
    return
  // Without a fixed date the start is not a finite number.
  const isDated = Number.isFinite(dateOf(application).start)
  tell(activity.user_id, `${personOf(application.user_id)!.name}${isDated ? '申请取消' : '取消了'}报名「${activity.title}」：${reason}`)
  if (!isDated)
    letGo(application)
}

/** How it stands for its organiser, by the first of these in which anybody is. */
const standings: [ApplicationState, ApplicationState][] = [
  [started, started],
  [agreed, agreed],
  [applied, applied],
  [leaving, applied],
  [evaluated, completed],
  [completed, completed],
  [missed, missed],
  [refused, refused],
]

/**
 * Works out one code for all applications: with one agreed and one completed it is agreed, since
 * that stands earlier in the list. Without any match it stays unpaid.
 */
function standingOf(activity: Content): ApplicationState {
  const states = applicationsFor(activity).map(({ state }) => state)
  // People come to a contest without signing up.
  const contest = isContest(activity) && (isOver(activity) ? completed : started)
  const standing = contest || (standings.find(([state]) => states.includes(state))?.[1] ?? unpaid)
  // Only a review with a score by the organiser makes this evaluated. An applicant's own evaluated
  // state counts as completed in the list above.
  if (standing === completed)
    return reviews.some(({ content, user_id, score }) => content === activity && user_id === activity.user_id && score) ? evaluated : completed
  // Nobody came.
  return Number(standing) < Number(agreed) && endOf(activity) <= Date.now() ? cancelled : standing
}

/** One row for all who have signed up. What its organiser thinks of it is said beside, and ends nobody else's order. */
function organised(activity: Content): Order {
  // A new application moves the row to its own time; with none, the activity's time remains. The
  // item inside the row keeps the activity's time either way.
  return {
    at: Math.max(activity.at, ...applicationsFor(activity).map(({ at }) => at)),
    row: { ...activityRow(activity, activity.at), code: standingOf(activity), money: toYuan(feeOf(activity)) },
    steps: {
      start: () => start(activity),
      complete() {
        if (isContest(activity))
          close(activity)
        // Only those who have started are completed and told; applications in other states stay as
        // they are.
        applicationsFor(activity).filter(({ state }) => state === started).forEach((application) => {
          complete(application)
          tell(application.user_id, `「${activity.title}」已完成，评价一下吧`)
        })
      },
      evaluate: sent => review(activity, activity.user_id, sent),
    },
  }
}

export function activityOrders(reader: string): Order[] {
  // Whoever publishes one activity and signs up for another gets both rows, the published ones
  // first; nothing is sorted by time here.
  return [...contentsBy(reader).filter(isActivity).map(organised), ...applications.filter(({ user_id }) => user_id === reader).map(joined)]
}
