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
  const ask = vi.spyOn(customModal, 'showModal').mockRejectedValueOnce(undefined).mockResolvedValue()
  const info = ref<Mall | undefined>({ integral_bg: '', integral: '10.257' })
  const exchange = useExchange(info, ref(code))
  const item = { value: '2', integral: '1.5', url: '' }
  server.reset()
  expect([await exchange(item), server.sent]).toEqual([false, []])
  expect([await exchange(item), info.value?.integral]).toEqual([true, left])
  expect(ask).toHaveBeenLastCalledWith(expect.objectContaining({ content: question }))
})
