import type { Choice } from '@contract'
import { padLeftZero } from '@/common/tool/dates'

const choices = (codes: Record<string, string>): Choice[] => Object.entries(codes).map(([id, type]) => ({ id, type }))

/** What goods offer their buyers. */
export const options = {
  shipping: { title: '包邮', missing: '请选择是否包邮', choices: choices({ 1: '包邮', 2: '不包邮' }) },
  return: { title: '7天无理由退货', missing: '请选择是否支持7天无理由退货', choices: choices({ 1: '支持', 2: '不支持' }) },
  shipment: { title: '预计发货', missing: '请选择预计发货时间', choices: choices({ 1: '次日发货', 2: '48小时内发货' }) },
}
export type OptionKind = keyof typeof options

/** Nothing chosen yet is the second choice. */
export const optionText = (kind: OptionKind, value: string) => options[kind].choices[value === '1' ? 0 : 1]!.type

/** Who pays for an event. */
export const feeMethods = choices({ 2: '发起人付费', 4: '收取费用' })

export const frequencies = choices({ 0: '单次', 1: '循环', 4: '待定' })
export const cycles = choices({ 1: '每天', 2: '每周', 3: '每月' })
export const deadlines = choices({ 0: '不限', 1: '开始前1小时', 6: '开始前6小时', 12: '开始前12小时', 24: '开始前24小时' })
/** How long after enough people have signed up. */
export const hourChoices: Choice[] = Array.from({ length: 16 }, (_, index) => ({ id: String(index + 1), type: `${padLeftZero(index + 1)}小时后开启` }))
