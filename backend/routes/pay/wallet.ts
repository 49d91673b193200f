/*
 * Shows balances and monthly statements, takes withdrawals, and lists or closes recurring
 * payments. Amounts live in the ledger, and every balance is read from there. The daily withdrawal
 * limit is not stored either: leftToday works it out from the ledger entries that user-withdraw
 * books.
 */
import type { StatementCode, StatementEntry, WalletEndpoints } from '../../../contract'
import type { Handlers } from '../../handler'
import type { Account } from '../../world/money/ledger'
import { toCents, toYuan } from '../../../contract/money'
import { refuse, reply } from '../../handler'
import { GIFT_SHARE } from '../../world/chat/giving'
import { renewals, renewalsOf } from '../../world/circles/renewals'
import { clockTime, dateText, stamp, weekday } from '../../world/clock'
import { passDone } from '../../world/deals/results'
import { balanceOf, book, statementOf, sum } from '../../world/money/ledger'
import { checkPayPassword } from '../../world/money/payPasswords'
import { pageOf } from '../../world/pages'

/**
 * Statement codes and the ledger accounts they open. The tasks account has no code, so it appears
 * only among the balances.
 */
const accounts: Record<StatementCode, Account> = { '': 'money', '2': 'coins', '3': 'points', '4': 'circle' }
/** A day's and a withdrawal's. */
const most = 2_000_000
/**
 * Both the title members read and the mark by which leftToday recognises withdrawals, so booking
 * and counting must use the same text.
 */
const withdrawal = '提现'

export const wallet: Handlers<keyof WalletEndpoints> = {
  'GET /home/user-balance': ({ user: { user_id, real_name } }) => {
    // Runs before the balances are read, so that anything it books is already included; the
    // statement call does the same.
    passDone()
    return {
      currency: toYuan(balanceOf(user_id, 'money')),
      integral: String(balanceOf(user_id, 'points')),
      kv_currency: String(balanceOf(user_id, 'coins')),
      circle: toYuan(balanceOf(user_id, 'circle')),
      circle_pre_recharge: toYuan(balanceOf(user_id, 'tasks')),
      rewards: '0.00',
      limit: toYuan(leftToday(user_id)),
      real_name,
    }
  },
  'GET /home/user-balance-explain': () => ({ text: explanation }),
  'GET /home/user-balance-log': ({ user, params: { time, code } }) => {
    passDone()
    const account = accounts[code] ?? refuse(2001, '账户不存在')
    // Money and circle are kept in cents and shown in yuan; coins and points are whole numbers
    // shown as they are.
    const show = (amount: number) => ['money', 'circle'].includes(account) ? toYuan(amount) : String(amount)
    // time must equal the first seven characters of the entry's stamp, so anything but a full
    // month in that form gives an empty statement.
    const entries = statementOf(user.user_id, account).filter(entry => monthOf(entry.at) === time)
    const record: Record<string, StatementEntry[]> = {}
    // Entries are grouped under their day in statement order. Only a plus sign is added, since
    // negative amounts bring their own.
    for (const { title, amount, at } of entries)
      (record[dayOf(at)] ??= []).push({ bal_code: title, balance_record: `${amount > 0 ? '+' : ''}${show(amount)}`, creation_time: clockTime(at) })
    return {
      income: show(sum(entries.filter(({ amount }) => amount > 0))),
      expense: show(-sum(entries.filter(({ amount }) => amount < 0))),
      record: entries.length ? record : [],
    }
  },
  'POST /home/user-withdraw': ({ user, params: { money, bank_number, pay_pwd, circle_code } }) => {
    if (user.real_name !== '1')
      refuse(2001, '请先完成实名认证', { code: 'no_real_name' })
    checkPayPassword(user, pay_pwd)
    const cents = toCents(money)
    // The amount must be above zero and at most 2,000,000 cents, which is 20000 yuan; NaN fails as
    // well.
    if (!(cents > 0 && cents <= most))
      refuse(2001, '提现金额不正确')
    if (cents > leftToday(user.user_id))
      refuse(2001, '今日提现金额已达上限！')
    if (!bank_number)
      refuse(2001, '请输入支付宝账号')
    // Booked as a negative amount, which both lowers the balance and uses up the day's limit. Only
    // circle_code '1' draws on the circle account.
    book({ user_id: user.user_id, account: circle_code === '1' ? 'circle' : 'money', amount: -cents, title: withdrawal })
    return reply(200, '', '提现申请已提交，预计2小时内到账')
  },
  'GET /home/continuous-payment': ({ user, params }) => ({
    list: pageOf(renewalsOf(user.user_id), params).map(({ id, text }) => ({ id, text })),
  }),
  'POST /home/continuous-payment': ({ user, params }) => {
    const index = renewals.findIndex(({ id, user_id }) => id === params.id && user_id === user.user_id)
    // Needed before the splice: an index of -1 would remove the last renewal, which may belong to
    // someone else.
    if (index < 0)
      refuse(2001, '该续费已关闭')
    renewals.splice(index, 1)
    return ''
  },
}

function leftToday(user_id: string) {
  // Midnight in the server's time zone, in milliseconds like the entries' times.
  const today = new Date().setHours(0, 0, 0, 0)
  // Both accounts share one limit, so withdrawals from either are counted together.
  const taken = (['money', 'circle'] as const).flatMap(account => statementOf(user_id, account)).filter(({ title, at }) => title === withdrawal && at >= today)
  // Withdrawals are negative, so adding them lowers the rest: 2,000,000 and -500,000 leave
  // 1,500,000 cents.
  return most + sum(taken)
}

const monthOf = (time: number) => stamp(time).slice(0, 7)
const dayOf = (time: number) => `${dateText(time)} 星期${weekday(time)}`

/**
 * Built once when the module loads. The gift share follows its constant, but the 20000 yuan limit
 * is written out and has to be changed together with most.
 */
const explanation = [
  ['余额', '余额可以支付应用内的活动、搭子和会员，也可以提现到您本人的支付宝。'],
  ['金币', `1元可以兑换10金币，用于送礼物、付费聊天和通话。通过苹果内购充值时，1元兑换7金币。收到礼物时，礼物金币的${GIFT_SHARE}%计入您的金币。金币不能提现。`],
  ['积分', '签到和完成任务可以获得积分，在积分商城兑换奖金或金币。'],
  ['圈主账户', '圈子成员付费后的分成会进入圈主账户，可以提现。为圈子任务预充值的金额不能提现。'],
  ['提现', '单次及每日最多提现20000元，手续费为0.9%，预计2小时内到账。'],
].map(([heading, text]) => `<h3>${heading}</h3><p>${text}</p>`).join('')
