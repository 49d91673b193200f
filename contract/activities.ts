import type { Person } from './account'
import type { Cover } from './chat'
import type { MediaEntry } from './circle'
import type { ContentCircle, ContentKind } from './content'
import { contentKind } from './content'

/**
 * How somebody's sign-up stands. It begins unpaid, or applied where nothing is to be paid, and ends evaluated; those that are
 * missed (nobody answered before the start), refused and cancelled have been paid back. Who wants to leave keeps place and
 * money until the start.
 */
export const applicationState = {
  unpaid: '0',
  applied: '1',
  missed: '2',
  refused: '3',
  agreed: '4',
  started: '6',
  completed: '7',
  evaluated: '8',
  leaving: '9',
  cancelled: '10',
} as const
export type ApplicationState = typeof applicationState[keyof typeof applicationState]

/** An activity, a group buy or a lesson. Texts are ready to be shown, except for codes. */
export interface ActivityRecord {
  id: string
  user_id: string
  label_id: ContentKind
  /** The circle that it was published in, or '' or '0'. */
  room_id: string
  title: string
  /** Its type, named by the organiser's form. */
  type: string
  /** Addresses of pictures and videos; the first is its cover. */
  cover: string[]
  /** Pictures that belong to its text. */
  file_arr?: MediaEntry[]
  content: string
  /** '待定': undecided. */
  address: string
  lat: string
  lng: string
  time: string
  /** '0': as many as like. */
  number: string
  /** '0' anybody, '1' men, '2' women. */
  sex: string
  /** What it costs, and what to know about that. */
  payment_method: string
  payment_method_txt: string
  /** The fee, in yuan. */
  money: string
  /** '1': nothing is paid back to those who were chosen. */
  money_code: string
  /** What its organiser pays to those whom they choose, in yuan. */
  bonus: string
  /** '1': online. */
  channel: string
  /** The picture of a link to it. */
  picture?: string
}

/** People send works to it in place of signing up. Lessons online are taken like any other. */
export const isContest = ({ label_id, channel }: { label_id: string, channel?: string }) => label_id === contentKind.activity && channel === '1'

export interface Organiser extends Person {
  sex: string
  /** '1': a club. */
  is_clubs: string
  /** '1': the reader follows them. */
  collect: string
  grade_icon?: string
  /** What is verified. */
  authentication?: { icon: string, title: string }[]
}

/** Something that somebody has sent to a contest. A word stands for no likes and no comments. */
export interface ContestWork extends Person {
  id: string
  creation_time: string
  file: Cover[]
  is_like: string
  like_num: number | string
  comment_num: number | string
  gift_num: number | string
}

export interface ActivityDetails {
  details: ActivityRecord
  user_info: Organiser
  label_id: ContentKind
  /** '0': every place is taken. */
  remaining_quota: string
  /** The reader's sign-up: '0' none, '1' applied, '2' selected. Anything else counts as signed up. */
  registration_status: string
  registration_id: string
  /** Where those who take part talk. '0': nowhere yet. */
  room_id: string
  group_id: string
  participants: Person[]
  participants_num: number | string
  selected: Person[]
  selected_num: number | string
  invite_list: (Person & { introduction: string })[]
  /** Of a contest. */
  works_list?: ContestWork[]
  /** What can be won. */
  gift_list?: { text: string, url: string, num: number | string }[]
  room_info?: ContentCircle
}

/** What a sign-up costs, all in yuan. */
export interface ActivityPrice {
  /** Due now: fee and service fee. */
  money: string
  activity_money: string
  platform_service_fees: string
  other_bg: string
  details: Pick<ActivityRecord, 'title' | 'type' | 'payment_method' | 'payment_method_txt' | 'time' | 'address' | 'money_code' | 'bonus'>
}

export interface ActivityApplicant extends Person {
  /** Of the application. */
  id: string
  /** '0' not given, '1' a man, '2' a woman. */
  sex: string
  distance: string
  /** What the organiser owes them once they are accepted, in yuan. */
  bonus: string
  /** '' undecided, '1' accepted, '2' refused. */
  selected: string
}

export interface ActivityEndpoints {
  'GET /lug-activity/details': { params: { id: string }, data: ActivityDetails }
  'GET /lug-activity/get-event-registration-price': { params: { id: string }, data: ActivityPrice }
  /** Signs up where nothing is to be paid; a payment does it by itself. */
  'POST /lug-activity/application': { params: { id: string, invisible: '0' }, data: '' }
  /** What a reader has to say. `id`: their application; `active_id`: the activity. */
  'POST /lug-activity/lug-activity-evaluate': { params: { id: string, code: '8', score: number, content: string, active_id: string, label_code: string }, data: '' }

  /** `code`: '1' all who have applied, '2' the selected ones. */
  'GET /lug-activity/application-more': {
    params: { id: string, code: string, lat: string | number, lng: string | number }
    data: { user_list: ActivityApplicant[], activity_user_id: string, registration_status: string, bonus: string, other_bg: string }
  }
  /** `code`: '4' accepts, '3' refuses. Where a bonus is due, its payment accepts. */
  'POST /lug-activity/agree-or-refuse': { params: { id: string, active_id: string, code: '3' | '4', content?: string }, data: '' }

  /** Whether the reader may send a work. */
  'GET /lug-activity/upload-compete-works': { params: { id: string }, data: '' }
  /** Addresses, joined with ",". */
  'POST /lug-activity/upload-compete-works': { params: { id: string, submit: '1', image_list: string, video_list: string }, data: '' }
  'POST /lug-activity/compete-works-like': { params: { id: string }, data: '' }
}
