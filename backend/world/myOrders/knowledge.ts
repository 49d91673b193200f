import type { Order } from './order'
import { contentKind } from '../../../contract'
import { toYuan } from '../../../contract/money'
import { contents, keyOf } from '../content/contents'
import { bought } from '../content/gates'
import { priceOf } from '../content/price'
import { contentsBy } from '../content/publishing'
import { itemOf } from './order'

const buyersOf = (item: string) => bought.filter(entry => entry.item === item)

/** What somebody has written or unlocked. It is theirs at once: there is nothing to wait for. */
export function knowledgeOrders(reader: string): Order[] {
  const written = contentsBy(reader).filter(({ label_id }) => label_id === contentKind.knowledge).map(content => ({
    at: content.at,
    row: { ...itemOf(content, content.at), code: '0', money: toYuan(priceOf(content)), ...!buyersOf(keyOf(content)).length && { stage: [] } },
    steps: {},
  }))
  const unlocked = contents.filter(({ label_id }) => label_id === contentKind.knowledge).flatMap(content => buyersOf(keyOf(content)).filter(({ user_id }) => user_id === reader).map(({ at }) => ({
    at,
    row: { ...itemOf(content, at), code: '8', money: toYuan(priceOf(content)) },
    steps: {},
  })))
  return [...written, ...unlocked]
}
