import type { Address } from './addresses'
import type { CircleFees } from './fees'

/** Circle types under a title, in two lines. */
export interface CircleTypeGroup {
  type: string
  chile: { one?: { id: string, type: string }[], two?: { id: string, type: string }[] }
}

/** A fee that the owner need not think up. */
export interface CircleFeePreset { id: string, value: string }

/** What the owner of a circle decides besides its fees. */
interface CircleFacts extends Address {
  name: string
  /** Labels, joined by ",". */
  type_str: string
  /** The id of its type. */
  type: string
  /** To get in: '0' nothing, '1' the owner's consent, '2' a gift, '3' a fee. */
  verification: string
  /** What visitors see: '0' nothing, '1' a preview, '2' the last 5 posts, '3' the last 10, '4' those that the owner has chosen. */
  tourists_visible: string
  join_requirement: string
  brief_introduction: string
  /** Why the circle wants to charge by the month. */
  reason: string
  /** How the review of monthly fees stands: '1' passed, '2' refused, '3' under way. */
  zv_currency_type_state: string
}

/** Fees as they travel: `charging_method` joined by ",", `circle_vip` '1' when members may pay for all contents. */
type SentFees = Omit<CircleFees, 'charging_method' | 'zv_currency'> & { charging_method: string, circle_vip: '0' | '1' }

export interface CircleForm extends CircleFacts, SentFees {
  /** Missing where nobody pays. */
  zv_currency?: string
  gift_id?: string
}

/** A circle as its owner finds it in the form. */
export interface StoredCircle extends CircleFacts, CircleFees {
  /** '0' a price of its own, otherwise a preset's id. */
  zv_currency_code?: string
}

export type FeeSettings = CircleFees & Pick<CircleFacts, 'reason' | 'zv_currency_type_state'>

/** Something that a circle shares, among which its owner chooses what visitors see. */
export interface CircleContentItem {
  id: string | number
  label_id: string | number
  /** '1': visitors see it. */
  visible_tourists: string | number
  bz: { file_arr?: { url: string }[], title?: string, content?: string, count?: string | number }
}

/** Somebody wants to charge members by the month. */
export interface FeeApplication { id: string, user_id: string, picture: string, name: string, reason: string }

/** Creating a circle, and what only its owner changes. */
export interface FoundingEndpoints {
  'GET /circle/operate': {
    params: { code: '0', id: string, UrlMeth: 'get' }
    data: { info?: Partial<StoredCircle>, type_list_new?: CircleTypeGroup[], room_money_list?: CircleFeePreset[], city?: string }
  }
  /** `code` '1' creates, '2' edits, '3' dissolves. Answers with the circle's id. */
  'POST /circle/operate': { params: CircleForm & ({ code: '1' } | { code: '2', id: string }) | { code: '3', id: string }, data: string }
  'GET /circle/circle-fees': { params: { code: '0', id: string }, data: { info: Partial<FeeSettings> } }
  'POST /circle/circle-fees': { params: SentFees & { id: string, money: string, reason: string }, data: '' }
  'GET /circle/circle-content-list': { params: { get: '1', page: number, num: string, room_id: string }, data: { list: CircleContentItem[], count?: number | string } }
  /** These, and no others, show to visitors. */
  'POST /circle/circle-content-list': { params: { room_id: string, value: { id: number, label_id: number }[] }, data: '' }
  /** `exhibition_chart_type`: '1' the newest content's picture, '2' those of the last ones, '3' fixed ones, joined by ",". */
  'POST /live-chat/room-cover': { params: { sid: string, exhibition_chart_type: string, exhibition_chart?: string }, data: '' }
  'GET /review/circle-fee': { params: { page: number, num: string }, data: { list: FeeApplication[] } }
  /** `code` 1 passes, 2 refuses. */
  'POST /review/circle-fee': { params: { id: string, code: 1 | 2, reason?: string }, data: '' }
}
