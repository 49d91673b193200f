/*
 * Gives failToast several reasons and reads the title from `ui.toast`, which is emptied before
 * each case because the last one expects no toast.
 */
import { expect, it } from 'vitest'
import { ui } from '@/phone/ui'
import { failToast } from './feedback'

it.each([
  ['in the words of the server', { code: 2001, msg: '系统繁忙' }, '系统繁忙'],
  ['when the connection broke', { errMsg: 'request:fail timeout' }, '操作失败'],
  ['when the answer was empty', '', '操作失败'],
  ['not a second time', undefined, undefined],
])('says that something failed %s', (_, reason, told) => {
  Object.assign(ui, { toast: undefined })
  failToast(reason, '操作失败')
  expect(ui.toast?.title).toBe(told)
})
