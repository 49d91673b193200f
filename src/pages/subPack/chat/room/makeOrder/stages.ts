import type { PaymentStage } from '@contract'
import { toCents } from '@contract/money'
import { check } from '@/common/useAction'

export const MOST_STAGES = 3

/** Ends the action unless all stages have a price, and together that of the order. */
export function checkStages(stages: PaymentStage[], price: string) {
  stages.forEach(({ money }, index) => check(money, `请完善第${index + 1}项付款金额`))
  const sum = stages.reduce((sum, { money }) => sum + toCents(money), 0)
  check(sum === toCents(price), `阶段价格之和必须等于总价格（￥${price}）`)
}
