import type { Person } from './account'
import type { Cover } from './chat'
import type { Circle, CircleMarks } from './circle'

const room = '/pages/subPack/chat/room'
const activity = '/pages/subPack/index/activityDetails'
const order = `${room}/makeOrder`

/** What circles share, as its `label_id` says. */
export const contentKind = {
  activity: '1',
  groupBuy: '2',
  lesson: '3',
  knowledge: '4',
  order: '5',
  share: '6',
  goods: '7',
  love: '8',
  consultation: '9',
  partner: '10',
  talk: '11',
  video: '12',
  modelCard: '13',
  task: '14',
  massage: '15',
  information: '99',
} as const
export type ContentKind = typeof contentKind[keyof typeof contentKind]

/** What people do together, and sign up for. */
export const eventKinds: readonly string[] = [contentKind.activity, contentKind.groupBuy, contentKind.lesson]

/**
 * Each kind: its name, the page that shows one of it, and `tab`, the id under which a circle's home files it.
 * The tabs 5, 6 and 7 hold the videos, pictures and voices of the room.
 */
export const contentKinds: Record<string, { title: string, page: string, tab: string }> = {
  [contentKind.activity]: { title: '活动', page: activity, tab: '1' },
  [contentKind.groupBuy]: { title: '团购', page: activity, tab: '2' },
  [contentKind.lesson]: { title: '约课', page: activity, tab: '3' },
  [contentKind.knowledge]: { title: '知识', page: `${room}/activity`, tab: '4' },
  [contentKind.order]: { title: '约单', page: order, tab: '9' },
  [contentKind.share]: { title: '分享', page: order, tab: '10' },
  [contentKind.goods]: { title: '商品', page: `${room}/wares`, tab: '12' },
  [contentKind.love]: { title: '恋爱', page: `${room}/love`, tab: '13' },
  [contentKind.consultation]: { title: '咨询', page: order, tab: '11' },
  [contentKind.partner]: { title: '搭子', page: order, tab: '14' },
  [contentKind.talk]: { title: '语音', page: order, tab: '15' },
  [contentKind.video]: { title: '视频', page: order, tab: '16' },
  [contentKind.modelCard]: { title: '模卡', page: order, tab: '18' },
  [contentKind.task]: { title: '任务', page: order, tab: '17' },
  [contentKind.massage]: { title: '按摩', page: order, tab: '19' },
  [contentKind.information]: { title: '其他', page: order, tab: '20' },
}

/** A circle as the page of something that it shares shows it. */
export interface ContentCircle extends Circle, CircleMarks {
  member_count: number | string
  /** '0': the reader does not follow it. */
  is_member: string | number
  circle_type?: string
  /** Of the content, not of the circle. A word stands for no likes. */
  is_like: string
  like_num: number | string
  comment_num?: number | string
}

/** What keeps people from all of something, and what that costs. Memberships are paid in coins. */
export interface ContentGates {
  /** 'yes': whoever does not follow the circle sees nothing of it. */
  visible_after_following?: string
  /** In yuan, and on iPhones in coins. */
  money?: string
  gold_coins?: number | string
  /** '0': not paid for. Knowledge is opened by it, of orders it buys the contact. */
  buy_static?: string
  /** '0': the reader is no paying member of the circle. */
  buy_vip?: string
  /** '1' members pay by the time, '0' once for good. */
  vip_zv_currency_type?: string
  /** A month, or for good. Nothing above 0: it is not for members only. */
  vip_money?: string
  /** A month that renews itself. */
  vip_money_coiled?: string
  vip_currency_half_year?: string
  vip_currency_year?: string
}

/** What the page of anything that people publish shows of it. */
export interface ContentFace extends ContentGates {
  id: string
  label_id: string
  user_id: string
  room_id: string
  title: string
  /** Its kind in words. */
  label?: string
  /** Tags, joined with ",". */
  type_str: string
  creation_time?: string
  file_arr: Cover[]
  author_info: Pick<Person, 'name' | 'picture'>
  room_info?: ContentCircle
}

/** What a circle shares, as its own page gets it. Each kind adds to this. */
export interface ContentDetails extends ContentFace {
  /** Its card in the circle's room: this is what is passed on. */
  message_id: string
  /** The card, for whoever is written to because of it. */
  card_info: { id: string, user_id: string, love?: string, content: string, status: string, bz: object }
}

/** What people read or listen to. */
export interface ReadableDetails extends ContentDetails {
  content: string
  /** The text in paragraphs; those of the type "text" are not read aloud. */
  content_audio?: { content: string, type: string }[]
  /** Its own recording. A file makes listening the point of its page. */
  audioUrl?: string
  audio_file?: string
  /** Who speaks. */
  name?: string
  /** Its neighbours in a series. */
  previous_issue?: string
  next_issue?: string
}
