/*
 * Checks the address and people pickers straight from their own module. The stubbed `pages.ask`
 * stands for the visit to the picker page, so a test sees the address it was asked for, what the
 * store held for it, and what reached `confirm`.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { pages } from '@/phone/pages'
import { useSelectStore } from '@/store/modules/select'
import { mixinsAddress, mixinSelectDepartment } from './pickers'

beforeEach(() => {
  setActivePinia(createPinia())
  vi.spyOn(pages, 'open').mockResolvedValue(true)
  vi.spyOn(pages, 'back').mockResolvedValue(true)
  return () => vi.restoreAllMocks()
})

it('hands over what was picked, and nothing when the person went back', async () => {
  const confirm = vi.fn()
  // Two visits in order: the first ends without a choice, the second with an address.
  const ask = vi.spyOn(pages, 'ask').mockResolvedValueOnce(undefined).mockResolvedValueOnce({ id: '8' })
  await mixinsAddress({ defaultId: '7&type=edit', confirm })
  expect(confirm).not.toHaveBeenCalled()
  await mixinsAddress({ defaultId: '7&type=edit', confirm })
  expect(confirm.mock.calls).toEqual([[{ id: '8' }]])
  expect(ask).toHaveBeenLastCalledWith('/pages/subPack/util/account/commonAddresses?type=select&defaultId=7%26type%3Dedit')
})

it('hands the people picker its lists and its caller both results', async () => {
  const confirm = vi.fn()
  const ask = vi.spyOn(pages, 'ask').mockResolvedValue({ folders: ['folders'], people: ['people'] })
  await mixinSelectDepartment({ disabledList: ['2'], confirm })
  // Only `disabledList` and `confirm` are given, so the address shows the defaults; `friend` stays
  // empty unless `isFriend` is set.
  expect(ask).toHaveBeenCalledWith(`/pages/subPack/select/department?mode=checkbox&title=${encodeURIComponent('选择人员')}&friend=&type=1`)
  expect(useSelectStore()).toMatchObject({ disabledDepartment: ['2'], defaultSelectDepartment: [] })
  expect(confirm).toHaveBeenCalledWith(['folders'], ['people'])
})
