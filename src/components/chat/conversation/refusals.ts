/*
 * Turns a refused history request into one step for the person and a text for the page.
 * useRefusals gets the page's ask and a way to close; the function it returns picks the first case
 * that fits, so membership is looked at before Love_identity, and that before code. Its result is
 * '' when none of the three marks a refusal, and a text otherwise.
 */
import type { Envelope, JoinTerms, RecordRefusal } from '@contract'
import type { ConversationContext } from '../conversation'
import { customModal } from '@/common/customModal'
import { failToast } from '@/common/feedback'
import { isObject } from '@/common/tool/data'
import { dialog } from '@/phone/ui'
import { offerRemedy } from '@/services/remedy'

/** Why a history stays closed, and what the person can do about it. '' for a mere failure: it can be tried again. */
export function useRefusals(ask: ConversationContext['ask'], close: () => unknown) {
  // Closes whether the modal is confirmed or fails; the catch comes last, so it also swallows an
  // error from close.
  const back = (content: string) => customModal.showModal({ content, showCancel: false, confirmText: '返回' }).finally(close).catch(() => {})

  return (reason: unknown): string => {
    const { msg = '', data } = (reason ?? {}) as Partial<Envelope>
    const refusal: RecordRefusal = isObject(data) ? data : {}
    const { is_member, application, Love_identity, code } = refusal
    if (is_member === 'no' && String(application) === '0')
      ask('join', refusal as JoinTerms)
    else if (is_member === 'no' && String(application) === '1')
      void back('您已申请关注该圈子，请耐心等待圈主同意！')
    else if (Love_identity === 'no')
      ask('identity', { again: false })
    else if (code === 'no_real_name' || code === 'no_balance')
      offerRemedy(reason)
    else if (code === 'Love_identity_review')
      void back('申请的身份审核中，请耐心等待！')
    else if (code === 'Not_approved')
      // Somebody has typed the reason: it is text, not markup.
      void dialog({ title: '提示', content: `${msg || '申请的身份未通过，请重新申请！'}${refusal.reason ? ` 原因：${refusal.reason}` : ''}`, showCancel: false, confirmText: '重新申请' }).then(again => again && ask('identity', { again: true }))
    else if (code === 'Love_improve_card')
      ask('circleEditHandle', { bzObj: refusal, type: 'iconLove' })
    else
      failToast(reason, '')
    // Not the same test as the chain above: is_member 'no' with application '2' and no code ends
    // in the toast, yet still returns a text.
    if (is_member !== 'no' && Love_identity !== 'no' && !code)
      return ''
    return code === 'Love_improve_card' ? '请先完善自己的信息后才能查看' : msg || '没有更多数据了'
  }
}
