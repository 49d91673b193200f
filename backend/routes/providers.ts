/*
 * Takes the applications of coaches, venues and merchants and shows them back to the applicant.
 * Coaches and venues share a path: the route gives the state it may start from, checkState
 * compares it with the member's, the fields are checked, and apply stores the application with a
 * callback for the decision. Merchants have one route, where a code tells a first application from
 * a later one. The callback passes the outcome on to the applicant as a service message.
 */
import type { CoachRequest, Form, ProviderEndpoints, ProviderState, VenueRequest } from '../../contract'
import type { Call, Handlers } from '../handler'
import type { Member } from '../world/people/people'
import { hasTimeForLesson } from '../../contract'
import { toCents } from '../../contract/money'
import { serviceSays } from '../delivery'
import { only } from '../form'
import { refuse, reply } from '../handler'
import { circlesOf } from '../world/circles/circles'
import { labels } from '../world/people/profiles'
import { applicationOf, apply, coaches, coachOptions, merchants, venueOptions, venues } from '../world/providers/applications'
import { providerTip } from '../world/providers/tips'

/**
 * Where nobody has applied yet, sent is undefined and spreads to nothing, so the answer holds the
 * status alone. The status is spread last and wins over a field of the same name.
 */
export const providers: Handlers<keyof ProviderEndpoints> = {
  'GET /home/coach-information': ({ user }) => ({ ...applicationOf(coaches, user.user_id)?.sent, ...user.audit_status_coach }),
  'GET /home/coaches-stationed-param': () => coachOptions,
  'POST /home/coaches-stationed': call => coachApplies(call, 'not_settleIn'),
  'POST /home/coach-info-modify': call => coachApplies(call, '1'),
  'POST /home/coach-information-again': call => coachApplies(call, '2'),

  'GET /home/venue-information': ({ user }) => ({ ...applicationOf(venues, user.user_id)?.sent, ...user.audit_status_venue }),
  'GET /home/venue-settlement-param': () => venueOptions,
  'POST /home/venue-settlement': call => venueApplies(call, 'not_settleIn'),
  'POST /home/venue-info-modify': call => venueApplies(call, '1'),
  'POST /home/venue-information-again': call => venueApplies(call, '2'),

  'GET /clubs/operate': ({ user }) => {
    // Before the first application the form is filled with the person's own name and picture, and
    // its state is empty.
    const { sent = { name: user.name, picture: user.picture }, state = '', reason = '' } = applicationOf(merchants, user.user_id) ?? {}
    return { details: { ...sent, code: state, reason_failure: reason }, type_list: labels, circle_list: ownCircles(user) }
  },
  'POST /clubs/operate': ({ user, params }) => {
    const { code, license, qualification, background_image, background_video = [] } = params
    const known = applicationOf(merchants, user.user_id)
    // Code '1' is for a first application and '2' for a later one. Both mismatches are refused: a
    // second '1' and a '2' with nothing to change.
    if (code !== (known ? '2' : '1'))
      refuse(2001, known ? '您已提交过入驻申请' : '请先提交入驻申请')
    const files = { license: split(license), qualification: split(qualification), background_image: split(background_image), background_video }
    const told = only(params, 'picture', 'name', 'identity', 'introduction', 'room_id', 'content', 'type', 'province', 'city', 'area', 'address', 'lat', 'lng')
    const { identity, address, introduction = '', content = '', room_id } = told
    // Identity '1' needs a license, a qualification, an address and an introduction, while '0'
    // needs just the content. Any other identity makes this false and is refused.
    const complete = identity === '1' ? files.license.length && files.qualification.length && address && introduction : identity === '0' && content
    if (!complete || introduction.length > 500 || content.length > 2000 || files.license.length > 9 || files.qualification.length > 9)
      refuse(2001, '请完善入驻信息')
    // Linking a circle is optional, but a given one must have this person as its first member.
    if (room_id && !ownCircles(user).some(({ id }) => id === room_id))
      refuse(2001, '只能关联自己的圈子')
    // Merchants have no entry in statuses, so the decision is passed straight to tellDecision and
    // nothing is set on the member here.
    apply(merchants, 'merchant', user.user_id, { ...told, ...files }, told => tellDecision(user, 'merchant', told))
    return reply(200, '', '提交成功，请等待审核')
  },
}

/**
 * Splitting an empty text gives one empty entry, which the filter removes, so the lengths checked
 * above count real entries.
 */
const split = (text = '') => text.split(',').filter(Boolean)
/**
 * Membership is not enough: the first member is the one who owns the circle.
 */
const ownCircles = ({ user_id }: Member) => circlesOf(user_id).filter(({ members }) => members[0] === user_id).map(({ id, name }) => ({ id, name }))

const names = { coach: '教练入驻', venue: '场馆入驻', merchant: '商家入驻' }
const statuses = { coach: 'audit_status_coach', venue: 'audit_status_venue' } as const
/**
 * State '0' is still waiting, '1' is approved, and for any other the reason is told to the
 * applicant.
 */
interface Decision { state: ProviderState, reason: string }

/** The review shows on the person as well, and they hear how it ended: their page gives no reason. */
function decided(user: Member, role: keyof typeof statuses) {
  // The callback keeps hold of the member, so the decision lands on the same object that
  // checkState reads at the next application. The status is set before the message goes out.
  return (decision: Decision) => {
    user[statuses[role]] = { audit_status: decision.state }
    tellDecision(user, role, decision)
  }
}

function tellDecision({ user_id }: Member, role: keyof typeof names, { state, reason }: Decision) {
  // A waiting application sends nothing. The reason appears in the message just when the state is
  // not '1'.
  if (state !== '0')
    serviceSays(user_id, { message: `${names[role]}${state === '1' ? '已通过审核' : `未通过审核：${reason}`}`, ...providerTip(role) })
}

/** Each state has an address of its own; while somebody looks at an application there is none. */
function checkState({ audit_status }: { audit_status: ProviderState }, from: ProviderState) {
  // First applications start from 'not_settleIn', changes from '1' and renewed ones from '2'. No
  // route starts from '0', so a waiting application cannot be sent twice.
  if (audit_status !== from)
    refuse(2001, audit_status === '0' ? '审核中，请耐心等待' : '操作失败，请刷新后再试')
}

/**
 * Takes conditions as well as fields: a false, a 0 or an empty text anywhere in the list refuses
 * the whole form. The phone number needs 11 digits, with a 1 first and a 3 to 9 second.
 */
function checkFields(values: unknown[], tel: string) {
  if (values.some(value => !value) || !/^1[3-9]\d{9}$/.test(tel))
    refuse(2001, '请完善入驻信息')
}

function coachApplies({ user, params }: Pick<Call<'POST /home/coaches-stationed'>, 'user' | 'params'>, from: ProviderState) {
  checkState(user.audit_status_coach, from)
  const { label, qualifications = [], details_written_words }: Form<CoachRequest> = params
  const told = only(params, 'cover', 'name', 'sex', 'age', 'height', 'weight', 'address_str', 'lat', 'lng', 'tel', 'type', 'teaching_years', 'price', 'week_time', 'day_start_time', 'day_end_time')
  // The ids of the options are turned into strings because the form sends text, and a strict
  // comparison with a number would never match.
  const kind = coachOptions.type_list.find(({ id }) => String(id) === told.type)
  const chosen = split(label)
  // Every chosen label must belong to the chosen kind. The length is checked too, because every is
  // true for an empty list.
  const known = chosen.length > 0 && chosen.every(id => kind?.child.some(child => String(child.id) === id))
  // The last four entries are conditions: known labels, at least one qualification, a price above
  // zero and hours that leave time for a lesson. details_written_words is not among them and may
  // be empty.
  checkFields([...Object.values(told), known, qualifications.length, toCents(told.price) > 0, hasTimeForLesson(told)], told.tel)
  apply(coaches, 'coach', user.user_id, { ...told, details_written_words, label: chosen, qualifications }, decided(user, 'coach'))
  return '' as const
}

function venueApplies({ user, params }: Pick<Call<'POST /home/venue-settlement'>, 'user' | 'params'>, from: ProviderState) {
  checkState(user.audit_status_venue, from)
  // The fields get the names under which they are stored, so that sent goes back to the form with
  // the _arr endings.
  const { rotation_display_img: rotation_display_img_arr = [], rotation_display_video: rotation_display_video_arr = [] }: Form<VenueRequest> = params
  const told = only(params, 'cover', 'name', 'type', 'tel', 'address_str', 'lat', 'lng', 'business_hours')
  // Adding the two lengths asks for at least one picture or video in total: no picture and one
  // video gives 1 and passes, none of either gives 0 and is refused.
  checkFields([...Object.values(told), rotation_display_img_arr.length + rotation_display_video_arr.length], told.tel)
  apply(venues, 'venue', user.user_id, { ...told, rotation_display_img_arr, rotation_display_video_arr }, decided(user, 'venue'))
  return '' as const
}
