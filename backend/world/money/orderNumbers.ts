import type { ChatFrame } from '../../../contract'
import { toYuan } from '../../../contract/money'
import { later } from '../../later'
import { push } from '../../sockets'
import { onReset } from '../table'

type Created = Extract<ChatFrame, { order_id: string }>['type']

const coming = new Set<NodeJS.Timeout>()
onReset(() => coming.forEach(clearTimeout))

/** An order has to be written first: its number follows a moment later. */
export function tellNumber(user_id: string, type: Created, { id, cents }: { id: string, cents: number }) {
  const timer = later(() => {
    coming.delete(timer)
    push(user_id, { type, order_id: id, money: toYuan(cents), code: '' })
  }, 300)
  coming.add(timer)
}
