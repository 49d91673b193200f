/*
 * Checks that steps stay apart by account, replace each other by key and outlive the instance that
 * wrote them, with a plain object as the phone's storage.
 */
import { expect, it, vi } from 'vitest'
import { afterPaying } from './afterPaying'

const stored = vi.hoisted(() => ({} as Record<string, string>))
vi.mock('@/phone/secrets', () => ({ secrets: { get: async (name: string) => stored[name] ?? '', set: async (name: string, text: string) => void (stored[name] = text) } }))

it('keeps each step for its own account until it is dropped, also when the app ends', async () => {
  const steps = afterPaying<{ key: string, card: string }>('cards')
  const first = { key: 'a', card: '合影' }
  await Promise.all([steps.keep('1001', first), steps.keep('1001', { key: 'b', card: '自拍' }), steps.keep('1002', { key: 'a', card: '热身' })])
  expect((await steps.of('1001')).map(({ key }) => key), 'one write after the other').toEqual(['a', 'b'])
  // Another try writes the same down again.
  await steps.keep('1001', first)
  // A new instance has nothing in memory, so it must read `stored`. Keeping `a` again has moved it
  // behind `b`.
  const restarted = afterPaying<{ key: string }>('cards')
  expect([await restarted.of('1001'), await restarted.of('1002')]).toEqual([[{ key: 'b', card: '自拍' }, { key: 'a', card: '合影' }], [{ key: 'a', card: '热身' }]])
  await steps.drop('1001', first)
  // Memory and storage must agree: one answer comes from each.
  expect([await steps.of('1001'), await afterPaying('cards').of('1001')]).toEqual(Array.from({ length: 2 }).fill([{ key: 'b', card: '自拍' }]))
})
