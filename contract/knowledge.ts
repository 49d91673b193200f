import type { ReadableDetails } from './content'

export interface KnowledgeEndpoints {
  'GET /knowledge/details': { params: { id: string }, data: ReadableDetails }
  /** In coins. */
  'POST /knowledge/buy': { params: { id: string, money: number | string }, data: '' }
  /** `id`: the circle. `coiled`: '1' a month that renews itself, '2' for good. `num`: months, without either it is one. */
  'POST /circle/buy-vip': { params: { id: string, money: string, coiled?: '1' | '2', num?: 6 | 12 }, data: '' }
}
