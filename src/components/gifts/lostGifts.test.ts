/*
 * Leaves gifts without an answer and checks how they are recognised later: from the chat record,
 * through the outbox, or after the login or the app has ended. `giveOnce` resolves when the gift
 * proves to have arrived, and `findLost` settles what is still open for a place. `stored` plays
 * the phone's storage and is shared by the tests.
 */
import type { MessageRow } from '@contract'
import { messageKind } from '@contract'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { server } from '@/common/api/testing'
import { newMessage } from '@/common/chat/message'
import { useChatStore } from '@/store/modules/chat'
import { signIn } from '@/store/modules/chat/testing'
import { findLost, giveOnce } from './lostGifts'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))
const stored = vi.hoisted(() => ({} as Record<string, string>))
vi.mock('@/phone/secrets', () => ({ secrets: { get: async (name: string) => stored[name] ?? '', set: async (name: string, text: string) => void (stored[name] = text) } }))
beforeEach(async () => void await signIn())

const place = { type: 'friend', to: 'A' } as const
const write = (kind: string, content = '') => newMessage({ status: kind, content }, { type: 'friend', me: { user_id: 'me' } })
/**
 * Records carry whole seconds while gifts are kept with milliseconds, hence the division, as in
 * `findLost`.
 */
const row = (id: string, status: string, content = '') => ({ id, status, content, user_id: 'me', send_time: Math.floor(Date.now() / 1000) }) as unknown as MessageRow
const silence = { errMsg: 'request:fail' }

it('finds a gift that has arrived, whatever else was lost there and whoever names it first', async () => {
  const { outbox } = useChatStore()
  const text = write(messageKind.text, '在吗')
  outbox.sent(text, 'A', '')
  outbox.failed(text, true)
  // A refusal settles this gift at once, so it must not take number 2 from the next one: its id
  // stays empty.
  const refused = write(messageKind.gift)
  await expect(giveOnce(refused, place, () => Promise.reject({ code: 2001, msg: '该礼物已下架' }))).rejects.toMatchObject({ code: 2001 })

  server.answers['/live-chat/chat-record'] = { sql: [row('1', messageKind.text, '在吗'), row('2', messageKind.gift)] }
  const first = write(messageKind.gift)
  await giveOnce(first, place, () => Promise.reject(silence))
  expect([text.id, refused.id, first.id]).toEqual(['1', '', '2'])

  const second = write(messageKind.gift)
  // The number comes through the outbox before the answer is lost. The record still ends at row 2,
  // so the gift is recognised by the id its message already has.
  await giveOnce(second, place, async () => {
    outbox.recognised(row('3', messageKind.gift), 'A')
    throw silence
  })
  expect(second.id).toBe('3')
  expect(await findLost(place)).toBeUndefined()
})

it('takes no gift for one before it that never arrived', async () => {
  server.answers['/live-chat/chat-record'] = { sql: [] }
  // A record that can be read and is empty settles the first gift as not arrived, so the original
  // error comes back.
  await expect(giveOnce(write(messageKind.gift), place, () => Promise.reject(silence))).rejects.toBe(silence)
  server.answers['/live-chat/chat-record'] = { sql: [row('4', messageKind.gift)] }
  const second = write(messageKind.gift)
  await giveOnce(second, place, () => Promise.reject(silence))
  expect(second.id).toBe('4')
})

describe('a lost gift is still known', () => {
  // Fresh modules know nothing of the old outbox, as after a new start; only `stored` remains.
  // `findLost` has to come from the new import to see the new stores.
  async function restart() {
    vi.resetModules()
    await (await import('@/store/modules/chat/testing')).signIn()
    return import('./lostGifts')
  }
  async function signInAgain() {
    await signIn()
    return { findLost }
  }

  // The second row rejects without a reason, which is no refusal, so the gift is kept.
  it.each([
    ['after signing out', silence, signInAgain],
    ['after the login has ended on the way', undefined, signInAgain],
    ['after the app has ended', silence, restart],
  ])('%s', async (_, reason, comeBack) => {
    const record = '/live-chat/chat-record'
    // The getter makes a rejection only when somebody reads it; one made up front could go
    // unhandled. `configurable` lets the answer be redefined below.
    Object.defineProperty(server.answers, record, { configurable: true, get: () => Promise.reject(silence) })
    // After silence `findLost` fails as well, and its own words replace the error before the gift
    // could be dropped.
    await expect(giveOnce(write(messageKind.gift), place, () => Promise.reject(reason))).rejects.not.toBe(silence)
    const { findLost } = await comeBack()
    Object.defineProperty(server.answers, record, { value: { sql: [row('5', messageKind.gift)] } })
    expect(await findLost(place)).toMatchObject({ id: '5', state: 'sent' })
  })

  it('unless an earlier version wrote it down without its message', async () => {
    // Without a `message` there is nothing to give a number to or hand back, so `findLost` ends
    // with undefined and does not fail.
    stored['gifts:me'] = JSON.stringify([{ key: 'a', at: Date.now(), ...place }])
    expect(await (await restart()).findLost(place)).toBeUndefined()
  })
})
