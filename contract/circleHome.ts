/** What everybody may know about a circle. */
export interface CircleInfo {
  name: string
  room_number: string
  brief_introduction: string
  background_image: string
  QR_code: string
  /** The public link. */
  url: string
  /** The page that a shared link opens. */
  urlI: string
  master_id: string
  is_love: string
  /** '0': the user wants no notifications of this circle. */
  notice_set: string
  fees: string
  label_list: ContentLabel[]
}

export interface ContentLabel { id: string, title: string }

/**
 * One thing in a circle's home. Which fields it has depends on its tab; videos and pictures are bare media paths.
 * Everything that people wrote is text.
 */
export interface CircleItem {
  id: string
  label_id?: string
  title?: string
  content?: string
  file?: string
  /** How many pictures. */
  count?: string | number
  number_views?: string | number
  // Activities
  user_id?: string
  picture?: string
  name?: string
  sex?: string
  type?: string
  attend_icon?: string
  cover?: string
  address?: string
  time?: string
  // Goods
  type_str?: string[]
  money?: string
  type_advantage_str?: string[]
  // People
  age?: string
  city?: string
  height?: string
  weight?: string
  occupation?: string
  annual_salary?: string
  hobby?: string
  three_dimensional?: string
  shoe_size?: string
  distance?: string
  // Voices
  url?: string
  duration?: string
}

interface HomeParams {
  id: string
  /** The tab; empty for the first. */
  type: string
  page: number
  num: number
  lat?: string | number
  lng?: string | number
  type_str?: string
}

export interface CircleHomeEndpoints {
  'GET /circle/circles-more-info': {
    params: HomeParams
    data: { info: CircleInfo, list: { list: (CircleItem | string)[], type_str_list: string[] } }
  }
  'POST /live-chat/circle-notice-status': { params: { sid: string, notice_set: '0' | '1' }, data: '' }
  /** The kinds of content, by `label_id`. `code` '1': those that can be cycled. */
  'GET /circle/release-label': { params: { code?: '1' }, data: { list: ContentLabel[] } }
  'GET /live-chat/room-ranking': { params: { room_id: string }, data: { user_id: string, picture: string, name: string }[] }
}
