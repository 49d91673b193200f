import type { Form, OrderRow, OrderStep, RefundRequest } from '../../../contract'
import type { Content } from '../content/content'
import { stillOf } from '../../pictures/address'
import { typeName } from '../activities/types'
import { clockTime, daysAgo, listTime, talkTime, timeText } from '../clock'
import { textOf, titleOf } from '../content/contents'
import { endOf, startOf, timeOf } from '../content/time'
import { personOf } from '../people/people'

/** What a request says besides the step. Anybody can leave something out. */
export type Sent = Partial<Form<{
  /** Of the order; where one row holds several, of the one that is meant. */
  id: string
  /** An evaluation, or the reason of a cancellation. */
  content: string
  score: number
  responsible_party: string
  express_number: string
  after_sales: RefundRequest
}>>

/** An order as one of its two sides has it. */
export interface Order {
  /** When it was placed, joined or paid last: lists begin with the latest. */
  at: number
  row: OrderRow
  /** What happens when this side takes a step. It only ever comes to those that `orderStageOf` offers for the row. */
  steps: { [S in OrderStep]?: (sent: Sent) => void }
}

/** Behind the start: the day is told once. */
const endText = (start: number, end: number) => new Date(start).toDateString() === new Date(end).toDateString() ? clockTime(end) : timeText(end)

/** What a row shows of the item behind it, published at `at` or ordered then. */
export function itemOf(content: Content, at: number): Omit<OrderRow, 'code'> {
  const { id, label_id, user_id, room_id, files, type, address, lat, lng, frequency, broker } = content
  const answers = broker ? personOf(broker) : undefined
  return {
    id,
    label_code: label_id,
    user_id,
    room_id,
    // The hour matters only at first.
    creation_time: at < daysAgo(1, '0:00') ? listTime(at) : talkTime(at),
    cover: stillOf(files[0]?.url),
    title: titleOf(content),
    content: textOf(content),
    type: typeName(type),
    start_time: timeOf(content),
    end_time: frequency === '0' ? endText(startOf(content), endOf(content)) : '',
    address,
    lat,
    lng,
    picture: personOf(user_id)?.picture,
    broker_info: answers && { user_id: answers.user_id, picture: answers.picture },
  }
}

/** Which of its steps each `code` of an operation means: an order never offers two of them at once. */
export const stepsByCode: Record<string, OrderStep[]> = {
  '2': ['acceptService'],
  '3': ['startService'],
  '6': ['start', 'ship'],
  '7': ['complete', 'receive', 'completeService'],
  '8': ['evaluate'],
  '9': ['cancel', 'cancelService', 'refuseService'],
  '9_1': ['withdraw'],
  '11': ['refund'],
}
