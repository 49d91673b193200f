import type { SaidRecord } from './comments'

/** Times are texts like `2027-03-08 14:00`, money is yuan. */
export interface Recruit {
  id: string
  /** Who organises it. */
  user_id: string
  title: string
  cover: string
  /** For each person. */
  money: string
  /** '1' nobody can join any more. */
  state: '0' | '1'
  deadline: string
  start_time: string
  end_time: string
  address: string
  lat: string
  lng: string
  /** HTML, like the next three. */
  activity_flow: string
  content: string
  note: string
  /** What to wear. */
  tips: string
  tel: string
  /** Places. */
  number: number | string
  /** People who have joined and paid. */
  apply_total?: number | string
  creation_time?: string
  /** Until so many hours before the start people get their money back. */
  refund_refund: string
}

/** `comment_list` is the first page of its answers, `comment` counts them all. */
export interface RecruitQuestion extends SaidRecord { comment: number | string, comment_list?: SaidRecord[] }

export interface RecruitType { id: string, name: string }

/** What is new is answered by its id alone. */
export interface RecruitEndpoints {
  'GET /recruit/get-recruit-type': { params: object, data: RecruitType[] }
  'GET /recruit/recruit-detail': { params: { id: string, city: string }, data: Recruit }
  'GET /recruit/recruit-share-view': { params: { token: string }, data: Recruit }
  /** The number of the order comes as a `recruitOrderCreate`. `money`: for all of them. */
  'POST /recruit/recruit-apply': { params: { id: string, tel: string, number: number, money: string }, data: '' }

  /** The oldest question first; `count` is the number of pages. */
  'GET /recruit/recruit-comment-list': { params: { id: string, page: number, num: '10' }, data: { list?: RecruitQuestion[], count?: number | string } }
  /** `id`: the question. */
  'GET /recruit/recruit-comment-reply-list': { params: { id: string, page: number, num: '10' }, data: { list?: SaidRecord[] } }
  'POST /recruit/recruit-comment': { params: { id: string, content: string }, data: string }
  /** `id` and `uid`: the question and who has asked it. */
  'POST /recruit/recruit-comment-reply': { params: { id: string, content: string, uid: string }, data: string }
  'POST /recruit/recruit-comment-del': { params: { id: string }, data: '' }
  'POST /recruit/recruit-comment-reply-del': { params: { id: string }, data: '' }

  /** `rating`: '0' satisfied, '1' not. Without an `id` it is about the last recruit that the person has joined. */
  'POST /recruit/recruit-appraise': { params: { rating: '0' | '1', content: string, id?: string }, data: '' }
}
