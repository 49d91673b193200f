import type { MediaEntry, ReleaseTask, TaskState } from '../../../contract'
import type { Content } from '../content/content'
import { contentKind } from '../../../contract'
import { refuse } from '../../handler'
import { photo } from '../circles/circles'
import { minutesAgo } from '../clock'
import { contentOf, seeded } from '../content/contents'
import { nextId, table } from '../table'
import { asList, offered } from './offered'

/** A task that somebody does. */
export interface Taken {
  id: string
  content: Content
  user_id: string
  /** As it was offered: it may have changed since. */
  task: ReleaseTask
  state: TaskState
  /** Why its result did not pass. */
  reason: string
  files: MediaEntry[]
  /** When they took it or, since then, have last shown something. */
  at: number
}

export const taken = table<Taken>(() => {
  const [count, welcome] = [seeded('帮忙统计下周人数'), seeded('给新人写一句欢迎词')]
  const first = ({ taskTemplate }: Content) => taskTemplate![0]!
  return [
    { id: '1', content: count, user_id: '1002', task: first(count), state: '1', reason: '', files: [photo('board-game-night'), photo('badminton-hall')], at: minutesAgo(38) },
    { id: '2', content: count, user_id: '1008', task: first(count), state: '3', reason: '这是上周的名单，麻烦再数一次', files: [photo('sports-hall-entrance')], at: minutesAgo(190) },
    { id: '3', content: welcome, user_id: '1001', task: first(welcome), state: '3', reason: '再热情一点', files: [photo('old-town')], at: minutesAgo(75) },
  ]
})

const isSame = (one: ReleaseTask, other: ReleaseTask) => one.id === other.id && one.txt === other.txt && one.gold_coins === other.gold_coins

/** Where a task stands among those that its content offers now; -1 once it is offered no more. */
export function placeOf({ content, task }: Pick<Taken, 'content' | 'task'>) {
  return contentOf(content) === content ? asList(content.taskTemplate).findIndex(other => isSame(other, task)) : -1
}

export const takenFrom = (content: Content, task: ReleaseTask) => taken.filter(row => row.content === content && isSame(row.task, task))

/** The places of what somebody has taken. */
export const placesTaken = (content: Content, user_id: string) => taken.filter(row => row.content === content && row.user_id === user_id).map(placeOf).filter(place => place >= 0)

/** What is named now takes the place of what was taken before, except where there is a result already. */
export function takeTasks(id: string, user_id: string, places: string[] | undefined) {
  const content = offered(id, contentKind.task, user_id)
  const wanted = [...new Set(asList(places).map(Number))].map(place => asList(content.taskTemplate)[place])
  if (!wanted.length || !wanted.every(task => !!task))
    refuse(2001, '请选择一个您想要领取的任务')
  const isFull = (task: ReleaseTask) => takenFrom(content, task).filter(row => row.user_id !== user_id).length >= Number(task.upper_limit)
  if (wanted.some(isFull))
    refuse(2001, '该任务已被领完')
  const isDropped = (row: Taken) => row.content === content && row.user_id === user_id && row.state === '0' && !wanted.some(task => isSame(task, row.task))
  taken.splice(0, taken.length, ...taken.filter(row => !isDropped(row)))
  for (const task of wanted.filter(task => !takenFrom(content, task).some(row => row.user_id === user_id)))
    taken.unshift({ id: nextId(taken), content, user_id, task, state: '0', reason: '', files: [], at: Date.now() })
}
