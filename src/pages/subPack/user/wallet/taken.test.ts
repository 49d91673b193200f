/*
 * Checks that a withdrawal is found by counting matching statement entries before and after. The
 * clock starts on the last evening of January while the server files its entries under February.
 */
import { expect, it, vi } from 'vitest'
import { server } from '@/common/api/testing'
import { countTaken, isTaken } from './taken'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))

it('finds a withdrawal while the server is in another month, and takes no payment of the same sum for it', async () => {
  vi.setSystemTime(new Date(2027, 0, 31, 22))
  const record: object[] = []
  server.reset()
  server.answers = {
    get '/home/user-balance-log'() {
      return { record: (server.sent.at(-1)![1] as { time: string }).time === '2027-02' ? { 周一: record } : [] }
    },
  }
  const taking = { account: '', amount: '100.00' } as const
  const before = await countTaken(taking)
  record.push({ bal_code: '提现退回', balance_record: '+100.00' }, { bal_code: '提现', balance_record: '-10.00' }, { bal_code: '活动报名', balance_record: '-100.00' })
  // A refund, a smaller withdrawal and a payment of the same sum: none of the three counts.
  expect(await isTaken(taking, before)).toBe(false)
  record.push({ bal_code: '余额提现', balance_record: '-100.00' })
  // `isTaken` searches the months in `before`, so the move to March does not change what is
  // compared.
  vi.setSystemTime(new Date(2027, 2, 5))
  expect(await isTaken(taking, before)).toBe(true)
  vi.useRealTimers()
})
