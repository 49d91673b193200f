/*
 * Splits a total of 30.30 into stages; an empty fault means that the split must pass, as 1010 +
 * 2020 cents do.
 */
import { expect, it } from 'vitest'
import { checkStages } from './stages'

it.each([
  [['10.10', '20.20'], ''],
  [['10', '20'], '阶段价格之和必须等于总价格（￥30.30）'],
  [['30.30', ''], '请完善第2项付款金额'],
])('%j of 30.30', (parts, fault) => {
  const checked = () => checkStages(parts.map((money, index) => ({ stage: index + 1, money })), '30.30')
  fault ? expect(checked).toThrow(fault) : expect(checked).not.toThrow()
})
