import type { Person } from './account'
import type { CommonAddress } from './addresses'
import type { ContentDetails } from './content'

export interface GoodsSpecification {
  id: string
  title: string
  /** In yuan, for one piece. */
  money: string
  /** Joined with ",". */
  color?: string
}

export interface GoodsDetails extends ContentDetails {
  content: string
  /** '1' yes. */
  return_without_reason: string
  /** '1' the next day, else within 48 hours. */
  expected_shipment: string
  free_shipping: string
  specifications: GoodsSpecification[]
  /** Where it is sent if the buyer says nothing else. */
  receiving_address?: Pick<CommonAddress, 'id' | 'name' | 'tel' | 'address' | 'detailed_address'>
  /** '7': the reader has got theirs, and may say what they think of it. */
  buy_code: string
  /** The purchase that they judge. */
  registration_id: string
  participants_num?: number | string
}

/** What somebody says of what they have bought or taken part in. */
export interface Evaluation extends Omit<Person, 'user_id'> {
  creation_time: string
  /** Stars, 0 to 5. */
  score: string | number
  /** '1' good, '2' bad. */
  label: string
  content: string
}

export interface GoodsEndpoints {
  'GET /release-commodity/details': { params: { id: string }, data: GoodsDetails }
  /** What people say of goods or of an activity. `type`: '1' the good ones, '2' the bad ones. */
  'GET /lug-activity/details-comment-list': {
    params: { lug_activity_id: string, type?: string, label_code: string, page: number, num: '10' }
    data: { list: Evaluation[], /** Pages. */ count: number | string, good: number | string, bad: number | string, comment_num: number | string }
  }
}
