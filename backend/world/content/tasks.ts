import type { Member } from '../people/people'
import type { Content } from './content'
import { contentKind } from '../../../contract'
import { toCents } from '../../../contract/money'
import { refuse } from '../../handler'
import { book, giveBack, held } from '../money/ledger'
import { nextId, table } from '../table'
import { contents, keyOf } from './contents'
import { belongs, demandPlace, publish, whenRemoved } from './publishing'

/** A task as it is paid for, once for each of its versions. Its number lets it go. */
interface PaidTask { id: string, content: Content, paid?: boolean, posted?: true }

/** Where the money of a task waits. */
export const moneyOf = ({ id }: Pick<PaidTask, 'id'>) => `task ${id}`

/** What the world begins with was paid for through other apps. */
const tasks = table<PaidTask>(() => contents.filter(({ label_id }) => label_id === contentKind.task).map((content, index) => {
  const [id, amount] = [String(index + 1), toCents(content.money)]
  book({ user_id: content.user_id, account: 'outside', amount: -amount, title: '任务奖励金' }, held(moneyOf({ id }), content.user_id, amount))
  return { id, content, paid: true, posted: true }
}))

/** Where the rewards of a task lie that people can do. */
export function rewardsOf(content: Content) {
  return moneyOf(tasks.find(({ content: other, posted }) => posted && keyOf(other) === keyOf(content)) ?? refuse(2001, '该任务已结束'))
}

const listeners: ((content: Content, order: string) => void)[] = []

/** Whoever knows what has been earned of an order takes it before the rest goes back. */
export const beforeRefund = (settle: typeof listeners[number]) => void listeners.push(settle)

/** A task waits for its payment. Gives the number under which it can be let go. */
export function hold(content: Content) {
  const id = nextId(tasks)
  // Of several changes the last one counts.
  tasks.unshift({ id, content })
  return id
}

/** Somebody's task that waits for its payment, and what all of it costs. */
export function unpaidTask(id: string) {
  const entry = tasks.find(({ content, paid }) => content.id === id && !paid) ?? refuse(2001, '任务不存在')
  return { entry, money: entry.content.money ?? '' }
}

/** The card of a paid task; asking twice posts it once. What its earlier versions have cost goes back, also that of one which was never posted. */
export function letGo(user: Member, mess_param: string, SignUrl: string): string {
  const task = tasks.find(({ id, content }) => id === mess_param && content.user_id === user.user_id) ?? refuse(2001, '任务不存在')
  if (task.posted)
    return '发布成功'
  if (!task.paid)
    refuse(2001, '请先支付任务奖励金')
  if (!belongs(task.content)) {
    payBack(other => other === task)
    refuse(2001, '您已不在该圈子中，奖励金已退回')
  }
  demandPlace(task.content)
  const earlier = tasks.slice(tasks.indexOf(task) + 1)
  payBack(other => earlier.includes(other) && keyOf(other.content) === keyOf(task.content))
  task.posted = true
  return publish(task.content, SignUrl)
}

function payBack(concerned: (task: PaidTask) => boolean) {
  for (const task of tasks.filter(concerned)) {
    if (task.posted)
      listeners.forEach(settle => settle(task.content, moneyOf(task)))
    tasks.splice(tasks.indexOf(task), 1)
    giveBack(moneyOf(task), '任务奖励金退款')
  }
}

whenRemoved(gone => payBack(({ content }) => keyOf(content) === keyOf(gone)))

/** A circle ends: what was to appear there never will. */
export const dropTasksOf = (circle: string) => payBack(({ content }) => content.room_id === circle)
