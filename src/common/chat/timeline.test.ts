/*
 * Writes conversations as strings of names, newest first, and runs the list functions on them.
 * `message` makes each name once and keeps it in `known`, so a list and a page hold the same
 * object for the same name; the functions compare by identity and would take a copy for another
 * message. Digits become an id, other names only a uuid, and `key` gives either name back.
 */
import type { ChatMessage } from './message'
import { describe, expect, it } from 'vitest'
import { toMessage } from './message'
import { addOlder, addUnsent, place, renew, settle } from './timeline'

/** '5 x 4': messages 5 and 4, newest first, and one without a number between them. */
const known = new Map<string, ChatMessage>()
function message(name: string) {
  if (!known.has(name))
    known.set(name, toMessage(/^\d+$/.test(name) ? { id: name } : { uuid: name }, { type: 'friend' }))
  return known.get(name)!
}
const list = (names: string) => names.split(' ').filter(Boolean).map(message)
const ids = (messages: ChatMessage[]) => new Set(messages.map(({ id }) => id))
const names = (messages: readonly ChatMessage[]) => messages.map(({ key }) => key).join(' ')

// The place is right below the last newer number, not right above the first older one: 9 finds
// nothing newer in 'x 8' and goes on top of x.
it.each([
  ['9', '8 7', '9 8 7'],
  ['8', '9 7', '9 8 7'],
  ['6', '9 8 7', '9 8 7 6'],
  ['8', 'x 9 7', 'x 9 8 7'],
  ['9', 'x 8', '9 x 8'],
  ['x', '9 8', 'x 9 8'],
])('puts %s into %s', (name, before, after) => {
  expect(names(place(list(before), message(name)))).toBe(after)
})

// Only the nearest numbers on either side count. In 'x 9 y 7' the 9 stays, where `place` would
// lift it above x.
it.each([
  ['in its place already', 'x 9 y 7', '9', 'x 9 y 7'],
  ['above an older one', '8 9 7', '9', '9 8 7'],
  ['below a newer one', '8 x 9 7', '8', 'x 9 8 7'],
])('moves a message that got its number only when it stands wrong: %s', (_, before, name, after) => {
  expect(names(settle(list(before), message(name)))).toBe(after)
})

// In the second case 3 first sinks below 8; then 7 to 4, being above that last number, are placed
// among the others instead of appended.
it.each([
  ['a row twice when new messages have shifted the pages', '9 8 7 6', '7 6 5 4', '9 8 7 6 5 4'],
  ['one as new that the server had all along', '3 9 8', '7 6 5 4 3', '9 8 7 6 5 4 3'],
  ['new ones as the oldest when the page reaches only them', '9 8 7 6 5', '8 7', '9 8 7 6 5'],
  ['one that a frame lost among the oldest', '9 7 6 5', '8 7', '9 8 7 6 5'],
  ['others in disorder that have no numbers', 'c b', 'b a', 'c b a'],
])('never shows %s', (_, before, page, after) => {
  expect(names(addOlder(list(before), list(page)))).toBe(after)
})

it.each([
  ['among the others', 2, false, '9 x 8'],
  ['not before its page has come', 0, false, '9 8'],
  ['at the beginning of all', 0, true, '9 8 x'],
])('shows what the server never got where it was written: %s', (_, send_time, complete, after) => {
  // A copy, so that the time of one case doesn't stay on the message in `known`.
  const at = (name: string, send_time: number) => ({ ...message(name), send_time })
  expect(names(addUnsent([at('9', 3), at('8', 1)], [at('x', send_time)], complete))).toBe(after)
})

describe('the newest page, asked for again', () => {
  it.each([
    ['news', '5 4 3 2', '7 6 5 4', '7 6 5 4 3 2', true],
    ['nothing new', '5 4 3 2', '5 4', '5 4 3 2', true],
    ['a gap: what lies behind it is loaded anew', '5 4', '9 8', '9 8', false],
    ['an emptied history', '5 4', '', '', false],
    ['a message that was deleted', '5 4 3', '5 3', '5 3', true],
    ['messages that the server never got', 'x 5 y 4 3', '6 5 4', '6 x 5 y 4 3', true],
    ['messages that the server never got, behind a gap', 'x 5', '9 8', 'x 9 8', false],
  ])('brings %s', (_, before, page, after, joined) => {
    // All ids count as held when the page was asked for, so 4 is dropped when the page brings only
    // 5 and 3.
    const now = list(before)
    const result = renew(now, list(page), ids(now))
    expect([names(result.list), result.joined]).toEqual([after, joined])
  })

  it('keeps what came while it was on its way', () => {
    // 7 is not among the ids held before, so it counts as new and is kept.
    expect(names(renew(list('7 6 5'), list('6 5'), ids(list('6 5'))).list)).toBe('7 6 5')
  })
})
