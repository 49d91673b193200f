import type { AppraisalLabel, Form, OrderAppraisal } from '../../../contract'
import type { Member } from '../people/people'
import { isDeepStrictEqual } from 'node:util'
import { refuse } from '../../handler'
import { asList } from '../deals/offered'
import { reviewReservation } from '../reservations/reviewing'
import { table } from '../table'

const labels = (...names: string[]) => names.map((name, index) => ({ id: String(index + 1), name }))

/** What people can say with a tap: of a coach ('0') and of a venue ('1'). */
export const reviewLabels: Partial<Record<string, AppraisalLabel[]>> = {
  0: labels('专业', '耐心', '准时', '讲得清楚', '气氛轻松', '进步明显'),
  1: labels('场地干净', '灯光舒服', '器材新', '停车方便', '服务热情', '位置好找'),
}

export type Said = Omit<OrderAppraisal, 'order_id'>

/**
 * Knows one kind of order. To whoever can say how an order was it gives what becomes of their words, to everybody else
 * nothing. Who thinks again says something else of the same order.
 */
export type Reviewable = (order_id: string, by: Member) => ((said: Said) => void) | undefined

/** A new kind of order adds its line. */
const kinds: Reviewable[] = [reviewReservation]

const MOST_LABELS = 5
const MOST_FILES = 10

const last = table<{ order_id: string, user_id: string, said: Said }>(() => [])

export function review(by: Member, { order_id, star, content, ...lists }: Form<OrderAppraisal>) {
  const keep = kinds.map(kind => kind(order_id, by)).find(Boolean) ?? refuse(2001, '只能评价自己的订单')
  const said = { star: Number(star), content, label: asList(lists.label), pic: asList(lists.pic), video: asList(lists.video) }
  if (!(said.star >= 1 && said.star <= 5 && Number.isInteger(said.star * 2)))
    refuse(2001, '评分不能小于1分')
  if (!content?.trim())
    refuse(2001, '请输入评价内容')
  if (said.label.length > MOST_LABELS || said.pic.length + said.video.length > MOST_FILES)
    refuse(2001, '标签、图片或视频过多')

  const { user_id } = by
  const before = last.find(row => row.order_id === order_id && row.user_id === user_id)
  // They have not heard that it arrived.
  if (isDeepStrictEqual(before?.said, said))
    return
  keep(said)
  before ? before.said = said : last.push({ order_id, user_id, said })
}
