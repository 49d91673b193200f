/*
 * Describes every step a person can take with an order: its label, its question and the request
 * behind it. Steps with `send` go through `operate`, `answerRefund` or `removeItem`, which look at
 * the order again when a request fails. The small builders below turn an order into the numbers
 * each kind of request needs. `evaluationOf` uses the same builders, but takes the score and the
 * words as well.
 */
import type { OrderOperation, OrderRow, OrderStep } from '@contract'
import { answerRefund, operate, removeItem } from './orders'

interface Step {
  text: string
  /** For what comes next, on the card's band. All others are second steps. */
  icon?: string
  /** It takes something away. */
  isHard?: true
  /**
   * In the table below a question and `send` come together: no step there sends without asking
   * first.
   */
  question?: string
  /** Once the question is answered. Steps without it lead elsewhere. */
  send?: (order: OrderRow) => Promise<{ msg: string } | undefined>
  /** The item goes, and all of its rows. */
  removes?: true
  /** Then people are asked how it was. */
  ends?: true
}

/**
 * The names shift: the order's own `id` is sent as `active_id`, and `id` is the application, ''
 * where there is none.
 */
export const ofActivity = ({ id: active_id, application_id: id = '' }: OrderRow) => ({ active_id, id })
/**
 * The purchase comes from `commodity_buy_id`, or from `buy_id` where that is null or undefined.
 * The '' for neither is what `evaluationOf` tests for.
 */
export const ofDeal = ({ label_code, commodity_buy_id, buy_id }: OrderRow) => ({ id: commodity_buy_id ?? buy_id ?? '', label_code })

/**
 * The code is fixed when the table is built, the order is given when the step is taken.
 */
const activity = (code: '6' | '7' | '9_1') => (order: OrderRow) => operate(order, { code, ...ofActivity(order) })
/**
 * Code 7 serves both received goods and completed services; `label_code` goes along with it.
 */
const deal = (code: '2' | '3' | '7') => (order: OrderRow) => operate(order, { code, ...ofDeal(order) })

/**
 * The type demands an entry for each `OrderStep`, so a new step doesn't compile until it is
 * described here.
 */
export const steps: Record<OrderStep, Step> = {
  removeActivity: { text: '取消活动', isHard: true, question: '是否确认删除该活动？', send: removeItem, removes: true },
  editActivity: { text: '编辑' },
  applicants: { text: '选择/查看报名人', icon: 'users-three-fill' },
  start: { text: '确认开始', icon: 'flag-fill', question: '是否确认活动开始？', send: activity('6') },
  complete: { text: '确认完成', icon: 'check-circle-fill', question: '是否确认该活动已完成？', send: activity('7'), ends: true },
  cancel: { text: '取消订单' },
  withdraw: { text: '撤回取消订单', icon: 'arrow-u-up-left', question: '是否确认撤回取消订单？', send: activity('9_1') },
  claim: { text: '申请售后' },

  ship: { text: '确认发货', icon: 'package-fill' },
  receive: { text: '确认收货', icon: 'package-fill', question: '是否确认已收到商品？', send: deal('7'), ends: true },
  refund: { text: '售后' },
  refundDetails: { text: '退款详情' },
  refuseRefund: { text: '拒绝退款', isHard: true, question: '是否确认拒绝退款？', send: order => answerRefund(order, '2') },
  agreeToRefund: { text: '同意退款', icon: 'arrow-u-up-left', question: '是否确认同意退款？', send: order => answerRefund(order, '1') },

  refuseService: { text: '拒绝接单', isHard: true },
  acceptService: { text: '同意接单', icon: 'calendar-check-fill', question: '是否同意接单？', send: deal('2') },
  startService: { text: '开始服务', icon: 'map-pin-fill', question: '确认已到约定地点，立即开始服务？', send: deal('3') },
  completeService: { text: '确认服务完成', icon: 'check-circle-fill', question: '是否确认服务完成？', send: deal('7'), ends: true },
  cancelService: { text: '取消订单' },

  remove: { text: '删除', isHard: true, question: '确定删除该条数据？', send: removeItem, removes: true },
  edit: { text: '编辑' },
  signUps: { text: '查看报名人员' },

  pay: { text: '立即支付', icon: 'wallet-fill' },
  evaluate: { text: '立即评价', icon: 'star-fill' },
}

/** An activity is evaluated by its application, an appointment order for each person, everything else by its purchase. */
export function evaluationOf(order: OrderRow, block: { id: string } | undefined, said: { score: number, content: string }): OrderOperation {
  const { id: active_id, label_code, buy_id } = order
  // The block goes first: with one given, its `id` is sent even if the order has a purchase
  // number.
  if (block)
    return { code: '8', ...said, active_id, id: block.id, label_code }
  const deal = ofDeal(order)
  // With `commodity_buy_id` 9 and `buy_id` 4, `id` is 9 and `buy_id` 4 goes along. With neither,
  // order 3 and application 5 give `active_id` 3 and `id` 5, without a `label_code`. An absent
  // `buy_id` adds no field at all.
  return deal.id ? { code: '8', ...said, active_id, ...deal, ...buy_id && { buy_id } } : { code: '8', ...said, ...ofActivity(order) }
}
