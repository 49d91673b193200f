/*
 * Looks people up by phone number and refuses malformed numbers or wrong codes, checking the
 * number before the code.
 */
import { refuse } from '../../handler'
import { people, smsCode } from './people'

export const accountOf = (phone: string) => people.find(person => person.phone === phone)

export function checkNumber(phone: string) {
  if (!/^1[3-9]\d{9}$/.test(phone))
    refuse(2001, '手机号格式不正确')
}

export function checkCode(phone: string, code: string) {
  checkNumber(phone)
  if (code !== smsCode)
    refuse(2001, '验证码错误')
}
