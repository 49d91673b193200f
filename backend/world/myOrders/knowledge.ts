/*
 * Lists a reader's knowledge, both published and unlocked, as finished rows without steps.
 */
import type { Order } from './order'
import { contentKind } from '../../../contract'
import { toYuan } from '../../../contract/money'
import { bought } from '../content/gates'
import { priceOf } from '../content/price'
import { contentsBy } from '../content/publishing'
import { itemOf } from './order'

/** What somebody has written or unlocked. It is theirs at once: there is nothing to wait for. */
export function knowledgeOrders(reader: string): Order[] {
  // The author sees the price as it is now. An empty `stage` is added only while nobody has bought
  // the item.
  const written = contentsBy(reader).filter(({ label_id }) => label_id === contentKind.knowledge).map(content => ({
    at: content.at,
    row: { ...itemOf(content, content.at), code: '0', money: toYuan(priceOf(content)), ...!bought.some(deal => deal.content === content) && { stage: [] } },
    steps: {},
  }))
  // A buyer sees what they paid then, even if the price has changed since.
  const unlocked = bought.filter(({ user_id, content }) => user_id === reader && content.label_id === contentKind.knowledge).map(({ content, cents, at }) => ({
    at,
    row: { ...itemOf(content, at), code: '8', money: toYuan(cents) },
    steps: {},
  }))
  // The two lists are simply joined, as `ordersOf` sorts by `at` later.
  return [...written, ...unlocked]
}
