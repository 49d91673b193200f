/*
 * Checks what both sides of an order read and can do, by asking `orderStageOf` once as the
 * publisher and once as somebody else. Two tests walk a table of kinds and states, one pins exact
 * steps where more than the code decides, and the last covers who may finish a part.
 */
import type { ContentKind, OrderBlock, OrderRow, OrderStep } from '.'
import { expect, it } from 'vitest'
import { contentKind, orderStageOf, partStatesFor } from '.'

const { activity, knowledge, order, goods, massage } = contentKind
/**
 * `more` is spread last, so it can replace even `code`, as the refund row does.
 */
function seen(label_code: ContentKind, code: string, more: Partial<OrderRow> = {}) {
  return ['publisher', 'other'].map(reader => orderStageOf({ label_code, code, user_id: 'publisher', ...more }, reader))
}
const block = (code: string, main_pay = '1') => ({ code, main_pay }) as OrderBlock

/** From the payment to the evaluation, and every way out. */
const states: [ContentKind, string[]][] = [[activity, ['0', '1', '2', '3', '4', '6', '7', '8', '10']], [goods, ['1', '6', '7', '8', '10', '11']], [massage, ['1', '2', '3', '7', '8', '9', '10']]]
const all = states.flatMap(([kind, codes]) => codes.map((code): [ContentKind, string] => [kind, code]))

it.each(all)('kind %s in state %s: both sides read how it stands, and one of them can go on until it is over', (kind, code) => {
  const sides = seen(kind, code)
  expect(sides.every(({ words }) => words)).toBe(true)
  const waits = sides.every(({ isOver }) => !isOver)
  const keeps: OrderStep[] = ['removeActivity', 'editActivity', 'cancel']
  // In activity state '1' neither side is over, and 'applicants' or 'start' moves it on; steps in
  // `keeps` don't count as progress.
  expect(!waits || sides.some(({ steps }) => steps.some(step => !keeps.includes(step)))).toBe(true)
})

it('what takes something away never stands where the thumb is, unless it is all there is', () => {
  const hard: OrderStep[] = ['removeActivity', 'remove', 'refuseRefund', 'refuseService', 'cancel', 'cancelService']
  const steps = all.flatMap(state => seen(...state)).map(({ steps }) => steps).filter(({ length }) => length > 1)
  // The last step is the most important one. Lists of one are filtered out before, such as the
  // lone 'cancel' in activity state '1'.
  expect(steps.filter(list => hard.includes(list.at(-1)!))).toEqual([])
})

// An unpaid block, `main_pay` '0', asks for 'pay' under payment method '2' but changes nothing
// under '1'. `enroll_people` puts 'signUps' first for both sides.
it.each<[string, OrderRow['label_code'], Partial<OrderRow>, publisher: OrderStep[], other: OrderStep[]]>([
  ['nobody has taken it', order, { stage: [] }, ['remove', 'edit'], []],
  ['knowledge that nobody has bought', knowledge, { stage: [] }, ['remove', 'edit'], []],
  ['whoever takes it has not paid', order, { payment_method: '2', stage: [block('1', '0')], enroll_people: '3' }, ['signUps'], ['signUps', 'pay']],
  ['its publisher pays', order, { payment_method: '1', stage: [block('1', '0')] }, [], []],
  ['a refund was refused', goods, { code: '11', after_sales: '2' }, ['refundDetails'], ['refundDetails']],
])('%s', (_, kind, more, ...expected) => {
  expect(seen(kind, '', more).map(({ steps }) => steps)).toEqual(expected)
})

it('only who pays for a part declares it done', () => {
  const readers = (payment_method: string) => ['publisher', 'other'].map(reader => partStatesFor({ user_id: 'publisher', payment_method }, reader).includes('2'))
  expect([readers('1'), readers('2')]).toEqual([[true, false], [false, true]])
})
