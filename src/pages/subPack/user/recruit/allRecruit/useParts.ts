import type { OrderBlock, OrderPart, OrderRow, PartCode } from '@contract'
import type { Orders } from './useOrders'
import { $http } from '@/common/api/api'
import { unheard } from '@/common/feedback'
import { useAction } from '@/common/useAction'
import { dialog } from '@/phone/ui'
import { change } from './orders'

function partIn(order: OrderRow | undefined, block: OrderBlock, part: OrderPart) {
  return order?.stage?.find(({ id }) => id === block.id)?.stage_list.find(({ id }) => id === part.id)
}

/** The parts of appointment orders: each goes on until it is done, and is paid out once. */
export function useParts({ list, rowOf, look, hear }: Orders) {
  const changing = useAction(async (order: OrderRow, block: OrderBlock, part: OrderPart, news: Partial<OrderPart>) => {
    const isDone = (now?: OrderRow) => {
      const changed = partIn(now, block, part)
      return news.payment_status ? changed?.payment_status === '1' : changed?.code === news.code
    }
    // It may have been done already, by a request whose answer was lost: nobody is paid or told twice.
    if (isDone(await look(order)))
      return
    const about = { id: order.id, sid: part.id, user_id: block.user_info.user_id }
    const request = news.payment_status ? $http.post('/about-order/confirm-payment', about) : $http.post('/about-order/production-status', { ...about, code: news.code! })
    await hear(order, change(order, request, isDone))
    Object.assign(partIn(rowOf(order), block, part) ?? {}, news)
    // The last part ends the work.
    void list.renew()
  }, { unheard })

  return {
    async move(order: OrderRow, block: OrderBlock, part: OrderPart, code: PartCode) {
      const warning = code === '2' ? '\n（状态修改为“已完成”后，将无法再次修改，请谨慎操作！）' : ''
      if (await dialog({ title: '提示', content: `确定修改活动阶段？${warning}` }))
        void changing.run(order, block, part, { code })
    },
    async payOut(order: OrderRow, block: OrderBlock, part: OrderPart) {
      if (await dialog({ title: '提示', content: '是否确认该阶段已完成，且发起付款？此作不可逆，请谨慎操作！' }))
        void changing.run(order, block, part, { payment_status: '1', code: '2' })
    },
  }
}
