/*
 * Lists what points can be exchanged for and carries out the exchange. Offer and exchange share
 * one price table, and the ledger refuses the booking when somebody has too few points.
 */
import type { MallCode, MallItem } from '../../../contract'
import type { Member } from '../people/people'
import { refuse } from '../../handler'
import { book } from './ledger'

/** What points are worth: yuan, or coins. */
const prices: Record<MallCode, [value: number, integral: number][]> = {
  1: [[1, 100], [2, 200], [5, 480], [10, 950], [20, 1880], [50, 4600]],
  2: [[10, 80], [20, 160], [50, 390], [100, 760], [200, 1500], [500, 3600]],
}

export function itemsFor(code: string): MallItem[] {
  // The code can be any string, so only own keys count: 'toString' would otherwise find an
  // inherited function.
  return (Object.hasOwn(prices, code) ? prices[code as MallCode] : refuse(2001, '兑换类型不存在'))
    .map(([value, integral]) => ({ value: String(value), integral: String(integral), url: `points/${code === '1' ? 'cash' : 'coins'}/${value}.png` }))
}

interface Wish { code: string, value: string, integral: string, account_info?: string }

/** Takes somebody's points at today's price, and gives them what those are worth. */
export function redeem({ user_id, real_name }: Member, { code, value, integral, account_info }: Wish) {
  const item = itemsFor(code).find(item => item.value === value) ?? refuse(2001, '该商品已下架')
  // The price comes from the request as text and has to match exactly: '480' for the value '5' of
  // code '1'.
  if (item.integral !== integral)
    refuse(2001, '兑换价格已变动，请刷新后重试')
  const price = { user_id, account: 'points', amount: -Number(item.integral) } as const
  if (code === '2') {
    // One booking for both, so points never go without coins coming.
    book({ ...price, title: '兑换金币' }, { user_id, account: 'coins', amount: Number(value), title: '积分兑换' })
    return '兑换成功，金币已到账'
  }
  if (real_name !== '1')
    refuse(2001, '请先完善实名认证信息！')
  if (!account_info?.trim())
    refuse(2001, '请填写支付宝账号！')
  book({ ...price, title: '积分提现' })
  return '提现申请已提交，预计2小时内到账'
}
