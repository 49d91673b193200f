import type { ContentLabel } from './circleHome'

/** One variant of goods on sale. */
export interface Specification { title: string, money: string, num: string, color: string }

/** A task: its text, what it earns, how often it can be done. For home services: the service, its price, its minutes. */
export interface ReleaseTask { id: string, txt: string, gold_coins: string, upper_limit: string }

/** What the form of a circle's content is made with. */
export interface ReleaseInfo {
  /** The kinds that can be published here. */
  type_list: ContentLabel[]
  /** Tasks to choose from. */
  gold_task: ReleaseTask[]
  annual_salary_list: { value: string, title: string }[]
  /** What to know about fees. */
  money_txt: string
  /** The item to edit. */
  details?: StoredRelease
}

/** An item as its author gets it back; fields that are missing here bear the names of the form's record. */
export interface StoredRelease {
  id: string
  label_id: string
  /** Addresses of pictures and videos; of events they are the `cover`. */
  file?: string[]
  cover?: string[]
  file_certificate_image_list?: string[]
  audio_file?: string[]
  /** Joined with ",", like the days. */
  type_str?: string
  activity_day?: string
  scheduled_release?: string
  taskTemplate?: ReleaseTask[]
  massage_category?: ReleaseTask[]
  [field: string]: unknown
}

/** A card of a love circle, with the lists that its form needs; the addresses are joined with ",". */
export interface StoredLoveCard extends Partial<Pick<ReleaseInfo, 'type_list' | 'annual_salary_list'>> {
  id?: string
  file?: string
  type_str?: string
  [field: string]: unknown
}

/** An item to store, field by field as the form holds it. Lists of addresses, tags and days are joined with ",". */
export interface ReleaseRequest {
  /** '1' a new item, '2' one that `id` names. */
  code: '1' | '2'
  id?: string
  label?: string
  room_id: string
  SignUrl: string
  oss: '1'
  [field: string]: unknown
}

export interface ReleaseEndpoints {
  /** Refused: the person may not publish now. */
  'GET /zv/verification-release': { params: object, data: '' }
  /** Refused: the person offers no home services. */
  'GET /circle/massage-broker': { params: object, data: '' }

  /** `code` '0' reads: what a new item needs or, with `id`, the item besides. */
  'GET /circle/release': { params: { code: '0', circle_type: string, room_id?: string, id?: string, label?: string }, data: ReleaseInfo }
  'GET /circle-love/release': { params: { code: '0', id: string, room_id: string }, data: StoredLoveCard }
  /** `code` '3' deletes. `mess_param` names the card that is still to be posted. */
  'POST /circle/release': { params: ReleaseRequest | { code: '3', id: string, label: string }, data: { sid: string, mess_param: string } | '' }
  'POST /circle-love/release': { params: ReleaseRequest | { code: '3', id: string, room_id: string }, data: '' }
  /** The card of a task that is paid for. */
  'POST /circle/release-mess': { params: { mess_param: string, SignUrl: string }, data: '' }
}
