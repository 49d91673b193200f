import type { Appointment, AppointmentOperation } from '@contract'
import { appointmentState } from '@contract'
import { $http } from '@/common/api/api'
import { isUnanswered, sent } from '@/common/feedback'
import { findRow } from '@/common/usePagedList'
import { isOwn } from '@/services/people'

/** Takes a step. Where the answer is lost, or a second try refused, the appointment itself tells whether it was taken. */
export async function operate(id: string, operation: AppointmentOperation): Promise<{ msg: string }> {
  const reply = await sent($http.post('/home/my-lug-operate', { id, ...operation }), async (reason) => {
    // Another phone has said something else before.
    if (operation.code === evaluated && !isUnanswered(reason))
      return false
    const appointment = await findAppointment(id)
    return !!appointment && wasTaken(operation, appointment)
  })
  return { msg: reply?.msg ?? '' }
}

export function findAppointment(id: string): Promise<Appointment | undefined> {
  return findRow(async page => (await $http.get('/home/my-lug', { code: '0', search: '', page, num: '10' })).data, appointment => appointment.id === id)
}

const { missed, paid, evaluated, cancelling, cancelled } = appointmentState
/** Where a cancellation can lead that was neither refused nor taken back. */
const notResumed: string[] = [missed, cancelling, cancelled]

function wasTaken(operation: AppointmentOperation, { code, order_cancellation_user_id }: Appointment) {
  if (operation.code === '9_1' || (operation.code === '10' && operation.agree_refuse === '2'))
    return !notResumed.includes(code)
  if (operation.code === cancelling)
    return code === cancelling && isOwn({ user_id: order_cancellation_user_id })
  // Without a balance to pay, an accepted one is paid at once.
  return code === operation.code || (operation.code === '4' && code === paid)
}
