export interface Circle {
  id: string
  name: string
  picture: string
}

/** One thing to choose in a filter; the empty id stands for all. */
export interface Choice { id: string, type: string }

/** A picture ('1') or a video ('2'). */
export interface MediaEntry { code: '1' | '2', url: string }

/** What is new in a circle for the user. Empty when nothing is. */
export interface CircleMarks {
  message_num?: number | string
  unread_prompt?: string
  /** Somebody mentioned the user. */
  ante?: unknown
  /** A gift waits in the room. */
  gift_ante?: unknown
}

/** A circle as the circle lists show it. Its id is its room's id, too. */
export interface CircleEntry extends Circle, CircleMarks {
  friend_remark?: string
  /** Pinned when above 0. */
  top_time?: number | string
  new?: string
  /** Small hearts behind the name. */
  xin?: number | string
  is_member: string | number
  /** '1' the channel that everybody is in. */
  world_channel?: string
  /** '1' a love circle; cards of '2' and '3' keep their members to themselves. */
  circle_type?: string
  member?: { picture: string }[]
  on_line?: number | string
  type_str?: string[]
  /** The last message, in chat markup. */
  content_last?: string
  /** '1': new messages do not replace the text. */
  message_update?: string
  exhibition_chart_file?: MediaEntry[]
}

/** `link_code` '1' leaves the app. */
export interface BannerEntry { pic: string, link?: string, link_code?: string }

/** A circle among the cards of the home tab. */
export interface CircleCard extends Circle, CircleMarks {
  room: '1'
  file: string
  member?: number | string
  brief_introduction?: string
  is_member: string | number
  circle_type?: string
}

/** Something that a circle shares, among the cards of the home tab. */
export interface PostCard {
  room?: ''
  id: string
  label_id: string
  room_id: string
  file: string
  /** '2' a video. */
  code?: string
  /** The page that shows it. */
  url: string
  title: string
  picture: string
  name: string
  is_like: string
  like_num: number | string
}

export type HomeCard = CircleCard | PostCard

/** `suggest`: '2' recommended, '0' followed, '1' in this city, '4' to share into, '5' to publish in, '7' others of this city, to lead. */
interface CircleListParams {
  /** Without one all come at once. */
  page?: number
  num?: number | string
  v?: number | string
  suggest: string
  city?: string
  keyword?: string
  quick_filtering?: string
  circleRelease?: string
  circleRedis?: string
  release?: string
}

interface CardParams {
  page: number
  num: string
  city: string
  keyword: string
  label_id: string
  type: string
  /** '1' from the search, which chooses by `activeTab`: 0 all, 1 posts, 2 circles. */
  search: string
  activeTab?: number
  /** From the home tab: which cards, and where the page before has ended. */
  suggest?: string
  end?: string
  /** What the user has just published or created comes first. */
  release_label?: string
  create_circle?: string
}

export interface CircleEndpoints {
  'GET /circle/list': {
    params: CircleListParams
    data: { list: CircleEntry[], clubs?: string, count: number | string, banner?: BannerEntry[], type_list?: Choice[], creator?: { id: string, title: string }[], quick_filtering?: Choice[] }
  }
  'GET /circle/circle-card-mode': { params: CardParams, data: { list: HomeCard[], end: string } }
  /** 'join': the room tells what it takes to get in. Any other answer: the user is in. */
  'POST /circle/follow-circle': { params: { id: string }, data: { res: string } }
  /** `code` 1 pins, 2 unpins. */
  'POST /circle/top-up': { params: { id: string, code: 1 | 2 }, data: '' }
  /** Likes, or takes the like back. */
  'POST /circle-love/collection': { params: { id: string, room_id?: string, label_id: string }, data: '' }
}
