import type { Person } from './account'
import type { BannerEntry, Choice, CircleMarks } from './circle'
import type { Partner } from './partners'

/** What a list is narrowed by; without a place, how far things are stays unknown. */
interface Wanted {
  page: number
  num: number | string
  keyword?: string
  city?: string
  type?: string
  cost?: string
  quick_filtering?: string
  /** '2': what the app recommends. */
  suggest?: string
  lat?: string | number
  lng?: string | number
}

/** An activity with its organiser, whose name, face and sex it has. */
export interface ListedActivity extends Omit<Person, 'user_id'> {
  id: string
  sex: string
  /** Badges: the organiser's level, and that the reader takes part. */
  grade_icon?: string
  attend_icon?: string
  type: string
  cover: string
  title: string
  address: string
  time: string
}

interface ActivityList { list: ListedActivity[], quick_filtering?: Choice[], cost?: Choice[], banner?: BannerEntry[] }

/** `link`s that the app draws as pictures with words. `code`: what a tap does. */
export interface EntryTile {
  isPath: string
  label: string
  isDescribe?: string
  isButton?: boolean | string
  isButtonText?: string
  code: string
}

/** A circle of the home feed. Its id is its room's id, too. */
export interface FeedCircle extends CircleMarks {
  id: string
  name: string
  friend_remark?: string
  master_id?: string
  member?: { user_id: string, picture: string }[]
  is_member: string
  /** '0': everybody may come in. */
  verification?: string
  type?: { type: string }[]
  on_line?: number | string
  content_last?: string
  send_time?: string
}

/** A wish of those who look for people with the same one. */
export interface Wish { id: string, title: string, title_abbr: string, icon?: string }

interface HomeFeed {
  /** Whoever reads on has to sign in. */
  login_judgment?: string | number
  /** In columns. */
  nav_list?: EntryTile[][]
  recommended_activity?: ListedActivity[]
  /** These lead the first page. */
  add_list?: FeedCircle[]
  recommended_circles: FeedCircle[]
  /** '3': by a wish and a month. */
  matching?: { id: string, child: Wish[] }[]
  quick_filtering?: Choice[]
}

/** What suits a wish: an activity, a circle or somebody with the same one. */
export type Suiting
  = | { recommended_code: 'activity', id: string, cover: string, title: string, type?: string, on_line?: number | string, address?: string, time?: string, is_member?: string }
    | { recommended_code: 'circles', brief_introduction?: string } & FeedCircle
    | { recommended_code?: '' } & Partner

/** Who wishes the same ('3') for a month (yyyy-MM), with the places where they talk. */
export interface TacitSearch extends Wanted { matching: '3', matching_value: string, time: string }
/** Partners of one sport. */
export interface PartnersOfType extends Wanted { area: string, time: string, sort: string }

export interface TacitPlaces { room_id?: string, room_title?: string, group_id?: string, group_title?: string }

export interface PlateEndpoints {
  'GET /lug-activity/list': { params: Wanted & { start_time?: string, end_time?: string, label_id?: string, area?: string, time?: string, sort?: string }, data: ActivityList }
  /** Clubs are listed as partners are: the price is the lowest one. */
  'GET /clubs/list': { params: Wanted, data: { list: Partner[], banner?: BannerEntry[], quick_filtering?: Choice[], type_list?: Choice[] } }
  'GET /zv/index': { params: Wanted, data: HomeFeed }
  /** Whether the reader may look for a partner. */
  'GET /zv/verification': { params: { page: number, lat?: string | number, lng?: string | number }, data: '' }
}
