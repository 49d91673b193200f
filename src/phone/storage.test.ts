/*
 * These tests check storage against localStorage itself, then against a setItem that throws as a
 * full store does.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { storage } from './storage'

// Clearing localStorage does not empty the module's map of refused values; the second test empties
// that itself.
afterEach(() => {
  vi.restoreAllMocks()
  localStorage.clear()
})

it('keeps whole values and reads what is absent or broken as an empty text', () => {
  storage.set('user', { id: 1, tags: ['a'] })
  expect(storage.get('user')).toEqual({ id: 1, tags: ['a'] })
  storage.remove('user')
  localStorage.setItem('broken', '{"id":')
  storage.set('nothing', undefined)
  expect(['user', 'broken', 'nothing'].map(key => storage.get(key))).toEqual(['', '', ''])
})

it('keeps what a full store refuses until the app ends, in place of what it held before', () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  storage.set('draft', 'old')
  const full = vi.spyOn(localStorage, 'setItem').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError')
  })
  expect([storage.set('draft', 'new'), storage.set('login', 'a')]).toEqual([false, false])
  // 'draft' now exists twice, 'old' in localStorage and 'new' in memory: memory wins, and the key
  // is listed once.
  expect([storage.get('draft'), storage.get('login'), storage.keys('')]).toEqual(['new', 'a', ['draft', 'login']])
  storage.remove('login')
  full.mockRestore()
  // A write that succeeds also drops the refused copy, which would otherwise go on hiding it.
  expect([storage.get('login'), storage.set('draft', 'newest'), localStorage.getItem('draft')]).toEqual(['', true, '"newest"'])
})
