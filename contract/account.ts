/** A person as other people see them. */
export interface Person {
  user_id: string
  name: string
  picture: string
}

/** The signed-in user's record: the login's answer, kept by the app. */
export interface UserInfo extends Person {
  token: string
  complete_information: string
  real_name: string
  real_person: string
}

/** The server may ask for consent first; everything else signs the user in. */
export type SignAnswer = { res: 'success' } & UserInfo | { res: 'success_agreement', content: string }

export interface Position {
  province?: string
  city?: string
  area?: string
  ip_address?: string
  lat?: string | number
  lng?: string | number
}

/** The server's feature switches. */
export interface Version {
  zv?: string
  dynamic?: string
  positioning_prompt_shutdown?: string
  evaluate?: string
  task?: string
  tips?: { message: string, link?: string }
  is_tips_status?: boolean
}

export type ProviderState = 'not_settleIn' | '0' | '1' | '2'

/** What the server knows about the signed-in user's standing. */
export interface LoginStatus extends Person {
  id: string
  sex: string
  real_name: string
  real_person?: string
  pay_pwd: string
  complete_information: string
  health: string
  policy_update: '' | '1' | '2' | '3'
  audit_status_coach: { audit_status: ProviderState }
  audit_status_venue: { audit_status: ProviderState }
  audit_status_agent: { audit_status: ProviderState }
  qel: string
  /** '1': may talk to the members of feedback groups by themselves. */
  authority?: { serverChat?: { is: string } }
  /** Derived by the app: '0' no provider role, '1' coach, '2' venue, '3' broker. */
  onlyIdentity?: string
}

export interface UserProfile extends Person {
  sex: string
  is_real: string
  real_person: string
}

/** A newer version: 1 in the store, 2 a package, 3 in the store and forced. */
export interface VersionOffer {
  status: number | string
  note: string
  url: string
  /** Of a package: what its content must be, as 64 hexadecimal digits. */
  sha256?: string
}

export interface AccountEndpoints {
  'GET /chat/version-control': { params: { appid: string, version: string, versionCode: number, platform: string, coo: string }, data: VersionOffer }
  /** With an SMS code, which opens an account for a new number, or with a password. `binding` only checks the password. */
  'POST /logreg/sign': {
    params: { username: string, code?: string, state?: string, agreement?: 0 | 1, pwd?: string, binding?: '1', app: '1' }
    data: SignAnswer
  }
  /** Refuses, with the reason, a number that cannot open an account. */
  'POST /logreg/phone': { params: { tel: string, area_code: string }, data: '' }
  'POST /logreg/register-tel': { params: { tel: string, area_code: string, nationality: string, code: string }, data: '' }
  'POST /logreg/pwd-find': { params: { code: string, area_code: string, tel: string, pwd: string, coo: '1' }, data: '' }
  'GET /home/get-version': { params: { platform: string, platform_code: string, version: string }, data: Version }
  'GET /home/info': { params: { code: 1 }, data: LoginStatus }
  'GET /home/confirm-agreement': { params: object, data: '' }
  'POST /home/ip-territory': { params: Position, data: '' }
  'POST /logreg/logout': { params: { app: 1 }, data: '' }
  'POST /coach/collection': { params: { user_id: string }, data: '' }
}
