/*
 * Checks the rules of the conversation list on plain entries, without a store or a server. The
 * order cases write a list as a string of names, which `list` turns into entries. After the move
 * the names are joined again and compared as text.
 */
import type { HistoryItem } from '@contract'
import { describe, expect, it } from 'vitest'
import { $config } from '@/settings'
import { findEntry, loadedEntries, moveEntry, storedPath, unreadIn } from './entries'

/** 'P1! A' are two friends, the first one pinned. */
function list(names: string) {
  return names.split(' ').filter(Boolean).map((name): HistoryItem => ({
    type: 'friend',
    friend_id: name.replace('!', ''),
    name,
    picture: '',
    message: '',
    message_count: 0,
    top: name.includes('!') ? '1' : 0,
  }))
}

describe('order of the conversation list', () => {
  // In 'N P1! A B' B comes out first; the last pinned entry then stands at 1, so B goes in at 2,
  // where the number of pinned entries would give 1 and push P1! down. Place 9 is capped at 2, the
  // last index once A is out.
  it.each([
    ['an ordinary entry goes behind the pinned ones', 'P1! P2! A B C', 4, undefined, 'P1! P2! C A B'],
    ['a pinned entry goes to the head', 'P1! P2! A B C', 1, undefined, 'P2! P1! A B C'],
    ['without pinned entries the head is free', 'A B C', 2, undefined, 'C A B'],
    ['a new entry above the pinned ones finds its place', 'N P1! A', 0, undefined, 'P1! N A'],
    ['pinned entries do not sink under a new one', 'N P1! A B', 3, undefined, 'N P1! B A'],
    ['a place is a place', 'A B C D', 3, 1, 'A D B C'],
    ['a place beyond the end is the last but one', 'A B C D', 0, 9, 'B C A D'],
    ['a single entry stays', 'A', 0, 5, 'A'],
  ])('%s', (_, before, from, place, after) => {
    const entries = list(before)
    expect(moveEntry(entries, from, place).map(entry => entry.name).join(' ')).toBe(after)
    // The move works on a copy, so the list passed in must keep its order.
    expect(entries.map(entry => entry.name).join(' ')).toBe(before)
  })

  it('finds a conversation by type and id, whether the id is text or a number', () => {
    // Both have the id 7, so only the type tells them apart.
    const entries = [...list('7'), { ...list('7')[0]!, type: 'group', friend_id: undefined, group_id: 7 as unknown as string } as HistoryItem]
    expect([findEntry(entries, 'friend', 7), findEntry(entries, 'group', '7'), findEntry(entries, 'room', '7')]).toEqual([0, 1, -1])
  })
})

it('takes each loaded conversation once, none with oneself, and reads the counts', () => {
  const [a, b, me] = list('A B me')
  // The second A is dropped and its 40 with it; 'x' counts as 0, which leaves a sum of 2.
  const entries = loadedEntries([
    { ...me!, message_count: 5 },
    { ...a!, message_count: '2' as unknown as number, picture: `//${$config.mediaHostName}/face/a.png` },
    { ...a!, message_count: 40 },
    { ...b!, message_count: 'x' as unknown as number },
  ], 'me')
  expect(entries.map(entry => [entry.name, entry.message_count, entry.picture])).toEqual([['A', 2, 'face/a.png'], ['B', 0, '']])
  expect(unreadIn(entries)).toBe(2)
})

it.each([
  ['face/a.png', 'face/a.png'],
  [`https://${$config.mediaHostName}/face/a.png`, 'face/a.png'],
  ['https://other.example/a.png', 'https://other.example/a.png'],
  [undefined, ''],
])('stores %s as %s', (picture, path) => expect(storedPath(picture)).toBe(path))
