/*
 * Checks the picker functions and the login reminder through the module that pages import them
 * from. Each test gets a new Pinia and stubbed navigation, and a stubbed `pages.ask` resolves with
 * what a picker page would hand back. The login test mounts a small component to obtain the page
 * members and then moves a fake clock by hand.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { createApp } from 'vue'
import { customModal } from '@/common/customModal'
import { pages } from '@/phone/pages'
import { useSelectStore } from '@/store/modules/select'
import { useRootStore } from '@/store/store'
import { mixinsAddress, mixinSelectDepartment, usePageMembers } from './mixin'

beforeEach(() => {
  setActivePinia(createPinia())
  vi.spyOn(pages, 'open').mockResolvedValue(true)
  vi.spyOn(pages, 'back').mockResolvedValue(true)
  // Vitest runs a function returned from `beforeEach` as teardown, so no spy reaches the next
  // test.
  return () => vi.restoreAllMocks()
})

it('hands over what was picked, and nothing when the person went back', async () => {
  const confirm = vi.fn()
  const ask = vi.spyOn(pages, 'ask').mockResolvedValueOnce(undefined).mockResolvedValueOnce({ id: '8' })
  await mixinsAddress({ defaultId: '7&type=edit', confirm })
  expect(confirm).not.toHaveBeenCalled()
  await mixinsAddress({ defaultId: '7&type=edit', confirm })
  expect(confirm.mock.calls).toEqual([[{ id: '8' }]])
  // The `&` and `=` inside the id must arrive escaped; otherwise `type=edit` would be read as a
  // parameter of its own beside `type=select`.
  expect(ask).toHaveBeenLastCalledWith('/pages/subPack/util/account/commonAddresses?type=select&defaultId=7%26type%3Dedit')
})

it('hands the people picker its lists and its caller both results', async () => {
  const confirm = vi.fn()
  const ask = vi.spyOn(pages, 'ask').mockResolvedValue({ folders: ['folders'], people: ['people'] })
  await mixinSelectDepartment({ disabledList: ['2'], confirm })
  expect(ask).toHaveBeenCalledWith(`/pages/subPack/select/department?mode=checkbox&title=${encodeURIComponent('选择人员')}&friend=&type=1`)
  expect(useSelectStore()).toMatchObject({ disabledDepartment: ['2'], defaultSelectDepartment: [] })
  expect(confirm).toHaveBeenCalledWith(['folders'], ['people'])
})

it('asks for the login once in three seconds per page, and never somebody who is signed in', () => {
  vi.useFakeTimers()
  // This promise never settles, so the counts below depend on the clock and the login alone, not
  // on an answer.
  const ask = vi.spyOn(customModal, 'showModal').mockReturnValue(new Promise(() => {}))
  let page!: ReturnType<typeof usePageMembers>
  // `usePageMembers` reads the current component instance, which exists only while `setup` runs.
  createApp({
    setup() {
      page = usePageMembers()
      return () => null
    },
  }).mount(document.createElement('div'))
  page.tipsUserLogin()
  vi.advanceTimersByTime(2999)
  page.tipsUserLogin()
  expect(ask).toHaveBeenCalledTimes(1)
  vi.advanceTimersByTime(1)
  page.tipsUserLogin()
  expect(ask).toHaveBeenCalledTimes(2)
  useRootStore().SET_IS_LOGIN(true)
  // The three seconds are over again, so only the sign-in explains why the count stays at 2.
  vi.advanceTimersByTime(3000)
  page.tipsUserLogin()
  expect(ask).toHaveBeenCalledTimes(2)
  vi.useRealTimers()
})
