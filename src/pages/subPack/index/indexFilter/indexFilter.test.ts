/*
 * Mounts the filter page with stubbed requests and navigation, clicks through it and compares the
 * store before and after. With a lent filter the choice lands in `lentFilter`, `indexChange` fires
 * and the page goes back; without one the search page opens with home's values in its address.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { createApp, nextTick } from 'vue'
import { $http } from '@/common/api/api'
import { events } from '@/phone/events'
import { pages } from '@/phone/pages'
import { useIndexStore } from '@/store/modules/index'
import IndexFilter from '../indexFilter.vue'

/** A list that keeps a filter of its own waits for what is chosen here; home's stays as it is, unless home has opened the page. */
it.each([true, false])('is lent the filter of a list: %s', async (isLent) => {
  const pinia = createPinia()
  setActivePinia(pinia)
  vi.spyOn($http, 'get').mockResolvedValue({ data: { list: [], label: [] } } as never)
  const open = vi.spyOn(pages, 'open').mockClear().mockResolvedValue(true)
  const back = vi.spyOn(pages, 'back').mockClear().mockResolvedValue(true)
  const index = useIndexStore()
  index.SET_FILTER_PARAMS({ ...index.filterParams, keyword: 'a&b', suggest: '0' })
  // Kept as text, so that a change made inside the same object would still show.
  const homes = JSON.stringify(index.filterParams)
  if (isLent)
    index.lentFilter = { params: { ...index.filterParams, navType: '2', keyword: '跑' }, choices: { sex_list: [{ id: '女', type: '女' }] } }
  const changed = vi.fn()
  events.once('indexChange', changed)

  const place = document.createElement('div')
  const app = createApp(IndexFilter).use(pinia)
  app.mount(place)
  const button = (text: string) => [...place.querySelectorAll('button')].find(({ textContent }) => textContent!.trim() === text)
  // Resetting empties the lent keyword 跑 but leaves `navType` at 2, as expected below.
  if (isLent)
    button('重置')!.click()
  // The button may be missing where no choices were lent; in the lent run, `sex` proves the click.
  button('女')?.click()
  await nextTick()
  button('确定')!.click()
  expect(JSON.stringify(index.filterParams)).toBe(homes)
  expect(index.lentFilter?.params).toEqual(isLent ? expect.objectContaining({ sex: '女', keyword: '', navType: '2' }) : undefined)
  expect([changed, back].map(({ mock }) => mock.calls.length)).toEqual(isLent ? [1, 1] : [0, 0])
  // The `&` of the keyword has to arrive as `%26`, or it would begin another parameter.
  expect(open.mock.calls).toEqual(isLent ? [] : [['/pages/index/indexSearch?type=&city=&keyword=a%26b&label_id=']])
  // Where nothing fired, `once` still has its listener waiting, which would reach into later
  // tests.
  events.off('indexChange')
  app.unmount()
})
