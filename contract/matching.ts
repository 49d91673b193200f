import type { Cover } from './chat'
import type { Choice } from './circle'
import type { Partner } from './partners'
import type { PartnersOfType, TacitPlaces, TacitSearch } from './plates'

/** Somebody as a card that people swipe: whoever is near, or a love card of a circle. */
export interface MatchingCard {
  user_id: string
  /** Of the love card. */
  id?: string
  name: string
  sex: string
  age: string
  cover: Cover[]
  constellation?: string
  city?: string
  annual_salary?: string
  /** In centimetres and kilograms. */
  height?: string
  weight?: string
  /** '1': the reader follows them. */
  collect?: string
  /** '1': the reader likes the love card. */
  is_like?: string
}

/** Where the reader is; empty while that is unknown. */
export interface Whereabouts { lat: string | number, lng: string | number }

interface Paging { page: number, num: number | string }

/** Who of a circle matches the reader: '1' by distance, '2' by fate, '3' by what they want to do, and when. */
export interface CircleMatching extends Paging { matching: string | number, matching_value?: string, time?: string, room_id: string }

/** Whom an organiser can invite. `type`: the sport. `cost`: '1' free, '2' paid. Ranges are two values, joined by a comma. */
export interface PartnerSearch extends Paging, Whereabouts {
  inv_active_id: string
  type: string
  cost: string
  keyword?: string
  city?: string
  sex?: string
  height?: string
  weight?: string
  hourly_wage?: string
  age_start?: string
  age_end?: string
}

/** What a list of partners can be narrowed by. Sizes, wages and ages are bare values. */
export interface PartnerChoices {
  cost?: Choice[]
  type_list?: Choice[]
  sex_list?: Choice[]
  height_list?: (string | number)[]
  weight_list?: (string | number)[]
  hourly_wage_list?: (string | number)[]
  age_list?: (string | number)[]
  quick_filtering?: Choice[]
}

export interface Cooperation {
  img: string
  content: string
  tel: string
  /** What the assistant says first. */
  text: string
  system?: { user_id: string, name: string, picture: string }
}

export interface MatchingEndpoints {
  /** With `room_id`: the love cards of that circle. */
  'GET /zv/lug-matching-init': { params: Whereabouts & { room_id?: string }, data: { list?: MatchingCard[] } }
  /** `id`: '1' whoever suits, '2' by fate, '3' by what they like. */
  'GET /lug/matching': { params: Paging & Whereabouts & { id: string, quick_filtering: string }, data: { list: Partner[], quick_filtering?: { id: string, title: string }[] } }
  /** A tacit search finds more than people: its rows are `Suiting`. */
  'GET /lug/list': { params: CircleMatching | PartnerSearch | TacitSearch | PartnersOfType, data: { list: Partner[] } & PartnerChoices & TacitPlaces }
  /** `money`: '1' comes for nothing, '2' pays for the activity. */
  'POST /lug-activity/invite': { params: { activity_id: string, value: { user_id: string, money: string }[] }, data: '' }
  'POST /home/business-cooperation': { params: object, data: Cooperation }
}
