import type { Person, UserProfile } from './account'
import type { DynamicPost } from './dynamic'
import type { GiftOffer } from './gifts'
import type { MatchingCard, Whereabouts } from './matching'
import type { MemberInfo, MemberRight } from './member'
import type { PartnerType } from './partners'
import type { ProfileVideo } from './profile'

/** The signed-in person's own corner: their figures and what the tab offers them. */
export interface MineInfo extends UserProfile {
  /** The number under which others find the person. */
  zv_number?: string
  ip_address?: string
  /** How busy somebody who gives massages is, and what they can choose from. */
  message_state?: string
  message_state_list?: string[][]
  visitor?: number | string
  /** Visitors since the person last looked. */
  visitor_add?: number | string
  attention?: number | string
  fans?: number | string
  /** `state_button`: '0' nothing is sold, '1' opens, '2' renews for `money` yuan. */
  member_info?: { title: string, state_button: string, money: number | string, list: MemberRight[] }
  /** In yuan. */
  currency?: number | string
  circle_leader_banner?: string
  /** '1': may charge for chats and calls. */
  circle_fee?: string
}

export interface ReceivedGift {
  gift_id: string
  url: string
  title: string
  num: number | string
  record_user_list?: { picture: string }[]
}

/** What others see of a person. '1' marks what is verified. */
export interface PersonDetails extends Person {
  zv_number?: string
  sex?: string
  /** '1': the reader follows them. */
  collect: string
  fans?: number | string
  introduction?: string
  constellation?: string
  height?: string
  weight?: string
  address?: string
  occupation?: string
  annual_salary?: string
  tel_authentication?: string
  real_person?: string
  identity_authentication?: string
  name_authentication?: string
  edu_authentication?: string
  is_clubs?: string
  lng?: string
  lat?: string
  background_video?: ProfileVideo[]
  background_image?: string[]
  lug_type?: PartnerType[]
  gift?: ReceivedGift[]
}

export interface PersonCircle {
  id: string
  name: string
  master_id: string
  member: { user_id: string, picture: string }[]
  message_num: number | string
  /** In chat markup. */
  content_last?: string
  send_time?: string
  unread_prompt?: string
  ante?: unknown
  gift_ante?: unknown
}

export interface PersonShop { qualification: string[], room_id: string }

/** `circle_list` without a list and an empty `is_clubs_info`: there are none. */
export interface PersonAnswer { details: PersonDetails & { circle_list?: { list: PersonCircle[] } | '', is_clubs_info?: PersonShop | '' } }

/** `lug_money`: the coins that the next one costs. */
export interface MatchAnswer { details?: PersonDetails, reminder: string, lug_money: number | string }

export interface Visitor { user_id: string, picture: string, title: string, type: string[], creation_time: string, frequency: number | string }
export interface Followed extends Person { sex?: string, creation_time: string }

/** Something that the person has published in a circle, or likes there. */
export interface OwnContent {
  id: string
  label_id: string | number
  title: string
  content: string
  file: string
  /** Pictures. */
  count?: number | string
  number_views?: number | string
  /** 2: waits for the time at which it will be published. */
  is_del?: number | string
  scheduled_release?: string
  /** 1: liked. */
  collection?: number | string
}

/** What others have to give for a chat or a call. '-1' is free for calls, and for chats stands for a gift. */
export interface Charges {
  chat_money: string
  chat_money_gift_id: string
  /** Coins a minute; 0 or empty: no such calls. */
  chat_money_audio: string
  chat_money_video: string
}

export interface ChargeOption { id: string, value: string, title: string }

export interface ChargeRecord extends Charges {
  gift_list: GiftOffer[]
  chat_money_list: ChargeOption[]
  chat_money_audio_list: ChargeOption[]
  chat_money_video_list: ChargeOption[]
  /** Rich text. */
  txt: string
}

interface Paging { page: number, num: number | string }

export interface PeopleEndpoints {
  'GET /home/user-info': { params: object, data: MineInfo }
  /** `state`: the place of the chosen entry in the first column. */
  'POST /release-custom/massage-state': { params: { state: number }, data: '' }
  'POST /home/account-messages-number': { params: { username: string[] }, data: { username: string, num: number | string }[] }

  'GET /lug/details': { params: { user_id: string, admin?: '1' }, data: PersonAnswer | 'error' }
  'GET /coach/details-album': { params: { code: '1', user_id: string } & Paging, data: { list: DynamicPost[], count: number | string } }
  /** Without `page`: one more card, free of charge, and with `room_id` a love card of that circle. */
  'GET /zv/lug-matching':
  { params: { page: number, lat?: string | number, lng?: string | number } | Whereabouts & { room_id?: string }, data: MatchAnswer | { details?: MatchingCard } }
  /** Whether the person may write to a candidate. */
  'POST /member/get-info': { params: object, data: Pick<MemberInfo, 'state'> }

  'GET /home/visitor-list': { params: Paging, data: { member_state: string, list: Visitor[] } }
  /** `code`: '1' who follows the person, '2' whom they follow. `count` is the number of pages. */
  'GET /home/my-collection-list': { params: { code: string, name: string } & Paging, data: { list: Followed[], count: number | string } }
  'GET /home/get-release': { params: { label_id: string } & Paging, data: { label_list: { id: string, title: string }[], list: OwnContent[] } }
  'GET /circle-love/collection-list': { params: { label_id: string } & Paging, data: { list: OwnContent[] } }

  'GET /home/fee-setting': { params: { code: '1' }, data: ChargeRecord }
  'POST /home/fee-setting': { params: { code: '2', chat_type: string } & Charges, data: '' }

  'GET /home/blacklist': { params: Paging, data: { list: { uid: string, name: string, picture: string }[], count?: number | string } }
  /** `chat_recommend` '1': no notice of new people. */
  'GET /home/personalization-set': { params: object, data: { chat_recommend: string } }
  'POST /home/personalization-set': { params: { code: '1', chat_recommend: string }, data: '' }

  'GET /report/get-info-report': { params: object, data: { list: { id: string, title: string }[] } }
  /** `path`: the pictures' paths, joined by commas. */
  'POST /report/report': { params: { user_id: string, type: string, path: string, content: string }, data: '' }
}
