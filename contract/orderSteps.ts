import type { OrderRow } from './orders'
import { contentKind } from './content'

/**
 * What people can do with an order. Each name is one step of one side: the app shows it as a button, the back end takes
 * no other.
 */
export type OrderStep
  // Activities, group buys and lessons
  = | 'removeActivity' | 'editActivity' | 'applicants' | 'start' | 'complete' | 'cancel' | 'withdraw' | 'claim'
  // Goods
    | 'ship' | 'receive' | 'refund' | 'refundDetails' | 'refuseRefund' | 'agreeToRefund'
  // Home service
    | 'refuseService' | 'acceptService' | 'startService' | 'completeService' | 'cancelService'
  // Whatever a circle shares
    | 'remove' | 'edit' | 'signUps'
  // All of them
    | 'pay' | 'evaluate'

/** What one side reads and can do, the most important step last. */
export interface OrderStage {
  words: string
  steps: OrderStep[]
  /** Nothing is left to wait for. */
  isOver?: true
}
const next = (words: string, ...steps: OrderStep[]): OrderStage => ({ words, steps })
const over = (words: string, ...steps: OrderStep[]): OrderStage => ({ words, steps, isOver: true })

type Stages = Partial<Record<string, [publisher: OrderStage, other: OrderStage]>>

const organising = ['removeActivity', 'editActivity'] as const
const choosing = next('', ...organising, 'applicants', 'start')

const activity: Stages = {
  0: [next('', ...organising, 'start'), next('', 'cancel', 'pay')],
  1: [choosing, next('您已报名，请耐心等待活动发起者确认', 'cancel')],
  2: [choosing, over('对方未确认，本次报名失败', 'cancel')],
  3: [choosing, over('对方已拒绝，本次报名失败')],
  4: [choosing, next('对方已同意，请准时到达活动约定地点参与活动', 'cancel')],
  5: [next('', ...organising, 'start'), next('', 'cancel')],
  6: [next('', ...organising, 'complete'), next('', 'complete')],
  7: [over('已完成', ...organising), next('', 'evaluate')],
  8: [over('已完成', ...organising), over('已完成', 'claim')],
  9: [next('', ...organising), next('', 'withdraw')],
  10: [over('已取消', ...organising), over('已取消')],
  11: [next('售后中', ...organising), next('售后中')],
}

const goods: Stages = {
  0: [next('', 'remove', 'edit'), next('')],
  1: [next('对方已付款，请尽快发货', 'ship'), next('已支付，请耐心等待对方发货', 'refund')],
  6: [next('已发货，等待对方签收'), next('对方已发货', 'refund', 'receive')],
  7: [over('对方已收货'), next('商品好不好，评价一下', 'refund', 'evaluate')],
  8: [over('对方已收货'), over('', 'refund')],
  10: [over('订单已取消'), over('订单已取消')],
}

/** A request for a refund, by what the seller has answered to it. */
const refund: Stages = {
  0: [next('', 'refundDetails', 'refuseRefund', 'agreeToRefund'), next('退款处理中,请等待卖家处理,若长时间未处理请联系客服', 'refundDetails')],
  1: [over('', 'refundDetails'), over('退款成功:预计3个工作日内退回您原账户', 'refundDetails')],
  2: [over('拒绝退款', 'refundDetails'), over('拒绝退款', 'refundDetails')],
}

const service: Stages = {
  1: [next('', 'refuseService', 'acceptService'), next('', 'cancelService')],
  2: [next('已同意接单', 'startService'), next('已同意接单', 'completeService')],
  3: [next('服务完成后，请对方点击确认服务完成即可获得相应报酬'), next('', 'completeService')],
  7: [over('已完成'), next('已完成', 'evaluate')],
  8: [over('已完成'), over('已完成')],
  9: [over('订单已拒绝'), over('订单已拒绝')],
  10: [over('订单已取消'), over('订单已取消')],
}

const nothing = next('')

type Standing = Pick<OrderRow, 'label_code' | 'code' | 'user_id' | 'after_sales' | 'stage' | 'payment_method' | 'enroll_people'>

export const isPublisher = ({ user_id }: Pick<OrderRow, 'user_id'>, reader: string | undefined) => String(user_id) === String(reader)

function stagesOf({ label_code: kind, code, after_sales = '0' }: Standing) {
  if (kind === contentKind.goods)
    return code === '11' ? refund[after_sales] : goods[code]
  if (kind === contentKind.massage)
    return service[code]
  return kind === contentKind.knowledge || kind === contentKind.order ? undefined : activity[code]
}

/** What somebody reads and can do: the app shows it, the back end allows nothing else. */
export function orderStageOf(order: Standing, reader: string | undefined): OrderStage {
  const isMine = isPublisher(order, reader)
  const stage = stagesOf(order)?.[isMine ? 0 : 1] ?? nothing
  const { label_code: kind, stage: blocks, payment_method, enroll_people } = order
  const steps = [...stage.steps]
  // Nobody has taken it yet.
  if (isMine && kind !== contentKind.goods && blocks?.length === 0)
    steps.unshift('remove', 'edit')
  if (kind === contentKind.order && enroll_people)
    steps.push('signUps')
  if (!isMine && payment_method === '2' && blocks?.[0]?.main_pay === '0')
    steps.push('pay')
  return { ...stage, steps }
}
