/*
 * Checks on a fake clock when approvals pass by themselves and when a decision comes first.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { askApproval, decide } from './approvals'
import { reset } from './table'

const decided: string[] = []
const send = (user_id: string, subject: 'coach' | 'venue') => askApproval({ user_id, subject, decide: refusal => void decided.push(`${user_id} ${subject}: ${refusal || 'passed'}`) })

beforeEach(() => {
  vi.useFakeTimers()
  decided.length = 0
})
afterEach(() => {
  // Drops what still waits while the fake timers are in place.
  reset()
  vi.useRealTimers()
})

it('passes what was sent last after a minute, unless somebody decides before', () => {
  send('1', 'coach')
  vi.advanceTimersByTime(59_000)
  send('1', 'coach')
  send('2', 'coach')
  send('2', 'venue')
  expect(decide({ user_id: '2', subject: 'venue', reason: '照片不清楚' })).toEqual({ decided: 1 })
  // Now 118 seconds after the first coach request but 59 after its replacement, so only the
  // refusal has been heard.
  vi.advanceTimersByTime(59_000)
  expect(decided).toEqual(['2 venue: 照片不清楚'])
  vi.advanceTimersByTime(1000)
  expect(decided).toEqual(['2 venue: 照片不清楚', '1 coach: passed', '2 coach: passed'])
  expect(decide({})).toEqual({ decided: 0 })
})
