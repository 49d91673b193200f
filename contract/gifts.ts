import type { Person } from './account'

/** Something that can be given. */
export interface GiftOffer {
  id: string
  title: string
  url: string
  /** What one piece costs, in coins. */
  money: number | string
}

/** The receiver is '0' when whoever comes first may take a piece; `status` '12' says the same. */
export interface GivingParams {
  id: string
  num: number
  receiver_id: string
  /** Where it is given: a group, a room, or neither between two. */
  group_id: string
  room_id?: string
  status?: '12'
  /** '1' a post, '2' a profile, '5' a work of a contest. */
  source?: string
  source_id?: string
}

/** `type`: '1' in a group, '2' in a room. `sid` is the group's or room's id. */
export interface EnvelopeParams { id: string, sid: string, type: '1' | '2' }

/** Who gave a gift envelope, and who has taken a piece. */
export interface EnvelopeReply {
  master: { name: string, picture: string, title: string, url: string, num: number | string, surplus_num: number | string }
  list: Person[]
}

/** Why there is no piece left for somebody, as `data` of the refusal. */
export type ClaimRefusal = 'giftReceiveEmpty' | 'giftReceiveExpired' | 'giftReceiveRepeat'

/** `code`: '1' received, '2' sent. The days are inclusive. */
export interface PastGiftsParams { code: '1' | '2', start_time: string, end_time: string, page: number, num: number, gift_id?: string }

/** `name1` is the other side. */
export interface PastGift { name1: Person, creation_time: string, url: string, num: number | string }

export interface GiftEndpoints {
  'GET /live-chat/gift-list': { params: object, data: { list?: GiftOffer[], kv_currency: number | string } }
  'POST /live-chat/giving-gifts': { params: GivingParams, data: '' }
  'GET /live-chat/gift-receive-record': { params: EnvelopeParams, data: EnvelopeReply }
  'POST /live-chat/gift-receive': { params: EnvelopeParams & { message_id: string }, data: '' }
  'GET /home/received-gifts': { params: PastGiftsParams, data: { list: PastGift[] } }
  /** A red envelope with coins, from the app itself. */
  'POST /live-chat/gold-coins-red-envelope': { params: { sid: string }, data: '' }
}
