import type { ReleaseRequest } from '@contract'
import type { ReleaseIdeaParams } from '../record'
import type { Leaving } from './leaving'
import type { FormState } from './state'
import type { TaskCard } from '@/store/modules/order/request'
import { purpose } from '@contract'
import { toRaw } from 'vue'
import { $http } from '@/common/api/api'
import { isUnanswered } from '@/common/feedback'
import { useAction } from '@/common/useAction'
import { dialog } from '@/phone/ui'
import { pay } from '@/services/pay'
import { postTask } from '@/store/modules/order/underway'
import { useUserStore } from '@/store/modules/user'
import { totalOf } from '../kinds'

/** A task comes out once its rewards have been paid in advance. */
export function usePrepaying({ form, content }: FormState, finish: Leaving['finish']) {
  const me = () => useUserStore().userInfo.user_id

  /** The last task that went to the cashier, with what the form held. */
  let begun: { record: ReleaseIdeaParams, card: TaskCard, paid?: boolean } | undefined

  /** Whether this task is out after all. Its payment may have got no answer: then nobody pays again before the server says no. */
  async function isOut() {
    if (begun?.record !== toRaw(form.record))
      return false
    try {
      return await postTask(begun.card)
    }
    catch (reason) {
      if (begun.paid || isUnanswered(reason))
        throw reason
      return false
    }
  }

  async function prepay(request: ReleaseRequest) {
    const total = totalOf(content) / 100
    if (await dialog({ title: '提示', content: `您需要先预付对应的奖励金￥${total},主动关闭任务或删除任务将会原路退还剩余金额`, confirmText: '确认' }))
      await paying.run(request, total)
  }

  const paying = useAction(async (request: ReleaseRequest, money: number) => {
    const { data } = await $http.post('/circle/release', request)
    if (!data)
      return
    const card: TaskCard = { key: data.mess_param, SignUrl: request.SignUrl }
    const task: typeof begun = begun = { record: toRaw(form.record), card }
    const payer = me()
    const closed = pay({
      money,
      id: data.sid,
      type: purpose.circleRelease,
      card,
      success() {
        task.paid = true
        // Somebody else may have signed in: it comes out when the payer is back.
        if (payer === me())
          void postCard.run(task, closed)
      },
    })
  }, { failure: '操作失败' })

  const postCard = useAction(async ({ record, card }: NonNullable<typeof begun>, cashier: Promise<unknown>) => {
    await postTask(card)
    await cashier
    if (record === toRaw(form.record))
      await finish()
  }, { failure: '操作失败' })

  return { isOut, prepay }
}
