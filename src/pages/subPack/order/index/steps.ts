import type { AppointmentOperation, AppointmentStep, Reason } from '@contract'
import { $http } from '@/common/api/api'
import { check } from '@/common/useAction'

/** What somebody fills in before a step. */
export interface StepForm { responsible_party: string, reason_id: string, content: string, score: number }
export const emptyForm = (): StepForm => ({ responsible_party: '0', reason_id: '', content: '', score: 0 })

interface Step {
  text: string
  /** On the card's band. */
  icon?: string
  /** It takes something away from the other side. */
  isHard?: true
  /** Asked first; then it is sent. */
  question?: string
  operation?: AppointmentOperation
  form?: FormOfStep
}

interface FormOfStep {
  title: string
  placeholder: string
  /** The booker says with whom the reason lies; each side has its own reasons. */
  reasons?: () => Promise<{ data: Reason[][] }>
  hasParties?: true
  hasStars?: true
  /** What goes out; throws what is missing. */
  read: (form: StepForm) => AppointmentOperation
}

/** With a reason from the list there is no text, whatever was typed before. */
function readReason({ reason_id, content }: StepForm, missing: string) {
  check(reason_id, missing)
  check(reason_id !== '0' || content.trim(), '请先输入理由')
  return { reason_id, content: reason_id === '0' ? content.trim() : '' }
}

export const steps: Record<AppointmentStep, Step> = {
  payDeposit: { text: '支付预付款', icon: 'wallet-fill' },
  payBalance: { text: '支付尾款', icon: 'wallet-fill' },
  arrive: { text: '我已到达，并确认开始', icon: 'map-pin-fill' },
  claim: { text: '申请售后' },
  accept: { text: '确认赴约', icon: 'calendar-check-fill', question: '是否确认前往赴约？', operation: { code: '4' } },
  complete: { text: '确认完成', icon: 'check-circle-fill', question: '是否确认此次预约已完成？', operation: { code: '7' } },
  withdraw: { text: '撤回取消订单', question: '是否确认撤回取消订单？', operation: { code: '9_1' } },
  agreeToCancel: { text: '同意', icon: 'warning-circle-fill', question: '是否同意取消本次预约？', operation: { code: '10', agree_refuse: '1' } },
  cancel: {
    text: '取消订单',
    form: {
      title: '取消订单',
      placeholder: '请输入取消订单理由',
      reasons: () => $http.get('/home/cancellation-order-reason', {}),
      hasParties: true,
      read: form => ({ code: '9', responsible_party: form.responsible_party, ...readReason(form, '请先选择具体原因') }),
    },
  },
  refuse: {
    text: '拒绝赴约',
    isHard: true,
    form: {
      title: '拒绝赴约',
      placeholder: '请输入拒绝理由',
      reasons: async () => ({ data: [(await $http.get('/home/refuse-invitation-reason', {})).data.list] }),
      read: form => ({ code: '3', ...readReason(form, '请先选择拒绝原因') }),
    },
  },
  evaluate: {
    text: '立即评价',
    icon: 'star-fill',
    form: {
      title: '评价搭子',
      placeholder: '请输入评价内容',
      hasStars: true,
      read({ score, content }) {
        check(score, '请先选择评分分数')
        check(content.trim(), '请先输入评价内容')
        return { code: '8', score, content: content.trim() }
      },
    },
  },
  refuseCancelling: {
    text: '拒绝',
    isHard: true,
    form: {
      title: '拒绝取消订单',
      placeholder: '请输入拒绝理由',
      read({ content }) {
        check(content.trim(), '请先输入理由')
        return { code: '10', agree_refuse: '2', content: content.trim() }
      },
    },
  },
}
