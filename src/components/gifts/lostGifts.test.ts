import type { MessageRow } from '@contract'
import { messageKind } from '@contract'
import { beforeEach, expect, it, vi } from 'vitest'
import { server } from '@/common/api/testing'
import { newMessage } from '@/common/chat/message'
import { useChatStore } from '@/store/modules/chat'
import { signIn } from '@/store/modules/chat/testing'
import { findLost, giveOnce } from './lostGifts'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))
vi.mock('@/phone/secrets', () => ({ secrets: { get: async () => '', set: async () => {} } }))
beforeEach(async () => void await signIn())

const place = { type: 'friend', to: 'A' } as const
const write = (kind: string, content = '') => newMessage({ status: kind, content }, { type: 'friend', me: { user_id: 'me' } })
const row = (id: string, status: string, content = '') => ({ id, status, content, user_id: 'me', send_time: Math.floor(Date.now() / 1000) }) as unknown as MessageRow
const silence = { errMsg: 'request:fail' }

it('finds a gift that has arrived, whatever else was lost there and whoever names it first', async () => {
  const { outbox } = useChatStore()
  const text = write(messageKind.text, '在吗')
  outbox.sent(text, 'A', '')
  outbox.failed(text, true)
  const refused = write(messageKind.gift)
  await expect(giveOnce(refused, place, () => Promise.reject({ code: 2001, msg: '该礼物已下架' }))).rejects.toMatchObject({ code: 2001 })

  server.answers['/live-chat/chat-record'] = { sql: [row('1', messageKind.text, '在吗'), row('2', messageKind.gift)] }
  const first = write(messageKind.gift)
  await giveOnce(first, place, () => Promise.reject(silence))
  expect([text.id, refused.id, first.id]).toEqual(['1', '', '2'])

  const second = write(messageKind.gift)
  await giveOnce(second, place, async () => {
    outbox.recognised(row('3', messageKind.gift), 'A')
    throw silence
  })
  expect(second.id).toBe('3')
  expect(await findLost(place)).toBeUndefined()
})
