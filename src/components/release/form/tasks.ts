/*
 * Edits the lists from which `chosenTasks` later takes what is sent: the person's own tasks, added
 * and removed by position, and the ids of templates, switched on and off.
 */
import type { FormState } from './state'
import { contentKind } from '@contract'
import { toast } from '@/phone/ui'
import { emptyTask } from '../record'

const MOST = 10

/** What people are paid for, or can book: chosen from a list, or the person's own. */
export function useTasks({ form }: FormState) {
  // Hands out the form's own array, not a copy, because `push` and `splice` must change the form
  // itself.
  const own = (kind: string) => kind === contentKind.massage ? form.massage_category : form.gold_task_customize

  return {
    chooseFrom: (mode: '1' | '2') => void (form.taskTemplate = mode),
    addCustomTask(kind: string) {
      const tasks = own(kind)
      if (tasks.length >= MOST)
        toast(kind === contentKind.massage ? '您最多只能添加10个类目' : '您最多只能添加10个自定义任务')
      else
        tasks.push(emptyTask(tasks))
    },
    removeCustomTask: (index: number, kind: string) => void own(kind).splice(index, 1),
    goldTaskValue(id: string) {
      const chosen = form.gold_task_value
      form.gold_task_value = chosen.includes(id) ? chosen.filter(other => other !== id) : [...chosen, id]
    },
  }
}
