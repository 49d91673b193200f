import type { TaskCard, TaskResult } from '@contract'
import type { PagedList } from '@/common/usePagedList'
import { toCents } from '@contract/money'
import { $http } from '@/common/api/api'
import { sent } from '@/common/feedback'
import { useAction } from '@/common/useAction'
import { dialog } from '@/phone/ui'
import { findTask } from './findTask'

const options = { failure: '失败', unheard: '网络异常，可能已经处理，请刷新后查看' }

/** How a publisher decides on what others show them. */
export function useJudging(list: PagedList<TaskCard>) {
  /** The list may have been loaded again meanwhile. */
  function show(card: TaskCard, result: Pick<TaskResult, 'id'> & Partial<TaskResult>) {
    const shown = list.rows.find(({ id }) => id === card.id)
    Object.assign(shown?.task_res?.find(({ id }) => id === result.id) ?? {}, result)
    const passed = shown?.task_res?.filter(({ state }) => state === '2').length
    if (shown && passed)
      shown.gold_coins_pay = String(passed * toCents(shown.gold_coins) / 100)
    // What is on its way may have been read before.
    if (list.state === 'loading')
      void list.renew()
  }

  /** Whatever comes of it, the result shows how it stands. */
  async function decide(card: TaskCard, change: Pick<TaskResult, 'id' | 'state'> & Partial<TaskResult>, request: Promise<unknown>) {
    await sent(request, async () => {
      const now = (await findTask(1, card.id))?.task_res?.find(({ id }) => id === change.id)
      if (now)
        show(card, now)
      else
        void list.renew()
      // Another phone of theirs may have given another reason.
      return now?.state === change.state && (!change.reason || now.reason === change.reason)
    })
    show(card, change)
  }

  const passing = useAction((card: TaskCard, { id }: TaskResult) =>
    decide(card, { id, state: '2' }, $http.post('/release-custom/task-pass', { id })), options)

  async function pass(card: TaskCard, result: TaskResult) {
    if (await dialog({ title: '提示', content: '是否确认通过？通过后对方将会获得相应奖励' }))
      await passing.run(card, result)
  }

  const refusing = useAction((card: TaskCard, { id }: TaskResult, reason: string) =>
    decide(card, { id, state: '3', reason }, $http.post('/release-custom/task-not-pass', { id, reason })), options)

  return { pass, refuse: refusing.run }
}
