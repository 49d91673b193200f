import type { ShareEntry } from '../../../contract'
import type { Movement } from '../money/ledger'
import type { CircleOfPeople } from './circles'
import { table } from '../table'
import { circleOf } from './circles'

/** What members sell in a circle. Each kind of income is split between the app, the circle's owner and the seller. */
const kinds = {
  knowledge: { title: '知识付费', short: '知识', sys: 20, leader: 20, max: 50 },
  goods: { title: '商品销售', short: '商品', sys: 5, leader: 10, max: 30 },
  orders: { title: '约单服务', short: '约单', sys: 10, leader: 15, max: 40 },
  contacts: { title: '微信号与恋爱卡片', short: '卡片', sys: 30, leader: 20, max: 50 },
}
export type Sold = keyof typeof kinds
const sold = Object.keys(kinds) as Sold[]

/** What owners have chosen, for everybody or (`user_id`) for one member. */
const choices = table<{ circle: string, user_id: string, shares: Record<Sold, number> }>(() => [
  { circle: '201', user_id: '1003', shares: { knowledge: 10, goods: 10, orders: 5, contacts: 20 } },
])

const choiceFor = (circle: string, user_id: string) => choices.find(choice => choice.circle === circle && choice.user_id === user_id)

/** A member's split, or the one that holds for everybody else. */
function leaderShare(circle: string, user_id: string, kind: Sold) {
  return (choiceFor(circle, user_id) ?? choiceFor(circle, ''))?.shares[kind] ?? kinds[kind].leader
}

export function sharesOf(circle: string, user_id = ''): (ShareEntry & { kind: Sold })[] {
  return sold.map((kind) => {
    const { title, sys, max } = kinds[kind]
    const circle_leader = leaderShare(circle, user_id, kind)
    return { kind, title, sys, circle_leader, member: 100 - sys - circle_leader, max }
  })
}

/** Keeps the owner's shares; answers false when one of them is missing or out of its range. */
export function chooseShares(circle: string, user_id: string, offered: { kind?: string, circle_leader?: string }[]) {
  const shares = Object.fromEntries(offered.map(({ kind, circle_leader }) => [kind, circle_leader ? Number(circle_leader) : Number.NaN])) as Record<Sold, number>
  if (!sold.every(kind => shares[kind] >= 0 && shares[kind] <= Math.min(kinds[kind].max, 100 - kinds[kind].sys)))
    return false
  const choice = choiceFor(circle, user_id)
  if (choice)
    choice.shares = shares
  else
    choices.push({ circle, user_id, shares })
  return true
}

/** Who gets what of a sale in a circle; the rest stays with the app. */
export function shareOut(circle: string, seller: string, kind: Sold, cents: number): Movement[] {
  const [owner] = circleOf(circle)?.members ?? []
  const { title, sys } = kinds[kind]
  const leader = owner ? leaderShare(circle, seller, kind) : 0
  const part = (percent: number) => Math.floor(cents * percent / 100)
  return [
    { user_id: seller, account: 'money', amount: part(100 - sys - leader), title: `${title}收入` },
    ...owner ? [{ user_id: owner, account: 'circle' as const, amount: part(leader), title: `${title}分成`, circle }] : [],
  ]
}

/** Cents that a coin is worth. */
export const COIN = 10

/** What somebody's way into a circle brings its owner. */
export function entryFee({ id, members }: CircleOfPeople, coins: number): Movement {
  return { user_id: members[0]!, account: 'circle', amount: coins * COIN, title: '圈子成员付费', circle: id }
}

/** What a member gets, in a line. */
export const summaryOf = (circle: string, user_id: string) => sharesOf(circle, user_id).map(({ kind, member }) => `${kinds[kind].short}${member}%`).join(' ')
