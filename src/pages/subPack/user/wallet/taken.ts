import type { StatementCode } from '@contract'
import { entriesOf, monthsNow } from '@/store/modules/order/statement'

/** What leaves an account, as its statement shows it. */
interface Taking { account: StatementCode, amount: string }

/** How often as much has left the account lately. People pay from their money, too: there only withdrawals count. */
export async function countTaken({ account, amount }: Taking, months = monthsNow()) {
  const entries = (await Promise.all(months.map(month => entriesOf(account, month)))).flat()
  const taken = entries.filter(({ bal_code, balance_record }) => Number(balance_record) === -Number(amount) && (account === '3' || /提现/.test(bal_code)))
  return { months, times: taken.length }
}

/** Whether it has done so once more since. Sums don't tell: people earn and spend meanwhile. */
export async function isTaken(taking: Taking, before: { months: string[], times: number }) {
  return (await countTaken(taking, before.months)).times > before.times
}
