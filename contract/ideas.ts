import type { Person } from './account'
import type { Address } from './addresses'

/** An outing that somebody proposes in a circle. */
export interface Idea extends Address {
  id: string
  title: string
  /** One picture. */
  cover: string
  /** How many people. */
  number: string
  content?: string
  arr_img?: string[]
}

export interface IdeaEndpoints {
  'GET /circle/idea-details': { params: { id: string }, data: { details: Idea } }
  /** `code` '0' reads. */
  'GET /circle/idea': { params: { room_id: string, id: string, code: '0' }, data: { info: Idea } }
  /** `code` '1' creates, '2' changes, '3' deletes. */
  'POST /circle/idea': { params: Partial<Idea> & { room_id: string, code: '1' | '2' | '3' }, data: '' }
  /** Who has looked at something that a circle shares. */
  'GET /circle/footprint': { params: { sid: string, label_id: string, page: number, num: 100 }, data: { list: Person[] } }
}
