/*
 * Moves an appointment between two people through its states and keeps the money held for it in
 * step. `operate` finds the row for one of its two parties, picks the operation by code, checks
 * with `stageOf` that this party may take the step now, runs it and passes the returned sentence
 * to the other side. `endUnanswered` and the `end` callbacks of `waitingAppointments` close
 * appointments by time instead. All of them change the shared rows of `appointments` in place.
 */
import type { AppointmentOperation, AppointmentState, AppointmentStep, Form } from '../../../contract'
import type { Waiting } from '../money/overdue'
import type { Appointment } from './appointments'
import { appointmentState, stageOf } from '../../../contract'
import { refuse } from '../../handler'
import { giveBack, handOn, heldFor } from '../money/ledger'
import { appointments, moneyOf } from './appointments'
import { tell } from './tell'

const { asked, missed, refused, accepted, paid, started, completed, evaluated, cancelling, cancelled } = appointmentState

export function standing({ state, offer, cancelling }: Appointment) {
  return { code: state, lug_user_type_user_id: offer.user_id, order_cancellation_user_id: cancelling?.by }
}

export const reasons = {
  own: reasonsOf('临时有事，去不了', '身体不舒服', '时间或地点选错了'),
  partner: reasonsOf('搭子一直联系不上', '搭子临时改时间或地点', '搭子要求私下付款'),
  refusing: reasonsOf('这个时间没空', '地点太远', '暂时不接受预约'),
}

/**
 * Ids count from 1 and 0 is kept for the free-text entry, so three titles give 1, 2, 3, 0.
 * `wordsOf` relies on that 0 being falsy. It has to stay a hoisted function, since `reasons` calls
 * it above.
 */
function reasonsOf(...titles: string[]) {
  return [...titles.map((title, index) => ({ id: index + 1, title })), { id: 0, title: '其他' }]
}

/** The words of a reason: chosen, or written by whoever gives it. */
function wordsOf(list: typeof reasons.own, id: string, content = '') {
  const reason = list.find(reason => String(reason.id) === id) ?? refuse(2001, '请先选择具体原因')
  // Only id 0 needs written words, and blanks alone do not count.
  return reason.id ? reason.title : content.trim() || refuse(2001, '请先输入理由')
}

function payBack(appointment: Appointment, state: AppointmentState) {
  // Clearing `cancelling` matters: `endUnanswered` looks at `cancelling.from` before the state, so
  // a leftover request would make a closed appointment look unanswered again on each run.
  Object.assign(appointment, { state, cancelling: undefined })
  giveBack(moneyOf(appointment), '搭子预约退款')
}

function complete(appointment: Appointment) {
  appointment.state = completed
  const { offer: { user_id }, price: { fee } } = appointment
  // Only the fee is handed to the partner, not the service charge. At 120 yuan for 2 hours the fee
  // is 24000 cents and the service 1200, so 24000 of 25200 goes on.
  handOn(moneyOf(appointment), [{ user_id, account: 'money', amount: fee, title: '搭子邀约费' }])
}

/** As it stood before somebody wanted to cancel it. */
function resume(appointment: Appointment) {
  // Needs a pending cancellation, because `from` is read without a check.
  Object.assign(appointment, { state: appointment.cancelling!.from, cancelling: undefined })
}

type Fields<C> = Form<Extract<AppointmentOperation, { code: C }>>
/**
 * `fields` is `never` so that each `run` can declare just the fields of its own code; `operate`
 * casts to match.
 */
interface Operation { step: AppointmentStep, run: (appointment: Appointment, fields: never, user_id: string) => string }

/** What each code asks for, and what the other side reads of it. */
const operations: Record<string, Operation> = {
  '3': { step: 'refuse', run(appointment, { reason_id, content }: Fields<'3'>) {
    // The reason is settled before any money moves, so a missing one leaves the appointment as it
    // was.
    const reason = wordsOf(reasons.refusing, reason_id, content)
    payBack(appointment, refused)
    return `这次不能赴约：${reason}`
  } },
  '4': { step: 'accept', run(appointment) {
    // A free offer has no balance, so accepting it skips the wait for payment.
    appointment.state = appointment.price.balance ? accepted : paid
    return appointment.price.balance ? '我会准时赴约，请支付尾款' : '我会准时赴约'
  } },
  '6': { step: 'arrive', run(appointment) {
    appointment.state = started
    return '我已到达，我们开始吧'
  } },
  '7': { step: 'complete', run(appointment) {
    complete(appointment)
    return '这次预约已完成，谢谢'
  } },
  '8': { step: 'evaluate', run(appointment, { score, content }: Fields<'8'>) {
    // This also bounds the repeat below to one to five stars.
    if (!/^[1-5]$/.test(score))
      refuse(2001, '请先选择评分分数')
    if (!content?.trim())
      refuse(2001, '请先输入评价内容')
    appointment.state = evaluated
    return `${'★'.repeat(Number(score))} ${content}`
  } },
  '9': { step: 'cancel', run(appointment, { responsible_party, reason_id, content }: Fields<'9'>, by) {
    const reason = wordsOf(responsible_party === '1' ? reasons.partner : reasons.own, reason_id, content)
    // The literal is built before anything is assigned, so `from` still holds the state before the
    // request.
    Object.assign(appointment, { state: cancelling, cancelling: { by, content: reason, from: appointment.state, at: Date.now() } })
    return `想取消预约：${reason}`
  } },
  '9_1': { step: 'withdraw', run(appointment) {
    resume(appointment)
    return '不取消了，预约照旧'
  } },
  '10': { step: 'agreeToCancel', run(appointment, { agree_refuse, content }: Fields<'10'>) {
    // Any value but '1' counts as a no, which needs a reason before the appointment resumes.
    if (agree_refuse === '1') {
      payBack(appointment, cancelled)
      return '同意取消，款项已退回'
    }
    const reason = content?.trim() || refuse(2001, '请先输入理由')
    resume(appointment)
    return `不同意取消：${reason}`
  } },
}

/** Whoever may take the step takes it, and the other side hears of it. */
export function operate(id: string, user_id: string, fields: Form<AppointmentOperation>) {
  // Somebody who is not a party gets the same answer as for an unknown id.
  const appointment = appointments.find(appointment => appointment.id === id && [appointment.user_id, appointment.offer.user_id].includes(user_id)) ?? refuse(2001, '订单不存在')
  // Inherited names such as 'constructor' must not pass as codes.
  const operation = Object.hasOwn(operations, fields.code) ? operations[fields.code]! : refuse(2001, '暂不支持该操作')
  if (!stageOf(standing(appointment), user_id).steps.includes(operation.step))
    refuse(2001, '订单状态已变化，请刷新后重试')
  // `run` is evaluated first, so a refusal inside it sends no message.
  tell(appointment, user_id, operation.run(appointment, fields as never, user_id))
}

const DAY = 86_400_000

/** Before anything else is answered: who has waited for a day, or until the start, has their money back. */
export function endUnanswered() {
  for (const appointment of appointments) {
    // A request to cancel made before the partner answered does not stop the clock.
    const isAsked = (appointment.cancelling?.from ?? appointment.state) === asked
    // Asked at 10:00 for 18:00 the same day, it ends at 18:00; for two days later, it ends at
    // 10:00 the next day.
    if (isAsked && Date.now() > Math.min((appointment.askedAt ?? appointment.at) + DAY, appointment.start)) {
      payBack(appointment, missed)
      tell(appointment, appointment.offer.user_id, `未确认赴约，本次预约失败${appointment.price.deposit ? '，预付款已退回' : ''}`)
    }
  }
}

/** Long after they were to meet. */
export function waitingAppointments(): Waiting[] {
  return appointments.filter(appointment => heldFor(moneyOf(appointment))).map((appointment) => {
    const { at, start, hours, cancelling } = appointment
    // The wait counts from the latest of these moments. A meeting at 14:00 for 2 hours counts from
    // 16:00, and a later request to cancel starts it anew.
    return { since: Math.max(at, start + hours * 3_600_000, cancelling?.at ?? 0), end: () => forget(appointment) }
  })
}

function forget(appointment: Appointment) {
  // Taken out before `payBack` clears `cancelling`, which the last message still depends on.
  const { state, user_id, offer, price, cancelling } = appointment
  // Only a meeting that has begun pays the partner. With a cancellation pending the state is a
  // different one, so the money goes back even if the meeting had begun.
  if (state === started) {
    complete(appointment)
    return tell(appointment, user_id, `这次预约已自动确认完成${price.fee ? '，邀约费已转入余额' : ''}`)
  }
  payBack(appointment, cancelled)
  tell(appointment, offer.user_id, cancelling ? '取消申请已自动通过，款项已退回' : '这次预约没有开始，已自动取消，款项已退回')
}
