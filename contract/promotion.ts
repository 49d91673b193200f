import type { Person } from './account'

/** What `/home/my-invitation-code` answers, by its `code`. */
export interface InvitationAnswers {
  /** Somebody's own poster, with the code that leads to them; `url` is the same as a link. */
  '': { QR: string, text: string, url: string }
  /** Posters for people with followers, and for activities. */
  '1': { pic: string }[]
  '2': { pic: string }[]
  /** How dividends are shared. */
  '3': { text: string }
  '4': { rewards: string, list?: Dividend[] | InvitedPerson[] }
}

export interface Dividend { order_num: string, actual_amount: string, dividend_ratio: string, dividend_accounting: string, creation_time: string }
export interface InvitedPerson extends Person { sex?: string, creation_time: string }

/** '1' dividends, '2' people who were invited. */
export type DividendType = '1' | '2'

/** Somebody who invited the reader or was invited by them, or who may be. */
export interface Subordinate extends Person {
  /** When they signed up. */
  creation_time: string
  /** '1': they are bound to the reader. */
  relationship: string
}

/** An order of somebody who was invited, and the reader's part of it. Amounts are in yuan. */
export interface SubordinateOrder { name: string, order_num: string, payment: string, agent_ratio: string, actual_money: string, creation_time: string }

export interface PromotionEndpoints {
  'GET /home/my-invitation-code': {
    params: { code?: '1' | '2' | '3' } | { code: '4', type: DividendType, start_time: string, end_time: string, page: number, num: string }
    data: InvitationAnswers[keyof InvitationAnswers]
  }
  /** `count` tells pages. `code` '1': who has invited the reader, or who may have; `massage` '1': merchants to work for. Else whom the reader has invited. */
  'GET /agent-home/subordinate-list': { params: { search: string, code?: '1', massage?: string, page: number, num: number }, data: { count: number | string, list: Subordinate[] } }
  'GET /agent-home/subordinate-order-list': {
    params: { search: string, user_id: string, page: number, num: number, start_time?: string, end_time?: string }
    data: { count: number | string, list: SubordinateOrder[] }
  }
  /** Asks somebody to be bound ('1') or free ('2'). `identity` '1': the reader is the one who invites. */
  'POST /home/invitation-bin': { params: { user_id: string, code: '1' | '2', identity?: '1' }, data: '' }
  /** The one who was asked agrees, from the message that says so. */
  'POST /home/invitation-agree': { params: { id: string }, data: '' }
}
