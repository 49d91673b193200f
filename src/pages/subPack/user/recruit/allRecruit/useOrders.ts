import type { OrderRow } from '@contract'
import { onComeBack } from '@/common/onComeBack'
import { usePagedList } from '@/common/usePagedList'
import { toast } from '@/phone/ui'
import { findOrder, orderKey, ordersPage } from './orders'

/** The list of orders. After every wait a row is found by its own number: the list may have come anew. */
export function useOrders(filter: { code: string, search: string }) {
  const list = usePagedList<OrderRow>(page => ordersPage(page, filter), { key: orderKey, failure: '操作失败，请稍后再试！' })
  void list.next()
  // What was done on the page above may have moved some of them.
  onComeBack(() => void list.renew())

  const rowOf = (order: OrderRow) => list.rows.find(row => orderKey(row) === orderKey(order))

  /** Shows how an order stands now, in its place. */
  async function look(order: OrderRow) {
    const now = await findOrder(order)
    list.rows = list.rows.flatMap(row => orderKey(row) === orderKey(order) ? now ?? [] : row)
    // What is on its way may be older.
    if (list.state === 'loading')
      void list.renew()
    return now
  }

  /** Tells that a change has gone well. If not, the other side may have been quicker. */
  async function hear(order: OrderRow, change: Promise<{ msg: string } | undefined>) {
    try {
      const reply = await change
      toast(reply?.msg || '操作成功！')
    }
    catch (reason) {
      look(order).catch(() => {})
      throw reason
    }
  }

  return { list, rowOf, look, hear }
}

export type Orders = ReturnType<typeof useOrders>
