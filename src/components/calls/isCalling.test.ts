/*
 * Checks which conversation a call belongs to, by pairing rows of several types with a friend
 * call, a group call and no call.
 */
import type { HistoryItem } from '@contract'
import { expect, it } from 'vitest'
import { isCalling } from './isCalling'

/**
 * `roomId` and `operator` differ, so the rows can show that `operator` counts in a friend call
 * only.
 */
const friendCall = { roomType: 'friend', roomId: '2', operator: '1' } as const
const groupCall = { roomType: 'group', roomId: '2', operator: '1' } as const

it.each([
  ['friend', '1', friendCall, true],
  ['friend', '2', friendCall, true],
  ['friend', '3', friendCall, false],
  ['group', '2', friendCall, false],
  ['group', '2', groupCall, true],
  ['group', '1', groupCall, false],
  ['room', '2', groupCall, false],
  ['message_box', '1', {}, false],
] as const)('%s %s in %o: %s', (type, id, chatInfo, calling) => {
  const row = { type, [`${type}_id`]: id } as unknown as HistoryItem
  const member = { user_id: '1', name: '', picture: '', isAnswer: '1', isSpeak: '0' } as const
  expect(isCalling(row, { chatInfo, chatMember: [member] })).toBe(calling)
  // Without members nothing is calling, even where type and id match.
  expect(isCalling(row, { chatInfo, chatMember: [] })).toBe(false)
})
