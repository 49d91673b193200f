import type { purpose } from './pay'

export interface MemberRight { icon: string, title: string, info: string }

export interface MemberPlan {
  /** The product's id at Apple. */
  id: string
  /** In yuan. */
  money: string
  /** Months. */
  money_time: number | string
  title: string
  /** A badge. */
  money_title?: string
  money_str: string
}

export interface MemberInfo {
  /** '1' may; '0' is no member, or may not do what was asked about. */
  state: '0' | '1'
  /** Said to those who may not. */
  title: string
  expiration_date: string
  list?: MemberRight[]
  /** What is sold until a plan is chosen. */
  money: string
  moneyIosId: string
  sid: string
  purpose: typeof purpose.membership
  car_money?: MemberPlan[]
  /** '0' nothing is sold, '1' opens, '2' renews. */
  state_button: '0' | '1' | '2'
}

export interface MemberEndpoints {
  /** `code`, or the `id` and `label_id` of circle content, name what the person would like to do. */
  'GET /member/get-info': { params: { code?: string, id?: string, label_id?: string }, data: MemberInfo }
}
