/*
 * Stores the payment passwords that people choose and refuses wrong ones; the member's pay_pwd
 * flag tells whether there is one to check.
 */
import type { Member } from '../people/people'
import { refuse } from '../../handler'
import { table } from '../table'

/** Of every demo account that has one. */
export const payPassword = '123456'

const chosen = table<{ user_id: string, pwd: string }>(() => [])

export function setPayPassword(user: Member, pwd: string) {
  if (!/^\d{6}$/.test(pwd))
    refuse(2001, '支付密码格式不正确')
  // Goes in front, because find takes the first match and older entries stay.
  chosen.unshift({ user_id: user.user_id, pwd })
  user.pay_pwd = '1'
}

export function checkPayPassword(user: Member, pwd: string | undefined) {
  if (user.pay_pwd !== '1')
    refuse(2001, '您还未设置支付密码！')
  if (pwd !== (chosen.find(entry => entry.user_id === user.user_id)?.pwd ?? payPassword))
    refuse(2001, '支付密码错误')
}
