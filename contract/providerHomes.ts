import type { SaidRecord } from './comments'
import type { PersonDetails } from './people'

/** What others see of a merchant or a broker: a person with a business. '1' marks what is verified. */
export interface MerchantHome extends Omit<PersonDetails, 'is_clubs'> { identity?: string, qualification?: string }

/** A picture, and a small one of it. */
export interface SizedPicture { pic: string, pic_: string }

export interface ReviewReply {
  id: string
  user_id: string
  user_name: string
  /** Who is answered. */
  u_id: string
  u_name: string
  content: string
  creation_time: string
}

/** `more` counts its replies, of which `reply` holds the first. */
export interface ReviewComment extends SaidRecord { reply?: ReviewReply[], more: number | string }

/** What somebody says of a coach or a venue. `comment` counts what is said to it. */
export interface ReviewRecord extends SaidRecord {
  star: number | string
  pic?: SizedPicture[]
  /** Paths. */
  video?: string[]
  like: number | string
  /** '1': the reader likes it. */
  is_like: string
  comment: number | string
}

export interface ListedReview extends ReviewRecord { comment_list?: ReviewComment[] }
/** `count` is the number of pages. */
export interface ReviewDetails extends ReviewRecord { comment_list?: { list?: ReviewComment[], count?: number | string } }

/** `total`: so many reviews say it. */
export interface ReviewLabel { id: string, name: string, total: number | string }

export interface VenueHome {
  user_id: string
  name: string
  score: string | number
  /** '1': the reader follows it. */
  collect: string
  address: string
  lat: string
  lng: string
  tel: string
  cover: { cover_video?: string[], cover_pic?: SizedPicture[] }
  /** `money` is yuan for half an hour, `sales_volume` what half a year has sold. */
  equipment?: { name: string, details: string, path_: string, money: string | number, sales_volume: string | number }[]
  comment_num: number | string
  /** The first reviews. */
  comment?: ListedReview[]
  total_star: string | number
  label?: ReviewLabel[]
}

export interface ProviderHomeEndpoints {
  'GET /clubs/details': { params: { user_id: string, admin?: '1' }, data: { details?: MerchantHome } }
  'GET /venue/venue-details': { params: { user_id: string }, data: VenueHome }
  /** `type`: '0' all, '1' the newest, '2' those with pictures. `label`: the id of one, '0' or '' for all. `count` is the number of pages. */
  'GET /venue/venue-appraise-list': {
    params: { user_id: string, type: string, label: string, page: number, num: '10' }
    data: { list?: ListedReview[], count?: number | string, label?: ReviewLabel[], total_star?: number | string }
  }

  'GET /coach/appraise-details': { params: { id: string, page: number }, data: ReviewDetails }
  /** Likes, or takes the like back. */
  'POST /coach/appraise-like': { params: { id: string }, data: '' }
  /** `code`: '0' says `content` of the review `id`, and answers with the new id; '1' deletes the comment `id`. */
  'POST /coach/appraise-comment': { params: { id: string, content: string, code: '0' } | { id: string, code: '1' }, data: string }
  /** The same for replies. `id`: the comment, `user_id`: who is answered. */
  'POST /coach/comment-reply': { params: { id: string, user_id: string, content: string, code: '0' } | { id: string, code: '1' }, data: string }
  'GET /coach/comment-reply-all': { params: { id: string }, data: ReviewReply[] }
}
