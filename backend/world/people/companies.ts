/*
 * Takes a company through the proof of its bank account. Status goes from '0' to '1' with the
 * name, to '2' with the account and its test payment, and to '3' once the owner enters the right
 * amount. Each step fetches its row through `atStep`, which refuses when the status is another
 * one.
 */
import type { Company, CorporateAccount } from '../../../contract'
import type { Member } from './people'
import { randomInt } from 'node:crypto'
import { only } from '../../form'
import { refuse } from '../../handler'
import { table } from '../table'

/** `cents`: the test payment, which only the account's owner can see. */
interface Row extends Company { user_id: string, cents: number }

const TRIES = 6
const unknown = { status: '0', name: '', bankCard: '', bankName: '', braBankName: '', pay_status: '', pay_error_reason: '', reset_cardnum_count: '0', compare_count: '0', cents: 0 }

const companies = table<Row>(() => [{ ...unknown, user_id: '1007', status: '3', name: '杭州老王体育有限公司' }])

/**
 * `push` returns the new length, so one less is the index of the row just added.
 */
const rowOf = (user_id: string) => companies.find(row => row.user_id === user_id) ?? companies[companies.push({ ...unknown, user_id }) - 1]!

function atStep({ user_id }: Member, status: string) {
  const row = rowOf(user_id)
  return row.status === status ? row : refuse(2000, '认证进度已更新，请返回后重新进入')
}

export function companyOf({ user_id }: Member): Company {
  // `cents` is taken out here so that the amount to be guessed does not leave with the company's
  // data.
  const { user_id: owner, cents, ...told } = rowOf(user_id)
  return told
}

export function acceptCompany(person: Member, name: string) {
  Object.assign(atStep(person, '0'), { status: '1', name })
}

/** Payments to accounts that end in 0000 fail. */
export function payTo(person: Member, account: CorporateAccount, isReset: boolean) {
  const row = atStep(person, isReset ? '2' : '1')
  // The account can be changed once, and only after a failed payment.
  if (isReset && (row.pay_status !== '3' || row.reset_cardnum_count === '1'))
    refuse(2000, '银行账户只能修改一次，请联系客服')
  const fails = account.bankCard.endsWith('0000')
  Object.assign(row, only(account, 'bankCard', 'bankName', 'braBankName'), {
    status: '2',
    pay_status: fails ? '3' : '1',
    pay_error_reason: fails ? '账户不存在或户名不符' : '',
    reset_cardnum_count: isReset ? '1' : '0',
  })
  pay(row)
}

function pay(row: Row) {
  // The upper bound is exclusive, so the amount is 0.01 to 0.99 yuan.
  Object.assign(row, { cents: randomInt(1, 100), compare_count: '0' })
}

const yuan = ({ cents }: Row) => (cents / 100).toFixed(2)

/** Nobody has a bank here to look at, so the amount is told. */
export function paymentNews(person: Member) {
  const row = atStep(person, '2')
  return row.pay_status === '3' ? '打款失败' : `打款成功，收款金额为${yuan(row)}元`
}

export function compareAmount(person: Member, money: string) {
  const row = atStep(person, '2')
  if (!/^\d+(?:\.\d{1,2})?$/.test(money))
    refuse(2000, '请输入正确的金额')
  // Compared as numbers, so '0.5' matches '0.50'.
  if (Number(money) === Number(yuan(row))) {
    row.status = '3'
    person.real_name = '1'
    return
  }
  const count = Number(row.compare_count) + 1
  row.compare_count = String(count)
  if (count === TRIES)
    pay(row)
  // Uses the local `count`, since `pay` has already set the row's own back to '0' after the sixth
  // miss.
  refuse(2001, count === TRIES ? '金额不正确，比对次数已用尽，已重新打款' : '金额不正确，请核对后重新输入')
}
