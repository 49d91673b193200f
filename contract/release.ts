import type { Address } from './addresses'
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

/** What people say of an item, as texts. Which of them it has depends on its kind; nothing set is empty or missing. */
export interface ContentTexts extends Address {
  title: string
  content: string
  /** '0' once, '1' repeating, '3' some hours after enough people have signed up, '4' undecided. */
  frequency: string
  /** Repeating: '1' daily, '2' weekly, '3' monthly. After a sign-up: the hours. */
  cycle: string
  /** Once: "yyyy-MM-dd hh:mm". Repeating: the window of the day, "hh:mm". */
  start_time: string
  end_time: string
  /** Hours before the start at which the sign-up closes, '0' never. */
  deadline: string
  /** How many can take part, '0' as many as like. */
  number: string
  /** '1': the author leads it, '2': somebody else does. */
  leader: string
  /** '1' online, '2' offline. */
  channel: string
  /** '待定': undecided. */
  address: string
  /** Events: '0' anybody, '1' men, '2' women. Cards of people: their own, '1' or '2'. */
  sex: string
  /** Events: '2' the organiser pays, '4' a fee is charged. Appointment orders: the poster gives ('1') or takes ('2') the job. */
  payment_method: string
  /** In yuan. */
  money: string
  /** '1': no refunds. */
  money_code: string
  /** '1': by the minute. */
  consultingServicePay: string
  /** '0' no limit, or a date. */
  registration_deadline: string
  /** '1' yes, '2' no. */
  free_shipping: string
  return_without_reason: string
  /** '1' the next day, '2' within 48 hours. */
  expected_shipment: string
  /** Goods: in stock, of the first specification. */
  num: string
  /** '1': for paying members of the circle only. */
  vip: string
  height: string
  weight: string
  three_dimensional: string
  shoe_size: string
  introduction: string
  occupation: string
  annual_salary: string
  hobby: string
  /** The birthday. */
  age: string
  wechat: string
  tel: string
  // What only the server gives a meaning.
  address_type: string
  bold: string
}

/** Each part of the day: empty, or from and to, "hh:mm". */
export interface ServiceHours {
  ServicePeriodMorning: string[]
  ServicePeriodAfternoon: string[]
  ServicePeriodEvening: string[]
}

/** What people say of an item in several lines. */
export interface ContentLists extends ServiceHours {
  specifications: Specification[]
  taskTemplate: ReleaseTask[]
  massage_category: ReleaseTask[]
}

/** An item as its author gets it back. */
export interface StoredRelease extends Partial<ContentTexts>, Partial<ContentLists> {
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
  /** '2': it has not appeared yet. */
  is_del?: string
}

/** A card of a love circle, with the lists that its form needs; the addresses are joined with ",". */
export interface StoredLoveCard extends Partial<ContentTexts>, Partial<Pick<ReleaseInfo, 'type_list' | 'annual_salary_list'>> {
  id?: string
  label_id?: string
  file?: string
  type_str?: string
  scheduled_release?: string
  is_del?: string
}

/** An item to store, field by field as the form holds it. Lists of addresses, tags and days are joined with ","; what a kind has no use for may come as the form's own list. */
export interface ReleaseRequest extends Partial<ContentTexts>, Partial<ContentLists> {
  /** '1' a new item, '2' one that `id` names. */
  code: '1' | '2'
  id?: string
  label?: string
  room_id: string
  SignUrl: string
  oss: '1'
  file?: string
  cover?: string | string[]
  /** What the writing assistant had chosen. */
  file_old?: string
  audio_file?: string | object[]
  certificate_image_list?: string | object[]
  type_str?: string
  activity_day?: string | string[]
  scheduledRelease?: string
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
  'POST /circle-love/release': { params: ReleaseRequest | { code: '3', id: string, label: string, room_id: string }, data: '' }
  /** The card of a task that is paid for. */
  'POST /circle/release-mess': { params: { mess_param: string, SignUrl: string }, data: '' }
}
