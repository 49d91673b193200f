/** What a person proves with an SMS code. Where no number is sent along, the code goes to the account's own. */
export type SmsPurpose
  = | 'Register'
  /** Signing in by code, and a forgotten password. */
    | 'Ret_pas'
    | 'dy_bind'
  /** Also a new e-mail address. */
    | 'change_password'
  /** The account's current phone, then the new one. */
    | 'PhoneUp'
    | 'PhoneUpNew'
    | 'pay_pwd'
    | 'Withdrawals'
    | 'cancellation'

export interface PublicEndpoints {
  'GET /public/get-user-agreement': { params: { code: string }, data: string }
  /** Answers with code 2002 once the message is on its way. */
  'POST /public/short-message': { params: { tel?: string, pke: SmsPurpose, area_code?: string }, data: '' }
  /** 'email' sends a code to a new address, 'email_mod' to the account's current one. */
  'POST /public/send-email': { params: { email?: string, coo: 'email' | 'email_mod' }, data: '' }
  /** Type 1 puts the person of this id on the blacklist. */
  /** Keeps a person's posts away (`type` 1), or tells of something that breaks the rules. */
  'POST /resource/report': { params: { id: string, type: 1 } | { id: string, code: number, reason: string, describe: string }, data: '' | 'success' | 'repetition' }
}
