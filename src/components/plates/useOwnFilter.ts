import type { BodyInfo, FilterParams } from '@/store/modules/index'
import { contentKinds } from '@contract'
import { computed, ref, shallowRef } from 'vue'
import { deepCopy } from '@/common/tool/data'
import { events } from '@/phone/events'
import { onShow, onUnload } from '@/phone/page'
import { pages } from '@/phone/pages'
import { selectLocation } from '@/services/pickers'
import { useIndexStore } from '@/store/modules/index'

/**
 * The filter of a list that stands beside home's. The filter page works on the one that home keeps: that one is lent for
 * the time, and home finds its tab and its words as before. `reload` hears of every change.
 */
export function useOwnFilter(first: Partial<FilterParams>, reload: () => unknown) {
  const index = useIndexStore()
  const params = ref<FilterParams>({ ...deepCopy(index.filterParams), ...first })
  const offered = shallowRef<BodyInfo>({})
  let homes: FilterParams | undefined

  function taken(action: string) {
    if (action === 'refresh')
      change(deepCopy(index.filterParams))
  }

  function change(values: Partial<FilterParams>) {
    params.value = { ...params.value, ...values }
    void reload()
  }

  function giveBack() {
    events.off('indexChange', taken)
    if (homes)
      index.SET_FILTER_PARAMS(homes)
    homes = undefined
  }
  onShow(giveBack)
  onUnload(giveBack)

  /** What narrows the list, each to be dropped. */
  const chips = computed(() => {
    const { city, keyword, label_id, cost, start_time, end_time } = params.value
    return [
      { key: 'city' as const, text: city === '不限' ? '' : city },
      { key: 'keyword' as const, text: keyword },
      { key: 'label_id' as const, text: contentKinds[label_id]?.title },
      { key: 'cost' as const, text: offered.value.cost?.find(({ id }) => id && id === cost)?.type },
      { key: 'end_time' as const, text: start_time && end_time && `${start_time.slice(5)}至${end_time.slice(5)}` },
    ].filter(({ text }) => text)
  })

  return {
    params,
    chips,
    change,
    drop: (key: keyof FilterParams) => change(key === 'end_time' ? { start_time: '', end_time: '' } : { [key]: '' }),
    /** The filter page; `choices` are what the list can be narrowed by. */
    getSearch(choices: BodyInfo = {}) {
      homes ??= index.filterParams
      index.SET_FILTER_PARAMS(deepCopy(params.value))
      index.SET_BODY_INFO(choices)
      offered.value = choices
      events.off('indexChange', taken)
      events.once('indexChange', taken)
      void pages.open('/pages/subPack/index/indexFilter')
    },
    handleSelectCity: () => selectLocation({ isNeedAuthority: false, success: ({ name: city }) => change({ province: '', city }) }),
  }
}
