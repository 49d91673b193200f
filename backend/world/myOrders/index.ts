import type { OrderStep } from '../../../contract'
import type { Order, Sent } from './order'
import { blockStepsOf, eventKinds, orderStageOf } from '../../../contract'
import { refuse } from '../../handler'
import { activityOrders } from './activities'
import { goodsOrders } from './goods'
import { jobOrders } from './jobs'
import { knowledgeOrders } from './knowledge'
import { serviceOrders } from './services'

/**
 * Everything that somebody has published, bought, booked or signed up for. Nothing is kept here: a kind is one file with
 * one function, which gives a reader's orders of that kind, each with its row as this reader sees it and with what
 * happens when they take a step (`Order`). Whether the step is theirs to take, `orderStageOf` in the contract decides
 * before. Money moves with `handOn` and `giveBack` of the ledger, the other side hears of it with `tell`.
 * A new kind adds its function to this list.
 */
const kinds: ((reader: string) => Order[])[] = [activityOrders, knowledgeOrders, jobOrders, goodsOrders, serviceOrders]

const stageOf = ({ row }: Order, reader: string) => orderStageOf(row, reader)

/** What is done can still wait for its evaluation; what nobody has taken yet has not ended. */
const hasEnded = (order: Order, reader: string) => order.row.code === '7' || (order.row.code !== '0' && !!stageOf(order, reader).isOver)

const filters: Record<string, (order: Order, reader: string) => boolean> = {
  2: (order, reader) => !hasEnded(order, reader),
  3: hasEnded,
  4: ({ row }) => row.code === '11',
  5: ({ row }) => row.code === '7',
}

/** Somebody's orders, the latest first: all of them, or what a filter and the words of a search leave. */
export function ordersOf(reader: string, { code = '', search = '' } = {}) {
  const isMeant = Object.hasOwn(filters, code) ? filters[code]! : () => true
  return kinds.flatMap(kind => kind(reader))
    .filter(order => isMeant(order, reader) && order.row.title.includes(search.trim()))
    .sort((one, other) => other.at - one.at)
}

/** How a request names an order: activities send no kind, and their organiser has no `id`. */
interface Named { id?: string, active_id?: string, label_code?: string }

function isNamed({ row }: Order, { id, active_id, label_code }: Named) {
  const isOfKind = label_code ? label_code === row.label_code : eventKinds.includes(row.label_code)
  const { application_id, commodity_buy_id, buy_id, stage = [] } = row
  return isOfKind && (id ? [application_id, commodity_buy_id, buy_id, ...stage.map(block => block.id)].includes(id) : !application_id && row.id === active_id)
}

/** Takes whichever of these steps the reader's order offers now. */
export function takeStep(reader: string, named: Named, meant: OrderStep[], sent: Sent = {}) {
  const order = ordersOf(reader).find(order => isNamed(order, named)) ?? refuse(2001, '订单不存在')
  const offered = [...stageOf(order, reader).steps, ...(order.row.stage ?? []).flatMap(blockStepsOf)]
  const step = offered.find(step => meant.includes(step))
  const take = step && order.steps[step]
  if (!take)
    refuse(2001, '订单状态已变化，请刷新后重试')
  take(sent)
}
