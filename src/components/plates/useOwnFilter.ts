import type { BodyInfo, FilterParams } from '@/store/modules/index'
import { contentKinds } from '@contract'
import { computed, ref, shallowRef } from 'vue'
import { deepCopy, listOf } from '@/common/tool/data'
import { events } from '@/phone/events'
import { onShow, onUnload } from '@/phone/page'
import { pages } from '@/phone/pages'
import { selectLocation } from '@/services/pickers'
import { useIndexStore } from '@/store/modules/index'

/** The filter of a list that stands beside home's, lent to the filter page as long as that is open. `reload` hears of every change. */
export function useOwnFilter(first: Partial<FilterParams>, reload: () => unknown) {
  const index = useIndexStore()
  const params = ref<FilterParams>({ ...deepCopy(index.filterParams), ...first })
  const offered = shallowRef<BodyInfo>({})

  function taken(action: string) {
    if (action === 'refresh' && index.lentFilter)
      change(index.lentFilter.params)
  }

  function change(values: Partial<FilterParams>) {
    params.value = { ...params.value, ...values }
    void reload()
  }

  function takeBack() {
    events.off('indexChange', taken)
    index.lentFilter = undefined
  }
  onShow(takeBack)
  onUnload(takeBack)

  /** What narrows the list, each to be dropped. */
  const chips = computed(() => {
    const { city, keyword, quick_filtering, label_id, cost, start_time, end_time } = params.value
    const isTab = !quick_filtering || !offered.value.quick_filtering || offered.value.quick_filtering.some(({ id }) => id === quick_filtering)
    return [
      { key: 'city' as const, text: city === '不限' ? '' : city },
      { key: 'keyword' as const, text: keyword },
      // The filter page knows more kinds than the list has tabs.
      { key: 'quick_filtering' as const, text: isTab ? '' : '圈子类型' },
      { key: 'label_id' as const, text: contentKinds[label_id]?.title },
      { key: 'cost' as const, text: listOf(offered.value.cost).find(({ id }) => id && id === cost)?.type },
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
      index.lentFilter = { params: params.value, choices }
      offered.value = choices
      events.off('indexChange', taken)
      events.once('indexChange', taken)
      void pages.open('/pages/subPack/index/indexFilter')
    },
    handleSelectCity: () => selectLocation({ isNeedAuthority: false, success: ({ name: city }) => change({ province: '', city }) }),
  }
}
