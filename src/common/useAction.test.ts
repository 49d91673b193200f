/*
 * Checks `useAction` from the tap to what the person sees: the mask, the busy marks, and the toast
 * or dialog after a failure. Jobs either hang until the test ends them or reject with a chosen
 * reason, and `ui` records the result.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { ui } from '@/phone/ui'
import { check, useAction } from './useAction'

// `ui` is shared, so a toast left by one case would pass for the next one's.
beforeEach(() => Object.assign(ui, { toast: undefined, loading: undefined }))

it('runs once however often it is tapped, behind a mask', async () => {
  let finish = () => {}
  const job = vi.fn(() => new Promise<void>(resolve => finish = resolve))
  const action = useAction(job)
  // The key is taken before the first await, so even a second tap in the same tick gets false.
  const [first, second] = [action.run(), action.run()]
  await vi.waitFor(() => expect(ui.loading?.mask).toBe(true))
  finish()
  expect([await first, await second, job.mock.calls.length, action.busy, ui.loading]).toEqual([true, false, 1, false, undefined])
})

it('runs beside itself for the rows of a list, once for each', async () => {
  const finish: (() => void)[] = []
  const action = useAction((_: string) => new Promise<void>(resolve => finish.push(resolve)), { mask: false, each: row => row })
  const runs = ['a', 'b', 'a'].map(row => action.run(row))
  // Only two jobs exist: the second 'a' was turned away before reaching the action, so index 1 is
  // 'b'.
  finish[0]!()
  expect([await runs[0], await runs[2], action.busy, action.isBusy('a'), action.isBusy('b')]).toEqual([true, false, true, false, true])
  finish[1]!()
  expect([await runs[1], action.busy]).toEqual([true, false])
})

it.each([
  ['what is missing', () => check('', '请输入名称'), '请输入名称'],
  ['the server\'s words', () => Promise.reject({ msg: '余额不足' }), '余额不足'],
  ['its own words', () => Promise.reject({ errMsg: 'request:fail' }), '保存失败'],
  ['nothing twice', () => Promise.reject(), undefined],
])('tells %s', async (_, job, told) => {
  const action = useAction(job, { failure: '保存失败' })
  expect(await action.run()).toBe(false)
  expect([ui.toast?.title, ui.loading, action.busy]).toEqual([told, undefined, false])
})

it('says of what nobody can look up that it may have worked', async () => {
  const options = { failure: '操作失败', unheard: '可能已经发布' }
  const told = []
  // The first reason is no answer at all and gets `unheard`; the second is an answer with empty
  // words and gets `failure`.
  for (const reason of [{ errMsg: 'request:fail' }, { code: 2001, msg: '' }]) {
    await useAction(() => Promise.reject(reason), options).run()
    told.push(ui.toast?.title)
  }
  expect(told).toEqual(['可能已经发布', '操作失败'])
})

// An `Error` is told as having no words of its own, so 'offline' never shows, and a rejection with
// nothing stays silent in either place.
it.each([
  ['refusals', { code: 2001, msg: '已满' }, '已满', undefined],
  ['refusals', { code: 500, msg: '' }, undefined, '保存失败'],
  ['others', { code: 2001, msg: '已满' }, undefined, '已满'],
  ['others', new Error('offline'), '保存失败', undefined],
  ['others', undefined, undefined, undefined],
] as const)('with %s in a dialog, %j says there %s and in a toast %s', async (inDialog, reason, there, toast) => {
  vi.spyOn(console, 'error').mockReturnValue()
  // The reset before each test leaves dialogs alone, so those of earlier cases go here.
  ui.dialogs.splice(0)
  await useAction(() => Promise.reject(reason), { failure: '保存失败', inDialog }).run()
  expect([ui.dialogs[0]?.content, ui.toast?.title]).toEqual([there, toast])
})
