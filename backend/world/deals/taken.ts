import type { Content } from '../content/content'
import { contentKind } from '../../../contract'
import { refuse } from '../../handler'
import { table } from '../table'
import { asList, offered } from './offered'

/** Who wants to do which tasks, by their places in the list. */
export const taken = table<{ content: Content, user_id: string, tasks: number[] }>(() => [])

export const takenBy = (content: Content, user_id: string) => taken.find(row => row.content === content && row.user_id === user_id)

/** What is named now takes the place of what was taken before. */
export function takeTasks(id: string, user_id: string, places: string[] | undefined) {
  const content = offered(id, contentKind.task, user_id)
  const tasks = [...new Set(asList(places).map(Number))]
  const templates = asList(content.taskTemplate)
  if (!tasks.length || !tasks.every(task => templates[task]))
    refuse(2001, '请选择一个您想要领取的任务')
  const others = taken.filter(row => row.content === content && row.user_id !== user_id)
  if (tasks.some(task => others.filter(other => other.tasks.includes(task)).length >= Number(templates[task]!.upper_limit)))
    refuse(2001, '该任务已被领完')
  const row = takenBy(content, user_id)
  if (row)
    row.tasks = tasks
  else
    taken.push({ content, user_id, tasks })
}
