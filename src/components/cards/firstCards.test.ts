/*
 * Checks that the early request for home's cards is used once, and only for the same question from
 * the same account. The number of calls to a spied `$http.get` shows whether an answer was reused.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { $http } from '@/common/api/api'
import { frontOption, token } from '@/common/storage'
import { privacy } from '@/phone/privacy'
import { askEarly, getCards, plain } from './firstCards'

const get = vi.spyOn($http, 'get').mockImplementation((() => Promise.resolve({})) as never)

beforeEach(() => {
  setActivePinia(createPinia())
  get.mockClear()
  privacy.agree()
  token.set('one')
  // `askEarly` takes its city from here; the tests must name the same one to match.
  frontOption.set({ location: { latitude: '30.25', longitude: '120.17', city: '杭州市' } })
})

it('home takes up the cards that were asked for at the start, once', () => {
  askEarly()
  void getCards({ ...plain, city: '杭州市' })
  expect(get).toHaveBeenCalledTimes(1)
  void getCards({ ...plain, city: '杭州市' })
  expect(get).toHaveBeenCalledTimes(2)
})

it.each([
  ['another tab', () => ({ ...plain, city: '杭州市', suggest: '0' })],
  ['another account', () => {
    // The token is part of the name the early answer is kept under, so the same question misses
    // it.
    token.set('two')
    return { ...plain, city: '杭州市' }
  }],
])('%s gets an answer of its own', (_, change) => {
  askEarly()
  void getCards(change())
  expect(get).toHaveBeenCalledTimes(2)
})
