import type { ContentTexts } from './release'

/** What an organiser says of an activity, as texts. */
export interface ActivityTexts extends Pick<ContentTexts, 'title' | 'content' | 'province' | 'city' | 'area' | 'address' | 'lat' | 'lng' | 'number' | 'sex' | 'deadline' | 'frequency' | 'cycle' | 'start_time' | 'end_time' | 'payment_method' | 'money' | 'money_code'> {
  /** An id of `type_list`. */
  type: string
  /** What each person will probably spend, in yuan, where `payment_method` is '1' or '3'. */
  per_capita_consumption: string
  /** What the organiser pays to those whom they choose, in yuan; `bonus_code` '1': only to whom they have invited. */
  bonus: string
  bonus_code: string
  note: string
}

/** An activity as its organiser gets it back. What was never said is missing or null. */
export type StoredActivity = { [K in keyof ActivityTexts]?: ActivityTexts[K] | null } & {
  /** Addresses. */
  cover?: string[]
  arr_img?: string[]
  /** Joined with ",". */
  activity_day?: string
}

/** What the form is made with. */
export interface ActivityFormInfo {
  type_list: { id: string, type: string, icon: string }[]
  /** What a good cover looks like. */
  examplesImg: string
  /** What to know about refunds. */
  money_txt: string
  /** The activity to edit, or what an idea says already. */
  details?: StoredActivity
}

/** Addresses and days are joined with ",". */
export interface ActivityRequest extends ActivityTexts {
  /** '1' a new activity, '2' the one that `id` names. */
  code: '1' | '2'
  id?: string
  /** The idea that it comes from. */
  activity_idea_id?: string
  cover: string
  arr_img: string
  /** Only of repeating ones. */
  activity_day?: string
}

export interface ActivityFormEndpoints {
  /** `code` '0' reads. */
  'GET /lug-activity/operate': { params: { code: '0', id: string } | { code: '0', activity_idea_id: string }, data: ActivityFormInfo }
  /** `code` '3' deletes. */
  'POST /lug-activity/operate': { params: ActivityRequest | { code: '3', id: string }, data: '' }
}
