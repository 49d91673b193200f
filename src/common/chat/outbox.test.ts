/*
 * Drives an outbox through replies, acknowledgements, echoes and history rows, and reads the
 * outcome from the messages themselves, which it changes in place. `say` hands over a message that
 * is being sent, `acknowledge` plays the server's frame, and `shown` turns messages into text such
 * as '9 sent', with '-' for a missing id. Text, person and line have the same defaults in both
 * helpers, so a case names only what differs.
 */
import type { ChatType } from '@contract'
import type { ChatMessage } from './message'
import { beforeEach, describe, expect, it } from 'vitest'
import { toMessage } from './message'
import { createOutbox } from './outbox'

let outbox: ReturnType<typeof createOutbox>
// An outbox remembers the ids it has given out: a shared one would ignore id 9 from the second
// case on.
beforeEach(() => {
  outbox = createOutbox()
})

/**
 * Counts on through all tests, so no two messages share a uuid or a mark.
 */
let raised = 0
/** Something said to A, over the line L1. */
function say(content = '在吗', { type = 'friend' as ChatType, to = 'A', line = 'L1' } = {}) {
  const message = toMessage({ uuid: `u${++raised}`, content, state: 'sending', SignUrl: `content=${content}&uid=me&raiseID=r${raised}&ChatId=${to}` }, { type })
  outbox.sent(message, to, line)
  return message
}
const acknowledge = (message_id: string, { receive_id = 'A', message = '在吗', line = 'L1' } = {}) => outbox.acknowledged({ message_id, receive_id, message, bz: '' }, line)
const shown = (...messages: ChatMessage[]) => messages.map(({ id, state }) => `${id || '-'} ${state}`).join(', ')

// A reply that succeeds, one that fails, the acknowledgement, the echo or the row of the history.
const steps: Record<string, (message: ChatMessage) => void> = {
  taken: message => outbox.taken(message),
  failed: message => outbox.failed(message),
  acknowledged: () => acknowledge('9'),
  // Brings the mark and no text. The mark finds a refused message too, which matching by words
  // would pass over.
  echoed: ({ SignUrl }) => outbox.recognised({ message_id: '9', SignUrl }, 'A'),
}

it.each([
  ['', '- sending'],
  ['taken', '- sent'],
  ['failed', '- failed'],
  ['taken acknowledged', '9 sent'],
  ['acknowledged taken', '9 sent'],
  ['acknowledged', '9 sent'],
  ['acknowledged acknowledged taken', '9 sent'],
  ['echoed taken', '9 sent'],
  ['taken echoed echoed', '9 sent'],
  // The server has it, whatever became of the answer.
  ['acknowledged failed', '9 sent'],
  ['echoed failed', '9 sent'],
  ['failed echoed', '9 sent'],
  // A refused message waits for nothing: the next acknowledgement is another one's.
  ['failed acknowledged', '- failed'],
])('%s → %s', (events, expected) => {
  const message = say()
  // Splitting '' gives one empty name, which the filter takes out: no event happens.
  events.split(' ').filter(Boolean).forEach(event => steps[event]!(message))
  expect(shown(message)).toBe(expected)
})

describe('whose acknowledgement it is', () => {
  it('is the oldest message with its text and person, each once', () => {
    const [first, other, second] = [say(), say('走吗'), say()]
    acknowledge('1')
    // The same frame again: if id 1 were not remembered, `second` would get it, having the same
    // text.
    acknowledge('1')
    expect(shown(first, other, second)).toBe('1 sent, - sending, - sending')
    acknowledge('2')
    acknowledge('3', { message: '走吗' })
    expect(shown(first, other, second)).toBe('1 sent, 3 sent, 2 sent')
  })

  it.each([
    ['to somebody else', { receive_id: 'B' }],
    ['over a line that was replaced', { line: 'L2' }],
  ])('is no message %s', (_, fields) => {
    const message = say()
    acknowledge('1', fields)
    expect(shown(message)).toBe('- sending')
  })

  it('is the oldest one for customer service, which names nothing', () => {
    const [friend, first, second] = [say(), say('人工', { type: 'system', to: 's' }), say('人工', { type: 'system', to: 's' })]
    // Without a `receive_id` only messages of type 'system' count, so the older one to a friend is
    // passed over.
    outbox.acknowledged({ message_id: '1' }, 'L1')
    expect(shown(friend, first, second)).toBe('- sending, 1 sent, - sending')
  })
})

it('recognises rows that lost their mark by what they say, but no older ones', () => {
  const [lost, message, refused] = [say(), say(), say()]
  outbox.failed(lost, true)
  outbox.failed(refused)
  message.after = '9'
  const row = { content: '在吗', status: '0' }
  // No mark here, so the search goes by words from the newest back: `refused` drops out, and
  // `message` fits because 10 is above its `after` of 9.
  outbox.recognised({ ...row, id: '10' }, 'A')
  expect(shown(lost, message, refused), 'the one before it may never have arrived').toBe('- failed, 10 sent, - failed')
  lost.after = '10'
  outbox.recognised({ ...row, id: '8' }, 'A')
  expect(shown(lost)).toBe('- failed')
  outbox.recognised({ ...row, id: '11' }, 'A')
  expect(shown(lost)).toBe('11 sent')
})

it('tells gifts, whose words are the server\'s, by what is given to whom', () => {
  const give = (title: string, user_id: string) => {
    const message = toMessage({ status: '8', bz: { title, name2: { user_id } } }, { type: 'group' })
    outbox.sent(message, 'A', '')
    return message
  }
  const gifts = [give('小红花', '9'), give('小红花', '2'), give('热咖啡', '9')]
  // Both sides come down to '小红花 9', whether the user id is text or a number; the words '[礼物]'
  // don't matter, as the gift has no content of its own.
  outbox.recognised({ id: '5', content: '[礼物]', status: '8', bz: '{"title":"小红花","name2":{"user_id":9}}' }, 'A')
  expect(shown(...gifts)).toBe('5 sent, - sending, - sending')
})

it('shows again what the server never got', () => {
  const [lost, kept] = [say(), say('走吗')]
  outbox.failed(lost)
  acknowledge('1', { message: '走吗' })
  expect([outbox.unsent('friend', 'A'), outbox.unsent('group', 'A'), kept.id]).toEqual([[lost], [], '1'])
  outbox.forget(lost)
  expect(outbox.unsent('friend', 'A')).toEqual([])
})
