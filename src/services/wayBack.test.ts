import type { Page } from '@/phone/pages'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { createApp } from 'vue'
import { pageKey } from '@/phone/page'
import { pages } from '@/phone/pages'
import { secrets } from '@/phone/secrets'
import { useChatStore } from '@/store/modules/chat'
import { useRootStore } from '@/store/store'
import { leadBack, leftHere } from './wayBack'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))
vi.mock('@/phone/device', async (original) => {
  const { device } = await original<typeof import('@/phone/device')>()
  return { device: { ...device, simulated: false, info: () => ({ ...device.info(), osName: 'android' }) } }
})
vi.mock('@/phone/secrets')

it('keeps what was written for one circle out of all others, which have the same address', async () => {
  setActivePinia(createPinia())
  useRootStore().SET_IS_LOGIN(true)
  vi.spyOn(pages, 'open').mockResolvedValue(true)
  const url = '/pages/subPack/chat/chat'
  const conversation = { type: 'room', id: '201' } as const
  const form = { title: '双打交流' }
  vi.mocked(secrets.get).mockResolvedValue(JSON.stringify({ user_id: '', time: Date.now(), url, conversation, form }))
  await leadBack()

  const here = () => createApp({}).provide(pageKey, { url } as Page).runWithContext(leftHere)
  expect(here()).toEqual(form)
  await useChatStore().openChatPage({ type: 'room', id: '202' })
  expect(here()).toBeUndefined()
})
