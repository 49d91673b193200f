/** Something that people often say, so that a tap is enough. */
export interface AppraisalLabel { id: string, name: string }

/** What somebody says of an order that they have had. */
export interface OrderAppraisal {
  order_id: string
  /** 1 to 5, in halves. */
  star: number
  content: string
  /** Ids of labels, 5 at most. */
  label: string[]
  /** Addresses of pictures and of films, 10 together. */
  pic: string[]
  video: string[]
}

export interface AppraisalEndpoints {
  /** `user_id`: of whom they are said. `code`: '0' a coach, '1' a venue. */
  'GET /public/appraise-label': { params: { user_id: string, code: string }, data: AppraisalLabel[] }
  /** Whoever says something again has thought again. */
  'POST /home/appraise-operation': { params: OrderAppraisal, data: '' }
}
