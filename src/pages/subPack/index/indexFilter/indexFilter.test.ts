import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { createApp, nextTick } from 'vue'
import { $http } from '@/common/api/api'
import { events } from '@/phone/events'
import { pages } from '@/phone/pages'
import { useIndexStore } from '@/store/modules/index'
import IndexFilter from '../indexFilter.vue'

/** The list of partners waits for what is chosen here, and shows it; the circle list waits, too, but knows only the search. */
it.each([['2', true, '女'], ['2', false, ''], ['', true, '']])('filter of "%s", somebody waits: %s', async (navType, waits, told) => {
  const pinia = createPinia()
  setActivePinia(pinia)
  vi.spyOn($http, 'get').mockResolvedValue({ data: { list: [], label: [] } } as never)
  const open = vi.spyOn(pages, 'open').mockClear().mockResolvedValue(true)
  const back = vi.spyOn(pages, 'back').mockClear().mockResolvedValue(true)
  const index = useIndexStore()
  index.SET_FILTER_PARAMS({ ...index.filterParams, navType, keyword: 'a&b' })
  index.SET_BODY_INFO({ sex_list: [{ id: '女', type: '女' }] })
  const changed = vi.fn()
  if (waits)
    events.once('indexChange', changed)

  const place = document.createElement('div')
  const app = createApp(IndexFilter).use(pinia)
  app.mount(place)
  const button = (text: string) => [...place.querySelectorAll('button')].find(({ textContent }) => textContent!.trim() === text)
  button('女')?.click()
  await nextTick()
  button('确定')!.click()
  expect(index.filterParams.sex).toBe(told)
  expect(changed).toHaveBeenCalledTimes(told ? 1 : 0)
  expect(back).toHaveBeenCalledTimes(told ? 1 : 0)
  expect(open.mock.calls).toEqual(told ? [] : [['/pages/index/indexSearch?type=&city=&keyword=a%26b&label_id=']])
  events.off('indexChange')
  app.unmount()
})
