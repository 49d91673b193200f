import type { LoginStatus, Position } from '../../../contract'
import { face } from '../../pictures/address'
import { daysAgo } from '../clock'
import { table } from '../table'

/** A person with an account. */
export interface Member extends Omit<LoginStatus, 'id' | 'onlyIdentity'> {
  phone: string
  password: string
  real_person: string
  position?: Position
}

/** Every demo account opens with these. */
export const password = 'zolvan123'
export const smsCode = '246810'

const man = '1'
const woman = '2'

export const people = table<Member>(() => [
  // Works for the app besides, and looks at what circles want to charge.
  member('1001', '小林', man, '16', { qel: '1' }),
  member('1002', '阿杰', man, '66'),
  member('1003', '陈教练', woman, '35', { audit_status_coach: { audit_status: '1' } }),
  member('1004', '安安', woman, '10'),
  member('1005', '雷子', man, '57'),
  member('1006', '小米', woman, '68'),
  member('1007', '老王', man, '46', { audit_status_venue: { audit_status: '1' } }),
  member('1008', '佳佳', woman, '17'),
  member('1009', '大鹏', man, '62', { audit_status_coach: { audit_status: '1' } }),
  member('1010', '苏苏', woman, '63', { audit_status_coach: { audit_status: '1' } }),
  member('1011', '周舟', man, '37', { real_person: '0' }),
  member('1012', '莫莉', woman, '49'),
  member('1013', '韩队', man, '20', { audit_status_agent: { audit_status: '1' } }),
  // Knows nobody yet: every list of hers is empty.
  member('1014', '念念', woman, '3'),
])

export const personOf = (user_id: string) => people.find(person => person.user_id === user_id)

/** Who follows whom. */
export const follows = table(() => [
  { from: '1001', to: '1002', at: daysAgo(40, '19:20') },
  { from: '1001', to: '1003', at: daysAgo(9, '21:05') },
  { from: '1002', to: '1001', at: daysAgo(40, '20:02') },
  { from: '1004', to: '1001', at: daysAgo(2, '8:31') },
])

/** The account of a phone number; the first sign-in of a number opens one. */
export function memberOfPhone(phone: string) {
  const known = people.find(person => person.phone === phone)
  if (known)
    return known
  const user_id = String(Math.max(...people.map(person => Number(person.user_id))) + 1)
  const newcomer = member(user_id, `用户${phone.slice(-4)}`, '', user_id, {
    phone,
    password: '',
    complete_information: '0',
    real_name: '0',
    real_person: '0',
    pay_pwd: '0',
    health: '1',
  })
  people.push(newcomer)
  return newcomer
}

/** Demo numbers follow the ids: 1001 is 13800000001. */
function member(user_id: string, name: string, sex: string, look: string, special: Partial<Member> = {}): Member {
  return {
    user_id,
    name,
    sex,
    picture: face(look),
    phone: `138${String(Number(user_id) - 1000).padStart(8, '0')}`,
    password,
    complete_information: '1',
    real_name: '1',
    real_person: '1',
    pay_pwd: '1',
    health: '0',
    policy_update: '',
    audit_status_coach: { audit_status: 'not_settleIn' },
    audit_status_venue: { audit_status: 'not_settleIn' },
    audit_status_agent: { audit_status: 'not_settleIn' },
    qel: '0',
    ...special,
  }
}
