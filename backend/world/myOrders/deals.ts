import type { ContentKind } from '../../../contract'
import type { Content } from '../content/content'
import type { Order } from './order'
import { contentsBy } from '../content/publishing'
import { itemOf } from './order'

/** Something that one person offers and another has taken and paid for. */
interface Deal { content: Content, user_id: string }

/** Deals of a kind, to both of their sides. What nobody has taken yet, its publisher can still change. */
export function dealsOf<D extends Deal>(reader: string, kind: ContentKind, deals: D[], orderOf: (deal: D, reader: string) => Order): Order[] {
  const untaken = contentsBy(reader).filter(content => content.label_id === kind && !deals.some(deal => deal.content === content))
  return [
    ...untaken.map(content => ({ at: content.at, row: { ...itemOf(content, content.at), code: '0', money: content.money, stage: [] }, steps: {} })),
    ...deals.filter(({ user_id, content }) => [user_id, content.user_id].includes(reader)).map(deal => orderOf(deal, reader)),
  ]
}
