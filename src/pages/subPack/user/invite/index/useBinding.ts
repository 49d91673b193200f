import type { Subordinate } from '@contract'
import { $http } from '@/common/api/api'
import { useAction } from '@/common/useAction'
import { dialog } from '@/phone/ui'

interface Options {
  /** Asked before somebody is bound. */
  question: string
  /** The person is the one who invites. */
  identity?: '1'
  /** They have asked to be bound. */
  asked: () => unknown
  /** They have asked for anything. */
  done: () => unknown
}

const answers = { 1: '已申请，请等待对方同意', 2: '已申请解除绑定，请等待对方同意，若对方超过7个工作日未操作将自动解除' }

/** Asks people to be bound to the person, or free. It only asks: they have to agree. */
export function useBinding({ question, identity, asked, done }: Options) {
  const asking = useAction(async (user_id: string, code: '1' | '2') => {
    await $http.post('/home/invitation-bin', { user_id, code, identity })
    done()
    void dialog({ title: '提示', content: answers[code], showCancel: false })
    if (code === '1')
      asked()
  }, { failure: '失败，请稍后再试！', unheard: '网络异常，申请可能已发出，再试一次不会重复申请' })

  return async ({ user_id }: Subordinate, code: '1' | '2') => {
    if (await dialog({ title: '提示', content: code === '1' ? question : '您是否确认与该用户解除绑定?' }))
      await asking.run(user_id, code)
  }
}
