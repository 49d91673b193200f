import { $http } from '@/common/api/api'
import { storage } from '@/phone/storage'

/** What the server needs to post the card of a task that is paid for. */
export interface PaidTask { user_id: string, mess_param: string, SignUrl: string }

const key = 'paidTask'

/** Until its card is out, the phone remembers a paid task, whatever closes meanwhile. */
export const paidTask = {
  of(user_id: string) {
    const task = storage.get<PaidTask>(key)
    return task && task.user_id === user_id ? task : undefined
  },
  keep: (task: PaidTask) => storage.set(key, task),
  async post({ mess_param, SignUrl }: PaidTask) {
    await $http.post('/circle/release-mess', { mess_param, SignUrl })
    storage.remove(key)
  },
}
