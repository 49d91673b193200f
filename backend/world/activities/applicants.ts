/*
 * Builds the list of people who have signed up for an activity, as the app shows it to a given
 * reader. It picks the sign-ups that match the wish, then turns each into a record with the
 * person's profile, distance, bonus and the organiser's answer. It only reads the shared sign-ups
 * and changes none of them.
 */
import type { ActivityApplicant, ApplicationState, Endpoints } from '../../../contract'
import type { Content } from '../content/content'
import type { Application } from './applications'
import { applicationState } from '../../../contract'
import { toYuan } from '../../../contract/money'
import { stillOf } from '../../pictures/address'
import { distanceOf } from '../content/distance'
import { personOf } from '../people/people'
import { applications, isChosen, keepsPlace, placesIn } from './applications'
import { bonusFor } from './choosing'
import { statusOf } from './details'

interface Wish { code?: string, lat?: string, lng?: string }

/** Who has signed up ('1') or was chosen ('2'). Whom the organiser has refused only they see. */
export function applicantsOf(activity: Content, { code, ...place }: Wish, reader = ''): Endpoints['GET /lug-activity/application-more']['data'] {
  // `placesIn` leaves out refused sign-ups, so they are added here, and for nobody but the
  // organiser.
  const refused = reader === activity.user_id ? applications.filter(application => application.activity === activity && application.state === applicationState.refused) : []
  // Somebody who is leaving is not among the chosen, but does appear in the full list.
  // `keepsPlace` drops those who have completed an activity without a date.
  const rows = code === '2' ? placesIn(activity).filter(isChosen).filter(keepsPlace) : [...placesIn(activity), ...refused]
  return {
    user_list: rows.map(row => applicantRecord(row, place)),
    activity_user_id: activity.user_id,
    registration_status: statusOf(activity, reader),
    bonus: activity.bonus ?? '',
    other_bg: stillOf(activity.files[0]?.url),
  }
}

/** The organiser has yet to answer who has applied. Of anybody else, such as who is leaving, there is nothing to decide. */
const answers: Partial<Record<ApplicationState, string>> = { [applicationState.applied]: '', [applicationState.refused]: '2' }

/**
 * `selected` is empty for an open application, '2' for a refused one and '1' for a chosen one; any
 * other state, such as leaving, passes through as it is. The lookup needs `??`, because the empty
 * text is an answer too.
 */
function applicantRecord(application: Application, place: Wish): ActivityApplicant {
  const { id, user_id, activity, state } = application
  // A sign-up can outlast its person; the defaults then fill the record.
  const { name = '已注销', picture = '', sex = '0' } = personOf(user_id) ?? {}
  return {
    id,
    user_id,
    name,
    picture,
    sex: sex || '0',
    distance: distanceOf(user_id, place),
    bonus: toYuan(bonusFor(activity, user_id)),
    selected: answers[state] ?? (isChosen(application) ? '1' : state),
  }
}
