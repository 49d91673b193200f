/*
 * Checks `useExchange` against a mocked server, from the question in the modal to the balance on
 * show. One test walks through a refusal and a consent for both codes. The other loses the answer
 * of an exchange that did go through, and tries again from a newly built `useExchange`.
 */
import type { Mall, MallCode } from '@contract'
import { expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { server } from '@/common/api/testing'
import { customModal } from '@/common/customModal'
import { useExchange } from './useExchange'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))

it.each<[MallCode, string, string]>([
  ['1', '兑换金额：2元，消耗1.5积分， <br>请确认提现支付宝账号无误！<br>是否确定兑换？', '8.75'],
  ['2', '兑换金币：2金币，消耗1.5积分， <br>是否确定兑换？', '8.75'],
])('tells the price of an exchange, and what is left to two decimals (%s)', async (code, question, left) => {
  // The first question is refused and each later one accepted, so the same exchange can be run
  // both ways.
  const ask = vi.spyOn(customModal, 'showModal').mockRejectedValueOnce(undefined).mockResolvedValue()
  // The third decimal is dropped: 1025 hundredths less 150 leave 875, shown as 8.75.
  const info = ref<Mall | undefined>({ integral_bg: '', integral: '10.257' })
  const exchange = useExchange(info, ref(code))
  const item = { value: '2', integral: '1.5', url: '' }
  server.reset()
  server.answers['/home/shopping-mall'] = info.value
  expect([await exchange(item), server.sent]).toEqual([false, []])
  expect([await exchange(item), info.value?.integral]).toEqual([true, left])
  expect(ask).toHaveBeenLastCalledWith(expect.objectContaining({ content: question }))
})

it('never pays twice for one yes, though nobody heard of the first exchange and the page was left', async () => {
  vi.spyOn(customModal, 'showModal').mockResolvedValue()
  const info = ref<Mall | undefined>({ integral_bg: '', integral: '240' })
  // Each call sets up `useExchange` anew, as a reopened page would, so what is known of the first
  // attempt must outlive it.
  const exchange = () => useExchange(info, ref('1'))({ value: '1', integral: '100', url: '' }, 'lin')
  let points = 240
  let isOffline = false
  const lost = () => Promise.reject(Object.assign({}))
  server.reset()
  server.answers = {
    get '/home/shopping-mall'() { return isOffline ? lost() : { integral: String(points) } },
    get '/home/points-redemption'() {
      // The points go from 240 to 140 before the connection breaks, and the phone hears of
      // neither.
      points -= 100
      isOffline = true
      return lost()
    },
  }
  expect([await exchange(), info.value?.integral]).toEqual([false, '240'])
  isOffline = false
  // The balance of 140 proves that the 100 points were taken, so no second request goes out.
  expect([await exchange(), info.value?.integral]).toEqual([true, '140'])
  expect(server.sentTo('/home/points-redemption')).toHaveLength(1)
})
