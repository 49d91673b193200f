/*
 * Checks that a failed creation reaches the caller of `pay` as the very same error and leaves the
 * order store empty.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import { useOrderStore } from '@/store/modules/order'
import { pay } from './pay'

it('leaves nothing to be paid when the order cannot be created', async () => {
  setActivePinia(createPinia())
  const refusal = new Error('sold out')
  await expect(pay({ type: '3', recruit: '6001', money: '88', create: () => Promise.reject(refusal) })).rejects.toBe(refusal)
  expect(useOrderStore().order).toEqual({})
})
