import type { StatementCode } from '@contract'
import { $http } from '@/common/api/api'
import { formatDate2 } from '@/common/tool'

/** What leaves an account, as its statement shows it. */
interface Taking { account: StatementCode, amount: string }

/** Where the server is, the month may have ended already, or not yet. */
function monthsNow() {
  const day = 24 * 60 * 60 * 1000
  return [...new Set([-day, day].map(away => formatDate2(Date.now() + away, 'yyyy-MM')))]
}

/** How often as much has left the account lately. */
export async function countTaken({ account, amount }: Taking, months = monthsNow()) {
  const statements = await Promise.all(months.map(time => $http.get('/home/user-balance-log', { time, code: account })))
  const entries = statements.flatMap(({ data }) => Object.values(data.record ?? {}).flat())
  return { months, times: entries.filter(({ balance_record }) => Number(balance_record) === -Number(amount)).length }
}

/** Whether it has done so once more since. Sums don't tell: people earn and spend meanwhile. */
export async function isTaken(taking: Taking, before: { months: string[], times: number }) {
  return (await countTaken(taking, before.months)).times > before.times
}
