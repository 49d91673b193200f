import type { ShareEntry } from '@contract'

/** Decimals leave crumbs: 100 - 33.3 - 20 is a little less than 46.7. */
const tidy = (value: number) => Number(value.toFixed(6))

/** The owner gets at most what the server allows, and never more than the platform leaves. */
export const limitOf = ({ max, sys }: ShareEntry) => tidy(Math.max(0, Math.min(Number(max), 100 - Number(sys))))

/** Sets the owner's share as close to what was typed as is allowed; the members get the rest. Answers what was wrong. */
export function setLeader(entry: ShareEntry, typed: string): string {
  const value = Number(typed) || 0
  const limit = limitOf(entry)
  entry.circle_leader = Math.min(Math.max(value, 0), limit)
  entry.member = tidy(Math.max(0, 100 - Number(entry.sys) - entry.circle_leader))
  return value < 0 ? `${entry.title}比例不能小于0` : value > limit ? `${entry.title}比例不能大于${limit}%` : ''
}

/** What keeps entries from being saved, a line for each. */
export function problemsOf(entries: ShareEntry[]): string[] {
  return entries.flatMap((entry, index) => {
    const value = Number(entry.circle_leader ?? '')
    const limit = limitOf(entry)
    const problem = Number.isNaN(value) ? '必须输入数字' : value < 0 ? '比例不能小于0' : value > limit ? `比例不能大于${limit}%` : ''
    return problem ? [`第 ${index + 1} 项: ${problem}`] : []
  })
}
