import type { Component } from 'vue'
import type { ActivityForm } from './form'
import type { Rule } from '@/components/forms/rules'
import CycleFields from './CycleFields.vue'
import ExampleCover from './ExampleCover.vue'
import { isShared } from './form'
import NumberField from './NumberField.vue'
import PaymentFields from './PaymentFields.vue'
import PicturesField from './PicturesField.vue'
import { cycleRules } from './rules'
import TypeField from './TypeField.vue'

export interface Sheet {
  title: string
  body: Component
  cancellable?: true
  /** What must hold before "确定" closes it. */
  rules?: (form: ActivityForm) => Rule[]
}

/** What is set on a sheet of its own. Every change holds at once, however the sheet closes. */
export const sheets = {
  type: { title: '选择类型', body: TypeField },
  example: { title: '活动封面示例', body: ExampleCover },
  number: { title: '参与人数', body: NumberField },
  pictures: { title: '活动详情图', body: PicturesField },
  cycle: { title: '周期选择', body: CycleFields, cancellable: true, rules: cycleRules },
  payment: {
    title: '付费方式',
    body: PaymentFields,
    cancellable: true,
    rules: form => [['payment', !isShared(form) || Number(form.per_capita_consumption) > 0, '请先完善预计人均消费且金额不能为0']],
  },
} satisfies Record<string, Sheet>

export type SheetName = keyof typeof sheets
