import type { Person } from '../account'
import type { Portrait } from './conversations'
import type { ChatType, ConversationId } from './types'

/** What a message is, as its `status` says. A new kind is one line here and one payload below. */
export const messageKind = {
  text: '0',
  revoked: '2',
  tip: '4',
  call: '5',
  place: '6',
  invitation: '7',
  gift: '8',
  video: '9',
  audio: '10',
  memberTip: '11',
  giftEnvelope: '12',
  giftClaimed: '13',
  circleCard: '14',
  pictures: '15',
  idea: '17',
  buttonTip: '18',
  voice: '19',
  content: '21',
  loveCard: '22',
  weChat: '23',
  post: '24',
} as const
export type MessageKind = typeof messageKind[keyof typeof messageKind]

export interface Place { lat: string | number, lng: string | number, name: string, address: string }

/** `msgType`: '0' talked, '1' nobody answered, '2' refused, '3' given up, '4' busy. */
export interface CallNote {
  msgType: '0' | '1' | '2' | '3' | '4'
  callType?: 'voice' | 'video'
  initiatorUserId: string
  operator: string
}

export interface Invitation { id: string, title: string, cover: string, address: string, time: string }

export interface Gift {
  gift_url: string
  title: string
  money: string | number
  /** In groups and rooms: who gave it to whom. */
  name1?: Person
  name2?: Person
}

export interface GiftEnvelope extends Pick<Gift, 'gift_url' | 'title' | 'money'> {
  num: number | string
  surplus_num: number | string
  red_envelope_gift_id?: string
  /** '1': the reader has claimed one. */
  gift_collection?: string
  giftReceiveExpired?: string
}

export interface GiftClaim { record_user_id: string, user_id: string, name1: string, name2: string }

export interface Media { url: string[], remark?: string }
export interface AudioFile { url: string, fileName: string }
export interface Voice { url: string, duration: number }

/** `code`: '1' picture, '2' video. */
export interface Cover { code: string, url: string }

/** What a circle's members published, as its card shows it. */
export interface ContentCard {
  id: string
  label_id: string
  label: string
  label_id_convert: string
  title: string
  content: string
  bold: string
  type_str: string
  file_arr: Cover[]
  payment_method: string
  gold_coins_payment_method: string
  money: string | number
  gold_coins: string | number
  /** 'close': no buttons. */
  button: string
  interaction_number: { like_num?: string | number, comment_num?: string | number, share_num?: string | number }
  bz: { is_like?: string, buy_static?: string }
  registration_deadline: string
  free_shipping: string
  return_without_reason: string
  expected_shipment: string
  num: string | number
  address: string
  time: string
  number: string | number
  sex: string
  distance: string
  height: string
  weight: string
  three_dimensional: string
  shoe_size: string
  introduction: string
}

export interface LoveCard extends Person {
  id: string
  label_id: string
  label: string
  label_id_convert: string
  file_arr: Cover[]
  type_str: string
  actual_person: string
  real_name: string
  sex: string
  age: string | number
  city: string
  height: string
  weight: string
  occupation: string
  annual_salary: string
  hobby: string
  introduction: string
  bz: { is_like?: string }
  button: string
  chat_user_id: string
  chat_user_name: string
  isType: string
}

export interface WeChatNumber { pay_status: string, money: string | number, wechat: string }
export interface PostShare { id: string, url: string[], content: string }

/** What a message of any kind carries besides after it was forwarded to another circle. */
export interface Forwarded {
  shareType: '1'
  postscript: string
  chatId: string
  roomName: string
  sourceTitle: string
  master_id: string
}

/** `bz` by kind. Kinds that are missing here carry nothing. */
export interface Payloads {
  [messageKind.call]: CallNote
  [messageKind.place]: Place
  [messageKind.invitation]: Invitation
  [messageKind.gift]: Gift
  [messageKind.video]: Media
  [messageKind.audio]: AudioFile
  [messageKind.giftEnvelope]: GiftEnvelope
  [messageKind.giftClaimed]: GiftClaim
  [messageKind.circleCard]: { id: string, title: string, master_id?: string }
  [messageKind.pictures]: Media
  [messageKind.idea]: { id: string }
  [messageKind.voice]: Voice
  [messageKind.content]: ContentCard
  [messageKind.loveCard]: LoveCard
  [messageKind.weChat]: WeChatNumber
  [messageKind.post]: PostShare
}
/** The server may leave out any field. */
export type Payload<K extends MessageKind = MessageKind> = Partial<Forwarded> & (K extends keyof Payloads ? Partial<Payloads[K]> : object)

/** `btn_type`: '1' opens the link, '2' a voice call, '3' a video call, '4' posts `data` to the path. */
export interface TipButton {
  btn_text: string
  btn_icon?: string
  btn_type: string
  btn_url?: string
  data?: Record<string, unknown>
}

export interface SendParams {
  receiver_id: string
  message: string
  client_id?: string
  code: 1 | '1'
  quote: string
  quote_message_id: string
  /** Comes back unchanged in the message's frame; its `raiseID` pairs the two. */
  SignUrl: string
  /** A `messageKind`. */
  status: string
  summary_id?: string
  /** The kind's payload as JSON, or ''. */
  bz: string
  recommend?: '1'
  active?: '1'
  active_source_room_id?: string
  active_source_title?: string
}

export interface ManySendParams extends SendParams {
  /** People mentioned. */
  unite_id?: string[]
  unite_type?: '@'
}

/** A message as the history holds it. */
export interface MessageRow {
  id: string
  user_id: string
  name: string
  /** The sender's name in groups, feedback groups and rooms. */
  name_?: string
  picture: string
  content: string
  status: string
  /** The kind's payload as JSON, or ''. */
  bz: string
  send_time: number | string
  /** Time to show above the message, where the server wants one. */
  send_time_group?: string
  quote?: string
  quote_message_id?: string
  quote_message_name?: string
  unite_id?: string[]
  objects?: string
  SignUrl?: string
  integral?: string | number
  integral_code?: string
  btnArr?: TipButton[]
}

/** An unread mention, gift envelope or activity notice, and the message that it points at. */
export interface MentionEntry {
  id: string
  record_id: string
  /** Activity notices: their kind. */
  label?: string
  /** '0' once read. */
  code?: string
}

export interface PinnedMessage {
  mess_id: string
  type: string
  status: string
  content: string
  /** The kind's payload as JSON, or ''. */
  bz: string
}

/** What a circle that is not open to everybody says about its price. */
export interface JoinTerms {
  is_member: string
  /** '1': an application waits for the owner. */
  application?: string
  name?: string
  picture?: string
  /** '1' paid entry, '2' free entry. */
  circle_charges?: string
  zv_currency?: string | number
  /** '0' one payment, '1' by the month. */
  zv_currency_type?: string
  /** '1': the monthly fees are approved. */
  zv_currency_type_state?: string
  zv_currency_time?: { title: string, value: string }[]
  car_money?: JoinPackage[]
}

export interface JoinPackage {
  money_title?: string
  title: string
  money: string | number
  money_str: string
  button: string
  /** '1' renews itself every month. */
  coiled: string
  money_time: string
}

/** Why a history is refused, besides membership. */
export interface RecordRefusal extends Partial<JoinTerms> {
  Love_identity?: string
  code?: 'no_real_name' | 'no_balance' | 'Love_identity_review' | 'Not_approved' | 'Love_improve_card'
  reason?: string
  id?: string
  realName?: string
}

export interface ChatRecordReply {
  /** Oldest first. */
  sql: MessageRow[]
  mess_top?: PinnedMessage | ''
  is_member?: string
  /** Above '0': people who are no members may look around. */
  tourists_visible?: string
  tourists_visible_title?: string
  ante?: MentionEntry[]
  gift_ante?: MentionEntry[]
  activity_ante?: MentionEntry[]
  /** '1': a conversation run by the system. */
  is_system?: string
  /** The other side's in a talk between two. */
  sex?: string
  LoveCardId?: string | number
  bg_img?: string
  notice?: Notice | ''
  notice_count?: number | string
  matching?: Matching | ''
}

/** What the owner of a group or circle announces. */
export interface Notice { content: string }

/** Two people whom the app brought together. */
export interface Matching {
  own: { picture: string, sex: string, user_id: string }
  others: { picture: string, sex: string, user_id: string }
  type: string[]
  txt: string[]
}

/** What the history page looks for. */
export interface RecordFilter {
  type_str?: string
  label_id?: string
  sex?: string
  age?: string
  city?: string
  height?: string
  weight?: string
  salary?: string
  keyword?: string
  timeStar?: string
  timeEnd?: string
}

export interface RecordParams extends RecordFilter {
  id: string
  page: number
  num: number
  code: ChatType
  summary_id: string
  matching?: '1'
  tourists_visible?: '1'
  lat?: number | string
  lng?: number | string
}

export interface MessageEndpoints {
  'POST /live-chat/casual-chat': { params: SendParams, data: unknown }
  'POST /live-chat/system-chat': { params: SendParams, data: unknown }
  'POST /live-chat/group-chat': { params: ManySendParams, data: unknown }
  'POST /live-chat/server-chat': { params: ManySendParams & { objects: '全部' }, data: unknown }
  'POST /live-chat/room-chat': { params: ManySendParams, data: unknown }
  /** Takes a message back. */
  'POST /live-chat/withdraw': { params: { id: string, sid: string, code: ChatType, client_id: string }, data: '' }
  /** `code` '1' pins, '2' unpins. `type`: '1' in a group, else '2'. */
  'POST /live-chat/message-top': { params: { code: '1' | '2', type: string, sid: string, mess_id: string }, data: '' }
  /** The history, newest page first. Who may not read it is told why in the refusal's `data`. */
  'GET /live-chat/chat-record': { params: RecordParams, data: ChatRecordReply }
  /** Everything from the newest message down to a mentioned one, newest first. */
  'GET /live-chat/ante-appoint': { params: { id: string, gift: '1' | '' }, data: { sql: MessageRow[] } }
  /** The mention, gift envelope or activity notice has been seen. */
  'POST /live-chat/ante': { params: { id: string, gift?: '1' | '', activity?: '1' }, data: '' }
  /** Copies a card into another conversation. */
  'POST /live-chat/send-card-information': {
    params: { message_id: string, receiver_id?: string, group_id?: string, room_id?: string, love?: string }
    data: ''
  }
}

/** A message in a conversation, which it describes as well: the row in the list may be new. */
export interface MessageFrame extends ConversationId, Portrait {
  type: ChatType
  /** The conversation as the receiver sees it: the friend, the group, the room … */
  send_id: string
  /** Who wrote it, in groups, feedback groups and rooms. */
  send_id_people?: string
  name_?: string
  picture_?: string
  message: string
  message_id: string
  status: string
  /** JSON of the kind's payload, or ''. */
  bz: string
  /** Seconds. */
  send_time: string | number
  /** Time as the conversation list shows it. */
  send_time_group: string
  SignUrl: string
  quote?: string
  quote_message_id?: string
  quote_message_name?: string
  unite_type?: string
  unite_id?: string[]
  /** From a mentioned person's id to the mentions that the message list offers to jump to. */
  ante?: Record<string, MentionEntry[]>
  btnArr?: TipButton[]
  message_count?: number
  summary_id?: string
}
