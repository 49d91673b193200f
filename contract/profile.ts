import type { Address } from './addresses'

export interface ProfileVideo { pic: string, video: string }

/** What a person tells about themselves. Numbers travel as text. */
export interface ProfileFields extends Address {
  name: string
  /** The cropped face, and the picture it was cut from. */
  picture: string
  original_picture: string
  /** '1' a man, '2' a woman. Once it is stored it stays. */
  sex: string
  /** The date of birth. */
  age: string
  height: string
  weight: string
  occupation: string
  /** '-1': none in particular. */
  industry: string
  annual_salary: string
  constellation: string
  introduction: string
  nationality: string
  email: string
  interest: string
  excel_type: string
}

export interface StoredProfile extends ProfileFields {
  complete_information: string
  /** '0' under review, '1' passed, '2' rejected. */
  audit_status: string
  type: { id: string, type: string }[]
  background_image: string[]
  background_video: ProfileVideo[]
}

export interface Occupation { id: string, name: string, child: { id: string, name: string }[] }

export interface ProfileAnswer {
  info: StoredProfile
  type_list: { id: string, type: string }[]
  annual_salary_list: { title: string, value: string }[]
  occupation_list: Occupation[]
}

export interface ProfileEndpoints {
  'GET /home/get-user-info': { params: object, data: ProfileAnswer }
  /** `type` names labels by id; the pictures' paths are joined by commas. */
  'POST /home/user-info-modify': {
    params: ProfileFields & { type: string[], background_image: string, background_video: ProfileVideo[], oss: '1' }
    data: ''
  }
  /** Proven by the password (type '0') or by a code. A wrong password answers with `data` 'pwd_error'. */
  'POST /home/pwd-modify': { params: { type: '0' | '1', verify: '1', pwd: string, code?: string, new_pwd: string }, data: '' }
  'POST /home/tel-mod': { params: { coo: '2', new_code: string, old_code: string, tel: string, area_code: string }, data: '' }
  /** '' while there is none. */
  'GET /home/my-email': { params: object, data: string }
  'POST /home/email-bind': { params: { code: string, email: string, email_code: string, coo: '1' }, data: '' }
  /** `code` comes from the old address (type '0') or by phone. */
  'POST /home/email-mod': { params: { code: string, new_email: string, new_code: string, type: '0' | '1', coo: '1' }, data: '' }
  /** The open matters that keep an account from being deleted. */
  'GET /home/cancellation-application': { params: object, data: { list?: { item: string }[] } }
  'POST /home/account-number-logout': { params: { code: string, reason: string }, data: '' }
  'POST /home/bind-wechat': { params: { type: '1' }, data: '' }
}
