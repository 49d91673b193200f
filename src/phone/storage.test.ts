import { afterEach, expect, it, vi } from 'vitest'
import { storage } from './storage'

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

it('survives a full store', () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError')
  })
  expect(() => storage.set('big', 'x')).not.toThrow()
})
