import type { Person } from './account'

/** A coach, to the broker who leads the team. */
export interface TeamCoach {
  id: string
  coach_id: string
  name: string
  tel: string
  address_str: string
  sex: string
  age: string | number
  height: string
  teaching_years: string
  type?: { name: string }
  label?: { name: string }[]
  /** Not empty: asked to join, and has not answered. */
  state?: string
}

/** A broker, to a coach. */
export interface TeamBroker {
  id: string
  name: string
  tel: string
  address: string
  /** What of each order the broker gets. */
  broker_ratio: string
  /** Not empty: an invitation that waits for an answer. */
  state?: string
}

/** `is_team` '1': already in a team. */
export interface FoundCoach extends Person { is_team: string }

/** What an order of a coach brings their broker. */
export interface TeamOrder {
  order_num: string
  payment: string
  agent_ratio: string
  estimate_money: string
  actual_money: string
  /** '1': paid out. */
  state: string
  creation_time: string
}

interface Paged { page: number, num: '10' }
/** `count` is the number of pages. */
interface Rows<T> { list?: T[], count?: number | string }

/** A broker's team, from both sides. */
export interface TeamEndpoints {
  /** `time`: a month as `2027-01`, in which somebody began to teach. */
  'GET /agent-home/my-team': { params: { search: string, type: string, sex: string, time: string } & Paged, data: Rows<TeamCoach> & { type_list?: { id: string | number, name: string }[] } }
  'POST /agent-home/team-del-coach': { params: { coach_id: string }, data: '' }
  'GET /agent-home/coach-search': { params: { search: string } & Paged, data: Rows<FoundCoach> }
  /** `coach_id`: several, joined by ",". Each is asked. */
  'POST /agent-home/team-add-coach': { params: { coach_id: string }, data: '' }
  'GET /agent-home/team-coach-order-list': { params: { user_id: string } & Paged, data: Rows<TeamOrder> }

  'GET /coach-home/my-team': { params: object, data: TeamBroker[] | '' }
  /** `type`: '1' joins, '2' refuses. */
  'POST /coach-home/team-invite-operate': { params: { invite_id: string, type: '1' | '2' }, data: '' }
}
