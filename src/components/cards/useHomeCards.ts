import type { Card } from './useCards'
import { usePagedList } from '@/common/usePagedList'
import { useIndexStore } from '@/store/modules/index'
import { useLocationStore } from '@/store/modules/location'
import { getCards, plain } from './firstCards'
import { cardKey, useCards } from './useCards'

/** The cards of home's chosen tab, by the filter as it stands now. `own`: what the user has just published or created comes first, once. */
export function useHomeCards(own: { release_label: string, create_circle: string }) {
  const index = useIndexStore()
  const location = useLocationStore()
  const cards = useCards()
  const { keyword, label_id, type } = index.filterParams
  /** Where the last page has ended. */
  let end = ''
  let latest = 0

  return usePagedList<Card>((page) => {
    const turn = ++latest
    const answer = getCards({
      ...plain,
      suggest: index.filterParams.suggest,
      keyword,
      label_id,
      type,
      page,
      end: page === 1 ? '' : end,
      ...own,
      city: location.localState.city ?? '',
    })
    const take = ({ data }: Awaited<typeof answer>) => {
      // A late answer must not move the place at which the list goes on.
      if (turn === latest) {
        end = data.end
        own = { release_label: '', create_circle: '' }
      }
      return { list: cards(data.list), more: true }
    }
    return answer instanceof Promise ? answer.then(take) : take(answer)
  }, { key: cardKey, failure: '数据获取失败，请稍后再试！' })
}
