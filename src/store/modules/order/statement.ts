import type { StatementCode } from '@contract'
import { $http } from '@/common/api/api'
import { formatDate2 } from '@/common/tool'

/** Where the server is, the month may have ended already, or not yet. */
export function monthsNow() {
  const day = 24 * 60 * 60 * 1000
  return [...new Set([-day, day].map(away => formatDate2(Date.now() + away, 'yyyy-MM')))]
}

/** What has come to an account and left it in a month. */
export async function entriesOf(code: StatementCode, time: string) {
  const { record } = (await $http.get('/home/user-balance-log', { time, code })).data
  return Object.values(record ?? {}).flat()
}
