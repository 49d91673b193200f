import type { Person } from '@contract'
import type { PickedAddress } from './mixin'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { createApp } from 'vue'
import { customModal } from '@/common/customModal'
import { events } from '@/phone/events'
import { pages } from '@/phone/pages'
import { useSelectStore } from '@/store/modules/select'
import { useRootStore } from '@/store/store'
import { mixinsAddress, mixinSelectDepartment, mixinsSearch, selectLocation, usePageMembers } from './mixin'

const flush = () => new Promise(resolve => setTimeout(resolve))

beforeEach(() => {
  setActivePinia(createPinia())
  vi.spyOn(pages, 'open').mockResolvedValue(true)
  vi.spyOn(pages, 'back').mockResolvedValue(true)
  return () => vi.restoreAllMocks()
})

it('answers only the last of several picks, once, and closes the page first', async () => {
  const given = vi.fn()
  const confirm = vi.fn(() => expect(pages.back).toHaveBeenCalledOnce())
  void mixinsAddress({ defaultId: '7&type=edit', confirm: given })
  void mixinsAddress({ defaultId: '7&type=edit', confirm })
  events.emit('selectAddress', { id: '8' } as PickedAddress)
  events.emit('selectAddress', { id: '9' } as PickedAddress)
  await flush()
  expect(given).not.toHaveBeenCalled()
  expect(confirm.mock.calls).toEqual([[{ id: '8' }]])
  expect(pages.open).toHaveBeenCalledWith('/pages/subPack/util/account/commonAddresses?type=select&defaultId=7%26type%3Dedit')
})

it('opens the page also for a caller without a callback', () => {
  void mixinsSearch()
  expect(pages.open).toHaveBeenCalledWith('/pages/system/search')
})

it('hands the people picker its lists and its caller both results', async () => {
  const confirm = vi.fn()
  void mixinSelectDepartment({ disabledList: ['2'], confirm })
  expect(pages.open).toHaveBeenCalledWith(`/pages/subPack/select/department?mode=checkbox&title=${encodeURIComponent('选择人员')}&name=AppSelectDepartment&friend=&type=1`)
  expect(useSelectStore()).toMatchObject({ disabledDepartment: ['2'], defaultSelectDepartment: [] })
  events.emit('AppSelectDepartment', [], [{ user_id: '1' }] as Person[])
  await flush()
  expect(confirm).toHaveBeenCalledWith([], [{ user_id: '1' }])
})

it('tells every waiting caller the next city', async () => {
  const heard: string[] = []
  void selectLocation({ isNeedAuthority: false, success: ({ name }) => heard.push(`first ${name}`) })
  void selectLocation({ isNeedAuthority: false, success: ({ name }) => heard.push(`second ${name}`) })
  events.emit('chooseCallBack', { name: '杭州市' })
  expect(heard).toEqual(['first 杭州市', 'second 杭州市'])
})

it('asks for the login once in three seconds per page, and never somebody who is signed in', () => {
  vi.useFakeTimers()
  const ask = vi.spyOn(customModal, 'showModal').mockReturnValue(new Promise(() => {}))
  let page!: ReturnType<typeof usePageMembers>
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
  vi.advanceTimersByTime(3000)
  page.tipsUserLogin()
  expect(ask).toHaveBeenCalledTimes(2)
  vi.useRealTimers()
})
