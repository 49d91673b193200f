/** What somebody owns. Amounts are in yuan, coins and points whole. */
export interface Balance {
  currency: string
  integral: string
  kv_currency: string
  /** What a circle has earned its owner, and the part of it that is promised to tasks. */
  circle: string
  circle_pre_recharge: string
  rewards: string
  /** How much may still be withdrawn today. */
  limit: string
  real_name: string
}

export interface StatementEntry { bal_code: string, balance_record: string, creation_time: string }

export interface Statement {
  income: string
  expense: string
  /** By day; an empty list when there is nothing. */
  record: Record<string, StatementEntry[]> | never[]
}

/** '' balance, '2' coins, '3' points, '4' circle income. */
export type StatementCode = '' | '2' | '3' | '4'

export interface Renewal { id: string, text: string }

export interface WalletEndpoints {
  'GET /home/user-balance': { params: object, data: Balance }
  'GET /home/user-balance-explain': { params: object, data: { text: string } }
  'GET /home/user-balance-log': { params: { time: string, code: StatementCode }, data: Statement }
  'POST /home/user-withdraw': {
    params: { money: string, pay_code: '1', bank_number: string, pay_pwd: string, circle_code?: '1' }
    data: ''
  }
  /** Circle memberships that renew by themselves. */
  'GET /home/continuous-payment': { params: { code: '0', page: number, num: number }, data: { list: Renewal[] } }
  'POST /home/continuous-payment': { params: { code: '1', id: string }, data: '' }
}
