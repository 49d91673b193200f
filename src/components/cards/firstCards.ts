import type { Params } from '@contract'
import { $http } from '@/common/api/api'
import { frontOption, token } from '@/common/storage'
import { hashAddress } from '@/phone/history'
import { privacy } from '@/phone/privacy'
import { useLocationStore } from '@/store/modules/location'
import { useRootStore } from '@/store/store'

type Asked = Params<'GET', '/circle/circle-card-mode'>

/** What home asks for as long as nobody has chosen anything. */
export const plain = { suggest: '2', keyword: '', label_id: '', type: '', page: 1, num: '10', search: '', end: '', release_label: '', create_circle: '', city: '' } satisfies Asked

const ask = (asked: Asked) => $http.get('/circle/circle-card-mode', asked)
const nameOf = (asked: Asked) => JSON.stringify([token.get(), asked])

type Answer = ReturnType<typeof ask>

let early: { name: string, answer: Answer | Awaited<Answer> } | undefined

/** Not elsewhere, nor with a link's word. */
export const startsAtHome = () => ['', '/pages/index/index'].includes(hashAddress())

/** Home's first cards are on their way while the app is still being put together. */
export function askEarly() {
  if (!privacy.agreed() || !startsAtHome())
    return
  const root = useRootStore()
  root.SET_DEVICE_SYSTEM()
  root.SET_SYSTEM_VERSION()
  const { location = useLocationStore().localState } = frontOption.get() || {}
  const asked = { ...plain, city: location.city ?? '' }
  const answer = ask(asked)
  const mine: typeof early = early = { name: nameOf(asked), answer }
  // Home tells of a failure, once it stands.
  answer.then(come => mine.answer = come, () => {})
}

/** The early answer counts once, and for the same question of the same account only. */
export function getCards(asked: Asked) {
  const answer = early?.name === nameOf(asked) ? early.answer : ask(asked)
  early = undefined
  return answer
}

/** Cards that are here within a frame come with home itself: it is drawn once, not first without them. */
export async function awaitCards() {
  const answered = early?.answer instanceof Promise && early.answer.catch(() => {})
  await Promise.race([answered, new Promise(resolve => setTimeout(resolve, 16))])
}
