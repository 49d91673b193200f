/*
 * Mounts HomeFilter on a real index store and follows its chips both ways, from the store's
 * filters to the buttons and from a tap back to the store.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import { createApp, nextTick } from 'vue'
import { useIndexStore } from '@/store/modules/index'
import HomeFilter from './HomeFilter.vue'

it('names whatever narrows the cards, and lifts what is tapped', async () => {
  const pinia = createPinia()
  setActivePinia(pinia)
  const index = useIndexStore()
  index.SET_BODY_INFO({ type_list: [{ id: '4', type: '羽毛球' }] })
  // Type '4' gets its name from type_list above; suggest shows no chip, yet must survive the tap.
  index.SET_FILTER_PARAMS({ ...index.filterParams, keyword: '夜场', label_id: '1', type: '4', suggest: '2' })
  const place = document.createElement('div')
  createApp(HomeFilter).use(pinia).mount(place)
  const chips = () => [...place.querySelectorAll('button')]

  expect(chips().map(chip => chip.textContent)).toEqual(['夜场', '活动', '羽毛球'])
  chips()[1]!.click()
  await nextTick()
  expect(chips().map(chip => chip.textContent)).toEqual(['夜场', '羽毛球'])
  expect(index.filterParams).toMatchObject({ keyword: '夜场', label_id: '', type: '4', suggest: '2' })
})
