import type { MessageRow } from '@contract'
import type { ChatMessage } from '@/common/chat/message'
import type { Page } from '@/phone/pages'
import { messageKind } from '@contract'
import { expect, it, vi } from 'vitest'
import { createApp } from 'vue'
import { server } from '@/common/api/testing'
import { newMessage } from '@/common/chat/message'
import { pageKey } from '@/phone/page'
import { signIn } from '@/store/modules/chat/testing'
import GiftTools from './GiftTools.vue'
import { giveOnce } from './lostGifts'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))
vi.mock('@/phone/secrets', () => ({ secrets: { get: async () => '', set: async () => {} } }))
const listeners: Record<string, (wish: ChatMessage) => unknown> = {}
const conversation = { type: 'friend', id: 'A', record: { type: 'friend', id: 'A' }, group: {}, on: (name: string, listener: () => void) => listeners[name] = listener, askPrice: vi.fn(), reload: vi.fn() }
vi.mock('@/components/chat/conversation', () => ({ useConversation: () => conversation }))

it('a lost gift that is found by a tap on it counts as given: it may have opened a paid chat', async () => {
  await signIn()
  const silence = { errMsg: 'request:fail' }
  const message = newMessage({ status: messageKind.gift }, { type: 'friend', me: { user_id: 'me' } })
  server.answers['/live-chat/chat-record'] = Promise.reject(silence)
  await expect(giveOnce(message, { type: 'friend', to: 'A' }, () => Promise.reject(silence))).rejects.toBeTruthy()

  const app = createApp(GiftTools)
  app.provide(pageKey, { backHandlers: new Set(), listeners: {} } as unknown as Page)
  app.mount(document.createElement('div'))
  server.answers['/live-chat/chat-record'] = { sql: [{ id: '5', status: messageKind.gift, user_id: 'me', send_time: message.send_time } as unknown as MessageRow] }
  await listeners.againMessage!(message)
  expect([message.id, conversation.askPrice.mock.calls.length]).toEqual(['5', 1])
  app.unmount()
})
