/*
 * Checks how a typed share is brought within its limits, and which entries are refused when
 * saving.
 */
import { expect, it } from 'vitest'
import { problemsOf, setLeader } from './shares'

const entry = (sys: number | string, max: number | string, circle_leader: number | string = 0) => ({ title: '商品销售', sys, max, circle_leader, member: 0 })

// With 40 for the platform, 100 - 40 = 60 is below the server's 80, so 70 becomes 60 and members
// get 0.
it.each([
  ['30', entry(20, 50), 30, 50, ''],
  ['60', entry(20, 50), 50, 30, '商品销售比例不能大于50%'],
  // The server allows more than the platform leaves.
  ['70', entry('40', '80'), 60, 0, '商品销售比例不能大于60%'],
  ['-5', entry(20, 50), 0, 80, '商品销售比例不能小于0'],
  ['', entry(20, 50), 0, 80, ''],
  ['abc', entry(20, 50), 0, 80, ''],
  ['20', entry(33.3, 50), 20, 46.7, ''],
])('sets the owner\'s share to what was typed (%s) or what is allowed, and gives members the rest', (typed, entry, leader, member, problem) => {
  expect(setLeader(entry, typed)).toBe(problem)
  expect(entry).toMatchObject({ circle_leader: leader, member })
})

it('names each entry that cannot be saved', () => {
  // Valid entries give no line but still count, so the first message names entry 2. An empty share
  // counts as 0.
  expect(problemsOf([entry(20, 50, 50), entry(20, 50, 'x'), entry(20, 50, -1), entry(20, 50, 51), entry(40, 80, 61), entry(20, 50, '')]))
    .toEqual(['第 2 项: 必须输入数字', '第 3 项: 比例不能小于0', '第 4 项: 比例不能大于50%', '第 5 项: 比例不能大于60%'])
})
