/*
 * Mounts the sheet with payment mocked and reads the choice from what `pay` was called with. The
 * goods are reactive, so sizes can change while the sheet is open.
 */
import type { GoodsDetails } from '@contract'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { createApp, h, nextTick, reactive } from 'vue'
import { neat } from '@/common/api/neat'
import { pay } from '@/services/pay'
import BuySheet from './BuySheet.vue'

vi.mock('@/services/pay', () => ({ pay: vi.fn() }))

it('buys the size that was tapped, whatever else its seller has listed or takes away', async () => {
  setActivePinia(createPinia())
  const size = (id: string, title: string) => ({ id, title, money: '36' })
  // The gaps matter: M stands at index 3 here, though it is the second real size, and 3 must be
  // sent.
  const specifications = [null, size('1', 'S'), null, size('2', 'M'), size('3', 'L')]
  const goods = reactive(neat({ id: '7', file_arr: [], receiving_address: { tel: '1', address: '杭州市' }, specifications }) as GoodsDetails)
  const place = document.createElement('div')
  createApp(() => h(BuySheet, { goods, shipping: '', modelValue: true })).mount(place)
  const tap = async (name: string) => {
    await nextTick()
    ;[...place.querySelectorAll('button')].find(({ textContent }) => textContent.trim().startsWith(name))!.click()
  }
  const bought = () => vi.mocked(pay).mock.calls.map(([{ beiz }]: any) => [beiz.index, beiz.specifications.title])

  await tap('M')
  await tap('立即购买')
  expect(bought()).toEqual([[3, 'M']])
  goods.specifications = [size('1', 'S'), size('2', 'L')]
  await tap('立即购买')
  // M is gone and L now stands in second place; the tap must not buy another size, so the count
  // stays at one.
  expect(bought()).toHaveLength(1)
})
