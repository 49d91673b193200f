/** Of a person: '0' the papers are due, '1' the face, '3' proven. */
export interface RealName {
  status: string
  /** '1': nobody leaves the page before they have sent everything. */
  skip: string
  /** '1': a merchant, who is proven by the papers of the legal representative. */
  business: string
  /** Stands above everything else. */
  txt: string
}

/** The check of somebody's photo. `review_status`: '' nothing sent, '0' under review, '1' passed, '2' refused. */
export interface RealPerson {
  review_status: string
  reason_failure: string
  /** To be read aloud in the film. */
  verification_code: string
  sex: string
  picture: string
}

export interface IdentityPapers {
  name: string
  /** '0' a Chinese resident's card, 'B' of Hong Kong or Macao, 'C' of Taiwan, 'P' a foreigner's. */
  identityType: string
  identity: string
  mail: string
  mobile: string
  identity_positive: string
  identity_reverse: string
}

export interface CompanyPapers {
  name: string
  identity: string
  legalPerson: string
  legalPersonIdentity: string
  business_license: string
  mail: string
  mobile: string
}

/** Where the test payment goes. `bankAreaCode` is a city's. */
export interface CorporateAccount {
  bankCard: string
  bankName: string
  bankAreaCode: string
  braBankName: string
}

/** Of a company: '0' its papers are due, '1' its account, '2' the amount that arrived there, '3' proven. */
export interface Company extends Omit<CorporateAccount, 'bankAreaCode'> {
  status: string
  name: string
  /** '3': the test payment has failed, for the reason beside it. */
  pay_status: string
  pay_error_reason: string
  /** '1': the account was changed after a failure, which is possible once. */
  reset_cardnum_count: string
  /** Wrong amounts so far; after the sixth there is a new payment. */
  compare_count: string
}

export interface IdentityEndpoints {
  'GET /real-auth/real-name-status': { params: object, data: RealName }
  'POST /real-auth/real-name-status': { params: object, data: Company }
  'POST /real-auth/person-face-recognition': { params: IdentityPapers, data: '' }
  'POST /real-auth/create-face-url': { params: { is_app: '1' }, data: { face_recognition_url: string } }
  'GET /real-auth/real-person': { params: { code: '1' }, data: RealPerson }
  /** With `code` '2' and the film, or the photo alone. */
  'POST /real-auth/real-person': { params: { code?: '2', verification_code?: string, picture: string, video_file?: string }, data: '' }
  'POST /real-auth/business-information-comparison': { params: CompanyPapers, data: '' }
  'POST /real-auth/get-bank-all-province': { params: object, data: { province_name: string }[] }
  'POST /real-auth/bank-city-code-list': { params: { province_name: string }, data: { city_name: string, code: string }[] }
  'POST /real-auth/bank-code-list': { params: { keyword: string }, data: { id: string, label: string }[] | '' }
  /** `is_reset` '1': another account after a failed payment. */
  'POST /real-auth/corporate-account-audit': { params: CorporateAccount & { is_reset: '0' | '1' }, data: '' }
  'POST /real-auth/pay-auth-query': { params: object, data: { msg: string } }
  /** Refuses with 2001 only a wrong amount, which costs one of six tries. */
  'POST /real-auth/check-money': { params: { money: string }, data: '' }
}
