/**
 * How an appointment stands. It begins unpaid and ends evaluated; those that nobody answered, that were refused or
 * cancelled have been paid back.
 */
export const appointmentState = {
  unpaid: '0',
  asked: '1',
  missed: '2',
  refused: '3',
  accepted: '4',
  paid: '5',
  started: '6',
  completed: '7',
  evaluated: '8',
  cancelling: '9',
  cancelled: '10',
  afterSales: '11',
} as const
export type AppointmentState = typeof appointmentState[keyof typeof appointmentState]

export type AppointmentStep
  = | 'payDeposit' | 'payBalance' | 'refuse' | 'accept' | 'arrive' | 'complete' | 'evaluate' | 'claim'
    | 'cancel' | 'withdraw' | 'refuseCancelling' | 'agreeToCancel'

/** What one side reads and can do, the most important step last. */
interface Stage {
  words: string
  steps: AppointmentStep[]
  /** Nothing is left to wait for. */
  isOver?: true
}
const next = (words: string, ...steps: AppointmentStep[]): Stage => ({ words, steps })
const over = (words: string, ...steps: AppointmentStep[]): Stage => ({ words, steps, isOver: true })

type Sides = [booker: Stage, partner: Stage]

const stages: Record<Exclude<AppointmentState, '9'>, Sides> = {
  0: [next('请支付预付款', 'cancel', 'payDeposit'), next('等待对方支付预付款')],
  1: [next('等待对方（搭子）确认', 'cancel'), next('是否确认前往赴约？', 'refuse', 'accept')],
  2: [over('搭子未确认赴约，本次预约失败'), over('您未确认赴约，本次预约失败')],
  3: [over('搭子已拒绝赴约，本次预约失败'), over('您已拒绝赴约，本次预约失败')],
  4: [next('搭子已同意赴约，请尽快支付尾款', 'cancel', 'payBalance'), next('等待对方支付尾款', 'cancel')],
  5: [next('请在约定时间内前往约定地点，并等待搭子点击"我已到达"', 'cancel'), next('请在约定时间内前往约定地点', 'cancel', 'arrive')],
  6: [next('是否确认此次预约已完成？', 'complete'), next('等待对方确认完成该订单')],
  7: [next('评价搭子', 'evaluate'), over('已完成')],
  8: [over('已完成', 'claim'), over('已完成')],
  10: [over('已取消'), over('已取消')],
  11: [next('售后中'), next('售后中')],
}
const cancelling: [asker: Stage, other: Stage] = [
  next('等待对方处理取消订单申请', 'withdraw'),
  next('对方发起了取消订单申请，请处理。', 'refuseCancelling', 'agreeToCancel'),
]

interface Standing { code: AppointmentState, lug_user_type_user_id: string, order_cancellation_user_id?: string }

/** What somebody reads and can do: the app shows it, the back end allows nothing else. */
export function stageOf({ code, lug_user_type_user_id: partner, order_cancellation_user_id: asker }: Standing, user_id: string | undefined): Stage {
  if (code === appointmentState.cancelling)
    return cancelling[String(asker) === String(user_id) ? 0 : 1]
  return stages[code]?.[String(partner) === String(user_id) ? 1 : 0] ?? next('')
}
