/*
 * Mounts `GiftTools` with a stubbed conversation and fires the `againMessage` listener it
 * registers there, for a gift message that has no number yet. The reload brings the number, and
 * the price must then be asked for exactly once.
 */
import type { ChatMessage } from '@/common/chat/message'
import type { Page } from '@/phone/pages'
import { messageKind } from '@contract'
import { expect, it, vi } from 'vitest'
import { createApp } from 'vue'
import { newMessage } from '@/common/chat/message'
import { pageKey } from '@/phone/page'
import { signIn } from '@/store/modules/chat/testing'
import GiftTools from './GiftTools.vue'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))
const listeners: Record<string, (wish: ChatMessage) => unknown> = {}
/**
 * `on` only stores each listener by its name, so the test can call one directly and await it.
 */
const conversation = { type: 'friend', id: 'A', record: { type: 'friend', id: 'A' }, group: {}, messages: [], on: (name: string, listener: () => void) => listeners[name] = listener, askPrice: vi.fn(), reload: vi.fn() }
vi.mock('@/components/chat/conversation', () => ({ useConversation: () => conversation }))

it('a lost gift that is found by a tap on it counts as given: it may have opened a paid chat', async () => {
  await signIn()
  const message = newMessage({ status: messageKind.gift }, { type: 'friend', me: { user_id: 'me' } })
  const app = createApp(GiftTools)
  app.provide(pageKey, { backHandlers: new Set(), listeners: {} } as unknown as Page)
  app.mount(document.createElement('div'))
  // Plays the reload that finds the gift: the message gets its id only while the tap is being
  // handled, not before.
  conversation.reload.mockImplementationOnce(async () => void (message.id = '5'))
  await listeners.againMessage!(message)
  expect(conversation.askPrice).toHaveBeenCalledOnce()
  app.unmount()
})
