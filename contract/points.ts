/** '1' points for money, '2' points for coins. */
export type MallCode = '1' | '2'

/** What points can be turned into. */
export interface MallItem {
  /** Yuan or coins. Within its list it names the item. */
  value: string
  /** Its price in points. */
  integral: string
  /** Its picture. */
  url: string
  title?: string
}

export interface Mall {
  /** The picture behind the balance. */
  integral_bg: string
  integral: string
  list?: MallItem[]
}

export interface PointsEndpoints {
  'GET /home/shopping-mall': { params: { code: MallCode, page: number, num: string }, data: Mall }
  /** `account_info`: the Alipay account that gets the money. */
  'POST /home/points-redemption': { params: { code: MallCode, account_info?: string, integral: string, value: string }, data: '' }
}
