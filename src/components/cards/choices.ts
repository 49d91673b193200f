import type { Choice } from '@contract'
import { listOf } from '@/common/tool/data'
import { useRootStore } from '@/store/store'

/** With a choice that stands for all, unless there is nothing to choose. */
export const withAll = (list?: Choice[]): Choice[] => listOf(list).length ? [{ id: '', type: '全部' }, ...listOf(list)] : []

/** What the app recommends goes by another name for those who want no personal recommendations. */
export function namedChoices(list?: Choice[]): Choice[] {
  const type = useRootStore().frontOption.suggest_switch === '2' ? '热门' : '推荐'
  return listOf(list).map(choice => choice.id === 'suggest_2' ? { ...choice, type } : choice)
}
