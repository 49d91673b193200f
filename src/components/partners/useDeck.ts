import type { MatchingCard } from '@contract'
import type { DeckKind, ShownCard } from './decks'
import { onScopeDispose, ref, shallowRef } from 'vue'
import { $http } from '@/common/api/api'
import { failToast, isUnanswered } from '@/common/feedback'
import { listOf } from '@/common/tool/data'
import { useLoaded } from '@/common/useLoaded'
import { onShow } from '@/phone/page'
import { offerRemedy } from '@/services/remedy'
import { useLocationStore } from '@/store/modules/location'
import { deckOf } from './decks'

/** The next card is asked for when the last movement has come to rest. */
const REST = 200
/** Without a line it is asked for once more after a while: nobody can swipe on to what has not come. */
const AGAIN = 3000

/** Cards that never end: with each step ahead one more joins them. */
export function useDeck(kind: DeckKind, room_id?: string) {
  const { shown } = deckOf(kind)
  const cards = shallowRef<ShownCard[]>([])
  const current = ref(0)
  let furthest = 0
  let open = true
  onScopeDispose(() => open = false)

  function where() {
    const { latitude, longitude } = useLocationStore().localState
    return { lat: String(latitude), lng: String(longitude), ...room_id !== undefined && { room_id } }
  }

  function tell(reason: unknown) {
    if (open && !offerRemedy(reason))
      failToast(reason, '数据获取失败，请稍后再试！')
  }

  const first = useLoaded(async () => {
    try {
      const { data } = await $http.get('/zv/lug-matching-init', where())
      cards.value = listOf(data.list).map(shown)
      current.value = furthest = 0
      return { data }
    }
    catch (reason) {
      tell(reason)
      throw reason
    }
  })

  async function more(isAgain = false) {
    try {
      const { details } = (await $http.get('/zv/lug-matching', where())).data as { details?: MatchingCard }
      if (details)
        cards.value = [...cards.value, shown(details)]
    }
    catch (reason) {
      const isLost = isUnanswered(reason)
      if (isLost)
        setTimeout(() => open && void more(true), AGAIN)
      if (!isLost || !isAgain)
        tell(reason)
    }
  }

  function settle(index: number) {
    current.value = index
    if (index < furthest)
      return
    furthest = index
    setTimeout(() => open && void more(), REST)
  }

  onShow(() => {
    if (cards.value.length && current.value === cards.value.length - 1)
      void more()
  })

  return { cards, current, first, settle }
}
