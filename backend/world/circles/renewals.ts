import { nextId, table } from '../table'
import { circleOf } from './circles'

interface Renewal { id: string, user_id: string, text: string, circle?: string }

/** What people pay month by month until they end it. */
export const renewals = table<Renewal>(() => [
  { id: '1', user_id: '1001', text: '西湖晨跑团 · 30金币/月，每月15日前一天自动续费' },
  { id: '2', user_id: '1001', text: '周末露营搭子 · 50金币/月，每月20日前一天自动续费' },
  { id: '3', user_id: '1001', text: '环湖骑行 · 20金币/月，每月28日前一天自动续费' },
])

/** Whoever is not in a circle, or not yet, pays nothing there. */
export function renewalsOf(user_id: string) {
  return renewals.filter(renewal => renewal.user_id === user_id && (!renewal.circle || circleOf(renewal.circle)?.members.includes(user_id)))
}

/** How somebody pays for a circle from now on: so many coins a month, or 0 when nothing renews itself. */
export function renew(user_id: string, circle: { id: string, name: string }, coins: number) {
  const former = renewals.findIndex(renewal => renewal.user_id === user_id && renewal.circle === circle.id)
  if (former >= 0)
    renewals.splice(former, 1)
  if (coins)
    renewals.push({ id: nextId(renewals), user_id, text: `${circle.name} · ${coins}金币/月，每月${new Date().getDate()}日前一天自动续费`, circle: circle.id })
}
