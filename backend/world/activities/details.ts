/*
 * Builds what a reader is shown of an activity: the full detail answer and the shorter price
 * answer. Both take their record from `activityRecord`, with the fee worked out by `feeOf` for
 * that reader, so the two agree on the price. The reader's id runs through nearly every helper,
 * because sign-up status, follows, likes and the visible fields depend on who asks.
 */
import type { ActivityDetails, ActivityPrice, ActivityRecord, Organiser, Person } from '../../../contract'
import type { Content } from '../content/content'
import type { Member } from '../people/people'
import { isContest } from '../../../contract'
import { toYuan } from '../../../contract/money'
import { gift, stillOf } from '../../pictures/address'
import { circleFor } from '../content/details'
import { priceTexts } from '../content/price'
import { seenBy } from '../content/seen'
import { timeOf } from '../content/time'
import { follows, personOf } from '../people/people'
import { merchantOf } from '../providers/applications'
import { isChosen, keepsPlace, placeOf, placesIn, placesLeft, wasChosen } from './applications'
import { groupOf } from './choosing'
import { feeOf } from './fees'
import { invitedTo, isInvited } from './invitations'
import { typeName } from './types'
import { workRecord, worksOf } from './works'

/** Its price is the one for this reader. Whoever takes part, or is asked to, reads all of it. */
function activityRecord(activity: Content, reader: string): ActivityRecord {
  // In cents, and 0 for a guest who comes free. The record divides it by 100 without padding, so
  // 3850 becomes '38.5'. The no-refund text needs both a fee and `money_code` '1', the same code
  // that makes a sign-up final.
  const fee = feeOf(activity, reader)
  // The defaults fill in only what is undefined; an empty string stays as it is.
  const { id, user_id, label_id, room_id, title, type, files, illustrations, content, address = '', lat = '', lng = '', number = '0', sex = '0', money_code = '', bonus = '', channel = '' } = placeOf(activity, reader) || isInvited(activity, reader) ? activity : seenBy(activity, reader)
  return {
    id,
    user_id,
    label_id,
    room_id,
    title,
    type: typeName(type),
    cover: files.map(({ url }) => url),
    file_arr: illustrations,
    content,
    address,
    lat,
    lng,
    time: timeOf(activity),
    number,
    sex,
    payment_method: priceTexts(activity)[0],
    payment_method_txt: fee && money_code === '1' ? '不支持退款' : '',
    money: String(fee / 100),
    money_code,
    bonus,
    channel,
    picture: stillOf(files[0]?.url),
  }
}

function person(user_id: string): Person {
  // An id that finds nobody still gives an entry, so lists of people keep their length.
  const { name = '已注销', picture = '' } = personOf(user_id) ?? {}
  return { user_id, name, picture }
}

function organiser(user_id: string, reader: string): Organiser {
  const { sex = '', real_name, audit_status_coach } = personOf(user_id) ?? {}
  // Each badge is spread from a list of one or none, so somebody with both has the real-name badge
  // first.
  return {
    ...person(user_id),
    sex,
    is_clubs: merchantOf(user_id) ? '1' : '0',
    collect: follows.some(({ from, to }) => from === reader && to === user_id) ? '1' : '0',
    authentication: [
      ...real_name === '1' ? [{ icon: gift('check-mark-button'), title: '实名认证' }] : [],
      ...audit_status_coach?.audit_status === '1' ? [{ icon: gift('sports-medal'), title: '教练认证' }] : [],
    ],
  }
}

/** '1' for whoever has signed up, '2' once they were chosen. */
export function statusOf(activity: Content, reader: string): string {
  const place = placeOf(activity, reader)
  // A reader without a place gets '0'. That test comes first because `wasChosen` needs an
  // application.
  return !place ? '0' : wasChosen(place) ? '2' : '1'
}

/**
 * Without a member the reader is '', and the same answer is built for nobody in particular.
 */
export function activityDetails(activity: Content, { user_id: reader = '' }: Partial<Member> = {}): ActivityDetails {
  const places = placesIn(activity)
  // A subset of `places`, so `selected_num` never exceeds `participants_num`.
  const selected = places.filter(isChosen).filter(keepsPlace)
  // `remaining_quota` is a flag, not a count: three places left give '1'. Spreading false adds
  // nothing, so `works_list` and `gift_list` are absent unless it is a contest.
  return {
    details: activityRecord(activity, reader),
    user_info: organiser(activity.user_id, reader),
    label_id: activity.label_id,
    remaining_quota: placesLeft(activity) > 0 ? '1' : '0',
    registration_status: statusOf(activity, reader),
    registration_id: placeOf(activity, reader)?.id ?? '',
    // Its people talk in a group of their own, not in the circle.
    room_id: '0',
    group_id: groupOf(activity)?.id ?? '0',
    participants: places.map(({ user_id }) => person(user_id)),
    participants_num: places.length,
    selected: selected.map(({ user_id }) => person(user_id)),
    selected_num: selected.length,
    invite_list: invitedTo(activity).map(user_id => ({ ...person(user_id), introduction: '已收到您的邀请' })),
    ...isContest(activity) && { works_list: worksOf(activity).map(work => workRecord(work, reader)), gift_list: activity.rewards ?? [] },
    room_info: circleFor(activity, reader),
  }
}

export function activityPrice(activity: Content, reader: string): ActivityPrice {
  const money = toYuan(feeOf(activity, reader))
  return { money, activity_money: money, platform_service_fees: '0.00', other_bg: stillOf(activity.files[0]?.url), details: activityRecord(activity, reader) }
}
