import type { OrderBlock, OrderRow, PartCode } from './orders'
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
  /** Nothing is left to do or to wait for. */
  isOver?: true
  /** Nothing came of it. */
  isOff?: true
}
const next = (words: string, ...steps: OrderStep[]): OrderStage => ({ words, steps })
const over = (words: string, ...steps: OrderStep[]): OrderStage => ({ words, steps, isOver: true })
const off = (words: string, ...steps: OrderStep[]): OrderStage => ({ ...over(words, ...steps), isOff: true })

type Sides = [publisher: OrderStage, other: OrderStage]
type Stages = Partial<Record<string, Sides>>

const unpaid = '您还未付款，请先付款后才能进行'
const organising = ['removeActivity', 'editActivity'] as const

/** Its organiser has one row for all who have signed up, the others have one each. */
const activity: Stages = {
  0: [next('还没有人报名', 'removeActivity', 'start', 'editActivity'), next(unpaid, 'cancel', 'pay')],
  1: [next('已有人报名，请选择参加的人', ...organising, 'start', 'applicants'), next('您已报名，请耐心等待活动发起者确认', 'cancel')],
  2: [next('还没有人参加', ...organising, 'start', 'applicants'), off('对方未确认，本次报名失败', 'cancel')],
  3: [next('还没有人参加', ...organising, 'start', 'applicants'), off('对方已拒绝，本次报名失败')],
  4: [next('人已选好，请在活动开始时确认', ...organising, 'applicants', 'start'), next('对方已同意，请准时到达活动约定地点参与活动', 'cancel')],
  5: [next('', ...organising, 'start'), next('', 'cancel')],
  6: [next('活动已开始，结束后请确认完成', ...organising, 'complete'), next('活动已开始，结束后请确认完成', 'complete')],
  // Whoever has closed the form that follows the end finds it again.
  7: [next('已完成', ...organising, 'evaluate'), next('活动怎么样，评价一下', 'evaluate')],
  8: [over('已完成', ...organising), over('已完成', 'claim')],
  9: [next('', ...organising), next('已申请取消，费用在活动开始时结算，此前可以撤回', 'withdraw')],
  10: [off('已取消', ...organising), off('已取消')],
  11: [next('售后中', ...organising), next('售后中')],
}

const goods: Stages = {
  0: [over('已发布', 'remove', 'edit'), next('')],
  1: [next('对方已付款，请尽快发货', 'ship'), next('已支付，请耐心等待对方发货', 'refund')],
  6: [next('已发货，等待对方签收'), next('对方已发货', 'refund', 'receive')],
  7: [over('对方已收货'), next('商品好不好，评价一下', 'refund', 'evaluate')],
  8: [over('对方已收货'), over('已完成', 'refund')],
  10: [off('订单已取消'), off('订单已取消')],
}

/** A request for a refund, by what the seller has answered to it. */
const refund: Stages = {
  0: [next('对方申请了退款，请处理', 'refundDetails', 'refuseRefund', 'agreeToRefund'), next('退款处理中,请等待卖家处理,若长时间未处理请联系客服', 'refundDetails')],
  1: [over('已退款', 'refundDetails'), over('退款成功:预计3个工作日内退回您原账户', 'refundDetails')],
  2: [off('拒绝退款', 'refundDetails'), off('拒绝退款', 'refundDetails')],
}

const service: Stages = {
  1: [next('对方已付款，请确认是否接单', 'refuseService', 'acceptService'), next('已支付，请耐心等待对方接单', 'cancelService')],
  2: [next('已同意接单', 'startService'), next('已同意接单', 'completeService')],
  3: [next('服务完成后，请对方点击确认服务完成即可获得相应报酬'), next('服务已开始，完成后请确认', 'completeService')],
  7: [over('已完成'), next('已完成', 'evaluate')],
  8: [over('已完成'), over('已完成')],
  9: [off('订单已拒绝'), off('订单已拒绝')],
  10: [off('订单已取消'), off('订单已取消')],
}

type Standing = Pick<OrderRow, 'label_code' | 'code' | 'user_id' | 'after_sales' | 'stage' | 'payment_method' | 'enroll_people'>

const isPublisher = ({ user_id }: Pick<OrderRow, 'user_id'>, reader: string | undefined) => String(user_id) === String(reader)

/** The work of an appointment order: each person who has taken it is one block. */
function work({ payment_method, stage: blocks = [] }: Standing): Sides {
  const is = (code: string) => (block: OrderBlock) => block.code === code
  if (payment_method === '2' && blocks.every(({ main_pay }) => String(main_pay) === '0'))
    return [next('请等待对方付款'), next(unpaid, 'pay')]
  if (blocks.some(is('7')))
    return [next('合作已完成，评价一下'), next('合作已完成，评价一下', 'evaluate')]
  return blocks.every(is('8')) ? [over('已完成'), over('已完成')] : [next('进行中'), next('进行中')]
}

const published = over('已发布', 'remove', 'edit')

/** An appointment order without anybody who was chosen. */
function offer({ code, enroll_people }: Standing): Sides {
  if (code === '10')
    return [off('已取消'), off('已取消')]
  return [enroll_people ? next('已有人报名，请选择合作的人', ...published.steps, 'signUps') : published, next('您已报名，请耐心等待对方选择')]
}

function sidesOf(order: Standing): Sides | undefined {
  const { label_code: kind, code, after_sales = '0', stage } = order
  if (kind === contentKind.goods)
    return code === '11' ? refund[after_sales] : goods[code]
  // Nobody has taken it yet.
  if (stage?.length === 0)
    return kind === contentKind.order ? offer(order) : [published, next('')]
  if (kind === contentKind.order)
    return work(order)
  if (kind === contentKind.knowledge)
    return [over('已发布'), over('已购买')]
  return kind === contentKind.massage ? service[code] : activity[code]
}

/** What somebody reads and can do: the app shows it, the back end allows nothing else. */
export function orderStageOf(order: Standing, reader: string | undefined): OrderStage {
  const stage = sidesOf(order)?.[isPublisher(order, reader) ? 0 : 1] ?? next('')
  const looksOn = order.label_code === contentKind.order && order.enroll_people && !stage.steps.includes('signUps')
  return { ...stage, steps: looksOn ? ['signUps', ...stage.steps] : stage.steps }
}

/** What can be done with the work of one person, besides its parts. */
export const blockStepsOf = ({ code }: Pick<OrderBlock, 'code'>): OrderStep[] => code === '7' ? ['evaluate'] : []

/** Who pays for the parts of an appointment order. */
export const isPayer = (order: Pick<OrderRow, 'user_id' | 'payment_method'>, reader: string | undefined) => isPublisher(order, reader) !== (order.payment_method === '2')

/** To which states somebody can move a part that is not done: only its payer declares it done. */
export const partStatesFor = (...side: Parameters<typeof isPayer>): PartCode[] => isPayer(...side) ? ['0', '1', '2'] : ['0', '1']
