/*
 * Checks that the bus holds up when a listener changes the list, causes its own event again or
 * throws in the middle of an `emit`. Each test makes its own bus, so no listener outlives it.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { createEvents } from './events'

afterEach(() => vi.restoreAllMocks())

it('lets listeners come and go while an event is told', () => {
  const events = createEvents<{ change: [what?: string, how?: number] }>()
  const heard: string[] = []
  const second = () => heard.push('second')
  events.on('change', (what, how) => {
    heard.push(`first ${what} ${how}`)
    // `second` is dropped before its turn, and `late` joins a new list that the running `emit`
    // does not walk.
    events.off('change', second)
    events.on('change', () => heard.push('late'))
  })
  events.on('change', second)
  events.on('change', () => heard.push('third'))
  events.emit('change', 'a', 1)
  expect(heard).toEqual(['first a 1', 'third'])
  // Without a function every listener goes, so the next `emit` leaves the count at 2.
  events.off('change')
  events.emit('change')
  expect(heard).toHaveLength(2)
})

it('tells a one-time listener once, also when it causes the event again', () => {
  const events = createEvents<{ done: [] }>()
  // Were the entry removed only after the call, this would recurse without end.
  const fn = vi.fn(() => events.emit('done'))
  events.once('done', fn)
  events.emit('done')
  expect(fn).toHaveBeenCalledTimes(1)
})

it('goes on after a listener that throws', () => {
  const report = vi.spyOn(console, 'error').mockImplementation(() => {})
  const events = createEvents<{ save: [] }>()
  const next = vi.fn()
  events.on('save', () => {
    throw new Error('broken')
  })
  events.on('save', next)
  events.emit('save')
  expect(next).toHaveBeenCalled()
  expect(report).toHaveBeenCalled()
})
