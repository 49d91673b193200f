import type { Appointment, AppointmentOperation } from '@contract'
import { appointmentState } from '@contract'
import { $http } from '@/common/api/api'
import { sent } from '@/common/feedback'
import { isOwn } from '@/services/people'

export const unheard = '网络异常，操作可能已经生效，请刷新后查看'

/** Takes a step. Where the answer is lost, or a second try refused, the appointment itself tells whether it was taken. */
export async function operate(id: string, operation: AppointmentOperation): Promise<{ msg: string }> {
  const reply = await sent($http.post('/home/my-lug-operate', { id, ...operation }), async () => {
    const appointment = await findAppointment(id)
    return !!appointment && wasTaken(operation, appointment)
  })
  return { msg: reply?.msg ?? '' }
}

export async function findAppointment(id: string): Promise<Appointment | undefined> {
  for (let page = 1, pages = 1; page <= pages; page++) {
    const { list, count } = (await $http.get('/home/my-lug', { code: '0', search: '', page, num: '10' })).data
    const found = list.find(appointment => appointment.id === id)
    if (found)
      return found
    pages = Number(count)
  }
}

const { missed, paid, cancelling, cancelled } = appointmentState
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
